/*
 * Matches drawings to standard papers and to whole numbers of pages. The table's texts are parsed
 * once into points, and FindPaper compares upright sizes with them within a tolerance that its
 * caller chooses. PaperOfDrawing relies on this to detect a drawing that is itself a standard
 * paper, which the printing and page functions treat separately. KeepWholePages measures the pages
 * before and after a change of margins and resizes the drawing to the same number of pages.
 */
#include "Tessagramdb/DB/PaperSizes.h"

#include "Kitextras/Strings.h"
#include "Platform/PrintInfo.h"
#include "Tessagramdb/DB/PageGrid.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGPrinting.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/TypedValues.h"

#include <QStringList>

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

constexpr StandardPaperSize kSizes[] = {
    {u"ANSI A", u"8.5\" × 11\""}, {u"ANSI B", u"11\" × 17\""},  {u"ANSI C", u"17\" × 22\""},
    {u"ANSI D", u"22\" × 34\""},  {u"ANSI E", u"34\" × 44\""},  {u"-", u"-"},
    {u"Arch A", u"9\" × 12\""},   {u"Arch B", u"12\" × 18\""},  {u"Arch C", u"18\" × 24\""},
    {u"Arch D", u"24\" × 36\""},  {u"Arch E", u"36\" × 48\""},  {u"--", u"-"},
    {u"A4", u"210 mm × 297 mm"},  {u"A3", u"297 mm × 420 mm"},  {u"A2", u"420 mm × 594 mm"},
    {u"A1", u"594 mm × 841 mm"},  {u"A0", u"841 mm × 1189 mm"},
};

/// Printers and old files round paper sizes to whole points.
constexpr double kRounding = 1;

TGPoint Upright(const TGPoint& size)
{
    return {std::min(size.h, size.v), std::max(size.h, size.v)};
}

bool AreAlike(const TGPoint& one, const TGPoint& other, double difference)
{
    return std::abs(one.h - other.h) < difference && std::abs(one.v - other.v) < difference;
}

TGPoint ReadSize(const StandardPaperSize& paper)
{
    const QStringList sides = paper.size.toString().split(u" × "_qs);
    // A separator such as "-" gives a single part and thus an empty size, by which other functions
    // recognise and skip it.
    if (sides.size() != 2)
        return {};
    // The table uses a decimal point, whatever the user's locale.
    const auto length = [](QString side) {
        return StringToUnits(side.replace(u'.', DecimalSeparator()), TGUnitRecord(kInches, 2));
    };
    return {length(sides[0]), length(sides[1])};
}

const StandardPaperSize* FindPaper(const TGPoint& size, double difference)
{
    const auto found = std::ranges::find_if(standardPaperSizes, [&](const StandardPaperSize& paper) {
        // Without the first test, a size close to zero would match a separator.
        return UprightSizeOf(paper) != TGPoint() && AreAlike(UprightSizeOf(paper), Upright(size), difference);
    });
    return found == standardPaperSizes.end() ? nullptr : &*found;
}

/// Returns the upright papers that a drawing can consist of. They are also included in whole points, as
/// printers report them.
std::vector<TGPoint> KnownPapers(const Platform::PageFormat& format)
{
    // The paper of the last print job comes first, so it wins in PagesOfDrawing if several papers
    // fit.
    std::vector<TGPoint> papers{TGPoint(format.paperSize)};
    for (const StandardPaperSize& paper : standardPaperSizes) {
        const TGPoint size = UprightSizeOf(paper);
        if (size != TGPoint())
            papers.insert(papers.end(), {size, {std::round(size.h), std::round(size.v)}});
    }
    return papers;
}

QMarginsF MarginsOf(Platform::PageFormat format, bool isLandscape)
{
    using Orientation = Platform::PageFormat::Orientation;
    // The format was passed by value, so turning it here does not affect the drawing's print
    // settings.
    if (format.IsLandscape() != isLandscape)
        format.orientation = isLandscape ? Orientation::Landscape : Orientation::Portrait;
    return format.Margins();
}

bool IsWholePages(const TGPoint& size, const TGPoint& room, double overlap)
{
    // With a room 540 wide and no overlap, a drawing 1080 wide is exactly two pages. One 1000 wide
    // also needs two, but these measure 1080, so it is not whole pages.
    return room.h > 0 && room.v > 0 &&
           AreAlike(size, MeasurePages(room, 1, overlap).WholePages(size), kRounding);
}

} // namespace

// Initialised at compile time, so the table can be used even while other globals are being
// constructed.
constinit const std::span<const StandardPaperSize> standardPaperSizes = kSizes;

TGPoint UprightSizeOf(const StandardPaperSize& paper)
{
    static const std::vector<TGPoint> sizes = [] {
        std::vector<TGPoint> all;
        std::ranges::transform(standardPaperSizes, std::back_inserter(all), ReadSize);
        return all;
    }();
    // The index is derived from the address, so `paper` must be an element of the table itself and
    // not a copy.
    return sizes[size_t(&paper - standardPaperSizes.data())];
}

TGPoint ExactPaperSize(const TGPoint& size)
{
    const StandardPaperSize* const paper = FindPaper(size, kRounding);
    if (!paper)
        return size;
    const TGPoint upright = UprightSizeOf(*paper);
    // The result lies the same way as the given size: 842 × 595 becomes about 841.89 × 595.28,
    // which is A4 in landscape.
    return size.h > size.v ? TGPoint(upright.v, upright.h) : upright;
}

