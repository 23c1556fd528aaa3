/*
 * Paints a drawing in stages: the background with the aids behind the objects, the objects layer
 * by layer, the aids in front of them, and the handles of the selection. Each stage first checks
 * with CanDraw that there is something to draw on, and leaves the graphics state and the global
 * drawing settings as it found them. Work is limited to the visible part where possible, since
 * drawings can hold a million objects. The functions at the end pass requests on to the canvas and
 * must cope with there being none.
 */
#include "BMUtilities/Cursors.h"
#include "Platform/PrintInfo.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/OccupiedCells.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/PageGrid.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/FetchAhead.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGHandles.h"

#include <QScopeGuard>
#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <span>
#include <vector>

namespace {

/// Returns the part of the rectangle that can be drawn on.
TGRect Visible(const TGStrokeworks* env, const TGRect& rect)
{
    const TGRect clip = env->Context() ? TGRect(env->Context()->ClipBounds()) : TGRect();
    TGRect visible;
    SectTRect(rect, clip, visible);
    return visible;
}

/// Draws grid, page breaks and guide lines. The user chooses whether they are behind the objects or in front.
void DrawAids(TGDB& db, TGStrokeworks* env, const TGRect& rect, bool inFront)
{
    // PreObjectDraw passes false and PostObjectDraw true, so each aid is drawn in exactly one of
    // the two passes, whatever the user has chosen.
    if (TGUserDefaults::GridInFront() == inFront)
        db.DrawGrid(env, rect);
    if (TGUserDefaults::PageBreaksInFront() == inFront)
        db.DrawPageBreaks(env, rect);
    if (TGUserDefaults::GuideLinesInFront() == inFront && db.GuidelinesVisible()) {
        const StGraphicsState state(env);
        DrawList(env, db.GuideLineList(), &rect);
    }
}

/// Returns the positions of page breaks along one side of the drawing, between `from` and `to`.
std::vector<double> Breaks(double start, double end, qint64 pages, double step, double from, double to,
                           double zoom)
{
    constexpr double kLeastDistance = 2; // on screen
    // The two outer edges are always returned, even if they are outside the requested range. The
    // early return also keeps a step of 0 away from the division below.
    std::vector<double> breaks{start, end};
    if (pages < 2 || step * zoom < kLeastDistance)
        return breaks;
    // Starts at the first break that is not before `from`. With start 0, step 500 and a range from
    // 1200 to 2600, the quotient 2.4 is rounded up to 3, and the breaks are 1500, 2000 and 2500 if
    // there are enough pages. Counting starts at 1 because break 0 is the start itself.
    for (double n = std::max(1.0, std::ceil((from - start) / step)); n < pages && start + n * step < to; ++n)
        breaks.push_back(start + n * step);
    return breaks;
}

/// An object that is smaller than a handle has only one. If many are in the same place, only the first object
/// shows its handle. Otherwise, in a zoomed-out view, a large drawing would have millions of handles on the
/// same few pixels.
class SmallObjects
{
public:
    SmallObjects(double handleSide, const TGRect& area) : mSide(handleSide), mHandles(handleSide, area) {}

    // Locked objects and those being reshaped are never treated as small, whatever their size,
    // since they have other handles than the single one in the middle.
    bool Holds(const TGObject& object) const
    {
        const TGRect bounds = object.Bounds();
        return std::max(bounds.Width(), bounds.Height()) < mSide && !(object.Flags() & kWithOtherHandles);
    }

    /// Whether the place for the object's handle is already occupied. Uses only the columns of the list,
    /// since nearly all of a million objects are covered, and accessing each of them would take longer than
    /// painting the others.
    bool Covers(const TGObjectSequence& list, unsigned long place) const
    {
        // Must apply the same conditions as Holds(), but to the stored box and flags. It only
        // looks cells up; they are marked by Occupy().
        const auto& [left, top, right, bottom] = list.Boxes()[place];
        return std::max(right - left, bottom - top) < mSide && !(list.Flags()[place] & kWithOtherHandles) &&
               mHandles.AreOccupied(left, top, right, bottom);
    }

    /// Returns true for the first handle in this place.
    bool Occupy(const TGPoint& point) { return mHandles.Occupy(point); }

private:
    static constexpr std::uint32_t kWithOtherHandles = TGObject::kLocked | TGObject::kReshaping;

