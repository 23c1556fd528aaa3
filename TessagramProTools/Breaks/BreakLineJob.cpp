/*
 * Turns a straight line into a break symbol, or two such symbols into a group with a mask between
 * them. Each symbol is built along a horizontal line from the origin, then gets its attributes,
 * and is finally rotated and moved onto the real line. The angular and curved symbols come from
 * tables that are scaled by half the chosen size, whereas waves and scribbles are computed from
 * the length of the line.
 */
#include "TessagramProTools/Breaks/BreakLineJob.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Tools/Freehand/Squiggle.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <array>
#include <optional>
#include <span>

using T = TGObjectType;

namespace {

// The symbols on a horizontal line. Points are relative to the line's midpoint, in units of half the symbol's
// size.

using Corners = std::array<TGPoint, 4>;
// Heights run from -1 to 1, so the symbol is exactly as high as the chosen size. The first and
// last corners have height 0, where the straight parts of the line join.
constexpr Corners kZigzag{{{-0.5358, 0}, {-0.2679, -1}, {0.2679, 1}, {0.5358, 0}}};
constexpr Corners kTooth{{{-0.5774, 0}, {0, -1}, {0, 1}, {0.5774, 0}}};
constexpr Corners kSlanted{{{-1.0564, 0}, {-2.5, -1}, {2.5, 1}, {1.0564, 0}}};

struct Segment
{
    std::optional<TGPoint> control1; ///< none if the previous node is smooth
    TGPoint control2;
    TGPoint node;
};

constexpr TGPoint kCurveStart(-0.1297, 0);
constexpr Segment kCurve[] = {
    {TGPoint(-0.1451, -0.2671), {-0.1282, -0.4222}, {-0.0791, -0.4651}},
    {{}, {0.0221, -0.5126}, {0.0728, -0.4746}},
    {{}, {0.1139, -0.3354}, {0.0443, -0.1708}},
    {{}, {-0.0760, 0.1076}, {-0.1076, 0.1709}},
    {{}, {-0.1456, 0.2975}, {-0.1266, 0.3608}},
    {{}, {-0.0507, 0.4621}, {0.0443, 0.4747}},
    {{}, {0.2088, 0.4684}, {0.2531, 0.4178}},
    {{}, {0.2563, 0.2279}, {0.1297, 0}},
};
constexpr TGPoint kLoopStart(-0.7688, 0);
// Both segments give their first control point. The first one ends with its control point on the
// node, so mirroring that would only return the node itself.
constexpr Segment kLoop[] = {
    {TGPoint(-0.5767, 0), {0.2679, 1}, {0.2679, 1}},
    {TGPoint(-0.681, -0.3808), {-0.2693, -1.7334}, {0.7688, 0}},
};

/// The shortest line that has room for the symbol, in units of half the symbol's size.
double LeastLength(BreakSymbol symbol)
{
    switch (symbol) {
    case BreakSymbol::zigzag:
        // Twice 0.5358, the distance between the outer corners of the zigzag.
        return 0.2679 * 4;
    case BreakSymbol::tooth:
        return 0.5774 * 2;
    case BreakSymbol::slanted:
        // The slanted stroke reaches from -2.5 to 2.5, farther out than the points where it meets
        // the line.
        return 5;
    case BreakSymbol::curve:
        return 0.15;
    case BreakSymbol::loop:
        return 1.5376;
    case BreakSymbol::wave:
    case BreakSymbol::scribble:
        return 0;
    }
    return 0;
}

} // namespace

TGObject BreakLineJob::LineToBrkLine(const TGObject& line) const
{
    constexpr double kLeastPixels = 2;
    const auto [from, to] = line.Line();
    const double length = LineLength(from, to);
    // Size() isn't const, so it is called on a copy. It is halved because the tables are in units
    // of half the size.
    const double size = aBreakLnRec(mSet).Size() / 2;
    // A zigzag of size 22 needs 1.0716 * 11, or about 11.8 units. Symbols without a height of
    // their own only have to be 2 pixels long on screen, which is 0.5 units at a zoom of 4.
    if (length < (mSet.HasHeight() ? LeastLength(mSet.LnType) * size : kLeastPixels / mDB->Zoom()))
        return {};

    TGObject symbol = SymbolOn(length, size);
    ApplyToolAttributesToObject(symbol);
    // Comes after the tool's attributes, which would otherwise replace this fill.
    symbol.SetFillPattern(mSet.LnType == BreakSymbol::scribble ? kNonePat() : kWhitePat());
    RemoveArrows(symbol);
    // The rotation is about the origin, where the line starts, so it has to come before the move
    // to `from`.
    RotateTheObj(mDB, &symbol, -GetAngle(from, to), {});
    symbol.Offset(nullptr, from);
    return symbol;
}

TGObject BreakLineJob::SymbolOn(double length, double size) const
{
    switch (mSet.LnType) {
    case BreakSymbol::zigzag:
    case BreakSymbol::tooth:
    case BreakSymbol::slanted:
        return ZigzagOn(length, size);
    case BreakSymbol::curve:
    case BreakSymbol::loop:
        return CurveOn(length, size);
    case BreakSymbol::wave:
        return WaveOn(length);
    case BreakSymbol::scribble:
        return ScribbleOn(length);
    }
    return {};
}