const StandardPaperSize* PaperOfDrawing(const TGDB& db)
{
    constexpr double kHair = 1e-6;
    // Allows only for floating-point noise. A drawing of 595 × 842 points is not A4 here, although
    // ExactPaperSize would accept it.
    return FindPaper(db.DrawingSize(), kHair);
}

void PrintOnOwnPaper(TGDB& db)
{
    const StandardPaperSize* const paper = PaperOfDrawing(db);
    if (!paper)
        return;
    Platform::PageFormat& format = db.PrintInfo().format;
    format.paperName = paper->name.toString();
    // The size is set upright and the orientation is left as it was, even if the drawing is wider
    // than high.
    format.paperSize = {UprightSizeOf(*paper).h, UprightSizeOf(*paper).v};
}

bool FillsItsPaper(const TGDB& db)
{
    return FillsItsPaper(db, db.PrintInfo().format);
}

bool FillsItsPaper(const TGDB& db, const Platform::PageFormat& format)
{
    const TGPoint drawing = Upright(db.DrawingSize()), paper = Upright(TGPoint(format.paperSize));
    const bool isStandard = PaperOfDrawing(db);
    // Some drivers describe borderless paper as slightly larger than it is.
    constexpr TGPoint kHalfOfBleed(8, 8);
    // Adding 8 and allowing a difference below 9 accepts paper from 1 point smaller to 17 points
    // larger: a standard drawing 612 wide fits paper between 611 and 629 wide.
    if (format.scale == 1)
        return AreAlike(drawing, paper, kRounding) ||
               (isStandard && AreAlike(drawing + kHalfOfBleed, paper, kHalfOfBleed.h + kRounding));
    // Half of A1 is slightly larger than A3, and A3 at 70 % slightly smaller than A4.
    constexpr double kFamily = 0.015;
    // Compares ratios, not points. A3 at 0.7 measures 207.9 × 294 mm, about 0.99 of A4 on both
    // sides, and is accepted.
    return isStandard && AreAlike(drawing * format.scale / paper, {1, 1}, kFamily);
}

std::optional<DrawingPages> PagesOfDrawing(const TGDB& db)
{
    if (const StandardPaperSize* const paper = PaperOfDrawing(db))
        return DrawingPages{UprightSizeOf(*paper), {}};
    const Platform::PrintInfo& info = db.PrintInfo();
    QVariantMap options = info.dictionary;
    const double overlap = TGPrinting::PageOverlap(options);
    // The first fit is returned, so the order matters: upright is tried before landscape, and the
    // margins in force before the default ones.
    for (const TGPoint& paper : KnownPapers(info.format))
        for (const bool isLandscape : {false, true}) {
            const QMarginsF inForce =
                db.UsePrinterMargins() ? MarginsOf(info.format, isLandscape) : info.margins;
            // A new drawing is laid out with default margins, not with those of the printer.
            for (const QMarginsF& margins : {inForce, MarginsOf({}, isLandscape)}) {
                const TGPoint lying = isLandscape ? TGPoint(paper.v, paper.h) : paper;
                const TGPoint kept(margins.left() + margins.right(), margins.top() + margins.bottom());
                const TGPoint room = lying - kept;
                // The drawing may have been laid out before the last print job set an overlap.
                if (IsWholePages(db.DrawingSize(), room, overlap) || IsWholePages(db.DrawingSize(), room, 0))
                    return DrawingPages{paper, margins};
            }
        }
    return std::nullopt;
}

void KeepWholePages(TGDB& db, const std::function<void()>& changeMargins)
{
    const TGPoint size = db.DrawingSize(), paper = db.PaperSize();
    // Must be measured before changeMargins runs, because MeasurePages reads the drawing's current
    // print settings.
    const PageMeasure before = MeasurePages(db);
    const bool coversPages = std::min(before.tile.h, before.tile.v) > 0 && !PaperOfDrawing(db) &&
                             AreAlike(size, before.WholePages(size), kRounding);
    changeMargins();
    const PageMeasure now = MeasurePages(db);
    if (!coversPages || db.PaperSize() != paper || std::min(now.tile.h, now.tile.v) <= 0)
        return;
    TGPoint fitting;
    // Keeps the old number of pages at their new size: if two pages of 540 without overlap shrink
    // to 500 each, the width goes from 1080 to 1000.
    for (const auto side : {&TGPoint::h, &TGPoint::v})
        fitting.*side = now.LengthOfPages(side, before.PagesAlong(side, size.*side));
    const TGRect drawn = db.ObjectExtents();
    // Objects that already extended past the old edge count only up to that edge, so they alone
    // don't prevent the change.
    const bool hidesSomething = !drawn.Null() && (std::min(drawn.right, size.h) > fitting.h ||
                                                  std::min(drawn.bottom, size.v) > fitting.v);
    if (fitting == size || hidesSomething)
        return;
    // Must be read before the drawing size changes. The canvas follows only if it was exactly as
    // large as the drawing.
    const bool isCanvas = db.CanvasSize() == size;
    db.SetDrawingSize(fitting);
    if (isCanvas)
        db.SetCanvasSize(fitting);
}
