// Selecting by drawing a shape: a swipe selects what it crosses, a polygon or a lasso what it encloses.

#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Select/DrawnArea.h"
#include "Tessagram/Tools/Select/TGLassoSelectionA.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/SimpleEditHandlers.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Geometry/FitCurves.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/LiveSelection.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

bool ShiftIsDown()
{
    return TGDB::ConstrainRequested();
}

/// A tool without values to type, which ends when the button is released.
class StrokeDelegate : public TGBuiltInToolDelegate
{
public:
    // The delegate serves several entries, and each needs a stroke of its own.
    void toolBeginEditing() override { mStroke = {}; }
    bool isDone() override { return !BMU::StillDown(); }
    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override
    {
        return std::make_shared<TGNullEditHandler>(EditBarText(u"Edit"_qs), db(), this);
    }

protected:
    /// The stroke up to the current position of the pointer, without snaps.
    const std::vector<TGPoint>& stroke(double step)
    {
        // Each call may add a point, so the stroke grows as the shape is redrawn. It can end up to
        // one step before the pointer.
        mStroke.Follow(tool()->dbPt(), step, db()->Zoom());
        return mStroke.Points();
    }
    TGPolygonRef thinnedStroke(double step)
    {
        // Half the preferred tolerance, measured on the screen: a preference of 4 at zoom 2 gives
        // 1. The recorded stroke keeps all its points.
        return ThinPoly(TGPolygonRef(stroke(step)), TGUserDefaults::FreehandPolyLine() / 2 / db()->Zoom());
    }

private:
    PointerStroke mStroke;
};

/// Updates the selection while the shape is drawn, and restores it if the entry is canceled.
class ShapeSelectionDelegate : public StrokeDelegate
{
public:
    void toolBeginEditing() override
    {
        StrokeDelegate::toolBeginEditing();
        // With Shift, the selection stays and nothing is recorded, so canceling only has to undo
        // the effect of the shape.
        if (ShiftIsDown())
            return;
        // Recorded before everything is deselected; the true says that the object was selected.
        for (TGObjectIterator selected(db(), false, &TGObject::SelectedObjectTest, RequestedLayers);
             selected.Next();)
            mDropped.emplace_back(selected.Spec(), true);
        db()->UnselectAll();
    }
    void toolEndEditing() override
    {
        // The cancellation phase restores from these lists, so it has to come before this call.
        mAffectedObjects.clear();
        mDropped.clear();
    }

    /// Shift decides what happens to the previous selection, so it must not constrain the shape.
    bool shouldConstrainTrackingPoint() override { return false; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase == TGDrawingPhase::beforeEditing || !db())
            return {};
        if (phase == TGDrawingPhase::cancellation) {
            // The order matters for an object in both lists. The shape found it deselected and
            // would restore it to that; mDropped then selects it again, as it was before the
            // entry.
            restore(mAffectedObjects);
            restore(mDropped);
            redrawHandles(mAffectedObjects);
            redrawHandles(mDropped);
            return {};
        }
        // At insertion, the selection is updated once more for the final shape. The outline itself
        // is only returned for tracking, so it never becomes part of the drawing.
        const TGObject shape = createShape();
        selectWith(shape.PolygonRef());
        return phase == TGDrawingPhase::tracking ? listOf({shape}) : TGObjectList();
    }

protected:
    virtual TGObject createShape() = 0;
    virtual TGAffectedObjects objectsAffectedBy(const TGPolygonRef& shape) const = 0;

private:
    void selectWith(const TGPolygonRef& shape)
    {
        // First takes back the effect of the last shape, so that the new one is compared with the
        // original selection. Otherwise an object that stays inside the shape would be switched on
        // and off in turn.
        restore(mAffectedObjects);
        const TGAffectedObjects before = std::exchange(mAffectedObjects, objectsAffectedBy(shape));
        for (const auto& [object, wasSelected] : mAffectedObjects)
            object->SetSelected(!wasSelected);
        // The same objects with the same earlier states give the same selection, so there are no
        // handles to redraw.
        if (before == mAffectedObjects)
            return;
        // Handles disappear from objects that the shape has left, and appear on those it has
        // reached, so both areas are redrawn.
        redrawHandles(before);
        redrawHandles(mAffectedObjects);
    }

    static void restore(const TGAffectedObjects& objects)
    {
        for (const auto& [object, wasSelected] : objects)
            object->SetSelected(wasSelected);
    }

    void redrawHandles(const TGAffectedObjects& objects) const
    {
        TGRect handles;
        for (const auto& [object, wasSelected] : objects)
            handles |= object->PixelBounds(db()->Zoom());
        db()->InvalSelectionBuffer(handles);
    }

    TGAffectedObjects mDropped;         ///< the previous selection, unless Shift keeps it
    TGAffectedObjects mAffectedObjects; ///< by the current shape
};

