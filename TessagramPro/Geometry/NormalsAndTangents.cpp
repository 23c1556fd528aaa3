/*
 * Finds the points where a line from a given point meets an object at a right angle or touches it,
 * and picks the objects for this. The pick functions reduce what they hit to a line, an ellipse or
 * arc, or a Bezier, the kinds that the later functions handle. Ellipses are solved in their own
 * unrotated frame or by library functions, while Bezier paths go through ContactSearch, which
 * turns the condition into a polynomial for each segment and keeps the solution nearest to the
 * hint.
 */
#include "TessagramPro/Geometry/NormalsAndTangents.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/Polynomial.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Tangents.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Snap/TGSnapState.h"

using T = TGObjectType;

namespace {

/// Returns an empty object if the snap is off or nothing is hit.
TGObject PickedFor(TGSnapType snap, const TGPtr<TGDB>& db, const TGPoint& point)
{
    if (!TestSnap(snap))
        return {};
    PickInfoRec pick(db);
    // Guides count only for perpendiculars.
    const bool hit =
        snap == TGSnapType::perpendicular ? pick.PickAllObjOrGuideDeep(point) : pick.PickAllObjDeep(point);
    return hit ? pick.TheObjS()->Copy() : TGObject();
}

bool TakeCurve(const TGObject& picked, TGObject& object)
{
    // The functions that use the picked object have no branch for a smooth polygon, so it has to
    // become a Bezier here.
    if (picked.ObjectType() == T::smooth)
        BSplineToBezier(picked, object);
    else if (IsElliptic(picked) || picked.ObjectType() == T::bez)
        object = picked;
    else
        return false;
    return true;
}

enum class Contact { normal, tangent };

/// Finds the point on Bezier segments where a line from `from` is normal or tangent to the curve. If there
/// are several, chooses the one nearest to `hint`.
class ContactSearch
{
public:
    ContactSearch(Contact contact, const TGPoint& from, const TGPoint& hint)
        : mContact(contact), mFrom(from), mHint(hint)
    {
    }

    void Search(const TGBezier& segment)
    {
        // May be called for several segments in turn, as the best point is kept between calls. A
        // node shared by two segments can be found twice; the strict comparison then keeps the
        // first.
        for (const double t : Parameters(segment)) {
            const TGPoint point = segment.TPt(t);
            if (!mFound || LineMagnitude(mHint, point) < LineMagnitude(mHint, mPoint)) {
                mFound = true;
                mPoint = point;
                mT = t;
            }
        }
    }

    bool Take(TGPoint& point, double& t) const
    {
        if (mFound) {
            point = mPoint;
            t = mT;
        }
        return mFound;
    }

private:
    std::vector<double> Parameters(const TGBezier& segment) const
    {
        constexpr double kRounding = 1e-12;
        TGPoint p0, p1, p2, p3;
        (segment - mFrom).Get(p0, p1, p2, p3);
        // The curve has been moved so that `from` is the origin. The point (h, v) is therefore
        // also the vector from `from` to the curve.
        const Polynomial h = Polynomial::OfBezier(p0.h, p1.h, p2.h, p3.h),
                         v = Polynomial::OfBezier(p0.v, p1.v, p2.v, p3.v);
        const Polynomial dh = Heading(p1.h - p0.h, p2.h - p1.h, p3.h - p2.h, p0 == p1, p2 == p3);
        const Polynomial dv = Heading(p1.v - p0.v, p2.v - p1.v, p3.v - p2.v, p0 == p1, p2 == p3);
        const double size = segment.Extents().Size().Length();
        // The line is normal where its dot product with the curve's direction is 0, and tangent
        // where the cross product is 0.
        const Polynomial condition = mContact == Contact::normal ? h * dh + v * dv : h * dv - v * dh;
        // The condition multiplies a position by a step along the curve, so the tolerance grows
        // with both. A segment of size 100 whose start is 900 away gets 1e-12 · 100 · 1000 = 1e-7.
        return condition.Roots(0, 1, kRounding * size * (size + p0.Length()));
    }

