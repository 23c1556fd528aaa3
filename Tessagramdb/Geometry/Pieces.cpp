/*
 * Builds the objects that replace a shape after a cut, and settles what becomes of its fill, its
 * open side and its arrowheads. Pieces collects new objects in a list: its Add methods make the
 * geometry, then the private Add() gives it the attributes of the whole. The free functions work
 * on finished pieces and mostly compare end points, which EndsOf() supplies for open objects.
 * KeepGround() puts an object without a pen at the front of the list, so code that expects the
 * first piece there, such as CanFillAlone(), has to run before it.
 */
#include "Tessagramdb/Geometry/Pieces.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGBezier.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/PathObjects.h"

using T = TGObjectType;

namespace {

/// Returns nothing unless the object is a region, which has several outlines.
std::vector<TGPolygonRef> OutlinesOfRegion(const TGObject& object)
{
    if (!object.WhatObjInSet(T::poly, T::bez))
        return {};
    std::vector<TGPolygonRef> outlines = PathsWithoutCuts(object);
    // A single outline counts as none, so callers can use empty() to ask whether the object is a
    // region.
    return outlines.size() > 1 ? outlines : std::vector<TGPolygonRef>();
}

/// Returns nothing for a closed object.
std::optional<TGLine> EndsOf(const TGObject& object)
{
    if (object.WhatObjInSet(T::line, T::dimLine))
        return object.Line();
    if (object.WhatObjInSet(T::arc, T::rtArc)) {
        TGLine ends;
        object.GetArcPoints(ends.p1, ends.p2);
        return ends;
    }
    if (!object.WhatObjInSet(T::poly, T::smooth, T::bez) || object.Closed())
        return {};
    // A smooth object takes its ends from the converted path below, and so does an object with too
    // few points. A Bezier of 8 points has its ends at index 1 and 6, inside the outer handles.
    if (object.ObjectType() != T::smooth) {
        const TGPolygonRef points = object.PolygonRef();
        const int first = object.ObjectType() == T::bez ? 1 : 0; // a Bezier has a handle before it
        if (points.size() > 2 * first)
            return TGLine(points.GetPoint(first), points.GetPoint(points.LastIndex() - first));
    }
    TGPath path;
    if (!ObjToPath(object, path))
        return {};
    return TGLine(path.TPt(0), path.TPt(1));
}

} // namespace

void Pieces::AddLine(const TGPoint& start, const TGPoint& end)
{
    if (SamePoint(start, end))
        return;
    TGObject line(T::line);
    line.SetLinePts(start, end);
    Add(line);
}

void Pieces::AddArc(double start, double sweep)
{
    // The length is estimated with the longer half axis, which is enough to recognize an arc that
    // has shrunk to a point. The negated comparison also rejects a sweep that is not a number.
    const TGRect ellipse = mWhole.UnRtRect();
    const double radius = std::max(ellipse.Width(), ellipse.Height()) / 2;
    if (!(radius * std::abs(sweep) >= kCoincidence))
        return;
    // The box is the unrotated one, so a piece of a rotated whole has to be an rtArc that carries
    // the same rotation. Otherwise it would lie beside the original.
    const bool turned = mWhole.WhatObjInSet(T::rtArc, T::rOval);
    TGObject arc(turned ? T::rtArc : T::arc);
    arc.SetUnRtRect(ellipse);
    arc.SetRotationAngle(turned ? mWhole.RotationAngle() : 0);
    // Only the start is normalized. The sweep keeps its sign, and with it the direction of the
    // arc.
    MakeAnglePositive(start);
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
    Add(arc);
}

void Pieces::AddStretchOfArc(double from, double to)
{
    // Positions ascend from the low end of the span, but an arc with a negative sweep runs down
    // it. With low 1, from 0.2 and to 0.5, such an arc gets the start 1.5 and the sweep -0.3.
    if (mWhole.ArcAngle() < 0)
        std::swap(from, to);
    AddArc(ArcSpan(mWhole).low + from, to - from);
}

void Pieces::AddPath(const TGPath& path)
{
    TGObject piece;
    // The size is compared in both directions together, so a horizontal or vertical line passes.
    // An outline that can't be converted is dropped silently; callers that need a result check
    // size().
    if (SamePoint(path.Bounds().Size(), {}) || !PathToObj(path, piece))
        return;
    OptimizeBez(piece);
    Add(piece);
}

void Pieces::AddUntouched(const std::vector<TGPath>& subpaths)
{
    // This changes the whole list, not only its end: KeepGround() takes the fill from the pieces
    // already there and puts the ground before them. Pieces of a region that are added later would
    // keep their own fill, so the cut ones come first.
    if (mWhole.ObjectType() != T::kPath)
        return KeepRestOfRegion(mWhole, subpaths, mPieces);
    TGPath path;
    for (const TGPath& subpath : subpaths)
        AddSubpaths(subpath, path);
    if (path.Length() < kCoincidence)
        return;
    TGObject rest(T::kPath);
    rest.SetPath(path);
    Add(rest);
}