    double mSide;
    OccupiedCells mHandles;
};

// A missing graphics environment is logged as an error, whereas a drawing that is not valid is
// skipped silently.
bool CanDraw(const TGDB& db, const TGStrokeworks* env)
{
    if (!env)
        TGLogError("NULL_PTR_CHECK ptr == nullptr");
    return env && db.ValidScribble();
}

void OutlineSelection(TGDB& db, TGStrokeworks* env, const TGRect& rect)
{
    const StGraphicsState state(env);
    TGObjectIterator selected(&db, false, &TGObject::SelectedObjectTest, RequestedLayers);
    selected.Within(rect);
    while (selected.Next())
        FrameItem(env, selected.Object(), &rect);
}

} // namespace

Platform::Color EmptySheetColor(const TGDB& db)
{
    // The custom color is dereferenced only if the drawing says that it uses one.
    const TGColor color = db.UseCustomBackgroundColor() ? *db.CustomBackgroundColor()
                                                        : TGColor(TGUserDefaults::BackgroundColor());
    return color.CurrentModeTGDBColor();
}

void TGDB::PreObjectDraw(TGStrokeworks* env, const TGRect& rect)
{
    if (!CanDraw(*this, env))
        return;
    {
        // The inner block ends before the aids are drawn, so the fill color of the sheet does not
        // leak into them.
        const StGraphicsState state(env);
        env->SetFillColor(EmptySheetColor(*this));
        env->FillRect(Visible(env, rect));
    }
    DrawAids(*this, env, rect, false);
}

void TGDB::DrawDB(TGStrokeworks* env, const TGRect* rect, TGObjectTest objects, TGLayerFilter layers)
{
    if (!CanDraw(*this, env))
        return;
    bool gray, transparent;
    GetLayerDrawingAttr(gray, transparent);
    // The gray and transparent settings are changed for each layer below. The guard holds copies
    // of the previous values and puts them back on leaving the function.
    const auto restore = qScopeGuard([=] { SetLayerDrawingAttr(gray, transparent); });
    const QScopedValueRollback own(gDimSettings, DimensionSetup()); // another drawing may be active
    for (TGLayerIterator each(this, false, layers); each.Next();) {
        const std::shared_ptr<TGLayer> layer = each.Layer();
        // Layers that are not printable are left out only while printing; on screen they are drawn
        // like the others.
        if (Printing() && !layer->Printable())
            continue;
        SetLayerDrawingAttr(layer->Gray(), layer->Transparent());
        DrawLayer(this, env, layer, objects, rect);
    }
}

void TGDB::PostObjectDraw(TGStrokeworks* env, const TGRect& rect)
{
    if (CanDraw(*this, env))
        DrawAids(*this, env, rect, true);
}

// Goes through the selected objects of the requested layers and rejects as many as possible by the
// boxes and flags stored in the list, before it accesses an object. Small objects share handles by
// means of SmallObjects; all others paint their full set.
void TGDB::DrawDBHandles(TGStrokeworks* env, const TGRect& rect)
{
    if (!CanDraw(*this, env))
        return;
    const QScopedValueRollback painting(gPaintingHandles, true);
    const QScopedValueRollback own(gDimSettings, DimensionSetup());
    if (TGUserDefaults::HiliteSelection())
        OutlineSelection(*this, env, rect);
    const StPaintHandleState state(env);
    constexpr double kLargerHandles = 2; // for locked objects and in reshape mode
    // Handles keep their size on screen, so lengths in the drawing are divided by the zoom. A
    // radius of 3 at zoom 2 gives a side of 3 drawing units.
    const double side = 2 * TGUserDefaults::SelectionHandleRadius() / env->Zoom();
    TGRect reach = Visible(env, rect);
    // An object just outside the visible part can have handles that extend into it. With a side of
    // 3 at zoom 2, the area grows by 7 units on each side.
    reach.Outset(side * 2 + kLargerHandles / env->Zoom());
    SmallObjects small(std::max(side, 1 / env->Zoom()), reach); // the stored radius may be 0
    const auto box = TGObjectSequence::Box::Around(reach);
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(this, false, RequestedLayers); layers.Next(list);) {
        if (!list)
            continue;
        const TGObjectSequence& objects = *list.Sequence();
        // A negative result ends the search. The increment steps past the object just handled,
        // also after `continue`; otherwise the same object would be found again.
        for (long next = 0; (next = objects.NextSelected(next, 1)) >= 0; ++next) {
            const auto place = (unsigned long)next;
            const TGObjectSequence::Box& covered = objects.Boxes()[place];
            if (!covered.Touches(box) || small.Covers(objects, place))
                continue;
            FetchAhead(std::span(objects.Entries(), objects.Size()), place);
            const TGObject& object = *objects[place];
            // A box that covers everything passes the test above without saying where the object
            // is, so here its real bounds on screen decide.
            if (covered == TGObjectSequence::Box::Everything() &&
                !NaiveSectTRect(object.PixelBounds(env), reach))
                continue;
            // Occupy() marks the place as it tests it, so it must only be called when the handle
            // is really drawn on success. Later objects in the same place are then rejected by
            // Covers() or here.
            if (!small.Holds(object))
                PaintHandlesNoState(env, &object);
            else if (const TGPoint middle = object.Bounds().MidPt(); small.Occupy(middle))
                env->DrawHandle(middle);
        }
    }
}