class TGSwipeSelectionToolDelegate : public ShapeSelectionDelegate
{
public:
    void cursorUpdate() override
    {
        constexpr long kFingerCursor = 609;
        freehandMode() ? db()->SetIDCursor(kFingerCursor) : ShapeSelectionDelegate::cursorUpdate();
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto options = std::make_unique<FormPane>(u"TGSwipeSelectionToolOptionsController"_qs, Form::Strip);
        // The getter gives the position of the segment: false is Freehand, true is Line. The
        // setter receives that position as the mode, so the order of the segments must match
        // freehandMode().
        options->segments(
            {"modeControl", "Draw:"}, {"Freehand", "Line"}, [] { return !freehandMode(); },
            &TGUserDefaults::SetSwipeToolDrawingMode);
        return options;
    }

private:
    static bool freehandMode() { return TGUserDefaults::SwipeToolDrawingMode() == 0; }

    TGObject createShape() override
    {
        constexpr double kStep = 2;
        // Both ends are unsnapped, like the points of a stroke. In line mode the stroke isn't
        // recorded at all, since thinnedStroke is only called for freehand.
        const TGPolygonRef line(std::vector{tool()->rawPointAtIndex(0), tool()->dbPt()});
        return AreaOutline(freehandMode() ? thinnedStroke(kStep) : line, db()->Zoom());
    }
    TGAffectedObjects objectsAffectedBy(const TGPolygonRef& shape) const override
    {
        // Shift is read again for each shape, so it can change the effect during the swipe. What
        // happens to the previous selection was settled when the entry began.
        return ObjectsAffectedBySwipeSelection(db(), shape, ShiftIsDown());
    }
};

class TGPolygonSelectionToolDelegate : public ShapeSelectionDelegate
{
public:
    /// Makes the first corner attract the pointer, so that the polygon can be closed exactly.
    void firstPointEntered() override { gEndOfPath = point(0); }
    bool isDone() override { return isClosed(); }

    /// Snapped corners would include objects that are only near. Only the first corner attracts the pointer.
    bool shouldConstrainTrackingPoint() override { return true; }
    TGPoint constrainPoint(TGPoint corner) override
    {
        // Only the exact first corner is accepted as a snap; in all other places the pointer's own
        // position is used.
        return corner == gEndOfPath ? corner : tool()->rawTrackPt();
    }

private:
    // With a single corner, the last one is also the first, so at least two are needed before the
    // comparison means anything.
    bool isClosed() const { return placed() >= 2 && point(placed() - 1) == point(0); }

    TGObject createShape() override
    {
        std::vector<TGPoint> corners = tool()->rawPts();
        // The raw point of the closing click may lie slightly beside the first corner, so it is
        // replaced by that corner. While the polygon is open, the pointer serves as the next
        // corner.
        if (isClosed())
            corners.back() = corners.front();
        else
            corners.push_back(tool()->rawTrackPt());
        TGPolygonRef outline(corners);
        outline.SetClosed(isClosed());
        return AreaOutline(outline, db()->Zoom());
    }
    TGAffectedObjects objectsAffectedBy(const TGPolygonRef& shape) const override
    {
        return ObjectsAffectedByPolySelection(db(), shape, ShiftIsDown());
    }
};

class TGLassoSelectionToolDelegate : public ShapeSelectionDelegate
{
    TGObject createShape() override
    {
        constexpr double kStep = 1;
        constexpr double kTolerance = 2;
        // Removes points that deviate from the shape by no more than 2 on the screen, which is 0.5
        // in the drawing at zoom 4.
        return AreaOutline(TGPolygonRef(DouglasPeucker(stroke(kStep), kTolerance / db()->Zoom())),
                           db()->Zoom());
    }
    /// Never deselects objects.
    TGAffectedObjects objectsAffectedBy(const TGPolygonRef& shape) const override
    {
        // Shift therefore only keeps the previous selection, and the lasso adds to it.
        return ObjectsAffectedByPolySelection(db(), shape, false);
    }
};

// Doesn't touch the selection, as it isn't based on ShapeSelectionDelegate. It returns the stroke
// as a smooth curve, during tracking and also at insertion.
class TGLassoSelectionADelegate : public StrokeDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        // Coarser than in the other tools, so the curve passes through few points and small
        // movements of the hand are lost.
        constexpr double kStep = 10;
        if (phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion)
            return {};
        TGObject curve(TGObjectType::smooth);
        curve.SetPolygonRef(thinnedStroke(kStep));
        return listOf({curve});
    }
};

using TGSwipeSelectionTool = TGToolWith<TGSwipeSelectionToolDelegate>;
using TGPolygonSelectionTool = TGToolWith<TGPolygonSelectionToolDelegate>;
using TGLassoSelectionTool = TGToolWith<TGLassoSelectionToolDelegate>;

const BuiltInTool kSwipe(swipeSelectionToolID, kNoAttributes, TGSwipeSelectionTool::tool);
const BuiltInTool kPolygon(polygonSelectionToolID, kNoAttributes, TGPolygonSelectionTool::tool);
const BuiltInTool kLasso(lassoSelectionToolID, kNoAttributes, TGLassoSelectionTool::tool);

} // namespace

std::shared_ptr<TGDrawingToolBase> TGLassoSelectionA::tool()
{
    return TGToolWith<TGLassoSelectionADelegate>::tool();
}
