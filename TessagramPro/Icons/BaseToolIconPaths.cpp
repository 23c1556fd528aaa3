/*
 * Builds the outlines of icon shapes and returns them as paths without drawing them. Some place
 * their corners directly around the icon's center, with numbers for both sizes. Those that take a
 * transform describe the shape in a fixed frame and leave position, size and rotation to the
 * caller. Symmetric shapes often store only one half, which is mirrored and appended before the
 * transform is applied. Some paths are left open, so stroking them leaves a gap where a closed
 * outline would have a line.
 */
#include "TessagramPro/Icons/BaseToolIcon.h"

#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconShapes.h"

using namespace IconShapes;

namespace {

// Negates x, so the axis of symmetry is the vertical line x = 0. The other one mirrors across y =
// 0.
const QTransform kMirrorX = QTransform::fromScale(-1, 1);
const QTransform kMirrorY = QTransform::fromScale(1, -1);

/// Extends the path with its mirror image, in the opposite direction.
QPainterPath Symmetric(QPainterPath half, const QTransform& mirror)
{
    // Reversed, the mirror image begins opposite the end of the half, so the path continues in one
    // direction. If the half ends on the axis, the two meet there; otherwise connectPath adds a
    // straight line across.
    half.connectPath(mirror.map(half).toReversed());
    return half;
}

QPainterPath Wave(double y)
{
    // The first point is the start, and each curve adds two handles and an end. The handles around
    // (0, 0) are opposite to each other, so the wave passes the middle without a kink.
    return Curves({{-1, -0.1}, {-0.7, 0.35}, {-0.3, 0.3}, {0, 0}, {0.3, -0.3}, {0.7, -0.35}, {1, 0.1}})
        .translated(0, y);
}

} // namespace

QPainterPath BaseToolIcon::CreateBasicRotatedRectPath() const
{
    // The sides run at exactly 45 degrees in both sizes, for example from (−2, −7) to (−7, −2) and
    // on to (1, 6). Changing a single number skews the rectangle.
    return Polygon({At(-2, {-7, -11}), At({-7, -10}, {-2, -3}), At({1, 2}, {6, 9}), At({6, 10}, 1)});
}

QPainterPath BaseToolIcon::CreateBasicPolygonPath() const
{
    return Polygon({At(Set(-8), Set(7)), At(Set(-1), 0), At(Set(10), Set(5)), At({6, 9}, {-6, -9}),
                    At(Set(-8), Set(-2))});
}

QPainterPath BaseToolIcon::CreateBasicSquarePolygonPath() const
{
    // Maps (x, y) to (x − y, x + y), a turn by 45 degrees that also lengthens by sqrt2. Whole
    // numbers stay whole: (5, 2) becomes (3, 7).
    const QTransform diagonals(1, 1, -1, 1, 0, 0);
    // clang-format off
    return (diagonals * Scaled(Set(1))).map(Polygon({{-4, -3}, {2, -3}, {2, -1}, {5, -1}, {5, 2}, {1, 2}, {1, 4},
                                                     {-2, 4}, {-2, 1}, {-5, 1}, {-5, -1}, {-4, -1}}));
    // clang-format on
}

QPainterPath BaseToolIcon::CreateBasicSuperArrowPath() const
{
    return Polygon({At({-3, -5}, {6, 9}), At({-3, -5}, {-4, -8}), At(0, {-1, -3}), At({4, 8}, {-1, -3})});
}

QPainterPath BaseToolIcon::CreateBasicRegularPolygonPath(TGPoint center, double radius)
{
    QPolygonF corners;
    // Visits 180, 120, 60, 0, −60 and −120 degrees. Stopping before −180 avoids repeating the
    // first corner.
    for (int angle = 180; angle > -180; angle -= 60)
        corners << CalcRadialPt(center, angle, radius);
    return Polygon(corners);
}

QPainterPath BaseToolIcon::CreateHexPolyPath(const QTransform& place)
{
    // With this radius the flat sides at the top and bottom lie at y = ±1, while the corners stick
    // out to about ±1.155.
    return place.map(CreateBasicRegularPolygonPath({}, 2 / std::sqrt(3)));
}

QPainterPath BaseToolIcon::CreateCloudPath(const QTransform& place)
{
    constexpr int kScallops = 24;
    const auto on = [](int scallop, double bulge) {
        // A point on an ellipse with the half axes 0.9 and 0.6, both enlarged by the bulge. One
        // scallop covers 15 degrees.
        return CalcRadialPt({}, 360.0 * scallop / kScallops, 1) * TGPoint(0.9 + bulge, 0.6 + bulge);
    };
    QPainterPath cloud(on(0, 0));
    // The handles stand outside the ends of the scallop, so it arches outward by about 0.1, which
    // just fills the frame's width, and meets its neighbor in an inward notch.
    for (int i = 0; i < kScallops; ++i)
        cloud.cubicTo(on(i, 0.14), on(i + 1, 0.14), on(i + 1, 0));
    return place.map(Closed(cloud));
}

QPainterPath BaseToolIcon::CreateParallelOffsetTop(const QTransform& place)
{
    return place.map(Wave(0.22));
}