void Pieces::Add(TGObject piece)
{
    // The attributes come last and replace those the piece was created with, so the other methods
    // need to set only its geometry.
    piece.SetAttributeRef(mWhole.AttributeRef());
    piece.Select();
    mPieces.push_back(piece);
}

void KeepRestOfRegion(const TGObject& region, const std::vector<TGPath>& others,
                      std::vector<TGObject>& pieces)
{
    if (OutlinesOfRegion(region).empty())
        return;
    Pieces outlines(region);
    for (const TGPath& other : others)
        outlines.AddPath(other);
    // The other outlines have to be in the list before KeepGround() runs, since it takes the fill
    // from what it finds there. Added afterwards, they would be filled in addition to the ground,
    // and holes would be covered.
    std::ranges::move(outlines.Take(), std::back_inserter(pieces));
    KeepGround(region, pieces);
}

void KeepGround(const TGObject& shape, std::vector<TGObject>& pieces)
{
    TGObject ground = shape.Copy();
    ground.SetPenPattern(kNonePat());
    ground.Select();
    // A shape with a pen and nothing to fill or measure needs no ground, and its pieces stay as
    // they are. A shape without a pen always goes on: the pieces with its attributes are erased
    // below, and the uncut ground alone remains.
    if (shape.PenPattern() && !shape.Filled() && !shape.LiveArea() && !shape.TextOnPath())
        return;
    std::erase_if(pieces, [](const TGObject& piece) { return !piece.PenPattern(); }); // they are invisible
    for (TGObject& piece : pieces) {
        piece.SetFillPattern(kNonePat());
        piece.SetHatch({});
        RemoveLabels(piece);
        // The ground is a copy and still has the shadow. If it also has a fill, shadows of the
        // pieces would come on top of that one; without a fill, the pieces keep theirs.
        if (shape.FillPattern())
            piece.SetShadow({});
    }
    pieces.insert(pieces.begin(), ground);
}

bool CanFillAlone(const TGObject& shape, const std::vector<TGObject>& pieces)
{
    if (shape.LiveArea() || shape.TextOnPath())
        return false; // these belong to the whole shape
    // Only the first two pieces are examined for an opening, so the list must hold at least two.
    const std::optional<TGLine> first = EndsOf(pieces.front()), second = EndsOf(pieces[1]);
    if (!first || !second)
        return false;
    // Pieces that touch were divided at points. Each would be closed by a straight line of its
    // own, so it has to be shown that these lines leave no gap and no overlap.
    if (SamePoint(first->p2, second->p1)) {
        constexpr double kInvisible = 0.001;
        const double whole = ObjectArea(&shape);
        double filled = 0;
        TGPolygonRef ends; // the lines that close the pieces lie on each other, unless they are sectors
        for (const TGObject& piece : pieces) {
            filled += ObjectArea(&piece);
            if (const std::optional<TGLine> line = EndsOf(piece);
                line && !piece.WhatObjInSet(T::arc, T::rtArc))
                ends.Append({line->p1, line->p2});
        }
        // The area between the closing lines counts as an error too, because a gap and an overlap
        // could cancel each other in the sum. For a whole of 100, pieces of 60 and 39.95 with no
        // area between the lines pass: 0.05 is within 0.1.
        return std::abs(filled - whole) + PolyArea(ends) <= kInvisible * whole;
    }
    // Pieces whose ends are 3 and 4 apart, with openings of 10 and 12 between them, pass because 4
    // is less than 10.
    return std::max(first->Length(), second->Length()) <
           std::min(LineLength(first->p2, second->p1), LineLength(second->p2, first->p1));
}

bool IsColored(const TGObject& object)
{
    const TGSharedResource<TGPattern>& fill = object.FillPattern();
    // White counts as a color only together with a gradient. The pattern may be null, so that is
    // tested before the comparison.
    return object.Hatch() || (fill && (fill != kWhitePat() || object.Gradient()));
}

TGObject ClosedStraight(const TGObject& whole, const std::vector<TGObject>& pieces)
{
    TGPath outline;
    for (const TGObject& piece : pieces)
        outline.Append(PenLine(piece));
    outline.ClosePath();
    Pieces closed(whole);
    closed.AddPath(outline);
    // AddPath() omits an outline that is only a point or can't be converted. The first piece is
    // then returned as it is, so `pieces` must not be empty.
    return closed.size() > 0 ? closed.Take().front() : pieces.front();
}

