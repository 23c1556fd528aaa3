// Measures the path, and arranges whole copies along it.

#include "TessagramPro/Tools/Patterns/BaseLinearPattern.h"

#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/RandomNumbers.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Mirror.h"

using T = TGObjectType;

// Sets the path's fields before calling GetOurSpacing, which is passed only the seed's bounds. The
// copies come last, because both ways of arranging them depend on the finished spacing.
void BaseLinearPattern::HandleLine(const TGObject& seed, const TGObject& line, double startLength)
{
    const auto [from, to] = line.Line();
    mLength = LineLength(from, to);
    mStart = startLength;
    mClosed = false;
    GetOurSpacing(seed.Bounds());
    mSpec.mRibbon ? RibbonOnLine(seed, from, to) : LinearPatOnLine(seed, from, to);
}

void BaseLinearPattern::HandleArc(const TGObject& seed, const TGObject& path, double startLength,
                                  double startAngle, TGPoint centre, double radius)
{
    // A whole oval gets a sweep of 360, so that lengths on it can wrap. Only an arc is asked for
    // its own sweep.
    mClosed = path.WhatObjInSet(T::oval, T::rOval);
    const double sweep = mClosed ? 360 : GetArcAngle(path);
    mCentre = centre;
    mRadius = radius;
    mStartAngle = startAngle;
    mLength = CircumfrenceCircle(radius) * std::abs(sweep) / 360;
    // Turns lengths into angles. The sign is opposite to the sweep, since a positive sweep runs
    // clockwise while plane angles grow counterclockwise. With radius 100 and sweep 90, the length
    // is about 157.1 and this is about -0.573. A path without length gets 0 instead of a division
    // by zero.
    mDegreesPerLength = mLength > 0 ? -sweep / mLength : 0;
    mStart = startLength;
    GetOurSpacing(seed.Bounds());
    mSpec.mRibbon ? RibbonOnArc(seed) : LinearPatOnArc(seed);
}

void BaseLinearPattern::HandlePoly(const TGObject& seed, const TGObject& polygon, double startLength)
{
    mPolygon = polygon.PolygonRef();
    FindPolyLength();
    // A polygon with fewer than two points has no legs, so nothing is placed and no action is
    // called.
    if (mLegEnds.empty())
        return;
    mStart = startLength;
    mClosed = polygon.Closed();
    GetOurSpacing(seed.Bounds());
    mSpec.mRibbon ? RibbonOnPoly(seed) : LinearPatOnPoly(seed);
}

// Builds running totals, not separate leg lengths: legs of 30 and 40 give mLegEnds 30 and 70, and
// mLength 70. No leg is added from the last point back to the first, so a closed polygon has to
// repeat its first point at the end.
void BaseLinearPattern::FindPolyLength()
{
    mLength = 0;
    mLegEnds.clear();
    for (int leg = 0; leg < mPolygon.LastIndex(); ++leg) {
        mLength += LineLength(mPolygon.GetPoint(leg), mPolygon.GetPoint(leg + 1));
        mLegEnds.push_back(mLength);
    }
}

// The start length for a click

double BaseLinearPattern::GetLineStartLength(const TGObject& line, TGPoint click) const
{
    const auto [from, to] = line.Line();
    // Projects the click onto the line's direction and keeps the result on the line. On a line
    // from (0, 0) to (100, 0), a click at (130, 20) gives 100, and one at (-5, 20) gives 0.
    return std::clamp((click - from).Dot((to - from).Normalized()), 0.0, LineLength(from, to));
}

double BaseLinearPattern::GetArcStartLength(const TGObject& path, TGPoint centre, double radius,
                                            TGPoint click, double& startAngle) const
{
    const double clicked = GetAngle(centre, click);
    if (!path.WhatObjInSet(T::arc, T::rtArc)) {
        // An oval has no first point, so the click becomes its start angle and the start length
        // stays 0.
        startAngle = path.WhatObjInSet(T::oval, T::rOval) ? clicked : 0;
        return 0;
    }

    startAngle = 90 - GetStartAngle(path) - GetRotAngle(path);
    const double sweep = GetArcAngle(path);
    const double perDegree = CircumfrenceCircle(radius) / 360;
    // The arguments are swapped with the sign of the sweep, so that the turn is measured from the
    // arc's start in the direction in which the arc runs.
    const double turned = sweep > 0 ? SwingAngle(clicked, startAngle) : SwingAngle(startAngle, clicked);
    if (turned <= std::abs(sweep))
        return turned * perDegree;

    // The click is beside the gap of the arc, so the nearer end counts: length 0 for the start, or
    // the whole length for the end.
    TGPoint start, end;
    GetArcPtsR(path, start, end);
    return LineLength(click, start) <= LineLength(click, end) ? 0 : std::abs(sweep) * perDegree;
}

double BaseLinearPattern::GetPolyStartLength(const TGPtr<TGDB>& db, const TGObject& polygon,
                                             TGPoint click) const
{
    long picked = 0;
    TGPoint foot;
    PickPolyLeg(db, click, polygon, picked, foot);
    const TGPolygonRef points = polygon.PolygonRef();
    // The part of the picked leg up to the foot, to which the loop adds the legs before it. With
    // legs of 30 and 40, a foot 10 along the second gives 40. It works from the polygon passed in,
    // so HandlePoly needn't have run.
    double length = LineLength(points.GetPoint(int(picked)), foot);
    for (int leg = 0; leg < picked; ++leg)
        length += LineLength(points.GetPoint(leg), points.GetPoint(leg + 1));
    return length;
}

// Whole copies