    /// Returns one coordinate of the curve's direction, from that coordinate of the steps between the four
    /// points. If a control point is on its node, the derivative is 0 there and would meet any condition, so
    /// that factor is left out.
    static Polynomial Heading(double first, double second, double third, bool restsAtStart, bool restsAtEnd)
    {
        // Both control points rest on their nodes, so the segment is straight and its direction is
        // constant.
        if (restsAtStart && restsAtEnd)
            return {second};
        // With `first` = 0, the derivative has the factor t. Dividing by it leaves 2 · second at
        // the start and `third` at the end, so steps of 0, 4 and 2 give 8 and 2.
        if (restsAtStart)
            return {2 * second, third - 2 * second};
        // The mirrored case: `third` is 0, and the factor 1 − t is divided out.
        if (restsAtEnd)
            return {first, 2 * second - first};
        // A third of the derivative, constant term first. The scale does not matter, since only
        // the roots of the condition are used.
        return {first, 2 * (second - first), first - 2 * second + third};
    }

    Contact mContact;
    TGPoint mFrom, mHint;
    // mPoint and mT mean nothing until this is true.
    bool mFound = false;
    TGPoint mPoint;
    double mT = 0;
};

void MoveOntoPath(ContactSearch search, const TGObject& path, TGPoint& point)
{
    const TGPolygonRef points = path.PolygonRef();
    // One search runs over all segments, so the point nearest to the hint is chosen from the whole
    // path and not for each segment.
    for (long segment = 0; segment <= LastSegmentIndex(points); ++segment)
        search.Search(GetBezSegment(points, segment));
    // Needed only for the call. The parameter would not tell which segment it belongs to.
    double t;
    search.Take(point, t);
}

void TouchEllipse(const TGObject& oval, TGPoint from, TGPoint hint, TGPoint& touch)
{
    const TGRect ellipse = oval.UnRtRect();
    const double rotation = GetRotAngle(oval);
    // Turns both points into the frame in which the ellipse is not rotated; the result is turned
    // back by the opposite angle below.
    RotatePtAbout(from, rotation, ellipse.MidPt());
    RotatePtAbout(hint, rotation, ellipse.MidPt());
    TGPoint first, second;
    // There is no tangent from a point inside the ellipse.
    if (!TangentToOval(ellipse.MidPt(), from, ellipse.Width() / 2, ellipse.Height() / 2, first, second))
        return;
    touch = NearestPt(hint, first, second);
    RotatePtAbout(touch, -rotation, ellipse.MidPt());
}

TGLine TangentOfEllipse(const TGObject& oval, TGPoint point)
{
    const TGRect ellipse = oval.UnRtRect();
    const double rotation = GetRotAngle(oval);
    FindNormalToEllipse(oval, false, point, point);
    TGPoint radius = point;
    RotatePtAbout(radius, rotation, ellipse.MidPt());
    radius -= ellipse.MidPt();
    // The tangent at (h, v) from the centre runs along (−v · width², h · height²). For a width of
    // 4 and a height of 2, the right end (2, 0) gives (0, 8), which is vertical. The length has no
    // meaning.
    TGPoint direction(-radius.v * ellipse.Width() * ellipse.Width(),
                      radius.h * ellipse.Height() * ellipse.Height());
    // A direction has no position, so it is turned about the origin and not about the centre.
    RotatePtAbout(direction, -rotation, {});
    return {point, point + direction};
}

bool PerpObjectAt(const TGPtr<TGDB>& db, const TGPoint& point, TGObject& object)
{
    const TGObject picked = PickedFor(TGSnapType::perpendicular, db, point);
    if (IsStraight(picked)) {
        object = picked;
        return true;
    }
    if (!picked.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::poly))
        return TakeCurve(picked, object);

    // Only the edge under the point counts, so the later functions can treat it like any other
    // line.
    TGLine edge;
    if (!PickRectOrPolyLinePts(db, picked, point, edge.p1, edge.p2))
        return false;
    object = NewObjectLike(picked, T::line);
    object.SetLine(edge);
    return true;
}

