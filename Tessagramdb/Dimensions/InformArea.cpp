/*
 * Measures the area and perimeter of drawing objects. Each kind of object gets its pair of
 * functions through the method tables filled near the end, and ObjectArea() and ObjectPerimeter()
 * call whatever the table holds. Simple shapes use closed formulas, while paths, smooth shapes and
 * Béziers become contours of MeasuredCurve. A single contour that does not cross itself is
 * measured directly; others are flattened, clipped into regions and extrapolated. Groups measure
 * their members, and so come back to the same functions.
 */
#include "Tessagramdb/Dimensions/InformArea.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/PolygonClip.h"
#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Dimensions/MeasuredCurve.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGMethodTable.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Attach.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <ranges>
#include <vector>

namespace {

// Polygons

double SignedArea(const std::vector<TGPoint>& points)
{
    // Measuring from the first point makes the closing edge contribute nothing, so the outline
    // need not repeat that point. The unit square gives 0 + 1 + 1, halved to 1. The sign depends
    // on the direction of the outline, and an empty list gives 0.
    double sum = 0;
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        sum += (points[i] - points[0]).Cross(points[i + 1] - points[0]);
    return sum / 2;
}

/// Returns the area of the regions that an even-odd fill covers.
double RegionArea(const T_clip_polygon& outlines)
{
    // The union with nothing splits crossing outlines into separate regions and holes. Their
    // direction does not matter afterwards, since the sign comes from `isHole` alone.
    const T_clip_polygon regions = outlines.Clip({}, TPolyOp::Union);
    double sum = 0;
    for (const T_contour& contour : regions.Contours())
        sum += (contour.isHole ? -1 : 1) * std::abs(SignedArea(contour.Vertices()));
    return sum;
}

/// Whether the outline intersects itself when it is closed.
bool CrossesItself(std::vector<TGPoint> points)
{
    // If the outline already ends at its first point, this adds a duplicate, which
    // PolyCrossesSelf() drops.
    if (!points.empty())
        points.push_back(points.front());
    return PolyCrossesSelf(TGPolygonRef(points));
}

// Sorting changes the order of the edges, so each one keeps its place in the outline. The bounds
// may have their axes swapped, but the points never do.
struct Edge
{
    TGRect bounds;
    std::size_t index; ///< of its first point
};

/// Whether fewer edges overlap from left to right than from top to bottom. Only compares some of them with
/// all others.
bool OverlapLessAcross(const std::vector<Edge>& edges)
{
    constexpr std::size_t kSamples = 30;
    std::ptrdiff_t across = 0, down = 0;
    // The step keeps this to at most 30 passes over the edges: 300 edges give a step of 11 and 28
    // samples.
    for (std::size_t sample = 0; sample < edges.size(); sample += 1 + edges.size() / kSamples) {
        TGRect nearby = edges[sample].bounds;
        nearby.Outset(kCoincidence);
        for (const TGRect& other : edges | std::views::transform(&Edge::bounds)) {
            across += other.left <= nearby.right && other.right >= nearby.left;
            down += other.top <= nearby.bottom && other.bottom >= nearby.top;
        }
    }
    return across < down;
}

/// Returns the edges sorted by their start, either from top to bottom or from left to right. Uses the
/// direction in which each one overlaps fewer others. The bounds are swapped accordingly.
std::vector<Edge> EdgesInOrder(const std::vector<TGPoint>& points)
{
    std::vector<Edge> edges;
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        edges.push_back({TGLine(points[i], points[i + 1]).Bounds(), i});
    // After the swap, `top` holds the left side, so the sort below and the scan in
    // PolyCrossesSelf() work the same way for both directions.
    if (OverlapLessAcross(edges))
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

double RRectArea(const TGObject* object)
{
    // Each corner loses a square of half the diameter and gets a quarter of a circle instead. A 10
    // by 10 square with diameter 2 has 100 - 4 * 0.215, or about 99.14.
    const double diameter = CornerDiameter(*object);
    return Area(object->UnRtRect()) - diameter * diameter * (1 - kPi / 4);
}

double RRectPerimeter(const TGObject* object)
{
    // The corners take four diameters off the straight sides and add one full circle, which is pi
    // diameters.
    const double diameter = CornerDiameter(*object);
    return Perimeter(object->UnRtRect()) - diameter * (4 - kPi);
}

double OvalArea(const TGObject* object)
{
    return EllipseArea(object->Bounds());
}

/// Returns the length of the ellipse from `start` along `sweep`. These are parameters of the ellipse, counted
/// from the top.
double EllipseLength(const TGRect& ellipse, double start, double sweep)
{
    const double a = ellipse.Width() / 2, b = ellipse.Height() / 2;
    const double longer = std::max(a, b), ratio = std::min(a, b) / longer;
    // If both sides are 0, `ratio` is 0 / 0 and not a number. Returning here keeps it out of the
    // result.
    if (!(longer > 0))
        return 0;
    // The factored form of 1 - ratio² stays accurate when the ellipse is almost a circle.
    const double eccentricity = std::sqrt((1 - ratio) * (1 + ratio));
    // The top is an end of the short axis only if the ellipse is at least as wide as high.
    // Otherwise the start must move by a quarter turn.
    const double from = a < b ? start - kPi / 2 : start; // the integral starts at the short axis
    return longer * std::abs(std::ellint_2(eccentricity, from + sweep) - std::ellint_2(eccentricity, from));
}

double OvalPerimeter(const TGObject* object)
{
    return EllipseLength(object->Bounds(), 0, 2 * kPi);
}

double ROvalArea(const TGObject* object)
{
    return EllipseArea(object->UnRtRect());
}

double ROvalPerimeter(const TGObject* object)
{
    return EllipseLength(object->UnRtRect(), 0, 2 * kPi);
}

/// An arc is filled as a sector, but hatched only up to its chord.
double ArcArea(const TGObject* object)
{
    const double sweep = std::abs(object->ArcAngle());
    // Taking off the sine leaves the part beyond the chord. A quarter of a circle with radius 1
    // has 0.785 as a sector and 0.285 when hatched. Beyond half a turn the sine is negative, which
    // adds the triangle.
    const double triangle = object->Hatch() && !object->FillPattern() ? std::sin(sweep) : 0;
    return EllipseArea(object->UnRtRect()) * (sweep - triangle) / (2 * kPi);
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
    double length = 0;
    for (const TGPolygonRef& outline : OutlinesWithoutCuts(object->PolygonRef()))
        length += PolyLength(outline);
    return length;
}

// Curves. They are measured exactly, since the area of a flattened curve is wrong in the fourth digit.

/// A closed or open contour of curves, some of which can be straight.
using Contour = std::vector<MeasuredCurve>;

// Receives the steps of a path and stores them as curves. The start of each curve is the current
// point, so the base class must still report the previous point during these calls.
class ContourCollector : public TGPathActions
{
public:
    std::vector<Contour> contours;

private:
    void MoveTo(const TGPoint&) override { contours.emplace_back(); }
    // Control points on the ends make a straight line a curve like the others, so contours need
    // only one type.
    void LineTo(const TGPoint& point) override { Add({GetCurrentPt(), GetCurrentPt(), point, point}); }
    void CurveTo(const TGPoint& control1, const TGPoint& control2, const TGPoint& end) override
    {
        Add({GetCurrentPt(), control1, control2, end});
    }
    void ClosePath() override { LineTo(GetStartPt()); }

    void Add(const TGBezier& curve)
    {
        // A path may draw before its first MoveTo.
        if (contours.empty())
            contours.emplace_back();
        contours.back().emplace_back(curve);
    }
};

TGPath PathOf(const TGObject* object)
{
    TGPath path;
    switch (object->ObjectType()) {
    case TGObjectType::kPath:
        return object->Path();
    case TGObjectType::smooth:
        FPolySmoothToPath(object->PolygonRef(), object->Closed(), path);
        return path;
    case TGObjectType::arc:
    case TGObjectType::rtArc:
        return RoundOutline(*object);
    case TGObjectType::line:
        path.MoveTo(object->Line().p1);
        path.LineTo(object->Line().p2);
        return path;
    case TGObjectType::bez:
        FPolyBezToPath(object->PolygonRef(), false, path);
        return path;
    default:
        // Any other type is read as a polygon, so its PolygonRef() must hold the outline.
        FPolyToPath(object->PolygonRef(), false, path);
        return path;
    }
}

std::vector<Contour> ContoursOf(const TGObject* object)
{
    ContourCollector collector;
    for (const TGPath& contour : Subpaths(PathOf(object)))
        contour.ForAll(collector);
    // A MoveTo that draws nothing leaves an empty contour. PointsOn() and Chained() read the first
    // curve without checking, so none may remain.
    std::erase_if(collector.contours, [](const Contour& contour) { return contour.empty(); });
    return collector.contours;
}

/// Returns points on the contour, dividing each curve into this number of equal steps of its parameter.
std::vector<TGPoint> PointsOn(const Contour& contour, int steps)
{
    std::vector<TGPoint> points{contour.front().At(0)};
    for (const MeasuredCurve& curve : contour)
        for (int step = curve.IsStraight() ? steps : 1; step <= steps; ++step)
            points.push_back(curve.At(double(step) / steps));
    return points;
}

double SignedArea(const Contour& contour)
{
    // The polygon through the ends of the curves, plus what lies between each curve and its chord.
    // Both parts are signed, so curves that bend inwards reduce the area. An open contour is
    // closed by a straight line.
    double sum = SignedArea(PointsOn(contour, 1));
    for (const MeasuredCurve& curve : contour)
        sum += curve.AreaBesideChord();
    return sum;
}

/// The area between the curves and their chords decreases with the square of the number of steps. The exact
/// area can therefore be extrapolated from two results.
double RegionArea(const std::vector<Contour>& contours)
{
    constexpr std::size_t kMostPoints = 20'000;
    constexpr std::size_t kMostSteps = 256;
    std::size_t curves = 0;
    for (const Contour& contour : contours)
        curves += std::size_t(std::ranges::count_if(contour, std::not_fn(&MeasuredCurve::IsStraight)));
    // More curves get fewer steps each, which limits the work of clipping: 99 curves get 200
    // steps, and 1000 get 19. Straight lines do not count, as they need no steps.
    const int steps = int(std::clamp<std::size_t>(kMostPoints / (curves + 1), 4, kMostSteps));
    const auto area = [&contours](int count) {
        T_clip_polygon outlines;
        for (const Contour& contour : contours)
            outlines.AddContour(T_contour(TGPolygonRef(PointsOn(contour, count))));
        return RegionArea(outlines);
    };
    // Twice the steps leave a quarter of the error, so a third of the difference is what `fine`
    // still lacks. For a circle of radius 1, polygons with 8 and 16 sides have 2.828 and 3.061,
    // which gives 3.139 instead of 3.142.
    const double rough = area(steps), fine = area(2 * steps);
    return fine + (fine - rough) / 3;
}

double AreaWithin(const std::vector<Contour>& contours)
{
    constexpr int kStepsToTell = 16;
    if (contours.empty())
        return 0;
    // Several contours need the clipping even if none crosses itself, since one inside another is
    // a hole.
    const bool isSimple = contours.size() == 1 && !CrossesItself(PointsOn(contours[0], kStepsToTell));
    return isSimple ? std::abs(SignedArea(contours[0])) : RegionArea(contours);
}

double CurveArea(const TGObject* object)
{
    return AreaWithin(ContoursOf(object));
}

/// Does not count the gaps between contours, which are not drawn.
double CurvePerimeter(const TGObject* object)
{
    double sum = 0;
    for (const Contour& contour : ContoursOf(object))
        for (const MeasuredCurve& curve : contour)
            sum += curve.Length();
    return sum;
}

double BezierPerimeter(const TGObject* object)
{
    double length = 0;
    // Each outline that remains beside the cuts is measured as a temporary object. The area does
    // not use this and takes the whole polygon.
    for (const TGPolygonRef& outline : CurvesWithoutCuts(object->PolygonRef())) {
        TGObject curve(TGObjectType::bez);
        curve.SetPolygonRef(outline);
        length += CurvePerimeter(&curve);
    }
    return length;
}

// Groups. Only attached objects have a common outline.

void Reverse(Contour& contour)
{
    // Both the order and each curve must turn, or the end of one would no longer meet the start of
    // the next.
    std::ranges::reverse(contour);
    for (MeasuredCurve& curve : contour)
        curve = curve.Reversed();
}

/// Returns the pieces as one contour, or nothing if they do not all meet.
std::optional<Contour> Chained(std::vector<Contour> pieces)
{
    if (pieces.empty())
        return {};
    Contour chain = std::exchange(pieces.back(), {});
    pieces.pop_back();
    // Adds pieces at the end of the chain until none fits, then turns the chain once to go on at
    // its other end. With AB, CD and BC, it starts from BC, adds CD, turns to DCB and adds AB
    // reversed. A second turn could not help, as no remaining piece fitted the first end.
    for (bool hasTurned = false; !pieces.empty();) {
        const auto meets = [end = chain.back().At(1)](const TGPoint& point) {
            return LineLength(point, end) < kChainDistance;
        };
        const auto next = std::ranges::find_if(pieces, [&](const Contour& piece) {
            return meets(piece.front().At(0)) || meets(piece.back().At(1));
        });
        if (next != pieces.end()) {
            if (!meets(next->front().At(0)))
                Reverse(*next);
            chain.insert(chain.end(), next->begin(), next->end());
            pieces.erase(next);
        } else if (std::exchange(hasTurned, true)) {
            return {};
        } else {
            Reverse(chain);
        }
    }
    return chain;
}

/// The first member is the whole outline as a polygon, and the others are its pieces.
double GroupArea(const TGObject* object)
{
    const TGObjectList members = object->GroupList();
    if (object->SpecialGroupKind() != TGGroupType::attach || members.empty() ||
        members[0].ObjectType() != TGObjectType::poly)
        return 0;
    std::vector<Contour> pieces;
    for (unsigned long piece = 1; piece < members.size(); ++piece)
        std::ranges::move(ContoursOf(&members[piece]), std::back_inserter(pieces));
    const std::optional<Contour> outline = Chained(std::move(pieces));
    // If the pieces leave a gap, the polygon stands in for them, with its curves as flat as it
    // stores them.
    return outline ? AreaWithin({*outline}) : PolyArea(&members[0]);
}

double GroupPerimeter(const TGObject* object)
{
    if (object->SpecialGroupKind() != TGGroupType::attach)
        return 0;
    const TGObjectList members = object->GroupList();
    double sum = 0;
    // The first of several members repeats the outline of the others, so counting it would double
    // the length. A single member is counted itself.
    for (unsigned long piece = members.size() > 1 ? 1 : 0; piece < members.size(); ++piece)
        sum += ObjectPerimeter(&members[piece]);
    return sum;
}

double XTNLGrpArea(const TGObject* object)
{
    // The external procedure takes precedence, and without one the object is measured like an
    // ordinary group.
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

// Sets no area, and ObjectArea() returns 0 where the table has none.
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
const TGMethods curves({smooth, kPath},
                       [](TGMethodTable& table) { Measure(table, CurveArea, CurvePerimeter); });
const TGMethods beziers({bez}, [](TGMethodTable& table) { Measure(table, CurveArea, BezierPerimeter); });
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
    // A circle needs only radius times angle. Other ellipses need the elliptic integral, whose
    // result also depends on where the arc starts.
    return IsTrueCircle(ellipse) ? ellipse.Width() / 2 * std::abs(arc->ArcAngle())
                                 : EllipseLength(ellipse, arc->StartAngle(), arc->ArcAngle());
}

double PolyArea(TGPolygonRef polygon)
{
    // The plain sum would let parts with opposite directions cancel out: a figure eight with equal
    // loops would have the area 0.
    return CrossesItself(polygon.Points()) ? RegionArea(T_clip_polygon(polygon))
                                           : std::abs(SignedArea(polygon.Points()));
}

bool PolyCrossesSelf(TGPolygonRef polygon)
{
    std::vector<TGPoint> points = polygon.Points();
    // Repeated points would make edges without length, and edges that touch would no longer have
    // consecutive indices.
    points.erase(std::unique(points.begin(), points.end()), points.end());
    const std::vector<Edge> edges = EdgesInOrder(points);
    for (auto a = edges.begin(); a != edges.end(); ++a) {
        TGRect nearby = a->bounds;
        nearby.Outset(kCoincidence);
        // The edges are sorted by `top`, so the first one that starts beyond `nearby` ends the
        // scan for this edge.
        for (auto b = a + 1; b != edges.end() && b->bounds.top <= nearby.bottom; ++b) {
            const auto [first, second] = std::minmax(a->index, b->index);
            // Neighbours in the outline share a point and are skipped. The sorted order says
            // nothing about that, so the original indices are compared.
            if (second - first < 2 || !NaiveSectTRect(nearby, b->bounds))
                continue;
            TGPoint crossing;
            // In a closed outline the last edge ends where the first one starts. Their indices are
            // far apart, so that shared point must be excluded here.
            if (TGLine(points[first], points[first + 1])
                    .SegmentsIntersect({points[second], points[second + 1]}, crossing) &&
                !SamePoint(crossing, points[first]))
                return true;
        }
    }
    return false;
}