void KeepOpening(const TGObject& whole, TGObject& part)
{
    const std::optional<TGLine> opening = EndsOf(whole);
    if (!opening || opening->Length() < kCoincidence)
        return;
    TGPolygonRef nodes;
    bool closed;
    // Closing the part first turns the gap into a straight side, which can be found and removed
    // like any other.
    PathToTGBezier(PenLine(ClosedStraight(part, {part})), nodes, closed);
    std::vector<TGBezier> sides;
    CBezierIterator iterator(nodes);
    for (TGBezier side; iterator.Next(side);)
        sides.push_back(side);
    // A side belongs to the opening if it is straight and both its ends lie on the line across it.
    // It may be shorter than that line, as when the cut goes through the doorway.
    const auto isOpen = [&opening](const TGBezier& side) {
        return side.Straight() && opening->HitTest(side.TPt(0), kCoincidence) &&
               opening->HitTest(side.TPt(1), kCoincidence);
    };
    const auto doorway = std::ranges::find_if(sides, isOpen);
    if (doorway == sides.end())
        return;
    // The side after the doorway becomes the first and the doorway the last, so removing it leaves
    // one continuous line. With the doorway D, the sides A B D C become C A B D, then C A B.
    std::ranges::rotate(sides, doorway + 1);
    sides.pop_back();
    TGPath outline;
    for (const TGBezier& side : sides) {
        TGPoint start, control1, control2, end;
        side.Get(start, control1, control2, end);
        outline.LineTo(start);
        outline.CurveTo(control1, control2, end);
    }
    Pieces open(part);
    open.AddPath(outline);
    if (open.size() > 0)
        part = open.Take().front();
}

void KeepOuterHeads(const TGObject& whole, TGObject& piece)
{
    if (whole.Closed())
        return RemoveArrows(piece);
    const std::optional<TGLine> outer = EndsOf(whole), ends = EndsOf(piece);
    if (!outer || !ends)
        return;
    // Arrowheads are only switched off here, never on. Starts are compared with starts, so the
    // piece must run in the same direction as the whole.
    if (!SamePoint(ends->p1, outer->p1))
        piece.SetArrowAtStart(false);
    if (!SamePoint(ends->p2, outer->p2))
        piece.SetArrowAtEnd(false);
}

void TakeOuterHeads(const std::vector<const TGObject*>& replaced, TGObject& object)
{
    constexpr double kMoved = 0.05; // at most, if two lines that are nearly parallel become one
    // The old arrowheads go first, so `object` must not itself be among the replaced ones: its
    // heads would be lost before they are read.
    RemoveArrows(object);
    const std::optional<TGLine> ends = EndsOf(object);
    if (!ends)
        return;
    const bool isRing = SamePoint(ends->p1, ends->p2);
    const auto take = [&](const TGPoint& tip, const TGSharedResource<TGLineEndType>& arrow, bool wasAtStart) {
        // A head goes to the end of the object where its tip lies, whichever end it had before, so
        // a source of the opposite direction works too. In a ring the tip matches both ends, and
        // `wasAtStart` decides. If several sources have a head at the same end, the last one wins.
        if (EqualTPt(tip, ends->p1, kMoved) && (wasAtStart || !isRing)) {
            object.SetArrow1(arrow);
            object.SetArrowAtStart(true);
        }
        if (EqualTPt(tip, ends->p2, kMoved) && !(wasAtStart && isRing)) {
            object.SetArrow2(arrow);
            object.SetArrowAtEnd(true);
        }
    };
    for (const TGObject* source : replaced)
        if (const std::optional<TGLine> outer = EndsOf(*source)) {
            if (source->ArrowAtStart())
                take(outer->p1, source->Arrow1(), true);
            if (source->ArrowAtEnd())
                take(outer->p2, source->Arrow2(), false);
        }
}

TGPath TakeNearest(std::vector<TGPath>& outlines, const TGPoint& point)
{
    const auto nearest = std::ranges::min_element(outlines, {}, [&point](const TGPath& outline) {
        return LineLength(outline.TPt(outline.FindTValue(point)), point);
    });
    // The outline is copied before erase() makes the iterator invalid.
    const TGPath taken = *nearest;
    outlines.erase(nearest);
    return taken;
}

TGPath PenLine(const TGObject& object)
{
    if (object.WhatObjInSet(T::oval, T::arc, T::rtArc))
        return RoundOutline(object);
    TGPath line;
    ObjToPath(object, line);
    return line;
}

std::vector<TGPath> OutlinesOf(const TGObject& object)
{
    if (object.ObjectType() == T::kPath)
        return Subpaths(object.Path());
    std::vector<TGPath> paths;
    TGObject part = object;
    for (const TGPolygonRef& outline : OutlinesOfRegion(object)) {
        part.SetPolygonRef(outline);
        part.SetClosed(true);
        // The entry is created before the conversion, so an outline that fails leaves its entry in
        // the list, and the fallback below is not used.
        ObjToPath(part, paths.emplace_back());
    }
    if (TGPath path; paths.empty() && ObjToPath(object, path))
        paths.push_back(path);
    return paths;
}
