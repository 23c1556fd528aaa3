#include "Tessagramdb/Dimensions/InformArea.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGMethodTable.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <ranges>
#include <vector>

namespace {

// Polygons

/// Of the regions that an even-odd fill covers, measured along so many level lines.
double AreaOfPoly_(const TGPolygonRef& polygon, long strips)
{
    const TGRect bounds = polygon.Bounds();
    const double step = bounds.Height() / double(strips);
    if (bounds.top + step == bounds.top)
        return 0;

    const std::vector<TGPoint>& points = polygon.Points();
    std::vector<double> crossings;
    double covered = 0;
    for (long strip = 0; strip < strips; ++strip) {
        const double v = bounds.top + double(strip) * step;
        crossings.clear();
        for (std::size_t i = 0; i + 1 < points.size(); ++i) {
            const TGPoint &a = points[i], &b = points[i + 1];
            if ((v < a.v) != (v < b.v))
                crossings.push_back(a.h + (v - a.v) * (b.h - a.h) / (b.v - a.v));
        }
        std::ranges::sort(crossings);
        for (std::size_t i = 0; i + 1 < crossings.size(); i += 2)
            covered += crossings[i + 1] - crossings[i];
    }
    return covered * step;
}

/// With ever more strips, until the result changes by less than the relative tolerance or gets no better.
double AreaOfPoly(const TGPolygonRef& polygon, double tolerance)
{
    long strips = 25;
    double area = AreaOfPoly_(polygon, strips);
    for (double change = std::numeric_limits<double>::infinity();;) {
        const double finer = AreaOfPoly_(polygon, strips *= 2);
        const double newChange = 1 - std::min(area, finer) / std::max(area, finer);
        if (!(newChange >= tolerance && newChange < change))
            return finer;
        area = finer;
        change = newChange;
    }
}

double ShoelaceArea(const TGPolygonRef& polygon)
{
    double sum = 0;
    for (int i = 0; i < polygon.LastIndex(); ++i) {
        const TGPoint a = polygon.Points()[i] - polygon.front();
        const TGPoint b = polygon.Points()[i + 1] - polygon.front();
        sum += b.v * a.h - b.h * a.v;
    }
    return std::abs(sum) / 2;
}

struct Edge
{
    TGRect bounds;
    std::size_t index; ///< of its first point
};

/// The edges by where they begin, from the top down or from left to right, whichever way they reach less far:
/// then each lies beside few others. Bounds are turned to suit.
std::vector<Edge> EdgesInOrder(const std::vector<TGPoint>& points)
{
    std::vector<Edge> edges;
    TGPoint reach;
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const TGRect bounds = TGLine(points[i], points[i + 1]).Bounds();
        reach += bounds.Size();
        edges.push_back({bounds, i});
    }
    if (reach.h < reach.v)
        for (TGRect& bounds : edges | std::views::transform(&Edge::bounds))
            bounds = {bounds.top, bounds.left, bounds.bottom, bounds.right};
    std::ranges::sort(edges, {}, [](const Edge& edge) { return edge.bounds.top; });
    return edges;
}

// Shapes

double Area(const TGRect& rect)
{
    return rect.Width() * rect.Height();
}

double Perimeter(const TGRect& rect)
{
    return 2 * (rect.Width() + rect.Height());
}

double EllipseArea(const TGRect& ellipse)
{
    return kPi / 4 * Area(ellipse);
}

double RectArea(const TGObject* object)
{
    return Area(object->Bounds());
}

double RectPerimeter(const TGObject* object)
{
    return Perimeter(object->Bounds());
}

double RtRectArea(const TGObject* object)
{
    return Area(object->UnRtRect());
}

double RtRectPerimeter(const TGObject* object)
{
    return Perimeter(object->UnRtRect());
}

/// As it is drawn: no larger than the shorter side.
double CornerDiameter(const TGObject* object)
{
    return std::min({object->OvalRad(), object->UnRtRect().Width(), object->UnRtRect().Height()});
}

