/*
 * Finds which corner of two crossing lines a picked point lies in. Corner::At computes the vertex
 * and has LegOf measure either line against the other; without a leg on both lines there is no
 * corner. PointOn then measures along a leg from the vertex.
 */
#include "Tessagramdb/Geometry/Corner.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"

namespace {

std::optional<Corner::Leg> LegOf(const TGLine& line, const TGLine& other, const TGPoint& vertex,
                                 const TGPoint& pick)
{
    // A pick that was snapped to the other line is on neither side of it, even if rounding says otherwise.
    const bool eitherSide = other.Distance(pick) < kCoincidence;
    // An end on the wrong side of the other line counts as 0, so the farthest end on the pick's
    // side becomes the kept end.
    const auto reach = [&](const TGPoint& end) {
        return eitherSide || other.HalfSpace(end) == other.HalfSpace(pick) ? LineLength(vertex, end) : 0;
    };
    const TGLine inward = reach(line.p1) >= reach(line.p2) ? line : TGLine(line.p2, line.p1);
    if (reach(inward.p1) < kCoincidence)
        return {};
    // With ends 10 and 4 from the vertex in the same direction, nearest is 4. If they lie in
    // opposite directions, the line passes the vertex and nearest is 0.
    const bool stopsShort = (inward.p1 - vertex).Dot(inward.p2 - vertex) > 0;
    return Corner::Leg{line, inward.p1, reach(inward.p1), stopsShort ? reach(inward.p2) : 0};
}

} // namespace

double AngleOfLine(TGPoint p, TGPoint q)
{
    double angle = ArcTan(q, p);
    MakeAnglePositive(angle);
    return angle;
}

std::optional<Corner> Corner::At(const TGPoint& pick, const TGLine& first, const TGLine& second)
{
    TGPoint vertex;
    if (!LineXLine(first, second, vertex))
        return {};
    const std::optional<Leg> leg1 = LegOf(first, second, vertex, pick),
                             leg2 = LegOf(second, first, vertex, pick);
    if (!leg1 || !leg2)
        return {};
    return Corner{vertex, *leg1, *leg2};
}

TGPoint Corner::PointOn(const Leg& leg, double distance) const
{
    return vertex + (leg.keptEnd - vertex).Normalized() * distance;
}
