#include "Tessagramdb/Geometry/OutlineCurves.h"

#include "QuorCommon/TGPath.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <optional>

using T = TGObjectType;

namespace {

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
        if (segment.Straight())
            continue;
        TGRect reach = segment.Extents();
        reach.Outset(kOnCurve);
        mCurves.push_back({segment, reach});
    }
    return T_clip_polygon(BPoly(outline, kShortSides));
}

bool OutlineCurves::Side::GoesOnIn(const Side& next) const
{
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
    const auto along = [&](const Curve& curve) -> Side {
        const std::optional<double> from = &curve == before.curve ? before.to : placeOn(curve, a);
        const std::optional<double> to = from ? placeOn(curve, b) : from;
        const bool runsAlong =
            to && *to != *from && LineLength(curve.whole.TPt((*from + *to) / 2), MidPt(a, b)) <= kOnCurve;
        return runsAlong ? Side{&curve, *from, *to} : Side();
    };
    // Two shapes may share a curve: it goes on as it began.
    if (before.curve)
        if (const Side side = along(*before.curve); side.curve)
            return side;
    for (const Curve& curve : mCurves)
        if (const Side side = along(curve); side.curve)
            return side;
    return {};
}

TGObject OutlineCurves::ShapeOf(const T_contour& contour) const
{
    const std::vector<TGPoint>& corners = contour.vertices;
    const std::size_t count = corners.size();
    const auto next = [count](std::size_t i) { return (i + 1) % count; };
    std::vector<Side> sides;
    for (std::size_t i = 0; i < count; ++i)
        sides.push_back(SideBetween(corners[i], corners[next(i)], sides.empty() ? Side() : sides.back()));

    TGObject shape(T::poly);
    if (std::ranges::none_of(sides, &Side::curve)) {
        shape.SetPolygonRef(contour.ConvertToFPoly());
        shape.SetClosed(true);
        return shape;
    }

    // Where one side ends and the next begins, on their curves.
    const auto nodeBefore = [&](std::size_t i) {
        const Side &last = sides[(i + count - 1) % count], &side = sides[i];
        const TGPoint end = last.curve ? last.curve->whole.TPt(last.to) : corners[i];
        const TGPoint start = side.curve ? side.curve->whole.TPt(side.from) : corners[i];
        return last.curve && side.curve ? MidPt(end, start) : side.curve ? start : end;
    };
    std::size_t first = 0;
    while (first + 1 < count && sides[(first + count - 1) % count].GoesOnIn(sides[first]))
        ++first;

    TGPath path;
    path.MoveTo(nodeBefore(first));
    for (std::size_t done = 0; done < count;) {
        const std::size_t begin = (first + done) % count;
        Side side = sides[begin];
        for (++done; done < count && side.GoesOnIn(sides[(first + done) % count]); ++done)
            side.to = sides[(first + done) % count].to;
        const TGPoint from = path.CurrentPoint(), to = nodeBefore((first + done) % count);
        if (!side.curve) {
            path.LineTo(to);
            continue;
        }
        TGBezier piece;
        side.curve->whole.GetTRange(std::min(side.from, side.to), std::max(side.from, side.to), piece);
        TGPoint start, control1, control2, end;
        piece.Get(start, control1, control2, end);
        if (side.to < side.from) {
            std::swap(start, end);
            std::swap(control1, control2);
        }
        path.CurveTo(control1 + from - start, control2 + to - end, to);
    }
    path.ClosePath();

    TGPolygonRef curve;
    bool closed = false;
    PathToTGBezier(path, curve, closed);
    shape.SetObjectType(T::bez);
    shape.SetPolygonRef(curve);
    shape.SetClosed(true);
    return shape;
}
