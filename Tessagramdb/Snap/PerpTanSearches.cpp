#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Tangents.h"
#include "Tessagramdb/Selection/PickedShape.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapSearches.h"
#include "Tessagramdb/Snap/SnapShapes.h"

#include <QScopeGuard>

#include <limits>

using T = TGObjectType;

// Finds the far end of a line that is perpendicular or tangent to the object under the pointer. If the line
// also started perpendicular or tangent to an object, its start slides along that object, and the end is
// placed so that both conditions hold.

namespace {

std::optional<TGPoint> Anchor(const TGPtr<TGDB>& db)
{
    if (gTGAction & kEditingSession)
        return db->LastClick();
    if (gTGAction & (kPerpendicularAnchor | kTangentAnchor))
        return gPerpTanSnapDeltaPt;
    return {};
}

/// Picks the object with the nearest outline, at the nearest point of that outline.
bool PickNearby(const TGPtr<TGDB>& db, TGPoint point, TGObjectSpec& object)
{
    const TGSnapType provided = ProvidedSnapType();
    const auto restore = qScopeGuard([provided] { SetProvidedSnapType(provided); });
    return FindOutline(db, ReachOfVertices(db, point), point, nullptr) && FindPickObj(db, point, object);
}

/// Returns an empty object if nothing is hit.
TGObject ShapeAt(const TGPtr<TGDB>& db, const TGPoint& point)
{
    TGObjectSpec picked;
    if (!FindPickObj(db, point, picked) && !PickNearby(db, point, picked))
        return {};
    return picked->ObjectType() == T::xtnlGrp ? PickedMember(db, picked) : PickedShape(db, picked);
}

bool IsStraight(const TGObject& object)
{
    return object.WhatObjInSet(T::line, T::dimLine, T::guideLine);
}

/// The circle to which the start of the line is tangent.
std::optional<TGRect> FirstCircle()
{
    const TGObject& first = gPerpTanSnap.TanObj();
    if (!SnapEllipse::Fits(first) || !SnapEllipse(first).IsCircle())
        return {};
    return SnapEllipse(first).rect;
}

TGPoint Nearer(const TGPoint& point, const TGPoint& first, const TGPoint& second)
{
    return LineMagnitude(first, point) < LineMagnitude(second, point) ? first : second;
}

/// Whether the point is not in the gap of an arc. The ends belong to the arc, within rounding.
bool IsOnArc(const TGObject& object, const TGPoint& point)
{
    if (!object.WhatObjInSet(T::arc, T::rtArc, T::dimArc))
        return true;
    const SnapEllipse ellipse(object);
    const TGLine ends = ArcChord(object);
    return SamePoint(point, ends.p1) || SamePoint(point, ends.p2) ||
           InArcBounds(ellipse.rect, object.StartAngle(), object.ArcAngle(), ellipse.Upright(point));
}

/// Moves the point to the nearer one of those that are not in the gap of an arc.
bool MoveToNearer(const TGObject& object, TGPoint& point, const TGPoint& first, const TGPoint& second)
{
    const TGPoint nearer = Nearer(point, first, second), other = nearer == first ? second : first;
    if (!IsOnArc(object, nearer) && !IsOnArc(object, other))
        return false;
    point = IsOnArc(object, nearer) ? nearer : other;
    return true;
}

/// Returns the edge to which the line is perpendicular at its start. On a curve, this is the tangent at the
/// place from which the line touches a circle, or runs through its center if the radius is 0.
std::optional<TGLine> FirstEdge(const TGPoint& anchor, const TGPoint& centre, double radius = 0,
                                const TGPoint& side = {})
{
    const TGObject& first = gPerpTanSnap.PerpObj();
    if (first.ObjectType() == T::bez)
        return TangentWithNormal(first, anchor, centre, radius, side);
    return IsStraight(first) ? std::optional(first.Line()) : std::nullopt;
}

/// Two lines are tangent to the circle and perpendicular to the edge. Moves the point to the end of the
/// nearer one.
void TangentPerpen(TGPoint& point, const TGLine& edge, const TGRect& circle)
{
    const TGPoint radius = edge.Delta().Normalized() * (circle.Width() / 2);
    const TGPoint middle = edge.PerpendicularPt(circle.MidPt());
    point = Nearer(point, middle + radius, middle - radius);
}

/// Moves the point to where the nearer one of two lines that are perpendicular to the edge touches the
/// circle.
bool PerpenTangent(TGPoint& point, const TGLine& edge, const TGObject& object)
{
    const TGRect circle = SnapEllipse(object).rect;
    const TGPoint radius = edge.Delta().Normalized() * (circle.Width() / 2);
    return MoveToNearer(object, point, circle.MidPt() + radius, circle.MidPt() - radius);
}

/// Moves the point to where a common tangent touches the second circle. The tangent leaves the first circle
/// on the side of the last click, and is the outer or the crossing one, whichever is nearer.
bool TangentTangent(const TGPtr<TGDB>& db, TGPoint& point, const TGRect& first, const TGObject& object)
{
    const TGRect second = SnapEllipse(object).rect;
    const TGPoint across = second.MidPt() - first.MidPt();
    const double apart = across.Length(), r1 = first.Width() / 2, r2 = second.Width() / 2;
    if (apart == 0 || std::abs(r1 - r2) > apart)
        return true;
    const double side = across.Cross(db->LastClick() - first.MidPt()) > 0 ? 1 : -1;
    const auto touch = [&](double cosine, double turn) {
        return GetArcPt(second, across.Angle() + side * ArcCos(cosine) + turn, 0);
    };
    const TGPoint outer = touch((r1 - r2) / apart, 0);
    const TGPoint crossing = apart > r1 + r2 ? touch((r1 + r2) / apart, std::numbers::pi) : outer;
    return MoveToNearer(object, point, outer, crossing);
}

/// A line that is perpendicular to a circle runs through its center. Returns false if it can't be
/// perpendicular to the curve on which it began, too.
bool PerpenPerpen(TGPoint& point, const SnapEllipse& curve, const TGPoint& pointer, const TGPoint& anchor)
{
    const TGObject& first = gPerpTanSnap.PerpObj();
    const TGPoint centre = curve.Centre();
    TGPoint direction;
    if (SnapEllipse::Fits(first)) {
        direction = SnapEllipse(first).Centre() - centre;
    } else if (const std::optional<TGLine> edge = FirstEdge(anchor, centre)) {
        direction = edge->PerpendicularPt(centre) - centre;
        if (SamePoint(direction, {})) // the line runs through the center: either side will do
            direction = pointer - edge->PerpendicularPt(pointer);
    } else if (first.ObjectType() == T::bez) {
        return false;
    }
    if (!SamePoint(direction, {}))
        point = curve.Toward(centre + direction);
    return true;
}

bool PerpendicularToCurve(const TGObject& object, TGPoint& point, TGPoint anchor)
{
    const SnapEllipse curve(object);
    if (const std::optional<TGRect> first = FirstCircle(); first && curve.IsCircle()) {
        // A line that is perpendicular to a circle runs through its center.
        TGPoint centre = curve.Centre();
        if (LineLength(centre, first->MidPt()) <= first->Width() / 2)
            return false;
        TGObject line(T::line);
        SetTangentLine(anchor, centre, gPerpTanSnap.TanObj(), line); // touches where the start will be
        if (!SamePoint(centre, curve.Centre()))
            return false;
    }
    TGPoint foot;
    FindPerpendicularArcPt(foot, anchor, curve.rect, curve.rotation);
    if (object.ObjectType() != T::rtArc && !PerpenPerpen(foot, curve, point, anchor))
        return false;
    if (!IsOnArc(object, foot)) // try the far side
        foot = gPerpTanSnap.PerpObj().EmptyObject() ? FarthestArcPt(anchor, curve.rect, curve.rotation)
                                                    : curve.Centre() * 2 - foot;
    if (!IsOnArc(object, foot))
        return false;
    point = foot;
    return true;
}

bool FindPerpendicularSnap(const TGObject& object, TGPoint& point, const TGPoint& anchor)
{
    if (SnapEllipse::Fits(object))
        return PerpendicularToCurve(object, point, anchor);
    // A line can't be perpendicular to two lines that are not parallel. Rectangles are accepted without
    // checking their edges.
    const TGObject& first = gPerpTanSnap.PerpObj();
    if ((IsStraight(first) || first.ObjectType() == T::bez) &&
        !object.WhatObjInSet(T::rect, T::rtRect, T::rrect))
        return false;

    const TGObject base = PerpendicularBase(object, point);
    const TGPoint from = SnapEllipse::Fits(first) ? SnapEllipse(first).Centre() : anchor;
    const std::optional<TGRect> circle = FirstCircle();
    if (base.ObjectType() == T::bez && !IsStraight(first)) {
        std::optional<TGLine> tangent =
            circle ? TangentWithNormal(base, point, circle->MidPt(), circle->Width() / 2, anchor)
                   : TangentWithNormal(base, point, from);
        // Between two round corners, both ends of the line slide until it is perpendicular to both.
        for (int fitting = 0; fitting < 10 && tangent && first.ObjectType() == T::bez; ++fitting)
            if (const std::optional<TGLine> start = TangentWithNormal(first, anchor, tangent->p1))
                tangent = TangentWithNormal(base, point, start->p1);
        if (tangent) {
            point = tangent->p1;
            return true;
        }
    }
    const std::optional<TGLine> edge =
        IsStraight(base) ? std::optional(base.Line()) : NearestStraightEdge(point, object);
    if (!edge)
        return false;
    point = edge->PerpendicularPt(from);
    if (circle)
        TangentPerpen(point, *edge, *circle);
    return true;
}

/// Moves the point to the nearer of the two tangent points.
bool TangentFrom(const TGPoint& anchor, const TGObject& object, TGPoint& point)
{
    const TGRect ellipse = SnapEllipse(object).rect;
    TGPoint first, second;
    return TangentToOval(ellipse.MidPt(), anchor, ellipse.Width() / 2, ellipse.Height() / 2, first, second) &&
           MoveToNearer(object, point, first, second);
}

} // namespace

bool PerpendicularSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext*)
{
    const std::optional<TGPoint> anchor = Anchor(db);
    return anchor && FindPerpendicularSnap(ShapeAt(db, point), point, *anchor);
}

bool TangentSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext*)
{
    const std::optional<TGPoint> anchor = Anchor(db);
    if (!anchor || *anchor == point)
        return false;
    const TGObject object = ShapeAt(db, point);
    if (!object.WhatObjInSet(T::arc, T::oval, T::dimArc))
        return false;

    const TGObject& begin = gPerpTanSnap.PerpObj();
    const bool beganAtCircle = SnapEllipse::Fits(begin) && SnapEllipse(begin).IsCircle();
    const TGPoint from = beganAtCircle ? SnapEllipse(begin).Centre() : *anchor;
    const SnapEllipse curve(object);
    if (!curve.IsCircle())
        return TangentFrom(from, object, point);
    if (const std::optional<TGRect> first = FirstCircle())
        return TangentTangent(db, point, *first, object);
    const std::optional<TGLine> edge = FirstEdge(*anchor, curve.Centre(), curve.rect.Width() / 2, point);
    if (edge)
        return PerpenTangent(point, *edge, object);
    return begin.ObjectType() != T::bez && TangentFrom(from, object, point);
}
