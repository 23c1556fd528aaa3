/*
 * Finds out how two objects can be blended, makes them comparable and computes the shapes in
 * between. BlendKindOf classifies both objects and looks up the kind of blend in a table.
 * MakeAlike then converts both to that kind and, for outlines, gives them equally many points in a
 * suitable order. After that ShapeBetween can simply interpolate boxes, angles or points of the
 * same index. It relies on this order of calls and on the same kind being passed to both
 * functions.
 */
#include "TessagramProTools/Blend/BlendShapes.h"

#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PointLists.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <numbers>

using T = TGObjectType;
using K = BlendKind;

namespace {

constexpr double kTurn = 2 * std::numbers::pi;

bool IsSpline(const TGObject& object)
{
    // The test for an empty list lets callers take the first member of the group without checking.
    return IsSplineID(&object) && !object.GroupList().empty();
}

long LastPoint(const TGObject& object)
{
    // The size is converted before 1 is subtracted, so an empty list gives -1 and not a huge
    // unsigned number.
    return long(object.PolygonRef().size()) - 1;
}

/// What can be blended, from the simplest to the most general.
enum Form { point, line, rectangle, arc, ellipse, polygon, smooth, bezier, formCount, none = formCount };

Form FormOf(const TGObject& object)
{
    // Polygons and smooth curves need at least two points, and a Bezier path at least one segment.
    // A spline counts as whatever the first member of its group is; MakeAlike later replaces it by
    // that member.
    switch (object.ObjectType()) {
    case T::point:
        return point;
    case T::line:
        return line;
    case T::rect:
    case T::rtRect:
    case T::rrect:
        return rectangle;
    case T::rtArc:
    case T::arc:
        return arc;
    case T::oval:
    case T::rOval:
        return ellipse;
    case T::poly:
        return LastPoint(object) > 0 ? polygon : none;
    case T::smooth:
        return LastPoint(object) > 0 ? smooth : none;
    case T::bez:
        return LastSegmentIndex(object.PolygonRef()) >= 0 ? bezier : none;
    default:
        return IsSpline(object) ? FormOf(object.GroupList()[0]) : none;
    }
}

/// Indexed by the simpler form, then by the other one.
constexpr K kKinds[formCount][formCount] = {
    {K::points, K::lines, K::rectangles, K::arcs, K::ellipses, K::polygons, K::smooth, K::beziers},
    {{}, K::lines, K::rectangles, K::arcs, K::ellipses, K::polygons, K::smooth, K::beziers},
    {{}, {}, K::rectangles, K::polygons, K::polygons, K::polygons, K::polygons, K::polygons},
    {{}, {}, {}, K::arcs, K::arcs, K::polygons, K::beziers, K::beziers},
    {{}, {}, {}, {}, K::ellipses, K::polygons, K::beziers, K::beziers},
    {{}, {}, {}, {}, {}, K::polygons, K::beziers, K::beziers},
    {{}, {}, {}, {}, {}, {}, K::smooth, K::beziers},
    {{}, {}, {}, {}, {}, {}, {}, K::beziers},
};

TGPoint Between(TGPoint a, TGPoint b, double share)
{
    // A share below 0 or above 1 is allowed and continues the line beyond its ends.
    return a + (b - a) * share;
}

double Between(double a, double b, double share)
{
    return a + (b - a) * share;
}

// Conversions. A point is treated as a line without length.

TGLine LineOf(const TGObject& object)
{
    return object.ObjectType() == T::point ? TGLine(object.DataPoint(), object.DataPoint()) : object.Line();
}

/// Returns a box without height that lies along the line.
TGObject FlatBox(const TGObject& object, T upright, T turned)
{
    const auto [from, to] = LineOf(object);
    // A point ends up here too, since its ends are equal and give no direction to turn the box to.
    if (from.h == to.h || from.v == to.v) {
        TGObject box = NewObjectLike(object, upright);
        box.SetUnRtRect(TGRect(from, to));
        return box;
    }
    TGObject box = NewObjectLike(object, turned);
    // The box is centered on the line and as wide as the line is long. From (0, 0) to (30, 40) the
    // center is (15, 20) and half the width is 25; the rotation then lays it along the line.
    box.SetUnRtRect(TGRect((from + to) / 2, LineLength(from, to) / 2, 0));
    box.SetRotationAngle((to - from).Angle());
    return box;
}

TGObject EvenlyAlong(const TGObject& object, T kind, long lastPoint)
{
    const auto [from, to] = LineOf(object);
    TGObject result = NewObjectLike(object, kind);
    std::vector<TGPoint> points;
    // A last index of 2 gives the points at 0, 0.5 and 1. The maximum prevents a division by zero
    // if only one point is wanted.
    for (long index = 0; index <= lastPoint; ++index)
        points.push_back(Between(from, to, double(index) / double(std::max(1L, lastPoint))));
    result.SetPolygonRef(TGPolygonRef(points));
    return result;
}

/// Converts a polygon to a curve whose control points coincide with its nodes.
TGObject StraightBezier(const TGObject& polygon)
{
    TGObject path = NewObjectLike(polygon, T::bez);
    std::vector<TGPoint> points;
    // In the list each node stands between its two control points, so every corner is entered
    // three times, and 4 corners give 12 points.
    for (const TGPoint& corner : polygon.PolygonRef().Points())
        points.insert(points.end(), 3, corner);
    path.SetPolygonRef(TGPolygonRef(points));
    path.SetClosed(polygon.Closed());
    return path;
}

double RotationOf(const TGObject& object)
{
    return object.WhatObjInSet(T::rtRect, T::rrect, T::rtArc, T::rOval) ? object.RotationAngle() : 0;
}

/// Divides the ellipse or arc into equal steps, at least as many as the other polygon has.
TGObject EllipseToPolygon(const TGObject& object, const TGObject& other)
{
    constexpr double kStep = 5 * std::numbers::pi / 180;
    const bool isArc = FormOf(object) == arc;
    const double start = isArc ? object.StartAngle() : 0, sweep = isArc ? object.ArcAngle() : kTurn;
    // The small addend keeps a full turn from being cut down to 71 steps of 5 degrees by a
    // rounding error. The other limit gives this outline more points than the other polygon has,
    // so MatchPoints adds points to that polygon and not to the curve. With 100 edges on the other
    // side, an ellipse gets 101 steps.
    const long count = std::max(long(std::abs(sweep) / kStep + 1e-9), LastPoint(other) + 1);
    const TGRect rect = object.UnRtRect();
    const TGPoint centre = rect.MidPt();
    std::vector<TGPoint> points;
    for (long index = 0; index <= count; ++index) {
        const double angle = start + sweep * double(index) / double(count);
        // Angle 0 is at the smallest v of the box, and a quarter turn later comes the largest h.
        // The rotation is applied afterwards, around the center.
        TGPoint point =
            centre + TGPoint(std::sin(angle) * rect.Width(), -std::cos(angle) * rect.Height()) / 2;
        point.Rotate(RotationOf(object), centre);
        points.push_back(point);
    }
    if (!isArc)
        points.back() = points.front();
    TGObject result = NewObjectLike(object, T::poly);
    result.SetPolygonRef(TGPolygonRef(points));
    result.SetClosed(!isArc);
    return result;
}

/// Returns a full turn that starts and ends opposite the middle of the other arc.
TGObject EllipseToArc(const TGObject& object, const TGObject& other)
{
    TGObject result = NewObjectLike(object, object.ObjectType() == T::rOval ? T::rtArc : T::arc);
    result.SetUnRtRect(object.UnRtRect());
    if (result.ObjectType() == T::rtArc)
        result.SetRotationAngle(object.RotationAngle());
    // For an arc from 0 to 180 degrees the middle is 90, so the full turn runs from -90 to 270. In
    // the steps the gap therefore opens at both ends alike.
    result.SetStartAngle(other.StartAngle() + other.ArcAngle() / 2 - std::numbers::pi);
    result.SetArcAngle(kTurn);
    return result;
}

TGObject ToArc(const TGObject& object, const TGObject& other)
{
    if (FormOf(object) == ellipse)
        return EllipseToArc(object, other);
    // A line or point becomes a flat arc with the angles of the other one, so that only the box
    // changes from step to step.
    TGObject result = FlatBox(object, T::arc, T::rtArc);
    result.SetStartAngle(other.StartAngle());
    result.SetArcAngle(other.ArcAngle());
    return result;
}

TGObject ToPolygon(const TGObject& object, const TGObject& other)
{
    constexpr long kLastOfThree = 2;
    const Form form = FormOf(object);
    if (form <= line)
        return EvenlyAlong(object, T::poly, kLastOfThree);
    // Next to a polygon the number of points has to suit that polygon. In other pairs the outline
    // only has to meet the tolerance.
    if ((form == arc || form == ellipse) && FormOf(other) == polygon)
        return EllipseToPolygon(object, other);
    return ObjectToPoly(object, kOutlineTolerance);
}

TGObject ToBezier(const TGObject& object, const TGObject& other)
{
    const Form form = FormOf(object);
    // If the other object is a path already, a line gets as many nodes as it has, and MatchPoints
    // has nothing left to add. MakeAlike converts the other object first for this reason.
    const long nodes = FormOf(other) == bezier ? LastNodeIndex(other.PolygonRef()) : 1;
    if (form <= line)
        return StraightBezier(EvenlyAlong(object, T::poly, nodes));
    if (form == polygon)
        return StraightBezier(object);
    TGObject path;
    if (form == arc)
        ArcToBezier(object, path, false, nodes);
    else
        CurveToBezier(object, path);
    return path;
}

TGObject Converted(K kind, const TGObject& object, const TGObject& other)
{
    const Form form = FormOf(object);
    switch (kind) {
    case K::lines: {
        if (form == line)
            return object;
        TGObject result = NewObjectLike(object, T::line);
        result.SetLine(LineOf(object));
        return result;
    }
    case K::rectangles:
        return form == rectangle ? object : FlatBox(object, T::rect, T::rtRect);
    case K::ellipses:
        return form == ellipse ? object : FlatBox(object, T::oval, T::rOval);
    case K::arcs:
        return form == arc ? object : ToArc(object, other);
    case K::polygons:
        return form == polygon ? object : ToPolygon(object, other);
    case K::smooth:
        return form == smooth ? object : EvenlyAlong(object, T::smooth, LastPoint(other));
    case K::beziers:
        return form == bezier ? object : ToBezier(object, other);
    // This kind only arises from two points, which need no conversion.
    case K::points:
        break;
    }
    return object;
}

// Matching the number of points

/// Returns into how many pieces to divide each segment, to get `pieces` in all.
std::vector<long> PiecesOfSegments(long segments, long pieces)
{
    // Each segment gets the whole quotient, and the remainder is spread at regular distances. For
    // 4 segments and 10 pieces the quotient is 2 and the step is 2, which gives 2, 3, 2, 3. There
    // must be at least one segment.
    std::vector<long> shares(size_t(segments), pieces / segments);
    long extras = pieces % segments;
    const long step = extras > 0 ? segments / extras : 1;
    for (long number = step; extras > 0 && number <= segments; number += step, --extras)
        ++shares[size_t(number - 1)];
    return shares;
}

void SetPoints(TGObject& object, const std::vector<TGPoint>& points)
{
    // The flag is read before the points are replaced and set again afterwards, so an outline
    // stays open or closed as it was.
    const bool closed = object.Closed();
    object.SetPolygonRef(TGPolygonRef(points));
    object.SetClosed(closed);
}

void EnlargePoly(TGObject& object, long lastPoint)
{
    const std::vector<TGPoint> corners = object.PolygonRef().Points();
    // The corners stay and new points lie on the edges, so the outline keeps its shape. With 3
    // corners and a last index of 5, the two edges are divided into 2 and 3 pieces, which makes 6
    // points.
    const std::vector<long> pieces = PiecesOfSegments(long(corners.size()) - 1, lastPoint);
    std::vector<TGPoint> points{corners.front()};
    for (size_t edge = 0; edge < pieces.size(); ++edge)
        for (long piece = 1; piece <= pieces[edge]; ++piece)
            points.push_back(Between(corners[edge], corners[edge + 1], double(piece) / double(pieces[edge])));
    SetPoints(object, points);
}

void RepeatCorners(TGObject& object, long lastPoint)
{
    const std::vector<TGPoint> corners = object.PolygonRef().Points();
    std::vector<TGPoint> points;
    // No new positions arise, corners are just repeated. With 3 corners and a last index of 4, the
    // corners 0, 1, 1, 2, 2 are taken, so several points of the longer outline run together in one
    // corner.
    for (long index = 0; index <= lastPoint; ++index)
        points.push_back(
            corners[size_t(std::lround(double(corners.size() - 1) * double(index) / double(lastPoint)))]);
    SetPoints(object, points);
}

void EnlargeBezier(TGObject& object, long segments)
{
    const TGPolygonRef source = object.PolygonRef();
    const std::vector<long> pieces = PiecesOfSegments(LastSegmentIndex(source) + 1, segments);
    TGObject path;
    const TGPoint first = BezNodePt(source, true, 0);
    StartBez(path, first, first);
    for (size_t segment = 0; segment < pieces.size(); ++segment) {
        TGPoint p0, p1, p2, p3;
        GetBezPts(source, long(segment), p0, p1, p2, p3);
        // Cutting off 1/left of the remaining curve each time gives pieces of equal parameter
        // length: for three pieces, first a third, then half of the rest. After each cut p0, p1
        // and p2 describe the rest, while p3 stays the end. The path is not changed by this, only
        // its number of nodes.
        for (long left = pieces[segment]; left > 1; --left) {
            TGPoint q0, q2, r0, r1, middle;
            CalcFullBez(p0, p1, p2, p3, 1.0 / double(left), q0, q2, r0, r1, middle);
            BezSegment(path, q0, r0, middle);
            p0 = middle;
            p1 = r1;
            p2 = q2;
        }
        BezSegment(path, p1, p2, p3);
    }
    EndBez(path, BezNodePt(source, false, 0));
    SetPoints(object, path.PolygonRef().Points());
    MendOuterControls(object);
}

void MatchPoints(K kind, bool bunched, TGObject& first, TGObject& second)
{
    TGObject& shorter = LastPoint(first) < LastPoint(second) ? first : second;
    const TGObject& longer = &shorter == &first ? second : first;
    // With equal numbers `shorter` is simply the second object, and nothing has to be done.
    if (LastPoint(shorter) == LastPoint(longer))
        return;
    // Paths are always divided evenly, so `bunched` has no effect on them.
    if (kind == K::beziers)
        EnlargeBezier(shorter, LastSegmentIndex(longer.PolygonRef()) + 1);
    else
        bunched ? RepeatCorners(shorter, LastPoint(longer)) : EnlargePoly(shorter, LastPoint(longer));
}

// Matching the positions of points

/// Returns the nodes relative to the center of their bounds.
std::vector<TGPoint> NodesOf(K kind, const TGObject& object)
{
    const std::vector<TGPoint>& points = object.PolygonRef().Points();
    // Positions relative to the center make the comparison independent of how far apart the two
    // objects are.
    const TGPoint middle = object.PolygonRef().Bounds().MidPt();
    std::vector<TGPoint> nodes;
    // In a path the nodes are at 1, 4, 7 and so on, since each has a control point before and
    // after it. The comparison yields the 1 to start with.
    for (size_t index = kind == K::beziers; index < points.size(); index += kind == K::beziers ? 3 : 1)
        nodes.push_back(points[index] - middle);
    return nodes;
}

/// Returns the node of a closed outline to pair with the first of the others, so that all pairs are as close
/// together as possible, and a measure of how close they are. Only tries some of very many nodes.
std::pair<double, long> BestStart(const std::vector<TGPoint>& nodes, const std::vector<TGPoint>& others)
{
    constexpr size_t kMostTried = 256;
    // The last node of a closed outline repeats the first and is not counted. Up to 255 nodes are
    // all tried; with 600 the stride is 3, so 200 starts are compared, each by every third node.
    const size_t count = nodes.size() - 1, stride = count / kMostTried + 1;
    const bool isClosed = nodes.front() == nodes.back();
    std::pair<double, long> best{-INFINITY, 0};
    // An open outline can't begin elsewhere, so only start 0 is measured. BeginAlike still needs
    // the result to choose the direction.
    for (size_t start = 0; start < (isClosed ? count : 1); start += stride) {
        double nearness = 0;
        // The squared distance of two points is the sum of their squared lengths minus twice their
        // dot product. The lengths hardly depend on the start, so the largest sum of dot products
        // means the closest pairs.
        for (size_t index = 0; index < std::min(others.size(), nodes.size()); index += stride)
            nearness += others[index].Dot(nodes[isClosed ? (start + index) % count : index]);
        if (nearness > best.first)
            best = {nearness, long(start)};
    }
    return best;
}

/// Makes the outline start on the same side as the other one, and run in the same direction.
void BeginAlike(K kind, TGObject& outline, const TGObject& other)
{
    const std::vector<TGPoint> others = NodesOf(kind, other);
    std::vector<TGPoint> nodes = NodesOf(kind, outline);
    const auto [nearness, start] = BestStart(nodes, others);
    std::ranges::reverse(nodes);
    const auto [nearnessBack, startBack] = BestStart(nodes, others);
    // If both directions fit equally well, the outline keeps its own.
    const bool isReversed = nearnessBack > nearness;
    if (isReversed)
        ReverseObject(outline);
    // `startBack` counts along the reversed nodes, so the outline must have been reversed before
    // it is shifted.
    const long first = isReversed ? startBack : start;
    kind == K::beziers ? ShiftClosedBezUp(outline.PolygonRef(), first)
                       : ShiftClosedPolyUp(outline.PolygonRef(), first);
}

/// Whether the user placed each point, so that the order of the points may be intended.
bool IsDrawnByPoints(Form form)
{
    // This relies on the order of Form: rectangles, arcs and ellipses lie between the lines and
    // the polygons.
    return form <= line || form >= polygon;
}

// Shapes in between

/// Returns the angle in the same direction that is closest to `first`.
double NearestAngle(double first, double angle)
{
    // For 350 and 10 degrees the result is 370, so halfway between them is 360 and not 180.
    return angle + kTurn * std::round((first - angle) / kTurn);
}

TGRect Between(const TGRect& a, const TGRect& b, double share)
{
    return {Between(a.TopLeft(), b.TopLeft(), share), Between(a.BottomRight(), b.BottomRight(), share)};
}

TGObject BoxBetween(const TGObject& first, const TGObject& second, double share, T upright, T turned)
{
    const double rotation = RotationOf(first);
    const double turn =
        std::remainder(Between(rotation, NearestAngle(rotation, RotationOf(second)), share), kTurn);
    // The remainder brings the angle into the range from -180 to 180 degrees, so a full turn
    // counts as upright too. The tolerance absorbs rounding errors.
    TGObject box(std::abs(turn) < 1e-9 ? upright : turned);
    box.SetUnRtRect(Between(first.UnRtRect(), second.UnRtRect(), share));
    // For rounded rectangles both types are the same, so their angle is always set, even if it is
    // 0.
    if (box.ObjectType() == turned)
        box.SetRotationAngle(turn);
    return box;
}

TGObject RectangleBetween(const TGObject& first, const TGObject& second, double share)
{
    const auto corner = [](const TGObject& each) {
        return each.ObjectType() == T::rrect ? each.OvalRad() : 0;
    };
    const double diameter = Between(corner(first), corner(second), share);
    // Two plain rectangles give 0, and a share outside the range can make the diameter negative:
    // from 0 to 8 at a share of -0.5 it is -4. Both cases give plain corners.
    if (diameter <= 0)
        return BoxBetween(first, second, share, T::rect, T::rtRect);
    TGObject box = BoxBetween(first, second, share, T::rrect, T::rrect);
    box.SetOvalRad(diameter);
    return box;
}

/// Treats both arcs as clockwise. Otherwise the steps between two half circles drawn in opposite directions
/// would change sides.
TGObject ArcBetween(const TGObject& first, const TGObject& second, double share)
{
    const auto startOf = [](const TGObject& each) {
        // An arc with a negative angle starts at its other end here: one from 90 degrees over -90
        // becomes one from 0 over 90. The absolute values below belong to this.
        return each.StartAngle() + std::min(0.0, each.ArcAngle());
    };
    TGObject result = BoxBetween(first, second, share, T::arc, T::rtArc);
    const double start = startOf(first);
    result.SetStartAngle(std::remainder(Between(start, NearestAngle(start, startOf(second)), share), kTurn));
    result.SetArcAngle(Between(std::abs(first.ArcAngle()), std::abs(second.ArcAngle()), share));
    return result;
}

TGObject PathBetween(const TGObject& first, const TGObject& second, double share)
{
    std::vector<TGPoint> points = first.PolygonRef().Points();
    const std::vector<TGPoint>& others = second.PolygonRef().Points();
    // After MakeAlike both lists are equally long. The minimum only keeps the index within both.
    for (size_t index = 0; index < std::min(points.size(), others.size()); ++index)
        points[index] = Between(points[index], others[index], share);
    TGObject path(first.ObjectType());
    path.SetPolygonRef(TGPolygonRef(points));
    // A step between an open and a closed outline is open.
    path.SetClosed(first.Closed() && second.Closed());
    return path;
}

TGObject WithoutSpline(const TGObject& object)
{
    return IsSpline(object) ? TGObject(object.GroupList()[0].Copy()) : object;
}

} // namespace

