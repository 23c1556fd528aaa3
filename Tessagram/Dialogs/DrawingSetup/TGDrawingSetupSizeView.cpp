// The size of a drawing and its printed pages. All lengths are on paper.

#include "Platform/PrintInfo.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Dialogs/DrawingSetup/DrawingSetupPane.h"
#include "Tessagram/Dialogs/DrawingSetup/TGTiledPagesView.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/PageGrid.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"

#include <cmath>

namespace {

using Axis = double TGPoint::*;

// Stands for a size that is no standard paper. It is negative so that it cannot be mistaken for an
// index of standardPaperSizes.
constexpr int kCustomSize = -1;
// The page fields stop here in each direction, so they reach at most 100 × 100 = 10,000 pages.
constexpr double kMostPages = 100;
// Applies to heights alone: a typed height may be ten times the greatest width, as for a long
// strip.
constexpr double kLongestTypedSide = 10 * kLargestDrawingSide;

/// The index of the paper with the size of the drawing, in either orientation.
int StandardSizeOf(TGDB& db)
{
    // The subtraction yields an index because the paper is an element of standardPaperSizes
    // itself; a pointer to a copy would not do.
    const StandardPaperSize* const paper = PaperOfDrawing(db);
    return paper ? int(paper - standardPaperSizes.data()) : kCustomSize;
}

/// A drawing of the size of its paper counts as one page, even though the printable area is smaller.
qint64 CountPages(const TGDB& db, const TGPoint& size, Axis axis)
{
    // FillsItsPaper() tells about the drawing and not about `size`, hence the comparison: a canvas
    // of another size is still measured in pages.
    return size == db.DrawingSize() && FillsItsPaper(db) ? 1 : MeasurePages(db).PagesAlong(axis, size.*axis);
}

void ZoomToFit(TGDB& db)
{
    if (TGDrawingDocument* const document = TGDrawingDocument::Find(&db))
        document->zoomToFitDrawing();
}

// The common path for a paper chosen from the menu and for a size that is typed or dragged. The
// name is stored with the size, so that the two stay in step.
void Resize(TGDB& db, TGPoint size, const QString& name)
{
    db.SetDrawingSizeName(name);
    db.SetDrawingSize(size);
    PrintOnOwnPaper(db);
    ZoomToFit(db);
    // Taken after the new size is stored, so it is the new sheet that is compared with the bounds
    // of the objects.
    TGRect sheet = db.DrawingRect();
    // The small margin keeps rounding errors from raising the message for objects that just touch
    // the edge.
    sheet.Outset(kCoincidence);
    SayUntilNextPress(u"Objects outside the new size are not printed"_qs,
                      !sheet.Contains(db.ObjectBounds(VisibleLayers, &TGObject::VisibleObjectTest)));
}

void ResizeCanvas(TGDB& db, TGPoint size)
{
    db.SetCanvasSize(size);
    db.NoteChange();
    ZoomToFit(db);
}

void ChooseStandardSize(TGDB& db, int place)
{
    // Choosing the custom entry changes nothing by itself; the size is then entered in the fields.
    if (place == kCustomSize)
        return;
    const StandardPaperSize& paper = standardPaperSizes[place];
    const TGPoint size = UprightSizeOf(paper);
    // The orientation of the printer's page decides, not the present shape of the drawing: an
    // upright paper of 210 × 297 becomes 297 × 210 when the page is landscape.
    Resize(db, db.PrintInfo().format.IsLandscape() ? TGPoint(size.v, size.h) : size, paper.name.toString());
}

/// Rotates the pages, but keeps the size of the drawing.
void ChangePaperOrientation(TGDB& db, bool landscape)
{
    using Orientation = Platform::PageFormat::Orientation;
    // A reference, so the assignment below changes the format that the drawing holds. No setter of
    // the drawing is called, which is why the change is noted by hand.
    Platform::PageFormat& format = db.PrintInfo().format;
    // Choosing the present orientation again must not mark the drawing as changed.
    if (format.IsLandscape() == landscape)
        return;
    format.orientation = landscape ? Orientation::Landscape : Orientation::Portrait;
    db.NoteChange();
    db.InvalWindow();
}

void MakeMarginsEqual(TGDB& db)
{
    TGEdgeInsets margins = db.PrintMargins();
    // The narrower margin grows to the wider one: 10 at the top and 25 at the bottom become 25 and
    // 25. Each pair is treated on its own, so top and left may still differ.
    margins.top = margins.bottom = std::max(margins.top, margins.bottom);
    margins.left = margins.right = std::max(margins.left, margins.right);
    // Here, as in the other two places that change margins, the setter runs inside KeepWholePages;
    // a new way to change them should do the same.
    KeepWholePages(db, [&] { db.SetPrintMargins(margins); });
}

// Edits the sizes of the drawing and the canvas with the same rows, which differ in the SizeSource
// they are given. UsePrinterPages() decides whether these rows show lengths or numbers of pages.
// Typed sizes of the drawing and drags in the tile view both end in resizeByHand(), while the
// canvas goes through ResizeCanvas().
class TGDrawingSetupSizeView : public DrawingSetupPane
{
public:
    TGDrawingSetupSizeView() : DrawingSetupPane("TGDrawingSetupSizeView")
    {
        addPaper();
        // During a drag in the tile view the fields show the tracked size, which is not stored
        // yet; otherwise they show the size of the drawing.
        addSize("drawing", "Drawing:", kSmallestDrawingSide,
                {[this](TGDB& db) { return mTileView->trackedSize().value_or(db.DrawingSize()); },
                 [this](TGDB& db, TGPoint size) { resizeByHand(db, size); }});
        // Unlike the drawing, the canvas may have sides of 0.
        addSize("canvas", "Canvas:", 0, {&TGDB::CanvasSize, ResizeCanvas});
        addPages();
        group({"margins", "Margins"}, [this] { addMargins(); });
        addSummary();
    }

private:
    // Reads and stores a whole size, so the rows for one side need not know whether it belongs to
    // the drawing or the canvas.
    struct SizeSource
    {
        std::function<TGPoint(TGDB&)> read;
        std::function<void(TGDB&, TGPoint)> store;
    };

