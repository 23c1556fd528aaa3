/*
 * Computes the lines that mark the middle of an object, without storing them in a drawing. The
 * constructor reduces a shape to an unrotated frame and a turn, SetPointer can then change the
 * turn of a circle or the position that selects a corner, and Marks builds the lines from that
 * state. The arms of a cross are laid out level and upright, then rotated about their centre. An
 * object that is not a line and has no frame gives an empty list, so the result also tells whether
 * an object can be marked.
 */
#include "TessagramPro/Tools/Marks/CenterMarkJob.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Operations/CenterLines.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

CenterMarkJob::CenterMarkJob(TGPtr<TGDB> db, const TGObject& object) : mDB(db), mObject(object.Copy())
{
    if (object.ObjectType() == T::poly)
        mRect = object.PolygonRef().Bounds();
    else if (object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::rtArc, T::arc, T::oval, T::rOval))
        mRect = object.UnRtRect();
    if (object.WhatObjInSet(T::rtRect, T::rrect, T::rtArc, T::rOval))
        mTurn = -GetRotAngle(object);
    double radius = 0;
    mIsCircle = object.ObjectType() == T::oval && IsCircle(mRect, mPointer, radius);
    // Set after IsCircle, which gets mPointer as an argument. Until SetPointer is called, no
    // corner is nearer to this point than the middle itself, so a rounded rectangle gets the cross
    // of the whole shape.
    mPointer = mRect.MidPt();
}

void CenterMarkJob::SetPointer(TGPoint pointer)
{
    mPointer = pointer;
    if (mIsCircle)
        mTurn = GetAngle(mRect.MidPt(), pointer);
}

std::vector<TGObject> CenterMarkJob::Marks() const
{
    if (mObject.ObjectType() == T::line)
        return {Tick()};
    if (mRect.Null())
        return {};
    const TGPoint middle = mRect.MidPt();
    if (mObject.ObjectType() == T::rrect) {
        const double radius = CornerDiameter(mObject) / 2;
        // The centers of the corner arcs before rotation. A frame from (0, 0) to (100, 60) with
        // radius 10 gives (10, 10), (90, 10), (10, 50) and (90, 50).
        const TGRect corners = {mRect.left + radius, mRect.top + radius, mRect.right - radius,
                                mRect.bottom - radius};
        TGPoint nearest = middle;
        for (const double h : {corners.left, corners.right})
            for (const double v : {corners.top, corners.bottom}) {
                TGPoint corner(h, v);
                RotatePtAbout(corner, mTurn, middle);
                nearest = NearestPt(mPointer, corner, nearest);
            }
        if (nearest != middle)
            return Cross(nearest, radius, radius);
    }
    return Cross(middle, mRect.Width() / 2, mRect.Height() / 2);
}

std::vector<TGObject> CenterMarkJob::Cross(TGPoint centre, double halfWidth, double halfHeight) const
{
    std::vector<TGObject> lines;
    for (const TGPoint& half : {TGPoint(halfWidth, 0), TGPoint(0, halfHeight)}) {
        TGPoint a = centre - half, b = centre + half;
        RotatePtAbout(a, mTurn, centre);
        RotatePtAbout(b, mTurn, centre);
        TGObject line = NewToolObject(T::line);
        SetCtrLine(mDB, a, b, line);
        std::ranges::copy(CrossedInDash(line), std::back_inserter(lines));
    }
    return lines;
}

/// The tick is solid and black, whatever the line looks like.
TGObject CenterMarkJob::Tick() const
{
    const TGLine line = mObject.Line();
    const double angle = GetAngle(line.p1, line.p2) + 90, reach = mDB->DimensionSetup().WitnessExtend();
    TGObject tick = mObject.Copy();
    // The negative reach puts the second end on the other side of the line, so the tick is twice
    // WitnessExtend long.
    tick.SetLinePts(RadialPt(line.MidPt(), angle, reach), RadialPt(line.MidPt(), angle, -reach));
    tick.SetDash({});
    tick.SetPenPattern(kBlackPat());
    RemoveArrows(tick);
    tick.SetLocked(false);
    return tick;
}