QPainterPath BaseToolIcon::CreateParallelOffsetBottom(const QTransform& place)
{
    return place.map(Wave(-0.22));
}

QPainterPath BaseToolIcon::CreateScissorsHandlePath(const QTransform& place)
{
    return place.map(Oval(TGRect({0.4, 0.33}, 0.3, 0.22)));
}

QPainterPath BaseToolIcon::CreateScissorsHandleHole(const QTransform& place)
{
    // Has the same center as the handle, and both half axes are 0.11 smaller. Move the two
    // together, or the ring becomes uneven.
    return place.map(Oval(TGRect({0.4, 0.33}, 0.19, 0.11)));
}

// The other shapes are tables of points. In a table of curves, each line contains one or two curves.
// clang-format off

QPainterPath BaseToolIcon::CreateRotateArrowPath(const QTransform& place)
{
    // The unit here is the radius of the circle that the arrow follows, so the head lies around
    // the circle's left side and reaches beyond −1.
    return place.map(Closed(Curves({{-1.455, 0.085},
        {-1.2, -0.1}, {-0.95, -0.35}, {-0.789, -0.621},
        {-0.8, -0.3}, {-0.7, 0.05}, {-0.53, 0.33},
        {-0.8, 0.08}, {-1.15, 0}, {-1.455, 0.085}})));
}

QPainterPath BaseToolIcon::CreateScissorsBladePath(const QTransform& place)
{
    QPainterPath blade = Curves({{-0.98, -0.22}, {-0.7, 0}, {-0.4, 0.13}, {-0.1, 0.17}});
    // Adds a straight line from the end of the curve to (0.12, 0.3). Closing the path then draws
    // the long edge from (−0.05, 0) back to the tip.
    blade.connectPath(Polyline({{0.12, 0.3}, {0.2, 0.17}, {-0.05, 0}}));
    return place.map(Closed(blade));
}

QPainterPath BaseToolIcon::CreateHatchetHandle(const QTransform& place)
{
    return place.map(Polygon({{-0.71, 0.36}, {-0.62, 0.5}, {0.15, 0.02}, {0.9, -0.38}, {0.8, -0.57}, {0.08, -0.13}}));
}

QPainterPath BaseToolIcon::CreateHatchetBlade(const QTransform& place)
{
    return place.map(Closed(Curves({{-0.2, 0.47},
        {-0.35, 0.22}, {-0.48, -0.05}, {-0.45, -0.42},
        {-0.68, -0.4}, {-0.9, -0.27}, {-1, -0.06},
        {-0.75, 0.12}, {-0.6, 0.4}, {-0.47, 0.64}})));
}

QPainterPath BaseToolIcon::CreateThickenBounds(const QTransform& place)
{
    QPainterPath band = Curves({{-0.997, -0.03},
        {-0.63, 0.52}, {-0.2, 0.49}, {0.19, 0.165},   {0.42, -0.02}, {0.58, 0}, {0.758, 0.27}});
    // The half turn maps (x, y) to (0.115 − x, −y) and supplies the other edge. The end (0.758,
    // 0.27) is joined to (1.112, 0.03), and closing the path adds the matching line at the left.
    band.connectPath(TranslateRotate({0.115, 0}, 180).map(band));
    return place.map(Closed(band));
}

QPainterPath BaseToolIcon::CreateThickenCenterline(const QTransform& place)
{
    // Starts and ends in the middle of the band's straight ends: (0.935, 0.15) is halfway between
    // (0.758, 0.27) and (1.112, 0.03). Adjust both tables together.
    return place.map(Curves({{-0.82, -0.15},
        {-0.55, 0.25}, {-0.25, 0.25}, {0.057, 0},   {0.36, -0.25}, {0.67, -0.25}, {0.935, 0.15}}));
}

QPainterPath BaseToolIcon::CreateBracketPath(const QTransform& place)
{
    // The upper half ends at (0.297, 0) on the axis, where the mirrored half continues. The path
    // stays open.
    QPainterPath half({-0.297, 1.001});
    half.quadTo(0, 1.001, 0, 0.7);
    half.lineTo(0, 0.3);
    half.quadTo(0, 0, 0.297, 0);
    return place.map(Symmetric(half, kMirrorY));
}

QPainterPath BaseToolIcon::CreateSquiggleIconInsidePath(const QTransform& place)
{
    return place.map(Curves({{-0.755, 0}, {-0.6, 0.6}, {-0.2, 0.6}, {0, 0},   {0.2, -0.6}, {0.6, -0.6}, {0.755, 0}}));
}

QPainterPath BaseToolIcon::CreatePenPath(const QTransform& place)
{
    // The half ends at (0, 0.175), above the axis, so mirroring adds the straight back edge, 0.35
    // long. Closing the path bridges the tiny gap at the tip.
    return place.map(Closed(Symmetric(Curves({{-0.988, 0.004},
        {-0.75, 0.08}, {-0.55, 0.2}, {-0.4, 0.3},   {-0.27, 0.2}, {-0.15, 0.175}, {0, 0.175}}), kMirrorY)));
}

