/*
 * Finds circles that touch two lines or circles and, the other way round, the radius that suits a
 * pointer position. The centre of a fillet is as far from each shape as its radius, so the
 * Get...Fillet functions shift both shapes by the radius and intersect the results. The picked
 * points tell to which side a shape is shifted. Each result also carries a corner point, from
 * which SetArc decides which of the two arcs between the touching points is meant. The
 * Get...FilletRad functions solve the same distances for the radius. Nothing is kept between
 * calls.
 */
#include "TessagramPro/Tools/Corners/FilletCircles.h"

#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

namespace {

struct Circle
{
    explicit Circle(const TGRect& rect) : centre(rect.MidPt()), radius(rect.Width() / 2) {}

    // A point exactly on the circle doesn't count as inside.
    bool Holds(TGPoint p) const { return LineLength(centre, p) < radius; }
    // Returns the point of the circle in the direction of p, which must not be the centre.
    TGPoint Toward(TGPoint p) const { return centre + (p - centre).Normalized() * radius; }

    TGPoint centre;
    double radius;
};

/// Returns the parallel on the given side of the line.
TGLine ParallelToward(const TGLine& line, TGPoint side, double distance)
{
    const auto way = aDirection(GetDirection(line.p1, line.p2, side));
    return line + RadialPt({}, GetOffAng(line.p1, line.p2, way), distance);
}

/// Returns one point if the line touches the circle. It is exactly the touching point, because a circle
/// around it must touch the line, too.
std::vector<TGPoint> Crossings(const TGLine& line, const Circle& circle)
{
    // Within this tolerance the line counts as touching. GetLCFillet relies on the number of
    // points: one centre means a semicircle.
    constexpr double kTouches = 1e-6;
    const TGPoint foot = line.PerpendicularPt(circle.centre);
    const double distance = LineLength(circle.centre, foot);
    if (circle.radius <= 0 || distance > circle.radius + kTouches)
        return {};
    if (distance > circle.radius - kTouches)
        return {foot};
    // Half the chord, by Pythagoras: a radius of 5 and a distance of 3 give 4 to each side of the
    // foot.
    const TGPoint half = line.Delta().Normalized() * std::sqrt(sqr(circle.radius) - sqr(distance));
    return {foot - half, foot + half};
}

std::vector<TGPoint> Crossings(const TGRect& first, const TGRect& second)
{
    unsigned long count = 0;
    TGPoint a, b;
    IntersectCircles(first, second, count, a, b);
    return count == 0 ? std::vector<TGPoint>() : count == 1 ? std::vector{a} : std::vector{a, b};
}

TGPoint Nearest(const std::vector<TGPoint>& points, TGPoint to)
{
    // The list must not be empty, since the result of the search is dereferenced. Callers check
    // that first.
    return *std::ranges::min_element(points, {}, [=](TGPoint p) { return LineLength(p, to); });
}

/// Returns the concentric circle on which the centers of all circles lie that touch this one from inside or
/// outside and have the given radius.
TGRect CentresAlong(const Circle& circle, bool inside, double radius)
{
    return SetSquareRect(circle.centre, inside ? circle.radius - radius : circle.radius + radius);
}

} // namespace

void FilletCircle::SetArc(bool towardCorner, TGObject& arc) const
{
    // Sorting the angles makes the touching points interchangeable. The direct way from start to
    // end contains the corner or it doesn't, and the other arc runs the opposite way round. For
    // touching points at 350 and 80 and a corner at 30, the corner is outside 80 to 350, so the
    // arc toward it sweeps 350 - 80 - 360 = -90.
    const auto [start, end] = std::minmax({GetAngle(centre, touch1), GetAngle(centre, touch2)});
    const double toCorner = GetAngle(centre, corner);
    const bool facesCorner = start < toCorner && toCorner < end;
    const double sweep = facesCorner == towardCorner ? end - start : end - start - 360;
    // The angles so far run counterclockwise from the right, but arcs are stored clockwise from
    // the top. Hence 90 - start and the reversed sweep.
    SetArcSangArcAngRectR(90 - start, -sweep, SetSquareRect(centre, radius), arc);
}

std::optional<FilletCircle> GetLLFillet(const TGLine& first, const TGLine& second, TGPoint firstPick,
                                        TGPoint secondPick, double radius)
{
    // Each line is shifted toward the pick on the other one, which selects one of the four sectors
    // around the crossing. For the two axes picked at their positive ends and a radius of 2, the
    // centre is (2, 2).
    const TGLine a = ParallelToward(first, secondPick, radius), b = ParallelToward(second, firstPick, radius);
    TGPoint centre, corner;
    if (!(radius > 0) || !Intersection(a.p1, a.p2, b.p1, b.p2, centre) ||
        !Intersection(first.p1, first.p2, second.p1, second.p2, corner))
        return {};
    return FilletCircle{centre, radius, first.PerpendicularPt(centre), second.PerpendicularPt(centre),
                        corner};
}