bool AcceptableBlendPick(const TGObject& object)
{
    return FormOf(object) != none;
}

std::optional<BlendKind> BlendKindOf(const TGObject& first, const TGObject& second)
{
    // With a list in braces, minmax returns values and not references, so the result outlives the
    // temporary list. The form `none` is the largest, so testing the greater one covers both.
    const auto [simpler, other] = std::minmax({FormOf(first), FormOf(second)});
    if (other == none)
        return {};
    const bool isSmoothPair = simpler == smooth && other == smooth;
    // Smooth curves can only be paired point by point if they have equally many. Otherwise they
    // become Bezier paths, whose segments can be divided without changing the shape.
    if (isSmoothPair && (LastPoint(first) != LastPoint(second) || first.Closed() != second.Closed()))
        return K::beziers;
    // The smaller form is the row, so the empty entries below the diagonal are not reached.
    return kKinds[simpler][other];
}

void MakeAlike(BlendKind kind, bool bunched, TGObject& first, TGObject& second)
{
    first = WithoutSpline(first);
    second = WithoutSpline(second);
    // The other shape is converted first, since the simpler one has to match the result.
    const bool areBothDrawn = IsDrawnByPoints(FormOf(first)) && IsDrawnByPoints(FormOf(second));
    // The forms are compared after the splines have been replaced and before anything is
    // converted, in the same order as in BlendKindOf.
    const bool firstIsSimpler = FormOf(first) <= FormOf(second);
    TGObject &simpler = firstIsSimpler ? first : second, &other = firstIsSimpler ? second : first;
    other = Converted(kind, other, simpler);
    simpler = Converted(kind, simpler, other);
    if (kind >= K::polygons) {
        // The numbers of points are matched first, because BeginAlike compares nodes of the same
        // index.
        MatchPoints(kind, bunched, first, second);
        // Outlines that were both drawn point by point keep their order. Otherwise a closed
        // outline is adjusted, if there is one, since only its starting point can be moved.
        if (!areBothDrawn)
            first.Closed() ? BeginAlike(kind, first, second) : BeginAlike(kind, second, first);
    }
}

