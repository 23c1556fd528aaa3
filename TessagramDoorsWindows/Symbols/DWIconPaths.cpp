/*
 * Builds the outlines of the more complex icons in small fixed coordinates with y pointing up, and
 * maps them to their place as the last step. The tracks of the turning car and the edges of the
 * armored cable are calculated by the helpers at the top; the other shapes are tables of curves.
 * Some designs share numbers: the tracks begin on the car's outline, the two parts of the highway
 * sign have common ends, and the cable follows the curved line. Such numbers must change together.
 */
#include "TessagramDoorsWindows/Symbols/DWIcon.h"

#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconShapes.h"

using namespace IconShapes;

namespace {

// The directions in which the wheels arrive. The rear wheels lag behind, and cut the corner.
constexpr double kFrontHeading = 51;
constexpr double kRearHeading = 40;

// Both edges of the cable need the same number, because the lines across it pair their joints by
// index.
constexpr int kScallops = 34;

/// The track starts horizontally.
QPainterPath Track(TGPoint from, TGPoint to, double heading)
{
    // The control point is where the line of arrival meets the horizontal through the start, so
    // the curve leaves level and arrives at the heading. With heading 51, a rise from -0.302 to
    // 0.458 and an end at x = 0.782, it lies at about x = 0.167. A horizontal heading would divide
    // by zero.
    const TGPoint direction = CalcRadialPt({}, heading, 1);
    QPainterPath track(from);
    track.quadTo(to - direction * ((to.v - from.v) / direction.v), to);
    return track;
}

QPainterPath Both(QPainterPath first, const QPainterPath& second)
{
    first.addPath(second);
    return first;
}

/// The joints between the scallops of a cable. They are beside its spine, to the left if the distance is
/// positive, and bent to meet the two ends.
QPolygonF CableEdge(double distance, TGPoint from, TGPoint to)
{
    const QPainterPath spine = DWIcon::CreateCurvedLineSymbol(QTransform::fromScale(3, 3));
    const auto beside = [&](double share) {
        // Qt measures path angles for a y axis that points down. Here y points up, so the angle is
        // negated, and adding 90 turns it to the left of the spine.
        return CalcRadialPt(spine.pointAtPercent(share), 90 - spine.angleAtPercent(share), distance);
    };
    // How far the plain offset curve misses the wanted ends. The correction blends from the first
    // miss to the last, so both ends are met exactly and the middle gets half of each.
    const TGPoint firstMiss = from - beside(0), lastMiss = to - beside(1);
    QPolygonF joints;
    // Includes both ends: 34 scallops have 35 joints.
    for (int i = 0; i <= kScallops; ++i) {
        const double share = double(i) / kScallops;
        joints << beside(share) + TPt(firstMiss, lastMiss, share);
    }
    return joints;
}

QPainterPath Scalloped(const QPolygonF& joints, double bulge)
{
    QPainterPath edge(joints.first());
    for (qsizetype i = 1; i < joints.size(); ++i) {
        const TGPoint chord = joints[i] - joints[i - 1];
        // The control point is beside the middle of the chord, to the left for a positive bulge.
        // For a chord of length 1 and a bulge of 0.4 it is 0.4 away, and the curve itself reaches
        // 0.2.
        edge.quadTo(MidPt(joints[i - 1], joints[i]) + TGPoint(-chord.v, chord.h) * bulge, joints[i]);
    }
    return edge;
}

} // namespace

QPainterPath DWIcon::CreateArmorCablePath(const QTransform& place)
{
    const QPolygonF left = CableEdge(0.36, {-3.214, -0.518}, {2.811, 0.869});
    const QPolygonF right = CableEdge(-0.36, {-2.649, -0.962}, {3.308, 0.35});
    // The signs of distance and bulge match, so both edges bulge away from the spine.
    QPainterPath cable = Both(Scalloped(left, 0.4), Scalloped(right, -0.4));
    // Slanted lines across every second scallop, from left joint 0 to right joint 1, then 2 to 3,
    // up to 32 to 33.
    for (int i = 0; i < kScallops; i += 2)
        DrawPathLine(cable, left[i], right[i + 1]);
    return place.map(cable);
}

QPainterPath DWIcon::CreateAutoTurnCarPath(const QTransform& place)
{
    return place.map(Both(Polygon({{-0.509, -0.302}, {-0.505, -0.449}, {-0.889, -0.458}, {-0.892, -0.312}}),
                          Polygon({{0.782, 0.458}, {0.896, 0.366}, {0.655, 0.068}, {0.541, 0.161}})));
}

