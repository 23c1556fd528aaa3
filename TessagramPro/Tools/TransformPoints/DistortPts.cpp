/*
 * Pulls a four-cornered frame out of shape and carries the gathered points along with it. The
 * frame lives in mMapper, which pairs the original box with the current corners, so a drag edits
 * only the corners and the transformation methods read the result. Until the first drag, Began and
 * Pressed fit the frame to the points again. Once Drag has set mIsDragged, the corners persist,
 * and a press either grips the frame again, places the points or ends the tool.
 */
#include "TessagramPro/Tools/TransformPoints/DistortPts.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramPro/Tools/TransformPoints/PointsTools.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGGroups.h"

using T = TGObjectType;

namespace {

constexpr size_t kCorners = std::tuple_size_v<DistortMapper::Corners>;

} // namespace

DistortPts::DistortPts(TGPtr<TGDB> db, const TGObject& area, const aDistortPtsSet& settings)
    : PointTransform(db, area, settings.SelObjs), mShowAction(settings.ShowAction)
{
}

// The distortion

/// No object keeps its shape, so each is converted to a kind whose points can move.
void DistortPts::TransformWholeObj(TGObject& object) const
{
    // Points, ellipses and rectangles are handled first by kind. The later branches ask for a
    // leading part, then for hinged leaves, and finally for loose points, so an object that fits
    // several of them is treated by the first.
    if (object.ObjectType() == T::point)
        object.SetDataPoint(Transformed(object.DataPoint()));
    else if (IsElliptic(object))
        StretchAsBez(object);
    else if (object.WhatObjInSet(T::rect, T::rtRect, T::rrect))
        StretchAsPoly(object);
    else if (TGObject* const leading = LeadingPart(object)) {
        StretchObject(*leading, 1, true);
        FollowLeadingPart(object);
    } else if (HingedLeaves(object) > 0 && BoxInOurObj(object.Bounds(mDB))) {
        StretchMembers(object, 1, true); // like the wall around it
    } else if (std::vector<TGPoint> own = OwnPoints(object); !own.empty()) {
        // The points are changed in a copy and put back in a single call. An object without points
        // of its own stays as it is.
        std::ranges::for_each(own, [this](TGPoint& point) { TransformPt(point); });
        PlaceOwnPoints(mDB, object, own);
    }
}

void DistortPts::StretchEntireDimensionGroup(TGObject& group, double scale, bool final) const
{
    StretchMembers(group, scale, final);
}

void DistortPts::TransformBitmap(TGObject& bitmap, bool final) const
{
    // MapBitmap needs a mapper that it may modify, because MapPoint and UnMapPoint aren't const.
    // This method is const, so it passes a copy.
    DistortMapper mapper = mMapper;
    MapBitmap(bitmap, final, mapper);
}

// The frame

PointTransform::Next DistortPts::Began()
{
    // AreaChanged comes here too, so another area gets a new frame. A box that is too narrow ends
    // the tool with a hint.
    if (ResetDistortFrameBox())
        return Next::goOn;
    SayUntilNextPress(u"These points are too close together for a frame: drag around more"_qs);
    return Next::done;
}

bool DistortPts::ResetDistortFrameBox()
{
    constexpr double kSmallest = 10; // on paper, or on screen if the view is enlarged
    // The mapper is replaced even if the result is false. Callers must then stop, because
    // DistortPt divides by the width and height of the box, which can be 0. Zooms below 1 count as
    // 1: a box 40 wide and 4 high fails at zoom 2, since 4 x 2 is 8, and passes at zoom 3 with 12.
    mMapper = DistortMapper(PointsBox());
    return std::min(PointsBox().Width(), PointsBox().Height()) * std::max(mDB->Zoom(), 1.0) >= kSmallest;
}

TGObject DistortPts::Frame() const
{
    const auto& [a, b, c, d] = mMapper.quad;
    return ClosedPolygon({a, b, c, d});
}

bool DistortPts::FrameContains(TGPoint point) const
{
    return PtInThisObj(Frame(), point);
}

std::optional<DistortPts::Grip> DistortPts::PtInCornerHdl(TGPoint point) const
{
    // Where handles overlap, the corner with the lowest index wins.
    for (size_t corner = 0; corner < kCorners; ++corner) {
        TGRect handle;
        CalcBigHndl(mDB, handle, mMapper.quad[corner]);
        if (handle.Contains(point))
            return Grip{corner, 1};
    }
    return {};
}

std::optional<DistortPts::Grip> DistortPts::PickPolySide(TGPoint point) const
{
    constexpr double kHalfPen = 0.5; // pixels
    for (size_t side = 0; side < kCorners; ++side) {
        // Side n joins corners n and n + 1, and the remainder closes the frame: side 3 runs from
        // corner 3 back to corner 0.
        if (MyTestLine(mDB, mMapper.quad[side], mMapper.quad[(side + 1) % kCorners], point, kHalfPen))
            return Grip{side, 2};
    }
    return {};
}

