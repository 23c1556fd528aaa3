/*
 * Rotates the gathered points about a centre, by an angle that is dragged, typed or taken from a
 * picked arc. Each gesture sets mCentre and mAngle, which TransformPt and TransformWholeObj read
 * for the ghosts and for the final change, and then ends in PlaceRotation. The tool object at the
 * end starts a new RotatePts for each area, so no angle carries over.
 */
#include "TessagramPro/Tools/TransformPoints/RotatePts.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Arcs/ArcSetter.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramPro/Tools/TransformPoints/PointsTools.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGDB.h"

// The rotation

void RotatePts::TransformPt(TGPoint& point) const
{
    // The sign is opposite to that in TransformWholeObj, because the two helpers count angles in
    // opposite directions. With equal signs, whole objects would turn away from the single points.
    RotatePtAbout(point, -mAngle, mCentre);
}

void RotatePts::TransformWholeObj(TGObject& object) const
{
    RotateTheObj(mDB, &object, mAngle, mCentre);
}

PointTransform::Next RotatePts::PlaceRotation()
{
    // Full turns change nothing and aren't placed: 360 and -720 both leave a remainder of 0, while
    // 450 leaves 90.
    return std::remainder(mAngle, 360) == 0 ? Next::done : Place();
}

// The gesture

QCursor RotatePts::GhostCursor(bool withOption) const
{
    return withOption ? Fernworks::pickleFork() : Fernworks::ctrRotation();
}

PointTransform::Next RotatePts::DoRadStretchByArc()
{
    TGObject arc;
    if (!PickCircularArc(mUnsnapped, kHiliteFillDraw, mCentre, arc))
        return Next::done;
    mAngle = GetArcAngle(arc);
    return PlaceRotation();
}

PointTransform::Next RotatePts::DoInteractiveRadStretch()
{
    FernEdit edit(mDB);
    TGPoint reference;
    bool shift = false;
    const Ending ending = TrackRay(mPointer, edit, mCentre, reference, shift);
    // The second ray is tracked only if the first was meant, and the rotation is placed only if
    // the second wasn't cancelled.
    return IsMeant(ending, mCentre, reference) && TrackRotation(edit, reference) ? PlaceRotation()
                                                                                 : Next::done;
}

bool RotatePts::TrackRotation(FernEdit& edit, TGPoint reference)
{
    edit.SetUpAngle(GetTessagramProLocalizedCStr255(u"Edit - Rotation"_qs), FernAngle::turn);
    TGPoint current = reference;
    TGObject sweep(TGObjectType::arc);
    ArcSetter setter(mCentre, reference, current, sweep);
    // mAngle is clockwise, but the edit bar counts counterclockwise, so an mAngle of 30 is shown
    // as -30.
    const auto shownAngle = [this] { return mAngle == 0 ? 0 : -mAngle; }; // never −0
    return Ending::cancelled != TrackNextPoint([&] {
               mLoop.Scroll();
               mBuffer.Show([&](TGStrokeworks* env) {
                   DrawGhosts(env);
                   DrawScreenGuideLine(mDB, env, mCentre, current);
               });
               ShowAngleOnly(edit, shownAngle());

               bool shift = false;
               mLoop.NewTGMouseS(shift, current);
               // The point must be restricted before the arc is set from it, or the angle would
               // ignore Shift.
               if (shift && mDB)
                   mDB->Restrict(mCentre, current);
               setter.SetTheArc(current, sweep);
               mAngle = GetArcAngle(sweep);
               return TypeOnTab([&] {
                   // The field uses the sign shown to the user, so typing 45 sets mAngle to -45.
                   double typed = shownAngle();
                   return Type(
                       edit, [&] { mAngle = -typed; }, [&] { return edit.EditAngle(typed); });
               });
           });
}

// The tool

namespace {

bool DoRotatePtsTool(TGPtr<TGDB> db, TGPoint)
{
    return PressWithPointsTool(db, gRotPtsSelObjs, [&](const TGObject& area) {
        return RotatePts(db, area, gRotPtsSelObjs).MarchingAntsLoop();
    });
}

const StoredSetting kStored("RotPtsSelObjs", gRotPtsSelObjs);

// The lambdas read the flag when they are called, so a switch by shaking or in the dock counts at
// the next press.
const ProceduralTool kRotatePtsTool({
    .id = fwRotatePointsToolID,
    .press = DoRotatePtsTool,
    .hover = [](TGPtr<TGDB> db, bool active) { HoverWithPointsTool(db, active, gRotPtsSelObjs); },
    .cursor = [] { SetPointsToolCursor(gRotPtsSelObjs); },
    .dock = [] { return std::vector{ToolDock::Segments(kSelectedPoints, gRotPtsSelObjs)}; },
});

} // namespace