TGObject BreakLineJob::ZigzagOn(double length, double size) const
{
    const double beyond = mDB->DimensionSetup().WitnessExtend();
    const Corners& corners = mSet.LnType == BreakSymbol::zigzag  ? kZigzag
                             : mSet.LnType == BreakSymbol::tooth ? kTooth
                                                                 : kSlanted;
    TGObject zigzag(T::poly);
    TGPolygonRef points = zigzag.PolygonRef();
    points.Append({-beyond, 0});
    // The table is centered on the line. With a length of 100 and a half size of 11, the first
    // corner of the zigzag is at 50 - 0.5358 * 11, or about 44.1.
    for (const TGPoint& corner : corners)
        points.Append(TGPoint(length / 2, 0) + corner * size);
    points.Append({length + beyond, 0});
    zigzag.SetClosed(false);
    return zigzag;
}

TGObject BreakLineJob::CurveOn(double length, double size) const
{
    const double beyond = mDB->DimensionSetup().WitnessExtend();
    const bool isLoop = mSet.LnType == BreakSymbol::loop;
    const auto at = [&](TGPoint point) { return TGPoint(length / 2, 0) + point * size; };
    TGObject curve;
    StartBez(curve, {-beyond, 0}, {-beyond, 0});
    TGPoint node = at(isLoop ? kLoopStart : kCurveStart), before = node;
    StraightBezSegment(curve, node);
    for (const Segment& segment :
         isLoop ? std::span<const Segment>(kLoop) : std::span<const Segment>(kCurve)) {
        // Without a control point of its own, a segment takes the previous one mirrored at the
        // node, which keeps the curve smooth. A node at (10, 4) with (8, 3) before it gives (12,
        // 5).
        BezSegment(curve, segment.control1 ? at(*segment.control1) : node * 2 - before, at(segment.control2),
                   at(segment.node));
        before = at(segment.control2);
        node = at(segment.node);
    }
    StraightBezSegment(curve, {length + beyond, 0});
    FinishBez(curve, false);
    return curve;
}

TGObject BreakLineJob::WaveOn(double length) const
{
    // A wave is as long as its line. The size only sets its height.
    constexpr double kHeights[] = {0.142, 0.2361, 0.323};
    // On a short line, the symbol extends past each end by no more than the length of the line.
    const double beyond = std::min(length, mDB->DimensionSetup().WitnessExtend());
    const double half = length / 2 + beyond;
    // With a length of 100 and 10 beyond each end, `half` is 60, and a medium wave gets control
    // points 0.2361 * 60, or about 14.2, off the line. BrkSize is the index here, so it must be
    // from 0 to 2.
    const double height = kHeights[mSet.BrkSize] * half;
    const double reach = (mSet.BrkSize == 2 ? 0.2804 : 0.3333) * half;
    const TGPoint start(-beyond, 0), middle(length / 2, 0), end(length + beyond, 0);
    TGObject wave;
    StartBez(wave, start, start);
    BezSegment(wave, start + TGPoint(reach, -height), middle + TGPoint(-reach, -height), middle);
    // The control points on both sides of the middle mirror each other, so the two arches join
    // without a corner.
    BezSegment(wave, middle + TGPoint(reach, height), end + TGPoint(-reach, height), end);
    FinishBez(wave, false);
    return wave;
}

TGObject BreakLineJob::ScribbleOn(double length) const
{
    // The size sets how shaky the line is, and how long its strokes are.
    constexpr double kTrembles[] = {0.5, 1, 2}, kSteps[] = {0.9, 1.8, 3.6};
    // Works on a copy, so the user's squiggle settings stay as they are. Those not set below still
    // affect the scribble.
    aSquiggleRec hand = gSquiggleSet;
    hand.SqgExt = SquiggleEnds::none;
    hand.Simplify = 0;
    hand.DoBlobs = false;
    hand.MulFact = kTrembles[mSet.BrkSize];
    hand.Step = kSteps[mSet.BrkSize];
    const double beyond = std::min(length, mDB->DimensionSetup().WitnessExtend());
    TGObject line(T::line);
    line.SetLinePts({-beyond, 0}, {length + beyond, 0});
    TGObject scribble = Squiggle(hand).SquiggleLine(line);
    scribble.SetClosed(false);
    return scribble;
}

TGObject BreakLineJob::DoubleBreak(const TGObject& first, const TGObject& second)
{
    TGObject back = second.Copy();
    // The outline runs along the first break and back along the second. With both in the same
    // direction, the mask would cross itself.
    ReverseObject(back);
    // The mask extends past the breaks, so that it covers the full line width of the edges on which they end.
    std::vector<TGPoint> corners;
    for (const TGObject& symbol : {first, back}) {
        const std::vector<TGPoint> points = PenPath(symbol).PolygonRef().Points();
        if (points.empty())
            continue;
        // Points along the break and is twice the pen size long. With a pen of 1.5, the mask
        // reaches 3 units past each end.
        const TGPoint beyond = (points.back() - points.front()).Normalized() * 2 * first.PenSize();
        corners.push_back(points.front() - beyond);
        corners.insert(corners.end(), points.begin(), points.end());
        corners.push_back(points.back() + beyond);
    }
    TGObject mask = ClosedPolygon(corners);
    // Copies all attributes first, so that the white pen and fill set next aren't overwritten.
    SetAttrLike(first, mask);
    mask.SetPenPattern(kWhitePat());
    mask.SetFillPattern(kWhitePat());
    SetCover(mask);

    TGObject group(T::grp);
    // The mask goes in first, so that both outlines are drawn over it.
    SelectAppendObj(mask, group.GroupList());
    for (const TGObject& symbol : {first, second}) {
        TGObject outline = symbol.Copy();
        // The mask already hides what lies beneath, so the outlines need no fill.
        outline.SetFillPattern(kNonePat());
        SelectAppendObj(outline, group.GroupList());
    }
    return group;
}