void BaseLinearPattern::LinearPatOnLine(const TGObject& seed, TGPoint from, TGPoint to) const
{
    TGPoint first, step;
    double angle = 0;
    CalcLinearPatDXDY(from, to, first, angle, step);
    // Mirrored once, before the loop. The random offset and rotation are chosen in CopyAt,
    // separately for each copy.
    const TGObject model = Mirrored(seed);
    for (int index = 0; index < mCount; ++index) {
        const TGPoint place = first + step * index;
        LengthAction(index == 0 ? 0 : LineLength(from, place), CopyAt(model, place, angle));
    }
}

void BaseLinearPattern::LinearPatOnArc(const TGObject& seed) const
{
    double first = 0, step = 0;
    GetArcPatAngles(first, step);
    const TGObject model = Mirrored(seed);
    for (int index = 0; index < mCount; ++index) {
        const double angle = first + step * index;
        AngleAction(angle, CopyAt(model, RadialPt(mCentre, angle, mRadius), DirectionOnArc(angle)));
    }
}

void BaseLinearPattern::LinearPatOnPoly(const TGObject& seed) const
{
    const TGObject model = Mirrored(seed);
    for (int index = 0; index < mCount; ++index) {
        const double length = mStart + mStep * index;
        double angle = 0;
        TGPoint place;
        // The length may lie beyond the ends of the path here, and LengthToPoints sorts that out.
        // The action still gets the length before wrapping.
        LengthToPoints(length, angle, place);
        LengthAction(length, CopyAt(model, place, angle));
    }
}

TGObject BaseLinearPattern::Mirrored(const TGObject& seed) const
{
    const TGObjectList copy(nullptr, seed.Copy());
    // Mirrors across the h axis through the seed's origin, which swaps the sides of the path but
    // keeps the direction along it. It works on a copy, so the caller's seed stays as it is.
    if (mMirror)
        MirrorObject(ActiveDrawingWindow(), 0, copy, {0, 0}, {100, 0}, false);
    return copy[0];
}

TGObject BaseLinearPattern::CopyAt(const TGObject& seed, TGPoint place, double angle) const
{
    TGObject copy = seed.Copy();
    // Rotates before moving, while the seed's origin is still at zero. Afterwards the copy would
    // swing around the paper's origin.
    RotateAboutZero(angle, copy);
    TGPoint jiggle;
    GetJiggleDelta(seed.Bounds(), mSpec.mRibbon, jiggle);
    copy.Offset(nullptr, place + jiggle);
    return copy;
}

void BaseLinearPattern::GetJiggleDelta(const TGRect& bounds, bool clamp, TGPoint& delta) const
{
    delta = {};
    if (!mSpec.mJiggle)
        return;
    const double direction = GetRandomR(0, 360);
    // The percentage applies to the mean of width and height: 10 percent of a seed 40 wide and 20
    // high gives at most 3.
    const double farthest = mSpec.mJigglePercent / 100 * (bounds.Width() + bounds.Height()) / 2;
    delta = RadialPt({}, direction, GetRandomR(0, farthest));
    if (clamp)
        delta.v = std::min(delta.v, -bounds.bottom);
}

void BaseLinearPattern::RotateAboutZero(double angle, TGObject& copy) const
{
    constexpr double kLeastRandomTurn = 5;
    // A ribbon ignores the chosen rotation. With no rotation chosen, neither branch runs and the
    // copy stays upright.
    if (mSpec.mRibbon || mSpec.mRotation == PatternRotation::withPath)
        RotateTheObj(nullptr, &copy, -angle, {});
    else if (mSpec.mRotation == PatternRotation::random)
        RotateTheObj(nullptr, &copy, -GetRandomR(kLeastRandomTurn, 360 - kLeastRandomTurn), {});
}

// Positions

void BaseLinearPattern::CalcLinearPatDXDY(TGPoint from, TGPoint to, TGPoint& first, double& angle,
                                          TGPoint& step) const
{
    angle = GetAngle(from, to);
    first = RadialPt(from, angle, std::max(mStart, 0.0));
    step = RadialPt({}, angle, mStep);
}

void BaseLinearPattern::GetArcPatAngles(double& first, double& step) const
{
    first = mStartAngle;
    if (mStart > 0)
        first += (mClosed ? mStart - mBehind : mStart) * mDegreesPerLength;
    step = mStep * mDegreesPerLength;
}

void BaseLinearPattern::LengthToPoints(double length, double& angle, TGPoint& point) const
{
    angle = 0;
    if (mLegEnds.empty())
        return;
    // Adds or subtracts one turn at most, so the length must be less than one path length beyond
    // either end. On a path of 100, 110 becomes 10 and -10 becomes 90.
    if (mClosed && length > mLength)
        length -= mLength;
    else if (mClosed && length < 0)
        length += mLength;

    // Search just inside the path, since a repeated end point has no direction.
    const double inside = std::min(std::max(length, std::numeric_limits<double>::min()), mLegEnds.back());
    // Finds the first leg that ends at or after the length. With leg ends 30 and 70, length 30 is
    // on leg 0 and 50 on leg 1. The unclamped length is passed on, so 90 on an open path lands 20
    // beyond the last point.
    CalcOurPoint(int(std::ranges::lower_bound(mLegEnds, inside) - mLegEnds.begin()), length, angle, point);
}

void BaseLinearPattern::CalcOurPoint(int leg, double length, double& angle, TGPoint& point) const
{
    const TGPoint end = mPolygon.GetPoint(leg + 1);
    angle = GetAngle(mPolygon.GetPoint(leg), end);
    // Measures from the leg's end, so the distance is negative on the leg itself: length 50 on a
    // leg ending at 70 goes back 20.
    point = RadialPt(end, angle, length - mLegEnds[leg]);
}
