/*
 * Describes how something is printed and carries it between QPrinter, QPageLayout and a map for
 * files. Paper size and unprintable margins are kept for portrait orientation, in points, and are
 * turned only when a method such as Margins or PaperSize is asked for the actual orientation.
 * FitTo adapts a format to one printer, with HasPaper, PaperAsFed and LargestWidth deciding what
 * can be fed. PrintInfo joins format, user margins and PrintSettings, and its ReadFrom and ApplyTo
 * serve both dialogs and jobs.
 */
#include "Platform/PrintInfo.h"

#include "Platform/Values.h"

#include <QLocale>
#include <QPageLayout>
#include <QPageRanges>
#include <QPageSize>
#include <QPrinter>
#include <QPrinterInfo>

#include <algorithm>
#include <cstdint>
#include <langinfo.h>

namespace Platform {

namespace {

// Indexed by QPageSize::Unit and QPageLayout::Unit alike: millimeter, point, inch, pica, didot,
// cicero. An A4 width of 210 mm gives 210 * 72 / 25.4 = 595.28 points.
constexpr double kPointsInUnit[] = {72 / 25.4, 1, 72, 12, 1.065826771, 12.789921252};

bool IsListed(const QPrinterInfo& printer, const QPageSize& paper)
{
    return std::ranges::any_of(printer.supportedPageSizes(),
                               [&](const QPageSize& other) { return other.isEquivalentTo(paper); });
}

/// Returns the width of the widest paper, in points. Many drivers claim 35 m for any printer; then the list
/// of papers tells more.
int LargestWidth(const QPrinterInfo& printer)
{
    constexpr int kWiderThanAnyRoll = 10'000;
    const int claimed = printer.maximumPhysicalPageSize().sizePoints().width();
    if (claimed < kWiderThanAnyRoll)
        return claimed;
    int widest = 0;
    // The shorter side counts, since it can go across the printer: a sheet of 1191 x 842 needs
    // only 842. Without listed papers the result is 0.
    for (const QPageSize& paper : printer.supportedPageSizes())
        widest = std::max(widest, std::min(paper.sizePoints().width(), paper.sizePoints().height()));
    return widest;
}

// An unlisted paper needs a printer with custom sizes and must fit its maximum as it would be fed.
// A standard paper must also be no wider than LargestWidth, because the claimed maximum may be far
// too big.
bool HasPaper(const QPrinterInfo& printer, const QPageSize& paper)
{
    if (IsListed(printer, paper))
        return true;
    const QSize size = PaperAsFed(printer, paper).sizePoints();
    const bool isTyped = paper.id() == QPageSize::Custom;
    return printer.supportsCustomPageSizes() &&
           size == size.boundedTo(printer.maximumPhysicalPageSize().sizePoints()) &&
           (isTyped || size.width() <= LargestWidth(printer));
}

/// Many countries with metric units also use Letter, such as Canada and Mexico.
bool UsesLetter()
{
    constexpr int kLetterHeight = 279; // in millimeters
    // This item is a number instead of a pointer to text.
    const auto height = int(reinterpret_cast<std::intptr_t>(nl_langinfo(_NL_PAPER_HEIGHT)));
    return height == kLetterHeight || QLocale().measurementSystem() == QLocale::ImperialUSSystem;
}

} // namespace

QSizeF ExactSize(const QPageSize& paper)
{
    return paper.definitionSize() * kPointsInUnit[paper.definitionUnits()];
}

QPageSize PaperAsFed(const QPrinterInfo& printer, const QPageSize& paper)
{
    const QSize size = paper.sizePoints();
    // Only an unlisted landscape sheet that is too wide gets turned. If the widest paper has 610
    // points, 2000 x 600 becomes 600 x 2000, while 600 x 400 stays.
    if (size.width() <= size.height() || size.width() <= LargestWidth(printer) || IsListed(printer, paper))
        return paper;
    return QPageSize(paper.size(QPageSize::Point).transposed(), QPageSize::Point);
}

PageFormat::PageFormat() : printerMargins(18, 18, 18, 18)
{
    const bool usesLetter = UsesLetter();
    paperName = usesLetter ? u"Letter"_qs : u"A4"_qs;
    paperSize = usesLetter ? QSizeF(612, 792) : QSizeF(595, 842);
}

bool PageFormat::IsLandscape() const
{
    return orientation == Orientation::Landscape || orientation == Orientation::ReverseLandscape;
}

// Upright margins of 1, 2, 3, 4 for left, top, right, bottom become 2, 3, 4, 1 in landscape, 3, 4,
// 1, 2 upside down and 4, 1, 2, 3 in reverse landscape.
QMarginsF PageFormat::Margins() const
{
    const QMarginsF& upright = printerMargins;
    switch (orientation) {
    case Orientation::Landscape: // the paper in portrait orientation, rotated 90° counterclockwise
        return {upright.top(), upright.right(), upright.bottom(), upright.left()};
    case Orientation::ReversePortrait:
        return {upright.right(), upright.bottom(), upright.left(), upright.top()};
    case Orientation::ReverseLandscape:
        return {upright.bottom(), upright.left(), upright.top(), upright.right()};
    default:
        return upright;
    }
}

// Dividing by the scale, which must not be 0, converts lengths on paper into units of the drawing.
// Paper of 595 x 842 with margins of 18 and scale 2 starts at (-9, -9) and measures 297.5 x 421;
// PageRect then gives 279.5 x 403.
QRectF PageFormat::PaperRect() const
{
    const QMarginsF lying = Margins();
    const QSizeF size = IsLandscape() ? paperSize.transposed() : paperSize;
    return {QPointF(-lying.left(), -lying.top()) / scale, size / scale};
}

QRectF PageFormat::PageRect() const
{
    const QMarginsF lying = Margins();
    const QRectF paper = PaperRect();
    return {0, 0, paper.width() - (lying.left() + lying.right()) / scale,
            paper.height() - (lying.top() + lying.bottom()) / scale};
}

void PageFormat::FitTo(QPrinter& printer)
{
    const QPrinterInfo known(printer);
    if (known.isNull())
        return;
    QPageSize paper(paperSize, QPageSize::Point, paperName, QPageSize::FuzzyMatch);
    if (const QPageSize usual = known.defaultPageSize(); !HasPaper(known, paper) && usual.isValid()) {
        paper = usual;
        paperName = usual.name();
        paperSize = usual.size(QPageSize::Point);
    }
    // Portrait and points are set before minimumMargins is asked, because printerMargins is stored
    // for upright paper in points.
    printer.setPageOrientation(QPageLayout::Portrait);
    printer.setPageSize(paper);
    QPageLayout page = printer.pageLayout();
    page.setUnits(QPageLayout::Point);
    const QMarginsF needed = page.minimumMargins();
    // Printers rotate landscape pages in either direction.
    const double atSides = std::max(needed.left(), needed.right());
    const double atEnds = std::max(needed.top(), needed.bottom());
    // Takes the larger value for each side, so margins only grow. If 18 all around meets needs of
    // 20 at the sides and 12 at the ends, the result is 20 and 18.
    printerMargins = printerMargins | QMarginsF(atSides, atEnds, atSides, atEnds);
}

PrintInfo& PrintInfo::Shared()
{
    static PrintInfo shared;
    return shared;
}

QSizeF PrintInfo::PaperSize() const
{
    // Recognizes a standard paper by its whole points, so that ExactSize can restore the
    // fractions: 595 x 842 is A4 and yields 595.28 x 841.89.
    const QPageSize paper(format.paperSize, QPageSize::Point, {}, QPageSize::ExactMatch);
    const QSizeF upright = paper.isValid() ? ExactSize(paper) : format.paperSize;
    return format.IsLandscape() ? upright.transposed() : upright;
}

QRectF PrintInfo::ImageablePageBounds() const
{
    const QMarginsF lying = format.Margins();
    const QSizeF paper = PaperSize();
    // The y axis points up here, so the bottom margin is the offset. Unlike in PageRect, the scale
    // plays no part.
    return {lying.left(), lying.bottom(), paper.width() - lying.left() - lying.right(),
            paper.height() - lying.top() - lying.bottom()};
}

namespace {

const QString kPaperName = u"PaperName"_qs;
const QString kScale = u"ScalingFactor"_qs;
// ToDictionary and FromDictionary index this and rely on the order left, top, right, bottom.
const QString kMargins[] = {u"LeftMargin"_qs, u"TopMargin"_qs, u"RightMargin"_qs, u"BottomMargin"_qs};
const QString kFirstPage = u"FirstPage"_qs;
const QString kLastPage = u"LastPage"_qs;
const QString kCopies = u"Copies"_qs;

/// Removes the entry and returns its value. Returns `otherwise` if it is missing or outside the limits.
double Taken(QVariantMap& values, const QString& key, double otherwise, double least, double most)
{
    // Taken out even when invalid, so that a bad value doesn't linger in `dictionary`.
    const QVariant value = values.take(key);
    const double number = ToReal(value);
    return IsNumber(value) && number >= least && number <= most ? number : otherwise;
}

} // namespace

QVariantMap PrintInfo::ToDictionary() const
{
    // The keys below are inserted later, so they win over entries of the same name. Orientation,
    // job name, printer name and output file are not stored.
    QVariantMap values = dictionary;
    values.insert(kPaperName, format.paperName);
    values.insert(kScale, format.scale);
    const double sides[] = {margins.left(), margins.top(), margins.right(), margins.bottom()};
    for (int i = 0; i < 4; ++i)
        values.insert(kMargins[i], sides[i]);
    values.insert(kFirstPage, qlonglong(settings.firstPage));
    values.insert(kLastPage, qlonglong(settings.lastPage));
    values.insert(kCopies, qlonglong(settings.copies));
    return values;
}

PrintInfo PrintInfo::FromDictionary(const QVariantMap& given)
{
    PrintInfo info;
    QVariantMap values = given;
    if (const QString name = ToText(values.take(kPaperName)); !name.isEmpty())
        info.format.paperName = name;
    info.format.scale = Taken(values, kScale, 1, 1e-4, 1e4);

    constexpr double kLongestPaper = 72'000;
    const auto margin = [&](int i, double otherwise) {
        return Taken(values, kMargins[i], otherwise, 0, kLongestPaper);
    };
    const double left = margin(0, info.margins.left()), top = margin(1, info.margins.top());
    const double right = margin(2, info.margins.right()), bottom = margin(3, info.margins.bottom());
    info.margins = {left, top, right, bottom};

    constexpr double kMost = PrintSettings::kLastPageOfAll;
    info.settings.firstPage = quint32(Taken(values, kFirstPage, 1, 1, kMost));
    // The first page is the lower limit, so it must be read before. Pages 5 to 3 become 5 to the
    // end.
    info.settings.lastPage = quint32(Taken(values, kLastPage, kMost, info.settings.firstPage, kMost));
    info.settings.copies = quint32(Taken(values, kCopies, 1, 1, kMost));
    info.dictionary = values;
    return info;
}

void PrintInfo::ReadFrom(const QPageLayout& page)
{
    const bool isLandscape = page.orientation() == QPageLayout::Landscape;
    format.paperName = page.pageSize().name();
    // QPageLayout knows only two orientations. The format changes only if they disagree, so a
    // reverse orientation survives.
    if (isLandscape != format.IsLandscape())
        format.orientation =
            isLandscape ? PageFormat::Orientation::Landscape : PageFormat::Orientation::Portrait;
    // Keeps standard papers in whole points, which identify them everywhere. Qt would also round the others.
    const QPageSize paper = page.pageSize();
    format.paperSize = paper.id() == QPageSize::Custom ? ExactSize(paper) : paper.size(QPageSize::Point);
    margins = page.margins() * kPointsInUnit[page.units()];
}

void PrintInfo::ReadFrom(const QPrinter& printer)
{
    QPageLayout layout = printer.pageLayout();
    ReadFrom(layout);
    layout.setUnits(QPageLayout::Point);
    if (!printer.printerName().isEmpty())
        format.printerMargins = layout.minimumMargins();

    settings.ReadFrom(printer);
}

void PrintInfo::ApplyTo(QPrinter& printer) const
{
    // Setting a printer also sets its paper, so that comes first. During a print job, only the paper can
    // change.
    if (printer.printerState() != QPrinter::Active)
        settings.ApplyTo(printer);

    const QPageSize paper(format.paperSize, QPageSize::Point, format.paperName, QPageSize::FuzzyMatch);
    // Set one by one: a printer that needs wider margins would reject a whole QPageLayout.
    printer.setFullPage(true); // coordinates start at the corner of the paper
    printer.setPageSize(paper);
    printer.setPageOrientation(format.IsLandscape() ? QPageLayout::Landscape : QPageLayout::Portrait);
    printer.setPageMargins(margins, QPageLayout::Point);
}

void PrintSettings::ReadFrom(const QPrinter& printer)
{
    const QPageRanges pages = printer.pageRanges();
    printerName = printer.printerName();
    outputFile = printer.outputFileName();
    copies = quint32(std::max(1, printer.copyCount()));
    // Several ranges merge into one: 2-3 and 7-9 become 2-9. No range means all pages.
    firstPage = pages.isEmpty() ? 1 : quint32(pages.firstPage());
    lastPage = pages.isEmpty() ? PrintSettings::kLastPageOfAll : quint32(pages.lastPage());
}

void PrintSettings::ApplyTo(QPrinter& printer) const
{
    // With an empty name, QPrinter would print to a PDF file.
    if (!printerName.isEmpty())
        printer.setPrinterName(printerName);
    if (!outputFile.isEmpty())
        printer.setOutputFileName(outputFile);
    printer.setDocName(jobName);
    printer.setCopyCount(int(copies));

    // Stays empty for all pages, and is set even then, to clear a range that the printer had
    // before.
    QPageRanges pages;
    if (firstPage > 1 || lastPage < kLastPageOfAll)
        pages.addRange(int(firstPage), int(lastPage));
    printer.setPageRanges(pages);
}

} // namespace Platform
