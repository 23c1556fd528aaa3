// Moves the points inside an area, and keeps the other points of their objects in place. The user selects the
// points with a marquee or a lasso, and then clicks the start and the end of the move.

#include "BMUtilities/Cursors.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Select/DrawnArea.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Edit/MovePoints.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Selection/FacePicking.h"
#include "Tessagramdb/Selection/MarkedPoints.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

constexpr long kLassoCursor = 605;
constexpr long kMoveCursor = 634;
/// For the end of a dimension line, or the handle of a curve.
const QString kOnlyFollowers = u"These points only follow others: drag around the others instead"_qs;

// Read once, when editing begins; Entry::usesLasso holds the answer after that, so a change of the
// setting in the middle of an entry only affects the next one.
bool lassoMode()
{
    return TGUserDefaults::MovePointsSelectionMode() == 1;
}

// Each entry passes through three stages: the area, the start and the end. Every tracking pass
// goes through createObjectsForTracking(), which extends the area until prepareForDrag() fixes it,
// and from then on previews the move. The insertion phase changes the drawing itself. The stage is
// not stored separately: it follows from pointCountForSelect and the number of points placed.
class TGMovePointsToolDelegate : public TGBuiltInToolDelegate
{
public:
    void toolBeginEditing() override { mEntry = {.usesLasso = lassoMode()}; }
    void toolEndEditing() override
    {
        mEntry = {};
        // A global, set during tracking, so it would outlive this entry if it were not cleared
        // here.
        gMovedFrom.reset();
    }
    // The count may only be dereferenced once selecting() is false. With a frame, two points
    // define the area, so the entry is done at four.
    bool isDone() override { return !selecting() && placed() >= *mEntry.pointCountForSelect + 2; }
    bool allowSnappingToEntryPoints() override { return !selecting(); }
    bool awaitsReferencePoint() const override { return !selecting() && !hasSource(); }
    /// Most moves are constrained, so Shift frees the angle. Typed values also need the unconstrained
    /// pointer, which defines their directions.
    bool shouldConstrainTrackingPoint() override
    {
        return hasSource() && !TGDB::ConstrainRequested() && !tool()->editHandler()->EditFull();
    }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase == TGDrawingPhase::tracking)
            return createObjectsForTracking();
        // PerformMovePoints() edits the existing objects, so no new objects are returned. The
        // remarks come first, because they test the objects against the area where it was drawn,
        // and the points are about to leave it.
        if (phase == TGDrawingPhase::insertion && movesPoints()) {
            sayWhatStays();
            PerformMovePoints(db(), delta(), mEntry.lassoPoly);
        }
        return {};
    }

    /// Null until there is a start point to measure from.
    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override
    {
        if (!hasSource())
            return nullptr;
        const auto handler = std::make_shared<TGMoveEditHandler>(EditBarText(u"Edit - Move"_qs), db(), this);
        handler->AdoptAnchorPt(source());
        handler->SetList(mEntry.measured);
        handler->TakeShape(TGObject()); // the area may contain several objects, or parts of them
        handler->SetToolHeld(true);
        return handler;
    }

    void cursorUpdate() override
    {
        if (!tool()->editing())
            db()->SetIDCursor(kToolCursor);
        else if (selecting())
            db()->SetIDCursor(mEntry.usesLasso ? kLassoCursor : kPointingHandCursor);
        else
            db()->SetIDCursor(hasSource() ? kMoveCursor : kTargetCursor);
    }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto options = std::make_unique<FormPane>(u"TGMovePointsToolOptionsController"_qs, Form::Strip);
        // The order matters: lassoMode() takes the stored value 1 as the lasso, which is the
        // second segment counted from zero.
        options->segments({"modeControl", "Select with:"}, {"Frame", "Lasso"}, &lassoMode,
                          &TGUserDefaults::SetMovePointsSelectionMode);
        return options;
    }