QPainterPath BaseToolIcon::CreateAreaPatternPath(const QTransform& place)
{
    // The handles on both sides of a joint lie on one line through it, so the outline has no
    // corners. Keep this when moving a point.
    return place.map(Closed(Curves({{-1, 0},
        {-1, 0.6}, {-0.5, 0.95}, {0, 0.7},       {0.4, 0.5}, {1, 0.8}, {1, 0.1},
        {1, -0.5}, {0.6, -0.9}, {0.1, -0.7},     {-0.4, -0.5}, {-1, -0.7}, {-1, 0}})));
}

QPainterPath BaseToolIcon::CreateRotatePtsPath(const QTransform& place)
{
    // Joins (−0.6, 0.982) to (0.6, 0.982) with a straight line, while the lower ends remain open.
    return place.map(Symmetric(Polyline({{-0.191, -0.982}, {-0.191, 0.3}, {-0.6, 0.982}}), kMirrorX));
}

QPainterPath BaseToolIcon::CreateDeletePath(const QTransform& place)
{
    // One inner corner and the two outer corners of an arm. Four quarter turns give the 12 corners
    // of the cross in order, as the next arm's inner corner (0, 0.229) follows (0.583, 0.812).
    const QPolygonF arm({{0.229, 0}, {0.812, 0.583}, {0.583, 0.812}});
    QPolygonF corners;
    for (int angle = 0; angle < 360; angle += 90)
        corners << QTransform().rotate(angle).map(arm);
    return place.map(Polygon(corners));
}

QPainterPath BaseToolIcon::CreateRubberStampHandlePath(const QTransform& place)
{
    // Stands on y = 0 and rises to about 1, so the transform's origin is the middle of the open
    // base, not of the shape.
    return place.map(Symmetric(Curves({{0.156, 0},
        {0.08, 0.35}, {0.3, 0.5}, {0.3, 0.72},   {0.3, 0.89}, {0.17, 1.002}, {0, 1.002}}), kMirrorX));
}

QPainterPath BaseToolIcon::CreateTopSBreakPath(const QTransform& place)
{
    return place.map(Closed(Symmetric(Curves({{0, 1}, {-0.3, 0.8}, {-0.3, 0.3}, {0, 0}}), kMirrorX)));
}

QPainterPath BaseToolIcon::CreateBotSBreakPath(const QTransform& place)
{
    // Leaves (0, 0) in the direction in which the left edge of the top part arrives, so the two
    // together form an S.
    return place.map(Curves({{0, 0}, {0.3, -0.3}, {0.3, -0.8}, {0, -1}}));
}

QPainterPath BaseToolIcon::CreateFingerPath(const QTransform& place)
{
    QPainterPath hand = Closed(Curves({{-0.25, -1},
        {-0.3, -0.7}, {-0.6, -0.45}, {-0.78, -0.1},   {-0.8, 0.1}, {-0.55, 0.1}, {-0.35, -0.2}, // thumb
        {-0.35, 0.2}, {-0.35, 0.5}, {-0.35, 0.85},    {-0.35, 1.05}, {-0.07, 1.05}, {-0.07, 0.85},
        {-0.07, 0.7}, {-0.07, 0.5}, {-0.07, 0.3},     {0, 0.45}, {0.2, 0.42}, {0.2, 0.25},
        {0.27, 0.38}, {0.47, 0.35}, {0.47, 0.17},     {0.55, 0.3}, {0.74, 0.25}, {0.74, 0.05},
        {0.74, -0.5}, {0.6, -0.65}, {0.55, -1}}));
    // Adds short lines down from the points where the fingers meet. They repeat nodes of the
    // outline above, so a node that moves must be changed here too.
    for (const TGPoint joint : {TGPoint(-0.35, -0.2), TGPoint(-0.07, 0.3), TGPoint(0.2, 0.25), TGPoint(0.47, 0.17)})
        DrawPathLine(hand, joint, joint - TGPoint(0, 0.22));
    return place.map(hand);
}

QPainterPath BaseToolIcon::CreateSelvoPath(const QTransform& place)
{
    // Lists the right half from the head down to (0, −0.12) between the legs, where the mirrored
    // half takes over and climbs back. Closing the path adds the short flat top of the head.
    return place.map(Closed(Symmetric(Polyline({
        {0.05, 1.001}, {0.11, 0.96}, {0.135, 0.88}, {0.12, 0.79}, {0.07, 0.73}, {0.07, 0.68},     // head
        {0.2, 0.64}, {0.29, 0.6}, {0.33, 0.5}, {0.38, 0.25}, {0.42, 0}, {0.44, -0.1},             // arm
        {0.39, -0.16}, {0.34, -0.09}, {0.33, 0}, {0.27, 0.24}, {0.22, 0.44},
        {0.19, 0.2}, {0.23, -0.05}, {0.22, -0.45}, {0.2, -0.65}, {0.17, -0.91}, {0.27, -0.97},    // side and leg
        {0.27, -1.012}, {0.07, -1.012}, {0.06, -0.9}, {0.06, -0.65}, {0.05, -0.45},
        {0.03, -0.2}, {0, -0.12}}), kMirrorX)));
}

// clang-format on