bool TangentObjectAt(const TGPtr<TGDB>& db, const TGPoint& point, TGObject& object)
{
    const TGObject picked = PickedFor(TGSnapType::tangent, db, point);
    if (picked.ObjectType() != T::dimArc)
        return TakeCurve(picked, object);
    object = NewObjectLike(picked, T::arc);
    SetArcSangArcAngRectR(GetStartAngle(picked), GetArcAngle(picked), picked.UnRtRect(), object);
    return true;
}

} // namespace

bool PickaPerpObject(const TGPtr<TGDB>& db, TGPoint point, TGObject& object)
{
    // The unsnapped position is tried only if the given point yields no usable object.
    return PerpObjectAt(db, point, object) || PerpObjectAt(db, UnsnappedClick(db, point), object);
}

bool PickaTangentObject(const TGPtr<TGDB>& db, TGPoint point, TGObject& object)
{
    return TangentObjectAt(db, point, object) || TangentObjectAt(db, UnsnappedClick(db, point), object);
}

void FindNormalToEllipse(const TGObject& oval, bool, TGPoint& foot, const TGPoint& from)
{
    // Takes the rotation as the object stores it, in radians, unlike the calls that use
    // GetRotAngle.
    FindPerpendicularArcPt(foot, from, oval.UnRtRect(), oval.RotationAngle());
}

bool FoundNormalToBezPts(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, TGPoint from, TGPoint hint,
                         TGPoint& foot, double& t)
{
    ContactSearch search(Contact::normal, from, hint);
    search.Search({p0, p1, p2, p3});
    return search.Take(foot, t);
}

void MakePerpToBez(const TGObject& path, TGPoint hint, TGPoint& foot, TGPoint from)
{
    MoveOntoPath({Contact::normal, from, hint}, path, foot);
}

void MakeLinePerpendicular(TGPoint hint, TGPoint& first, const TGPoint& second, const TGObject& object)
{
    // The same problem with the ends exchanged: `second` stays fixed and `first` receives the
    // foot.
    MakeLine2Perpend(hint, second, first, object);
}

void MakeLine2Perpend(TGPoint hint, TGPoint first, TGPoint& second, const TGObject& object)
{
    // The hint matters only for a Bezier. For other kinds of objects than these, `second` keeps
    // its value.
    if (IsStraight(object))
        second = object.Line().PerpendicularPt(first);
    else if (IsElliptic(object))
        FindNormalToEllipse(object, false, second, first);
    else if (object.ObjectType() == T::bez)
        MakePerpToBez(object, hint, second, first);
}

void SetTangLine(TGPoint hint, TGPoint& first, const TGPoint& second, const TGObject& object)
{
    SetTang2Line(hint, second, first, object);
}

void SetTang2Line(TGPoint hint, TGPoint first, TGPoint& second, const TGObject& object)
{
    // A straight object is not handled, and leaves `second` as it is.
    if (IsElliptic(object))
        TouchEllipse(object, first, hint, second);
    else if (object.ObjectType() == T::bez)
        MoveOntoPath({Contact::tangent, first, hint}, object, second);
}

TGLine TangentNear(TGPoint point, const TGObject& object)
{
    if (IsStraight(object)) {
        const TGPoint foot = object.Line().PerpendicularPt(point);
        // The second point only carries the direction, and may lie beyond the end of the object.
        return {foot, foot + object.Line().Delta()};
    }
    if (IsElliptic(object))
        return TangentOfEllipse(object, point);
    return object.ObjectType() == T::bez ? TangentOfCurve(object, point) : TGLine();
}

double NormalDirection(TGPoint point, const TGObject& object)
{
    // For an object that TangentNear does not handle, both points are null and the angle has no
    // meaning.
    const auto [foot, along] = TangentNear(point, object);
    // A tangent at 300° gives 390°, which becomes 30°.
    return Zeroto360(GetAngle(foot, along) + 90);
}
