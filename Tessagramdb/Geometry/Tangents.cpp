/*
 * Finds the tangents from a point to an oval or arc, and lets one of them follow a drag.
 * PickTangentObj starts the drag through InitTangent; SetTangentLine then settles the direction
 * once and has PosTangLine place the line. PosTangLine takes its touching points from
 * TangentToOval, and turns to PinTangLine2Arc when the chosen one lies off the arc. The drag state
 * is global.
 */
#include "Tessagramdb/Geometry/Tangents.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Selection/PickedShape.h"
#include "Tessagramdb/Snap/TGSnapState.h"

using T = TGObjectType;

namespace {

/// The distance that the pointer must move before its direction counts.
constexpr double kSetOffDistance = 9;

TGPoint gTanPosPt;
bool gTanCWDir = true;
bool gTanDecidedDir = false;

TGRect EllipseOf(const TGObject& object)
{
    return object.ObjectType() == T::arc ? object.UnRtRect() : object.Bounds();
}

} // namespace

bool TangentToOval(TGPoint centre, TGPoint p, double rh, double rv, TGPoint& t1, TGPoint& t2)
{
    if (rh <= 0 || rv <= 0)
        return false;
    // Tangents stay tangents when stretched, so they are found on the unit circle.
    const TGPoint radii(rh, rv), unit = (p - centre) / radii;
    if (unit.Length() <= 1)
        return false;
    FindTangentsToCircle({}, unit, 1, t2, t1);
    // With radii 4 and 2 around the origin, p = (8, 0) becomes (2, 0), which touches at (0.5,
    // ±0.87); scaled back, that is (2, ±1.73).
    t1 = centre + t1 * radii;
    t2 = centre + t2 * radii;
    return true;
}

void PosTangLine(bool isCircle, bool first, TGPoint p, const TGObject& object, TGObject& line, bool& ok)
{
    const TGRect ellipse = EllipseOf(object);
    TGPoint clockwise, anticlockwise;
    ok = TangentToOval(ellipse.MidPt(), p, ellipse.Width() / 2, ellipse.Height() / 2, clockwise,
                       anticlockwise);
    if (!ok)
        return;
    TGPoint touch = first == isCircle ? anticlockwise : clockwise;
    // p and touch are passed twice: the copies keep the old tangent while the references receive
    // the pinned one. The caller's own point does not change.
    if (object.ObjectType() == T::arc && !InArcBounds(ellipse, object.StartAngle(), object.ArcAngle(), touch))
        PinTangLine2Arc(object, p, touch, p, touch, first, isCircle);
    line.SetLinePts(p, touch);
}

void PinTangLine2Arc(const TGObject& arc, TGPoint& free, TGPoint& end, TGPoint p, TGPoint touch, bool first,
                     bool isCircle)
{
    TGLine ends;
    arc.GetArcPoints(ends.p1, ends.p2);
    end = LineLength(touch, ends.p1) < LineLength(touch, ends.p2) ? ends.p1 : ends.p2;

    const TGPoint centre = arc.UnRtRect().MidPt(), radii = arc.UnRtRect().Size() / 2;
    TGPoint along(LineLength(p, touch), 0);
    along.Rotate(FindTangentAngle(radii.h * radii.h, radii.v * radii.v, centre, end));
    // The angle describes a line, not a way along it. The cross product tells which way `along`
    // runs round the ellipse, so that the free end lands on the side of the chosen tangent.
    const bool runsAnticlockwise = (end - centre).Cross(along) < 0;
    free = runsAnticlockwise == (first == isCircle) ? end + along : end - along;
}

double FindTangentAngle(double rhSquared, double rvSquared, TGPoint centre, TGPoint point)
{
    const TGPoint d = point - centre;
    return d.v * rhSquared == 0 ? std::numbers::pi / 2 : std::atan(-d.h * rvSquared / (d.v * rhSquared));
}

bool SolveEquation(double rhSquared, double rvSquared, TGPoint centre, TGPoint& point, bool solveV)
{
    const TGPoint d = point - centre;
    const double square =
        solveV ? rvSquared * (1 - d.h * d.h / rhSquared) : rhSquared * (1 - d.v * d.v / rvSquared);
    // A miss makes the square negative; the zero root then puts the point level with the centre.
    // Squares of 25 and d = (3, 4) give 16, so d.v goes from 4 to -4.
    const double root = square > 0 ? std::sqrt(square) : 0;
    const auto axis = solveV ? &TGPoint::v : &TGPoint::h;
    point.*axis = centre.*axis + (d.*axis > 0 ? -root : root);
    return square >= 0;
}

bool PickTangentObj(TGPtr<TGDB> db, TGPoint point, TGObject& out)
{
    out = TGObject();
    if (!TestSnap(TGSnapType::tangent))
        return false;
    const TGObject shape = PickShapeToSnapTo(db, point);
    if (!shape.WhatObjInSet(T::arc, T::oval))
        return false;
    out = shape;
    InitTangent(point);
    return true;
}

void InitTangent(TGPoint point)
{
    gTanPosPt = point;
    gTanCWDir = true;
    gTanDecidedDir = false;
}

void SetTangentLine(TGPoint& touch, TGPoint& pointer, const TGObject& object, TGObject& line)
{
    TGTrace("%s", __func__);
    const TGRect ellipse = EllipseOf(object);
    const bool isCircle = IsTrueCircle(ellipse);
    if (!gTanDecidedDir) {
        if (LineLength(pointer, gTanPosPt) <= kSetOffDistance)
            return;
        const bool setsOffClockwise = (gTanPosPt - ellipse.MidPt()).Cross(pointer - ellipse.MidPt()) > 0;
        // PosTangLine reverses `first` for circles in the same way, so the two cancel out: a
        // clockwise start picks the clockwise point on a circle (false) and on other ellipses
        // (true).
        gTanCWDir = setsOffClockwise != isCircle;
        gTanDecidedDir = true;
    }
    bool ok = false;
    PosTangLine(isCircle, gTanCWDir, pointer, object, line, ok);
    // Pinning to an arc's end moves the free end too, so the pointer is read back. Without a
    // tangent, the drag starts again from here and the direction is chosen anew.
    if (ok)
        line.GetLinePts(pointer, touch);
    else
        InitTangent(pointer);
}