std::optional<DistortPts::Grip> DistortPts::GripAt(TGPoint point) const
{
    // Corners go first, because each one also lies on two sides and could otherwise hardly be
    // gripped alone.
    const auto corner = PtInCornerHdl(point);
    return corner ? corner : PickPolySide(point);
}

void DistortPts::MoveCorners(Grip grip, TGPoint by)
{
    // The index may run past the last corner. A grip of {3, 2} moves corners 3 and 0, and {0, 4}
    // moves the whole frame.
    for (size_t corner = grip.first; corner < grip.first + grip.count; ++corner)
        mMapper.quad[corner % kCorners] += by;
}

// Feedback

QCursor DistortPts::GhostCursor(bool) const
{
    // The tests follow the same order as in Pressed, so the cursor announces what a press would
    // do.
    if (GripAt(mUnsnapped))
        return Fernworks::penDrag();
    if (!mIsDragged)
        return Fernworks::whitePenDrag();
    return FrameContains(mUnsnapped) ? Fernworks::gavel() : Fernworks::cancelRedBig();
}

void DistortPts::DrawFrameAndGhosts(TGStrokeworks* env, bool asObjects)
{
    DrawObj(mDB, env, Frame(), kGuidelineDraw);
    if (mShowAction)
        DrawGhosts(env, asObjects);
}

void DistortPts::DrawAnts(TGStrokeworks* env)
{
    if (!mIsDragged)
        return PointTransform::DrawAnts(env);
    DrawFrameAndGhosts(env, false);
    DrawDistortHdls(env);
}

void DistortPts::DrawDistortHdls(TGStrokeworks* env) const
{
    for (const TGPoint& corner : mMapper.quad)
        DrawCornerHndl(env, corner);
}

// The gesture

PointTransform::Next DistortPts::Pressed(bool)
{
    // Until the first drag, each press gathers the points again.
    if (!mIsDragged && !ResetDistortFrameBox())
        return Next::done;
    // Before the first drag, the frame has just been fitted again, so the grip is looked up in the
    // new corners.
    if (const auto grip = GripAt(mUnsnapped)) {
        Drag(*grip);
        return Next::goOn;
    }
    // An undistorted frame has nothing to apply, so a press beside its grips leaves the tool
    // running.
    if (!mIsDragged)
        return Next::goOn;
    return FrameContains(mUnsnapped) ? Place() : Next::done;
}

void DistortPts::Entered()
{
    // Without a drag the corners still match the box, and the distortion would leave the points
    // where they are.
    if (mIsDragged)
        Place();
}

/// A corner follows the pointer, and with Ctrl moves the whole frame. A side moves as far as the pointer.
void DistortPts::Drag(Grip grip)
{
    // This must be set before the next press, which would otherwise fit the frame again and
    // discard the dragged corners.
    mIsDragged = true;
    mDB->SetLastClick(mPointer);
    bool asObjects = false;
    do {
        mLoop.Scroll();
        mBuffer.Show([&](TGStrokeworks* env) { DrawFrameAndGhosts(env, asObjects); });
        ShowLocationPt(mDB, mPointer);
        const TGPoint before = mPointer;
        mLoop.NewTGMouseONoToggle(asObjects, mPointer);
        // Sides and the whole frame add up the steps between passes: if the pointer goes from
        // (100, 50) to (103, 50), both corners of a side move by (3, 0). A single corner jumps to
        // the pointer instead. The keys are read in each pass, so Ctrl can be pressed or released
        // during the drag.
        if (grip.count > 1)
            MoveCorners(grip, mPointer - before);
        else if (GetModKeys() == kCommandOnly)
            MoveCorners({0, kCorners}, mPointer - before);
        else
            mMapper.quad[grip.first] = mPointer;
    } while (mLoop.MouseDown());
}

// The tool

namespace {

bool DoDistortPtsTool(TGPtr<TGDB> db, TGPoint)
{
    // Each area gets a new DistortPts, which copies ShowAction, so a changed option applies from
    // the next one.
    return PressWithPointsTool(db, gDistortPtsSet.SelObjs, [&](const TGObject& area) {
        return DistortPts(db, area, gDistortPtsSet).MarchingAntsLoop();
    });
}

const StoredSetting kStored("DistortSets", gDistortPtsSet);

const ProceduralTool kDistortPtsTool({
    .id = fwDistortPointsToolID,
    .press = DoDistortPtsTool,
    .hover = [](TGPtr<TGDB> db, bool active) { HoverWithPointsTool(db, active, gDistortPtsSet.SelObjs); },
    .cursor = [] { SetPointsToolCursor(gDistortPtsSet.SelObjs); },
    .dock = [] { return std::vector{ToolDock::Segments(kSelectedPoints, gDistortPtsSet.SelObjs)}; },
    .options =
        [](FWDialog& dialog) {
            dialog.check({"ShowAction", "Show the objects while dragging"},
                         dialog.Edit(gDistortPtsSet).ShowAction);
        },
});

} // namespace