    QString customName() const { return Text(u"Custom"_qs); }
    // False without a drawing, so the rows with lengths are the ones shown then.
    bool countsPages() const { return db() && db()->UsePrinterPages(); }

    TGUnitRecord sheetUnits() const
    {
        TGUnitRecord units = db() ? db()->EffectiveUnits() : TGUnitRecord();
        // These lengths are on paper. With the scale of the drawing they would be shown as real
        // lengths, 50 times as large at 1:50.
        units.SetScale(1);
        // Pixels are kept. A unit of the inch system becomes inches with an accuracy of 2, and the
        // others become millimetres with an accuracy of 0.
        if (units.Units() != kPixels) {
            units.SetAccuracy(units.IsInches() ? 2 : 0);
            units.SetUnits(units.IsInches() ? kInches : kMillimetres);
        }
        return units;
    }

    void resizeByHand(TGDB& db, TGPoint size) const
    {
        // Entering the present size again must not replace the name of a standard paper by the
        // custom one, nor zoom the window.
        if (size != db.DrawingSize())
            Resize(db, size, customName());
    }

    // Switching on rounds the drawing and the canvas to whole pages; switching off leaves sizes
    // and name alone.
    void usePrinterPages(TGDB& db, bool on) const
    {
        db.SetUsePrinterPages(on);
        if (!on)
            return;
        // The rounded size need not be that of a standard paper any more.
        db.SetDrawingSizeName(customName());
        db.SetDrawingSize(MeasurePages(db).WholePages(db.DrawingSize()));
        // The pages are measured again, since the size of the drawing has just changed.
        db.SetCanvasSize(MeasurePages(db).WholePages(db.CanvasSize()));
    }

    void addPaper()
    {
        line({"orientation", "Orientation:"}, [this] {
            // The getter returns a bool that serves as the index of the segment: 0 for portrait, 1
            // for landscape.
            segments(
                "paperOrientation", {"Portrait", "Landscape"},
                [](TGDB& db) { return db.PrintInfo().format.IsLandscape(); }, ChangePaperOrientation);
            button({"pageSetup", "Page Setup…"},
                   [this] { PerformCommand(cmdPageSetup, TGDrawingDocument::Find(db())); });
        });
        label({"pageSetupHint", "This is the printer’s paper. Set the drawing’s size below."});
        FormChoices papers;
        // A paper without a size still gets an entry, with an empty text. Skipping it would shift
        // the entries after it, whose positions must equal the indexes in standardPaperSizes.
        for (const StandardPaperSize& paper : standardPaperSizes)
            papers.emplace_back(UprightSizeOf(paper) == TGPoint() ? QString() : paper.name.toString());
        // The custom entry carries its own value, so its position after the blank entry does not
        // matter.
        papers.insert(papers.end(), {"", {customName(), kCustomSize}});
        choice({"standardPaperSizes", "Size:"}, papers, StandardSizeOf, ChooseStandardSize);
    }

