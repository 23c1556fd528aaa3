/*
 * Computes arcs that leave the open end of an object without a kink. The centre of the first arc
 * is put on the normal through that end, which makes the arc tangent to the object, and the
 * functions differ in how they find the distance along the normal. Where two arcs are set, they
 * meet on the line between their centres, so they share a tangent there too. SetArcAround then
 * writes each shape into an arc that the caller has made.
 */
#include "TessagramPro/Tools/Corners/ExtensionArcs.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Tools/Corners/OpenEnd.h"

bool SetExtensionArc(const OpenEnd& from, TGPoint pointer, std::optional<double> radius, TGObject& arc)
{
    const bool left = from.IsOnTheLeft(pointer);
    const TGPoint normal = RadialPt({}, from.Direction() + (left ? 90 : -90), 1);
    const TGPoint way = pointer - from.EndPt();
    const double aside = way.Dot(normal);
    // The normal points to the pointer's side, so `aside` is the pointer's distance from the
    // object's line. Near zero, the radius below would grow without limit. The negated test also
    // rejects NaN.
    if (!(aside > 1e-6))
        return false;
    // The circle that is tangent at the end and passes through the pointer has the radius way² /
    // (2 * aside). With the pointer 3 ahead and 1 aside, that is 10 / 2 = 5.
    const TGPoint centre = from.EndPt() + normal * radius.value_or(way.LengthSquared() / (2 * aside));
    SetArcAround(centre, from.EndPt(), pointer, left, arc);
    return true;
}

/// The line from the end of the object through the touching point also meets the circle where its tangent is
/// parallel to the object's direction (`top` below).
bool SetArcToCircle(const OpenEnd& from, TGPoint pointer, const TGRect& circle, TGObject& arc)
{
    const TGPoint middle = circle.MidPt(), end = from.EndPt();
    const TGPoint normal = RadialPt({}, from.Direction() + 90, 1);
    // Finds where the line from the end through `top` meets the circle a second time. With the end
    // at (0, 0), direction 0, and a circle of radius 5 around (10, 0), `top` is at (10, 5) and the
    // touching point at (6, 3). If the end coincides with `top`, there is no such line, and the
    // opposite point is used.
    const auto touch = [&](double radius) {
        const TGPoint top = normal * radius, way = end - middle - top;
        return way.LengthSquared() < 1e-12 ? middle - top
                                           : middle + top - way * (2 * top.Dot(way) / way.LengthSquared());
    };
    const double radius = circle.Width() / 2;
    // The negative radius gives the `top` on the other side of the circle, and so the second
    // possible touching point.
    const TGPoint to = NearestPt(pointer, touch(radius), touch(-radius));
    TGPoint centre;
    if (!Intersection(middle, to, end, end + normal, centre) || centre == end)
        return false;
    // The touching point decides the side, since the pointer may be on the other side of the object's line.
    SetArcAround(centre, end, to, from.IsOnTheLeft(to), arc);
    return true;
}

TGPoint SetFixedJoggle(const OpenEnd& from, double offset, bool toTheLeft, double radius1, double radius2,
                       TGObject& arc1, TGObject& arc2)
{
    const double side = toTheLeft ? 1 : -1, radii = radius1 + radius2;
    const TGPoint normal = RadialPt({}, from.Direction() + side * 90, 1);
    // Each arc turns by this angle, and together they shift the path by radii * (1 - cos(turn)).
    // Radii of 10 and 10 with an offset of 10 give acos(0.5), or 60 degrees. The clamp stops at a
    // half turn, so the shift can't exceed twice the sum of the radii.
    const double turn = Radians2Degrees(std::acos(std::clamp((radii - offset) / radii, -1.0, 1.0)));
    const TGPoint centre1 = from.EndPt() + normal * radius1;
    const TGPoint way = RadialPt({}, from.Direction() + side * (turn - 90), 1);
    const TGPoint centre2 = centre1 + way * radii;
    const TGPoint end = centre2 + normal * radius2;
    SetArcAround(centre1, from.EndPt(), centre2, toTheLeft, arc1);
    SetArcAround(centre2, centre1 + way * radius1, end, !toTheLeft, arc2);
    return end;
}

bool SetInteractiveJoggle(const OpenEnd& from, TGPoint target, double direction, TGObject& arc1,
                          TGObject& arc2)
{
    constexpr double kLargestRadius = 7200;
    // Both centers are on the normals, at the same distance w from the ends, and 2w apart.
    const TGPoint normal1 = RadialPt({}, from.Direction() + 90, 1), normal2 = RadialPt({}, direction - 90, 1);
    const TGPoint way = target - from.EndPt();
    // Setting the distance of the centres to 2w gives a * w² - 2b * w - way² = 0. For a target 4
    // ahead and 2 to the left in the same direction, a is 0, b is -4 and w is 2.5.
    const double a = 4 - (normal2 - normal1).LengthSquared(), b = way.Dot(normal2 - normal1);
    const double root = std::sqrt(b * b + a * way.LengthSquared());
    // This form takes the root of smaller size without subtracting nearly equal numbers, and still
    // works when a is 0, where dividing by a would fail. A positive w bends the first arc to the
    // left.
    const double w = -way.LengthSquared() / (b + std::copysign(root, b));
    // Written as negations so that NaN is rejected as well, as when the target is at the end
    // itself. A target straight ahead in the same direction gives an infinite w.
    if (!(std::abs(w) <= kLargestRadius) || !(std::abs(w) > 1e-6))
        return false;

    const TGPoint centre1 = from.EndPt() + normal1 * w, centre2 = target + normal2 * w;
    SetArcAround(centre1, from.EndPt(), centre2, w > 0, arc1);
    SetArcAround(centre2, MidPt(centre1, centre2), target, w < 0, arc2);
    return true;
}