void RectifyTwoLines(const TGObject& first, TGObject& second)
{
    // The second line is reversed if the connections from start to start and from end to end
    // cross. For (0, 0) to (10, 0) and (10, 10) to (0, 10) they do, and without the reversal the
    // halfway step would shrink to a point.
    const TGLine a = first.Line(), b = second.Line();
    if (LineCrossesLine(a.p1, b.p1, a.p2, b.p2))
        ReverseObject(second);
}

TGObject ShapeBetween(BlendKind kind, const TGObject& first, const TGObject& second, double share)
{
    switch (kind) {
    case K::points: {
        TGObject between = first.Copy();
        between.SetDataPoint(Between(first.DataPoint(), second.DataPoint(), share));
        return between;
    }
    case K::lines: {
        const TGLine a = first.Line(), b = second.Line();
        TGObject between(T::line);
        between.SetLinePts(Between(a.p1, b.p1, share), Between(a.p2, b.p2, share));
        return between;
    }
    case K::rectangles:
        return RectangleBetween(first, second, share);
    case K::ellipses:
        return BoxBetween(first, second, share, T::oval, T::rOval);
    case K::arcs:
        return ArcBetween(first, second, share);
    // The remaining kinds are lists of points, which MakeAlike has brought to the same type and
    // length.
    default:
        return PathBetween(first, second, share);
    }
}