QPainterPath DWIcon::CreateAutoTurnPurplePath(const QTransform& place)
{
    // The tracks touch the sides of the car a fifth of its length from the rear: at the start,
    // 0.076 of 0.383.
    return place.map(Both(Track({-0.816, -0.31}, {0.589, 0.22}, kRearHeading),
                          Track({-0.812, -0.456}, {0.703, 0.128}, kRearHeading)));
}

QPainterPath DWIcon::CreateAutoTurnMagentaPath(const QTransform& place)
{
    // Starts and ends are the front corners in CreateAutoTurnCarPath.
    return place.map(Both(Track({-0.509, -0.302}, {0.782, 0.458}, kFrontHeading),
                          Track({-0.505, -0.449}, {0.896, 0.366}, kFrontHeading)));
}

QPainterPath DWIcon::CreateAutoTurnCenterlinePath(const QTransform& place)
{
    // Starts midway between the front corners: -0.302 and -0.449 average about -0.376.
    return place.map(Track({-0.507, -0.376}, {0.795, 0.357}, kFrontHeading));
}

// The rest are tables of curves, one to a line.
// clang-format off

QPainterPath DWIcon::CreateTopOfHighwaySymbol(const QTransform& place)
{
    // After the starting point, each line holds two control points and the end of a curve.
    return place.map(Closed(Curves({{-0.901, 0.576},
        {-0.845, 0.748}, {-0.758, 0.903}, {-0.667, 1},
        {-0.475, 0.844}, {-0.197, 0.844}, {0, 1},
        {0.197, 0.844}, {0.475, 0.844}, {0.667, 1},
        {0.758, 0.903}, {0.845, 0.748}, {0.901, 0.576}})));
}

QPainterPath DWIcon::CreateBottomOfHighwaySymbol(const QTransform& place)
{
    return place.map(Closed(Curves({{-0.901, 0.576},
        {-0.94, 0.457}, {-0.965, 0.329}, {-0.965, 0.207},
        {-0.965, -0.104}, {-0.849, -0.372}, {-0.673, -0.595},
        {-0.508, -0.802}, {-0.181, -1}, {0, -1},
        {0.181, -1}, {0.508, -0.802}, {0.673, -0.595},
        {0.849, -0.372}, {0.965, -0.104}, {0.965, 0.207},
        {0.965, 0.329}, {0.94, 0.457}, {0.901, 0.576}})));
}

QPainterPath DWIcon::CreateCurvedLineSymbol(const QTransform& place)
{
    // CableEdge uses this as its spine at three times the size, so a change here also bends the
    // cable, whose ends stay fixed.
    return place.map(Curves({{-0.973, -0.23},
        {-0.995, 0.208}, {-0.47, 0.514}, {-0.12, 0.208},
        {0.264, -0.128}, {0.689, -0.229}, {0.973, 0.23}}));
}

QPainterPath DWIcon::CreateInsulationFillPath(const QTransform& place)
{
    // Control points may lie outside the design: those at y = -1.333 pull the loops down to just
    // -1.
    return place.map(Curves({{-1.119, 1},
        {-0.736, 1}, {-0.352, 0.667}, {-0.839, 0},
        {-1.813, -1.333}, {0.694, -1.333}, {-0.28, 0},
        {-1.253, 1.333}, {1.253, 1.333}, {0.28, 0},
        {-0.694, -1.333}, {1.813, -1.333}, {0.839, 0},
        {0.352, 0.667}, {0.736, 1}, {1.119, 1}}));
}

QPainterPath DWIcon::CreateSwitchPath(const QTransform& place)
{
    return place.map(Both(Polyline({{0, 1}, {0, -1}}), Curves({{0.38, 0.516},
        {0.346, 0.597}, {0.092, 0.677}, {-0.138, 0.562},
        {-0.311, 0.482}, {-0.564, 0.228}, {-0.426, 0.021},
        {-0.323, -0.14}, {0.092, 0.171}, {0.369, 0.101},
        {0.691, 0.021}, {0.553, -0.44}, {0.173, -0.601},
        {-0.265, -0.728}, {-0.438, -0.601}, {-0.449, -0.44}})));
}

// clang-format on