private:
    // All that belongs to one entry. Assigning a new value drops everything together, including
    // the layer object, which is held from the end of the area until then.
    struct Entry
    {
        bool usesLasso = false;
        PointerStroke stroke{};
        TGPolygonRef lassoPoly{};
        std::vector<TGPoint> vPts{}; ///< inside the area
        /// The number of entered points that define the area. Set when the area is finished.
        std::optional<size_t> pointCountForSelect{};
        bool isRefused = false; ///< the area contains locked objects that must stay locked
        std::optional<TGLine> dragFace{};
        TGObjectList measured{nullptr}; ///< the list whose scale applies to lengths
        std::unique_ptr<StLayerOfList> layer{};
    };

    bool selecting() const { return !mEntry.pointCountForSelect; }
    bool hasSource() const { return !selecting() && placed() > *mEntry.pointCountForSelect; }
    // Only valid once the area is finished. The points of the area come first: after a frame,
    // which uses indexes 0 and 1, the start is at 2 and the end at 3.
    TGPoint source() const { return point(*mEntry.pointCountForSelect); }
    TGPoint destination() const { return point(*mEntry.pointCountForSelect + 1); }
    // Zero until the start is placed; after that, it follows the end point. A start at (10, 10)
    // and an end at (25, 10) give (15, 0). The preview, the outline and the final move all use
    // this value.
    TGPoint delta() const { return hasSource() ? destination() - source() : TGPoint(); }
    // Guards both the preview and the change to the drawing, so a refused entry can still take its
    // start and end, but alters nothing.
    bool movesPoints() const { return delta() != TGPoint() && !mEntry.isRefused; }

    TGObjectList createObjectsForTracking()
    {
        if (selecting())
            followArea();
        else
            followFace();
        if (!tool()->editing())
            return {}; // canceled while the user was asked

        gMovedFrom = hasSource() ? std::optional(source()) : std::nullopt;
        if (hasSource())
            showLine(source(), destination());
        // These marks stay at the original places of the points, while the outline and the copies
        // move.
        for (const TGPoint& inside : mEntry.vPts)
            tool()->addConstructionItem(TGConstructionPoint(inside));
        TGObjectList shown;
        if (movesPoints())
            shown = MovePointsObjects(db(), delta(), mEntry.lassoPoly, MovePointsCopies::affected);
        shown.Append(db(), createSelectObject());
        return shown;
    }

    TGObject createSelectObject() const
    {
        TGObject outline = AreaOutline(mEntry.lassoPoly, db()->Zoom());
        outline.SetPenAlpha(0.5);
        outline.Offset(db(), delta());
        return outline;
    }

    /// The area is not snapped: its edge would snap to the points that it should enclose.
    void followArea()
    {
        constexpr double kLassoStep = 10;
        if (mEntry.usesLasso) {
            mEntry.stroke.Follow(tool()->rawTrackPt(), kLassoStep, db()->Zoom());
            mEntry.lassoPoly = TGPolygonRef(mEntry.stroke.Points());
        } else {
            // The second corner is read before it is placed, so the frame follows the pointer.
            // Bounds() makes the direction irrelevant: corners (50, 40) and (10, 80) span 10 to 50
            // and 40 to 80.
            mEntry.lassoPoly =
                TGPolygonRef(TGLine(tool()->rawPointAtIndex(0), tool()->rawPointAtIndex(1)).Bounds());
            // The button is up after only one corner, so the user clicked instead of dragging, and
            // a second click must finish the frame.
            if (placed() == 1 && !BMU::StillDown())
                SayInStrip(kClickWhereItEnds);
        }
        // Collected anew on each pass, since the area can also shrink away from points that it
        // enclosed before.
        mEntry.vPts.clear();
        FindLassoPoints(db(), mEntry.lassoPoly, mEntry.vPts);
        forEachObjectNear([](const TGObjectSpec& object) { UnMark(object); }); // the move needs no marks
        // A lasso ends when the button is released, a frame when its second corner is placed.
        if (mEntry.usesLasso ? !BMU::StillDown() : placed() > 1)
            prepareForDrag();
    }

    void prepareForDrag()
    {
        // Ends the selecting stage. The next point to be placed becomes the start.
        mEntry.pointCountForSelect = placed();
        bool hasLocked = false;
        forEachObjectNear(
            [&](const TGObjectSpec& object) { LockedObjIncluded(object, mEntry.lassoPoly, hasLocked); });
        // The user is only asked if a locked object is affected.
        mEntry.isRefused = hasLocked && !OKToUnlock();
        if (mEntry.isRefused)
            mEntry.vPts.clear();
        std::vector<TGObjectList> lists;
        forEachObjectNear([&](const TGObjectSpec& object) {
            // Comparing with the last list is enough as long as the iterator delivers the objects
            // of a list together.
            if (MovesWithPoints(object, mEntry.lassoPoly) && (lists.empty() || lists.back() != object.List()))
                lists.push_back(object.List());
            if (!mEntry.usesLasso && holdsSomeCornersOf(*object)) // a lasso changes its shape
                SayInStrip(u"A rectangle moves as a whole. To stretch it, use Move Points in Area"_qs);
        });
        // A refused area is not reported as empty, although its points have just been cleared.
        if (!mEntry.isRefused && !AnyPointMoves(db(), mEntry.lassoPoly))
            return giveUp();
        mEntry.measured = ListForTypedMove(db(), lists);
        mEntry.layer = std::make_unique<StLayerOfList>(db(), mEntry.measured);
    }

    void giveUp()
    {
        // Points may lie inside and still not move by themselves, hence the two messages.
        SayUntilNextPress(mEntry.vPts.empty() ? kNothingEnclosed : kOnlyFollowers);
        sayWhatStays();
        tool()->setDoneWithSuccess(false);
    }

    void sayWhatStays() const
    {
        bool leavesBricks = false;
        forEachObjectNear([&](const TGObjectSpec& object) {
            leavesBricks = leavesBricks || LeavesBricks(object, mEntry.lassoPoly);
        });
        const auto isIn = [this](const TGObject& object) {
            return MovesWithPoints(object, mEntry.lassoPoly);
        };
        // When called from giveUp(), there is no start yet, so movesPoints() is false and the
        // first two remarks are left empty.
        SayEachUntilNextPress(
            {movesPoints() && LeavesRunningNumbers(db(), mEntry.lassoPoly) ? kRunningNumbersStay : QString(),
             movesPoints() && LosesMeasures(db(), delta(), mEntry.lassoPoly) ? kMeasureIsLost : QString(),
             leavesBricks ? kBricksStay : QString(), LayersThatStay(db(), mEntry.lassoPoly.Bounds(), isIn)});
    }

    bool holdsSomeCornersOf(const TGObject& object) const
    {
        if (!object.WhatObjInSet(TGObjectType::rect, TGObjectType::rtRect, TGObjectType::rrect))
            return false;
        // Built from the unrotated rectangle and its angle, to get the corners where they really
        // are. Two corners of four inside give true; none or all four give false.
        const TGPolygonRef corners(object.UnRtRect(), object.RotationAngle());
        const auto isInside = [this](const TGPoint& corner) { return mEntry.lassoPoly.Contains(corner); };
        return std::ranges::any_of(corners.Points(), isInside) &&
               !std::ranges::all_of(corners.Points(), isInside);
    }

    void forEachObjectNear(const std::function<void(const TGObjectSpec&)>& action) const
    {
        // Only the bounds of the area are searched, so an object may be delivered that lies
        // outside a lasso. Actions that depend on the real shape must test against lassoPoly.
        TGObjectIterator objects(db(), false, &TGObject::VisibleObjectTest, UnlockedRequestedLayers);
        for (objects.Within(mEntry.lassoPoly.Bounds()); objects.Next();)
            action(objects.Spec());
    }

    /// The move can also be perpendicular to the first edge that it meets.
    void followFace()
    {
        // Before the start is placed, the edge under the pointer is looked up on each pass and
        // only shown. The first edge found afterwards is kept for the rest of the entry.
        const TGLine face = mEntry.dragFace ? *mEntry.dragFace : PickFace(db(), destination()).face;
        // Both ends coincide, so there is no edge to show and no direction to derive.
        if (face.p1 == face.p2)
            return;
        TGObject edge(TGObjectType::line);
        edge.SetLinePts(face.p1, face.p2);
        tool()->addConstructionObject(edge);
        // Testing dragFace makes sure that the angle is added once, not on every pass. A
        // horizontal edge adds the vertical direction.
        if (hasSource() && !mEntry.dragFace) {
            db()->TemporaryConstrainAngles().push_back(face.Perpendicular().Angle());
            mEntry.dragFace = face;
        }
    }

    Entry mEntry;
};

using TGMovePointsTool = TGToolWith<TGMovePointsToolDelegate>;

const BuiltInTool kMovePoints(kMovePointsToolID, kNoAttributes, TGMovePointsTool::tool);

} // namespace
