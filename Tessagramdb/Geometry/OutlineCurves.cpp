/*
 * Flattens shapes into straight-sided areas for clipping and gives the resulting contours their
 * curves back. AreaWithin stores the curved segments of each shape in mCurves. ShapeOf matches the
 * sides of a contour against that store, joins neighbours that run on along the same curve and
 * writes them as Bezier pieces. All shapes must therefore have gone through AreaWithin before
 * ShapeOf is called. A Side points into the store, so it must not be kept across another
 * AreaWithin, which may reallocate it.
 */
#include "Tessagramdb/Geometry/OutlineCurves.h"

#include "QuorCommon/TGPath.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <functional>
#include <optional>

using T = TGObjectType;

namespace {

// Six times finer than kOnCurve, so the middle of a side still passes the test in SideBetween
// after its corners have moved a little.
constexpr double kShortSides = 0.002; ///< how far their middles lie from the curve
/// Corners are moved a little to meet those of other outlines.
constexpr double kOnCurve = 0.012;

/// As the pen draws it. Empty where the outline has no curves.
TGPolygonRef CurvedOutline(const TGObject& shape)
{
    TGPath path;
    if (shape.WhatObjInSet(T::oval, T::rOval, T::rrect)) {
        path = RoundOutline(shape);
    } else if (shape.WhatObjInSet(T::arc, T::rtArc)) {
        path = RoundOutline(shape);
        // Without a fill pattern, ClosePath joins the two ends of the arc by a straight chord
        // instead.
        if (shape.FillPattern())
            path.LineTo(shape.UnRtRect().MidPt()); // a wedge
        path.ClosePath();
    } else if (!shape.WhatObjInSet(T::smooth, T::bez, T::kPath) || !ObjToPath(shape, path)) {
        return {};
    }
    TGPolygonRef outline;
    bool closed = false;
    PathToTGBezier(path, outline, closed);
    return outline;
}

} // namespace

T_clip_polygon OutlineCurves::AreaWithin(const TGObject& shape)
{
    const TGPolygonRef outline = CurvedOutline(shape);
    if (outline.size() == 0)
        return T_clip_polygon(BuildObjectPoly(&shape, kOutlineTolerance));
    CBezierIterator segments(outline);
    for (TGBezier segment; segments.Next(segment);) {
        // Straight segments are not stored, so contour sides along them stay straight unless they
        // also follow a stored curve.
        if (segment.Straight())
            continue;
        // The box is widened by the tolerance, or placeOn would turn away corners that lie just
        // outside it yet near enough to the curve.
        TGRect reach = segment.Extents();
        reach.Outset(kOnCurve);
        mCurves.push_back({segment, reach});
    }
    return T_clip_polygon(BPoly(outline, kShortSides));
}

bool OutlineCurves::Side::GoesOnIn(const Side& next) const
{
    // The places can be compared exactly because SideBetween starts a side at the very `to` of the
    // one before. The last test refuses a contour that turns back along its curve.
    return curve && next.curve == curve && next.from == to && (to > from) == (next.to > next.from);
}

OutlineCurves::Side OutlineCurves::SideBetween(const TGPoint& a, const TGPoint& b, const Side& before) const
{
    const auto placeOn = [](const Curve& curve, const TGPoint& point) -> std::optional<double> {
        constexpr double kSearchStep = 1e-4;
        if (!curve.reach.Contains(point))
            return std::nullopt;
        const double t = curve.whole.FindTValue(point, kSearchStep, 0, 1);
        return LineLength(curve.whole.TPt(t), point) <= kOnCurve ? std::optional(t) : std::nullopt;
    };
    const auto along = [&](const Curve& curve) -> std::optional<Side> {
        const std::optional<double> from = &curve == before.curve ? before.to : placeOn(curve, a);
        const std::optional<double> to = from ? placeOn(curve, b) : std::nullopt;
        // Both corners can lie on a curve while the side between them cuts straight across it; the
        // middle tells the two apart. Equal places would give a stretch without length.
        if (!to || *to == *from || LineLength(curve.whole.TPt((*from + *to) / 2), MidPt(a, b)) > kOnCurve)
            return std::nullopt;
        return Side{curve.whole.TPt(*from), curve.whole.TPt(*to), &curve, *from, *to};
    };
    // Two shapes may share a curve: it goes on as it began.
    if (before.curve)
        if (const auto side = along(*before.curve))
            return *side;
    for (const Curve& curve : mCurves)
        if (const auto side = along(curve))
            return *side;
    return {a, b};
}

std::vector<OutlineCurves::Side> OutlineCurves::SidesOf(const std::vector<TGPoint>& corners) const
{
    std::vector<Side> sides;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Side before = sides.empty() ? Side() : sides.back();
        const Side side = SideBetween(corners[i], corners[(i + 1) % corners.size()], before);
        if (before.GoesOnIn(side)) {
            sides.back().end = side.end;
            sides.back().to = side.to;
        } else {
            sides.push_back(side);
        }
    }
    // The contour may begin partway along a curve. A last side from 0.3 to 0.5 and a first side
    // from 0.5 to 0.9 then become one from 0.3 to 0.9.
    if (sides.size() > 1 && sides.back().GoesOnIn(sides.front())) {
        sides.front().start = sides.back().start;
        sides.front().from = sides.back().from;
        sides.pop_back();
    }
    return sides;
}

void OutlineCurves::Side::AddTo(TGPath& path, const TGPoint& node) const
{
    if (!curve)
        return path.LineTo(node);
    TGBezier piece;
    // The range is asked for in ascending order, so a stretch that runs backwards needs its
    // handles swapped.
    curve->whole.GetTRange(std::min(from, to), std::max(from, to), piece);
    TGPoint first, control1, control2, last;
    piece.Get(first, control1, control2, last);
    if (to < from)
        std::swap(control1, control2);
    // Each handle moves with its node, which keeps its length and direction where the node is not
    // exactly at the end of the stretch.
    path.CurveTo(control1 + path.CurrentPoint() - start, control2 + node - end, node);
}

TGObject OutlineCurves::ShapeOf(const T_contour& contour) const
{
    const std::vector<Side> sides = SidesOf(contour.vertices);
    TGObject shape(T::poly);
    TGPolygonRef outline = contour.ConvertToFPoly();
    if (!std::ranges::all_of(sides, std::logical_not(), &Side::curve)) {
        // Where a curve ends at a straight side, that side keeps its direction.
        const auto nodeBefore = [&](std::size_t i) {
            const Side &last = sides[(i + sides.size() - 1) % sides.size()], &next = sides[i % sides.size()];
            if (!last.curve)
                return next.curve ? PerpendicularPt(last.start, last.end, next.start) : next.start;
            return next.curve ? MidPt(last.end, next.start) : PerpendicularPt(next.start, next.end, last.end);
        };
        TGPath path;
        path.MoveTo(nodeBefore(0));
        // The last node asked for wraps round to node 0, so the path ends exactly where it began.
        for (std::size_t i = 0; i < sides.size(); ++i)
            sides[i].AddTo(path, nodeBefore(i + 1));
        path.ClosePath();
        bool closed = true;
        PathToTGBezier(path, outline, closed);
        shape.SetObjectType(T::bez);
    }
    shape.SetPolygonRef(outline);
    shape.SetClosed(true);
    return shape;
}