    /// Adds two lines of which one is visible: the size as lengths, or as a number of printer pages.
    void addSize(const QString& outlet, const QString& title, double smallest, const SizeSource& source)
    {
        // Both lines are always built, and their conditions are opposites. The names derive from
        // `outlet`: "drawing" gives drawingLengths and drawingPages.
        line({outlet + u"Lengths"_qs, title}, [&] {
            side(outlet + u"Width"_qs, &TGPoint::h, source)
                .Range(smallest, kLargestDrawingSide)
                .Tip("Width")
                .Suffix("wide");
            side(outlet + u"Height"_qs, &TGPoint::v, source)
                .Range(smallest, kLongestTypedSide)
                .Tip("Height")
                .Suffix("high");
        }).VisibleWhen([this] { return !countsPages(); });
        line({outlet + u"Pages"_qs, title}, [&] {
            pages(outlet + u"WidthStepper"_qs, &TGPoint::h, source)
                .Tip("Pages across")
                .Suffix("pages across");
            pages(outlet + u"HeightStepper"_qs, &TGPoint::v, source).Tip("Pages down").Suffix("down");
        }).VisibleWhen([this] { return countsPages(); });
    }

    FormRow& side(const QString& outlet, Axis axis, const SizeSource& source)
    {
        // Copies `source`, which is a temporary in the constructor and gone by the time a value is
        // stored. The size is read anew, so with 300 × 200 a width of 400 stores 400 × 200.
        const auto store = [=](TGDB& db, double side) {
            TGPoint size = source.read(db);
            size.*axis = side;
            source.store(db, size);
        };
        return length(
                   outlet, [=](TGDB& db) { return double(source.read(db).*axis); }, store)
            .InUnits([this] { return sheetUnits(); });
    }

    FormRow& pages(const QString& outlet, Axis axis, const SizeSource& source)
    {
        const auto read = [=](TGDB& db) { return CountPages(db, source.read(db), axis); };
        // Sets both sides, not just the one that was edited. Going from 2 × 3 pages to 4 across
        // stores the length of 4 pages across and of 3 down, so a partial page in the other
        // direction becomes a whole one.
        const auto store = [=](TGDB& db, qint64 count) {
            const PageMeasure pages = MeasurePages(db);
            // Pages are counted from this unchanged copy. CountPages() recognizes a drawing that
            // fills its paper by its exact size, so once the width in `size` had changed, the
            // height could no longer count as one page.
            const TGPoint before = source.read(db);
            TGPoint size = before;
            for (const Axis each : {&TGPoint::h, &TGPoint::v}) {
                // A side along which a page has no printable length keeps its value.
                if (pages.tile.*each > 0)
                    size.*each =
                        pages.LengthOfPages(each, each == axis ? count : CountPages(db, before, each));
            }
            source.store(db, size);
        };
        return integer(outlet, read, store).Range(1, kMostPages).Step(1);
    }

    void addPages()
    {
        line("pageSwitches", [this] {
            check({"usePrinterPages", "Use printer pages"}, &TGDB::UsePrinterPages,
                  [this](TGDB& db, bool on) { usePrinterPages(db, on); });
            setting({"showPageBreaks", "Show page breaks"}, &TGDB::PageBreaksOn, &TGDB::SetPageBreaksOn);
        });
        // Text that is still being edited is dropped before the refresh, so that the fields can
        // follow the drag.
        mTileView->didTrack = [this] {
            DiscardEdits();
            Refresh();
        };
        mTileView->didChoose = [this](TGPoint size) { Act([&] { resizeByHand(*db(), size); }); };
        custom("tileView", mTileView, [this] {
            mTileView->setDb(db());
            // The zoom is negative and the scale its positive reciprocal: -20 gives 0.05, and the
            // ends of the slider, -100 and -5, give 0.01 and 0.2.
            mTileView->setViewScale(-1 / mZoom);
        }).Tip("Drag to resize the drawing by whole pages; Alt allows partial pages");
        // Changes a member of this view and not the drawing. The range must exclude 0, because the
        // scale is computed by dividing by this value.
        slider({"scaleSlider", "Zoom:"}, mZoom).Range(-100, -5);
    }

