/*
 * Works out how a dragged handle changes an arc or a circle. StretchedCopy starts from a fresh
 * copy of the target, then turns one end of the arc towards the pointer or fits a circle through
 * it. NewAngle translates the pointer into an angle on the arc's ellipse, which AdjustArcEndPt
 * uses to move the start or the end.
 */
#include "Tessagramdb/Edit/Gestures/ReshapeHandlers.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGHandles.h"

namespace {

void MakeCircular(TGObject& object, const TGPoint& through)
{
    object.SetUnRtRect(RadiusCircle(object.UnRtRect().MidPt(), through));
}

} // namespace

void TGReshapeArcHandler::Tracking()
{
    mDB->SetLastClick(mTarget->UnRtRect().MidPt());
    StretchedCopyHandler::Tracking();
}

TGObject TGReshapeArcHandler::StretchedCopy() const
{
    TGObject arc = mTarget->Copy();
    if (arc.StartAngle() < 0)
        arc.SetStartAngle(arc.StartAngle() + kFullTurn);
    if (mHandle == kArcStartHandle || mHandle == kArcEndHandle)
        AdjustArcEndPt(arc, mHandle);
    else if (mHandle == kArcRadiusHandle)
        MakeCircular(arc, mCurrent);
    // Comes last, so that the dimension is laid out from the new angles or radius.
    if (arc.ObjectType() == TGObjectType::dimArc)
        DimArc(mDB, arc);
    return arc;
}

void TGReshapeArcHandler::AdjustArcEndPt(TGObject& arc, long long handle) const
{
    double start = arc.StartAngle(), end = start + arc.ArcAngle();
    double& moving = handle == kArcStartHandle ? start : end;
    double pointer;
    NewAngle(arc, mCurrent, pointer);
    moving += std::remainder(pointer - moving, kFullTurn); // the shorter way around

    // Beyond a full turn, the arc runs in the other direction to the same end.
    double sweep = end - start;
    // If an arc sweeps 0.9 of a turn and its end is dragged 0.2 further, 1.1 becomes 1.1 - 2 =
    // -0.9: the end is at the same place, reached backwards.
    if (std::abs(sweep) > kFullTurn)
        sweep -= std::copysign(2 * kFullTurn, sweep);
    MakeAnglePositive(start);
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
}

TGObject TGReshapeCircleHandler::StretchedCopy() const
{
    TGObject oval = mTarget->Copy();
    MakeCircular(oval, mCurrent);
    return oval;
}

void NewAngle(TGObject arc, TGPoint point, double& angle)
{
    GetRArcAngle(point, arc.UnRtRect(), arc.ObjectType() == TGObjectType::rtArc ? arc.RotationAngle() : 0,
                 angle);
}