double RRectArea(const TGObject* object)
{
    const double diameter = CornerDiameter(object);
    return Area(object->UnRtRect()) - diameter * diameter * (1 - kPi / 4);
}

double RRectPerimeter(const TGObject* object)
{
    const double diameter = CornerDiameter(object);
    return Perimeter(object->UnRtRect()) - diameter * (4 - kPi);
}

double OvalArea(const TGObject* object)
{
    return EllipseArea(object->Bounds());
}

double OvalPerimeter(const TGObject* object)
{
    const TGRect bounds = object->Bounds();
    const double sum = (bounds.Width() + bounds.Height()) / 2;
    const double difference = (bounds.Width() - bounds.Height()) / 2;
    if (difference == 0)
        return kPi * sum;
    const double h = difference * difference / (sum * sum);
    return kPi * sum * (1 + 3 * h / (10 + std::sqrt(4 - 3 * h)));
}

double ROvalArea(const TGObject* object)
{
    return EllipseArea(object->UnRtRect());
}

double ROvalPerimeter(const TGObject* object)
{
    const double a = object->UnRtRect().Width() / 2, b = object->UnRtRect().Height() / 2;
    return kPi * std::sqrt(2 * (a * a + b * b) - (a - b) * (a - b) / 2.2);
}

double ArcArea(const TGObject* object)
{
    return EllipseArea(object->UnRtRect()) * std::abs(object->ArcAngle()) / (2 * kPi);
}

double LinePerimeter(const TGObject* object)
{
    return object->Line().Length();
}

double PolyArea(const TGObject* object)
{
    return PolyArea(object->PolygonRef());
}

double PolyPerimeter(const TGObject* object)
{
    return PolyLength(object->PolygonRef());
}

// Curves

constexpr double kFlatWithin = 0.07;

TGPolygonRef Flattened(const TGObject* object)
{
    return BuildObjectPoly(object, kFlatWithin);
}

double SmoothOrBezArea(const TGObject* object)
{
    return PolyArea(Flattened(object));
}

double SmoothOrBezPerimeter(const TGObject* object)
{
    return PolyLength(Flattened(object));
}

/// Nobody draws the way from one contour to the next.
double PathPerimeter(const TGObject* object)
{
    double sum = 0;
    for (const TGPath& contour : Subpaths(object->Path())) {
        TGObject alone(TGObjectType::kPath);
        alone.SetPath(contour);
        sum += SmoothOrBezPerimeter(&alone);
    }
    return sum;
}

// Groups: only objects attached to each other have an outline together.

double GroupArea(const TGObject* object)
{
    const TGObjectList members = object->GroupList();
    if (object->SpecialGroupKind() != TGGroupType::attach || members.empty())
        return 0;
    return members[0].ObjectType() == TGObjectType::poly ? PolyArea(&members[0]) : 0;
}

double GroupPerimeter(const TGObject* object)
{
    if (object->SpecialGroupKind() != TGGroupType::attach)
        return 0;
    // The first member is the whole outline, flattened; the others are its pieces.
    const TGObjectList members = object->GroupList();
    double sum = 0;
    for (unsigned long piece = members.size() > 1 ? 1 : 0; piece < members.size(); ++piece)
        sum += ObjectPerimeter(&members[piece]);
    return sum;
}

double XTNLGrpArea(const TGObject* object)
{
    const ExternalProcedure area(object, &TGMethodTable::Area);
    return area ? area(object) : GroupArea(object);
}

double XTNLGrpPerimeter(const TGObject* object)
{
    const ExternalProcedure perimeter(object, &TGMethodTable::Perimeter);
    return perimeter ? perimeter(object) : GroupPerimeter(object);
}

void Measure(TGMethodTable& table, TGMethodTable::MeasureProcedure area,
             TGMethodTable::MeasureProcedure perimeter)
{
    table.Area = area;
    table.Perimeter = perimeter;
}

using enum TGObjectType;