std::optional<FilletCircle> GetLCFillet(const TGLine& line, const TGRect& rect, TGPoint linePick,
                                        TGPoint circlePick, TGPoint near, double radius)
{
    if (!(radius > 0))
        return {};
    const Circle circle(rect);
    const std::vector<TGPoint> crossings = Crossings(line, circle);
    // The fillet can be inside only if the line really crosses the circle. A line that just
    // touches it, or passes by, is handled from outside.
    const bool inside = crossings.size() == 2 && circle.Holds(linePick);
    if (inside && radius >= circle.radius)
        return {};
    // With a circle of radius 5 and a fillet of radius 2, the centres are 3 from the circle's
    // centre if the fillet is inside, and 7 if it is outside.
    const std::vector<TGPoint> centres =
        Crossings(ParallelToward(line, circlePick, radius), Circle(CentresAlong(circle, inside, radius)));
    if (centres.empty())
        return {};

    // The centre has to be chosen before the corner: when the line crosses the circle twice, the
    // crossing nearer to this centre is the one being rounded.
    const TGPoint centre = Nearest(centres, near);
    // The touching points of a semicircle are opposite each other. It faces away from the kept part of the
    // line.
    const TGPoint corner = centres.size() == 1 ? centre * 2 - linePick
                           : crossings.empty() ? line.PerpendicularPt(circle.centre)
                                               : Nearest(crossings, centre);
    return FilletCircle{centre, radius, line.PerpendicularPt(centre), circle.Toward(centre), corner};
}

std::optional<FilletCircle> GetCCFillet(const TGRect& firstRect, const TGRect& secondRect, TGPoint firstPick,
                                        TGPoint secondPick, TGPoint near, double radius)
{
    if (!(radius > 0))
        return {};
    const Circle first(firstRect), second(secondRect);
    // The tests are crosswise: a pick on the second circle that is inside the first puts the
    // fillet inside the first. Such a fillet must be smaller than the circle around it.
    const bool inFirst = first.Holds(secondPick), inSecond = second.Holds(firstPick);
    if ((inFirst && radius >= first.radius) || (inSecond && radius >= second.radius))
        return {};
    const std::vector<TGPoint> centres =
        Crossings(CentresAlong(first, inFirst, radius), CentresAlong(second, inSecond, radius));
    if (centres.empty())
        return {};

    const TGPoint centre = Nearest(centres, near);
    FilletCircle fillet{centre, radius, first.Toward(centre), second.Toward(centre), {}};
    const std::vector<TGPoint> crossings = Crossings(firstRect, secondRect);
    // Makes a corner point when one circle holds the fillet and the outlines don't cross. It is 30
    // degrees from the touching point, on the side chosen by the other circle's centre. A distance
    // of 1 is enough, since SetArc uses only the direction.
    const auto beside = [centre](const Circle& circle, TGPoint touch, const Circle& other) {
        const double turn = GetDirection(circle.centre, centre, other.centre) ? 30 : -30;
        return RadialPt(centre, GetAngle(centre, touch) + turn, 1);
    };
    // A single centre is on the line through the centres of both circles, and so are the touching
    // points. A quarter turn away from that line therefore faces neither of them.
    if (centres.size() == 1)
        fillet.corner = inFirst != inSecond ? near : RadialPt(centre, GetAngle(centre, first.centre) + 90, 1);
    else if (!crossings.empty())
        fillet.corner = Nearest(crossings, centre);
    else if (inFirst)
        fillet.corner = beside(first, fillet.touch1, second);
    else if (inSecond)
        fillet.corner = beside(second, fillet.touch2, first);
    else
        fillet.corner = MidPt(first.centre, second.centre);
    return fillet;
}

double GetLLFilletRad(const TGLine& first, const TGLine& second, TGPoint firstPick, TGPoint secondPick,
                      TGPoint pointer)
{
    TGPoint corner;
    if (!Intersection(first.p1, first.p2, second.p1, second.p2, corner))
        return 0;
    const double start = GetAngle(corner, first.PerpendicularPt(firstPick));
    const double turn = GetDeltaAngle(start, GetAngle(corner, second.PerpendicularPt(secondPick)));
    // The pointer must be in the sector between the picked parts of the lines. Elsewhere no fillet
    // of this corner can follow it.
    if (!AnginArc(start, turn, GetAngle(corner, pointer)))
        return 0;
    const TGPoint touch = NearestPt(pointer, first.PerpendicularPt(pointer), second.PerpendicularPt(pointer));
    // The foot of the pointer on the nearer line becomes the touching point. If it is 3 from the
    // corner, a right angle gives tan(45) * 3 = 3.
    return std::abs(std::tan(Degrees2Radians(turn / 2)) * LineLength(corner, touch));
}