    void addMargins()
    {
        line("marginSource", [this] {
            radio("usePrinterMargins", {{"Printer's margins", true}, {"Custom margins", false}},
                  &TGDB::UsePrinterMargins,
                  [](TGDB& db, bool on) { KeepWholePages(db, [&] { db.SetUsePrinterMargins(on); }); });
            // The action uses the drawing without a check; the condition for enabling the button
            // is false when there is none.
            button({"equalMargins", "Make Equal"}, [this] { MakeMarginsEqual(*db()); })
                .Tip("Makes opposite margins as wide as the wider one")
                .EnabledWhen([this] { return hasCustomMargins(); });
        });
        line("marginFields", [this] {
            margin({"marginLeft", "Left:"}, &TGEdgeInsets::left);
            margin({"marginRight", "Right:"}, &TGEdgeInsets::right);
            margin({"marginTop", "Top:"}, &TGEdgeInsets::top);
            margin({"marginBottom", "Bottom:"}, &TGEdgeInsets::bottom);
        }).EnabledWhen([this] { return hasCustomMargins(); });
    }

    // Also false without a drawing, which disables the margin fields.
    bool hasCustomMargins() const { return db() && !db()->UsePrinterMargins(); }

    void margin(const FormName& name, double TGEdgeInsets::*edge)
    {
        const auto store = [edge](TGDB& db, double width) {
            // The four margins are stored together, so the other three are read first and written
            // back unchanged.
            TGEdgeInsets margins = db.PrintMargins();
            margins.*edge = width;
            KeepWholePages(db, [&] { db.SetPrintMargins(margins); });
        };
        length(
            name, [edge](TGDB& db) { return double(db.PrintMargins().*edge); }, store)
            .Range(0, kLargestDrawingSide)
            .InUnits([this] { return sheetUnits(); })
            .Width(6);
    }

    void addSummary()
    {
        // Needed just when the fields above count pages; otherwise they show the lengths
        // themselves. The same holds for the canvas.
        summary({"drawingSize", "Drawing size:"}, &TGDB::DrawingSize).VisibleWhen([this] {
            return countsPages();
        });
        summary({"canvasSize", "Canvas size:"}, &TGDB::CanvasSize).VisibleWhen([this] {
            return countsPages();
        });
        summary({"paperSize", "Printer's paper:"}, &TGDB::PaperSize);
        summary({"printableArea", "Printable area:"}, &TGDB::PrintableSize);
        label({"pageMode", "Pages:"}, [this] {
            if (!db())
                return QString();
            const TGPoint size = db()->DrawingSize();
            // The directions are counted separately and multiplied: 3 across and 2 down give "6,
            // tiled".
            const qint64 pages = CountPages(*db(), size, &TGPoint::h) * CountPages(*db(), size, &TGPoint::v);
            // The order matters, since the first condition that holds wins: a drawing that fills
            // its paper is called a full page even if margins are on. replace() leaves the texts
            // without a placeholder as they are, where arg() would print a warning.
            return Text(FillsItsPaper(*db())      ? u"One full page"_qs
                        : db()->MarginsOn()       ? u"One full page with margins"_qs
                        : pages == 1              ? u"One"_qs
                        : db()->WholePrintPages() ? u"%1, tiled"_qs
                                                  : u"%1, tiled, partial pages allowed"_qs)
                .replace(u"%1"_qs, QString::number(pages));
        });
    }

    FormRow& summary(const FormName& name, TGPoint (TGDB::*read)() const)
    {
        return label(name, [this, read] {
            const TGPoint size = db() ? std::invoke(read, *db()) : TGPoint();
            const auto text = [this](double side) {
                // A negative side is shown as 0.
                const double length = std::max(side, 0.0);
                return UnitsToString(UnitsThatShow(sheetUnits(), length), length);
            };
            return u"%1 × %2"_qs.arg(text(size.h), text(size.v));
        });
    }

    // Initialized before the body of the constructor runs, so the rows built there can already
    // refer to it.
    TGTiledPagesView* const mTileView = new TGTiledPagesView;
    double mZoom =
        -20; // points of the drawing for each pixel; negative, so that the slider enlarges to the right
};

const Inspector<TGDrawingSetupSizeView> kSize(TGAssignedUUID::drawingSetupSizeID);

} // namespace