const TGMethods lines({line, dimLine}, [](TGMethodTable& table) { table.Perimeter = LinePerimeter; });
const TGMethods rectangles({rect, pict, subscriber, publisher, pdf, kAdvText},
                           [](TGMethodTable& table) { Measure(table, RectArea, RectPerimeter); });
const TGMethods turnedRectangles({rtRect},
                                 [](TGMethodTable& table) { Measure(table, RtRectArea, RtRectPerimeter); });
const TGMethods roundRectangles({rrect},
                                [](TGMethodTable& table) { Measure(table, RRectArea, RRectPerimeter); });
const TGMethods arcs({rtArc, arc}, [](TGMethodTable& table) { Measure(table, ArcArea, ArcPerimeter); });
const TGMethods ovals({oval}, [](TGMethodTable& table) { Measure(table, OvalArea, OvalPerimeter); });
const TGMethods turnedOvals({rOval}, [](TGMethodTable& table) { Measure(table, ROvalArea, ROvalPerimeter); });
const TGMethods polygons({poly}, [](TGMethodTable& table) { Measure(table, PolyArea, PolyPerimeter); });
const TGMethods curves({smooth, bez},
                       [](TGMethodTable& table) { Measure(table, SmoothOrBezArea, SmoothOrBezPerimeter); });
const TGMethods paths({kPath}, [](TGMethodTable& table) { Measure(table, SmoothOrBezArea, PathPerimeter); });
const TGMethods groups({grp}, [](TGMethodTable& table) { Measure(table, GroupArea, GroupPerimeter); });
const TGMethods externalGroups({xtnlGrp},
                               [](TGMethodTable& table) { Measure(table, XTNLGrpArea, XTNLGrpPerimeter); });

} // namespace

double ObjectArea(const TGObject* object)
{
    const auto area = object->AreaProc();
    return area ? area(object) : 0;
}

double ObjectPerimeter(const TGObject* object)
{
    const auto perimeter = object->PerimeterProc();
    return perimeter ? perimeter(object) : 0;
}

double ArcPerimeter(const TGObject* arc)
{
    const TGRect ellipse = arc->UnRtRect();
    if (IsTrueCircle(ellipse))
        return ellipse.Width() / 2 * std::abs(arc->ArcAngle());
    // A fill makes a wedge of the arc, but the arc no longer.
    constexpr bool kWedge = false;
    return PolyLength(BuildArcPoly(ellipse, arc->StartAngle(), arc->ArcAngle(), 0, kWedge, kFlatWithin));
}

double PolyArea(TGPolygonRef polygon)
{
    constexpr double kMayCross = 0.02; // estimates that far apart are of different things
    constexpr double kAccuracy = 0.001;

    if (polygon.size() == 0)
        return 0;
    TGPolygonRef closed = polygon.Copy();
    if (closed.front() != closed.back())
        closed.Append(closed.front());

    const double estimate = AreaOfPoly(closed, 1);
    if (estimate == 0)
        return 0;
    const double area = ShoelaceArea(closed);
    const bool differ = 1 - std::min(area, estimate) / std::max(area, estimate) > kMayCross;
    return differ && PolyCrossesSelf(closed) ? AreaOfPoly(closed, kAccuracy) : area;
}

bool PolyCrossesSelf(TGPolygonRef polygon)
{
    std::vector<TGPoint> points = polygon.Points();
    points.erase(std::unique(points.begin(), points.end()), points.end());
    const std::vector<Edge> edges = EdgesInOrder(points);
    for (auto a = edges.begin(); a != edges.end(); ++a) {
        TGRect nearby = a->bounds;
        nearby.Outset(kCoincidence);
        for (auto b = a + 1; b != edges.end() && b->bounds.top <= nearby.bottom; ++b) {
            const auto [first, second] = std::minmax(a->index, b->index);
            if (second - first < 2 || !NaiveSectTRect(nearby, b->bounds))
                continue;
            TGPoint crossing;
            if (TGLine(points[first], points[first + 1])
                    .SegmentsIntersect({points[second], points[second + 1]}, crossing) &&
                !SamePoint(crossing, points[first]))
                return true;
        }
    }
    return false;
}