/// The center of the fillet is on the ray from the circle's center through the pointer, equally far from the
/// line and the circle.
double GetLCFilletRad(const TGLine& line, const TGRect& rect, TGPoint circlePick, TGPoint pointer)
{
    const Circle circle(rect);
    const TGPoint foot = line.PerpendicularPt(circle.centre);
    // Heights are measured from the line toward the pointer, so a negative height is on the other
    // side of the line.
    const TGPoint normal = (pointer - line.PerpendicularPt(pointer)).Normalized();
    const auto heightOf = [&](TGPoint p) { return (p - foot).Dot(normal); };
    const bool crosses = LineLength(circle.centre, foot) < circle.radius;
    const bool inside = !(LineLength(circle.centre, pointer) > circle.radius);
    // If the line crosses the circle, a pointer inside needs the circle's pick on its own side.
    // Otherwise the pointer has to be outside the circle, on the same side of the line as the
    // circle's centre.
    if (crosses ? inside && heightOf(circlePick) < 0 : inside || heightOf(circle.centre) < 0)
        return 0;

    const double slope = (pointer - circle.centre).Normalized().Dot(normal);
    // With radius r, the fillet's centre has the height of the circle's point on the ray, plus r *
    // slope outside or minus r * slope inside, and this height must equal r. If that point is 6
    // above the line and the ray goes straight down, the opening is 2 and r is 3.
    const double opening = inside ? 1 + slope : 1 - slope;
    return opening < 1e-9 ? 0 : std::max(heightOf(circle.Toward(pointer)) / opening, 0.0);
}

double GetCCFilletRad(const TGRect& firstRect, const TGRect& secondRect, TGPoint firstPick,
                      TGPoint secondPick, TGPoint pointer)
{
    const Circle first(firstRect), second(secondRect);
    const bool inFirst = first.Holds(secondPick), inSecond = second.Holds(firstPick);
    // The pointer has to be inside the same circles as the fillet.
    if (first.Holds(pointer) != inFirst || second.Holds(pointer) != inSecond)
        return 0;

    const double distance = LineLength(first.centre, second.centre);
    const std::vector<TGPoint> crossings = Crossings(firstRect, secondRect);
    if (!inFirst && !inSecond) {
        const double height = LineLength(pointer, PerpendicularPt(first.centre, second.centre, pointer));
        // The possible centres form a hyperbola around the two circle centres, and the fillet's
        // centre is taken at the pointer's height above their connecting line. Two circles of
        // radius 3 that are 8 apart and a height of 3 give a widening of 0.5625, and a radius of 4
        // * 1.25 - 3 = 2.
        const double widening = sqr(2 * height) / (sqr(distance) - sqr(first.radius - second.radius));
        return distance / 2 * std::sqrt(widening + 1) - (first.radius + second.radius) / 2;
    }
    if (inFirst && inSecond) {
        if (crossings.size() < 2)
            return 0;
        // Inside both circles, the distances from the fillet's centre to theirs add up to room - 2
        // * radius. The pointer is projected onto the common chord for this: at a crossing the
        // radius is 0.
        const TGPoint foot = PerpendicularPt(crossings[0], crossings[1], pointer);
        const double room = first.radius + second.radius;
        return std::min(room - distance,
                        room - LineLength(foot, first.centre) - LineLength(foot, second.centre)) /
               2;
    }
    const Circle& outer = inFirst ? first : second; // the pointer is inside this circle
    const Circle& other = inFirst ? second : first;
    if (crossings.size() == 2)
        return std::min(LineLength(pointer, Nearest(crossings, pointer)),
                        (distance + outer.radius - other.radius) / 2);
    const std::vector<TGPoint> ends = Crossings(TGLine(other.centre, pointer), outer);
    // The line meets the outer circle on both sides of the inner centre. The end on the pointer's
    // side is needed, and the fillet fills the gap between the circles there.
    const auto ahead = std::ranges::find_if(
        ends, [&](TGPoint end) { return (end - other.centre).Dot(pointer - other.centre) > 0; });
    return ahead == ends.end() ? 0 : (LineLength(other.centre, *ahead) - other.radius) / 2;
}