void TGDB::DrawGrid(TGStrokeworks* env, const TGRect& rect)
{
    if (!CanDraw(*this, env))
        return;
    const StGraphicsState state(env);
    // Keeps the grid lines within the drawing, even if the rectangle to be painted extends beyond
    // it.
    env->ClipToIntersection(DrawingRect());
    env->SetAntialias(false);
    GetRuler()->DrawGrid(env, rect);
}

void TGDB::DrawPageBreaks(TGStrokeworks* env, const TGRect& rect)
{
    if (!CanDraw(*this, env) || !PageBreaksOn())
        return;
    const TGRect drawing = DrawingRect(), visible = Visible(env, rect);
    const double scale = PrintScale();
    // The drawing is only cut into pages if the margins are off and it does not fill its paper.
    // Otherwise a default grid is used.
    const PageGrid pages =
        MarginsOn() || FillsItsPaper(*this)
            ? PageGrid()
            : CutIntoPages(DrawingSize(), PrintableSize() * scale, scale, PrintInfo().dictionary);
    const StGraphicsState state(env);
    env->SetAntialias(false);
    // One pixel on screen at any zoom.
    env->SetLineWidth(1 / env->Zoom());
    env->SetStrokeColor(TG_DMA_Color::PageBreakColor());

    // Two consecutive points form one line. The visible part only selects the breaks; each line
    // still runs across the whole drawing. Collecting them allows a single stroke call for all.
    std::vector<TGPoint> ends;
    for (const double h : Breaks(drawing.left, drawing.right, pages.columns, pages.step.h, visible.left,
                                 visible.right, env->Zoom()))
        ends.insert(ends.end(), {{h, drawing.top}, {h, drawing.bottom}});
    for (const double v : Breaks(drawing.top, drawing.bottom, pages.rows, pages.step.v, visible.top,
                                 visible.bottom, env->Zoom()))
        ends.insert(ends.end(), {{drawing.left, v}, {drawing.right, v}});
    env->StrokeLineSegments(ends);

    if (MarginsOn()) {
        const TGEdgeInsets margins = PrintMargins();
        env->SetStrokeColor(TGUserDefaults::GuidelineColor());
        env->StrokeRect(TGRect(drawing.left + margins.left / scale, drawing.top + margins.top / scale,
                               drawing.right - margins.right / scale,
                               drawing.bottom - margins.bottom / scale));
    }
}

void TGDB::SetIDCursor(long id)
{
    ::SetIDCursor(id, UseCustomBackgroundColor());
}

void TGDB::Scroll()
{
    if (const TGPtr<TGDBCanvas> canvas = Canvas())
        canvas->Autoscroll();
}

// Returns a default point if there is no canvas, which a caller cannot tell from a real position.
TGPoint TGDB::CanvasPtFromEvent(const Platform::Event& event) const
{
    const TGPtr<TGDBCanvas> canvas = Canvas();
    return canvas ? canvas->dbPtFromEvent(event) : TGPoint();
}

// Returns null if there is no canvas, so callers must check the result before they start a frame.
TGCanvasLayerFW* TGDB::AddFWCanvasLayer()
{
    const TGPtr<TGDBCanvas> canvas = Canvas();
    return canvas ? canvas->AddFWLayer() : nullptr;
}

void TGDB::RemoveFWCanvasLayer(TGCanvasLayerFW* layer)
{
    if (const TGPtr<TGDBCanvas> canvas = Canvas())
        canvas->RemoveFWLayer(layer);
}
