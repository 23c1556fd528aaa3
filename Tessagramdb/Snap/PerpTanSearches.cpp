#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Tangents.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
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

/// Two lines are perpendicular to the edge and tangent to the circle. Moves the point to the end of the
/// nearer one: its end on the circle if it began on the edge, otherwise its end on the edge.
void PerpenTangent(TGPoint& point, const TGLine& edge, const TGRect& circle)
{
    const TGPoint radius = edge.Delta().Normalized() * (circle.Width() / 2);
    const TGPoint middle =
        gPerpTanSnap.PerpObj().EmptyObject() ? edge.PerpendicularPt(circle.MidPt()) : circle.MidPt();
    point = Nearer(point, middle + radius, middle - radius);
}

/// Moves the point to where a common tangent touches the second circle. The tangent leaves the first circle
/// on the side of the last click, and is the outer or the crossing one, whichever is nearer.
void TangentTangent(const TGPtr<TGDB>& db, TGPoint& point, const TGRect& first, const TGRect& second)
{
    const TGPoint across = second.MidPt() - first.MidPt();
    const double apart = across.Length(), r1 = first.Width() / 2, r2 = second.Width() / 2;
    if (apart == 0 || std::abs(r1 - r2) > apart)
        return;
    const double side = across.Cross(db->LastClick() - first.MidPt()) > 0 ? 1 : -1;
    const auto touch = [&](double cosine, double turn) {
        return GetArcPt(second, across.Angle() + side * ArcCos(cosine) + turn, 0);
    };
    const TGPoint outer = touch((r1 - r2) / apart, 0);
    point = apart > r1 + r2 ? Nearer(point, outer, touch((r1 + r2) / apart, std::numbers::pi)) : outer;
}

/// A line that is perpendicular to a circle runs through its center.
void PerpenPerpen(TGPoint& point, const SnapEllipse& curve, const TGPoint& pointer)
{
    const TGObject& first = gPerpTanSnap.PerpObj();
    const TGPoint centre = curve.Centre();
    TGPoint direction;
    if (SnapEllipse::Fits(first)) {
        direction = SnapEllipse(first).Centre() - centre;
    } else if (IsStraight(first)) {
        const TGLine line = first.Line();
        direction = line.PerpendicularPt(centre) - centre;
        if (SamePoint(direction, {})) // the line runs through the center: either side will do
            direction = pointer - line.PerpendicularPt(pointer);
    }
    if (!SamePoint(direction, {}))
        point = curve.Toward(centre + direction);
}

void PerpendicularToCurve(const TGObject& object, TGPoint& point, TGPoint anchor)
{
    const TGPoint pointer = point;
    const SnapEllipse curve(object);
    FindPerpendicularArcPt(point, anchor, curve.rect, curve.rotation);
    if (object.ObjectType() != T::rtArc)
        PerpenPerpen(point, curve, pointer);
}

std::optional<TGLine> EdgeToStandOn(const TGObject& object, const TGPoint& pointer)
{
    // A line can't be perpendicular to two lines that are not parallel. Rectangles are accepted without
    // checking their edges.
    if (IsStraight(gPerpTanSnap.PerpObj()) && !object.WhatObjInSet(T::rect, T::rtRect, T::rrect))
        return {};
    if (object.ObjectType() == T::guideLine)
        return object.Line();
    if (object.WhatObjInSet(T::smooth, T::bez))
        return NearestStraightEdge(pointer, ObjectToPoly(object, TGUserDefaults::PolyError()));
    return NearestStraightEdge(pointer, object);
}

bool FindPerpendicularSnap(const TGObject& object, TGPoint& point, const TGPoint& anchor)
{
    if (SnapEllipse::Fits(object)) {
        PerpendicularToCurve(object, point, anchor);
        return true;
    }
    const std::optional<TGLine> edge = EdgeToStandOn(object, point);
    if (!edge)
        return false;
    const TGObject& first = gPerpTanSnap.PerpObj();
    point = edge->PerpendicularPt(SnapEllipse::Fits(first) ? SnapEllipse(first).Centre() : anchor);
    if (const std::optional<TGRect> circle = FirstCircle())
        PerpenTangent(point, *edge, *circle);
    return true;
}

/// Moves the point to the nearer of the two tangent points, if it lies within the object's bounds.
bool TangentFrom(const TGPoint& anchor, const TGObject& object, TGPoint& point)
{
    const TGRect ellipse = SnapEllipse(object).rect;
    TGPoint first, second;
    if (!TangentToOval(ellipse.MidPt(), anchor, ellipse.Width() / 2, ellipse.Height() / 2, first, second))
        return false;
    constexpr double kMargin = 2;
    TGRect rect = object.Bounds();
    rect.Outset(kMargin);
    double best = kNothingFound;
    const SnapContest contest{kMeasureBoth, point, point, best, rect};
    contest.Offer(first, TGSnapType::tangent);
    contest.Offer(second, TGSnapType::tangent);
    return best != kNothingFound;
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

    const SnapEllipse curve(object);
    const std::optional<TGRect> firstCircle = FirstCircle();
    if (curve.IsCircle() && firstCircle)
        TangentTangent(db, point, *firstCircle, curve.rect);
    else if (curve.IsCircle() && gPerpTanSnap.PerpObj().ObjectType() == T::line)
        PerpenTangent(point, gPerpTanSnap.PerpObj().Line(), curve.rect);
    else
        return TangentFrom(*anchor, object, point);
    return true;
}
