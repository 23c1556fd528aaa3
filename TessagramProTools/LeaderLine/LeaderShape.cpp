/*
 * Turns the curve settings into a few vectors once, then builds a Bezier path from them for any
 * start and end. The constructor calls one of three setters, which fill the vectors as shares of
 * the way from start to end. Path multiplies them by that way, x and y separately, so a horizontal
 * or vertical leader comes out straight. Random numbers are drawn only in the setters, hence Path
 * returns the same curve for the same points.
 */
#include "TessagramProTools/LeaderLine/LeaderShape.h"

#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/RandomNumbers.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// Limits in percent or degrees. Equal limits give a fixed value and use no random number; {13, 17}
// draws from 13 up to 18, so DrawShare returns 0.13 to 0.18.
struct Range
{
    double from, to;

    /// The range includes the whole of its last number, hence the + 1.
    double Draw() const { return from == to ? from : GetRandomR(from, to + 1); }
    double DrawShare() const { return Draw() / 100; }
};

/// Returns the vector before x and y are scaled separately.
TGPoint Vector(double degrees, double length)
{
    return {std::cos(DegToRad(degrees)) * length, std::sin(DegToRad(degrees)) * length};
}

} // namespace

// SetCurve leaves mToMiddle, mBetween and mAtMiddle alone; Path reads them only if mHasTwoBends is
// set.
LeaderShape::LeaderShape(const aLdrLineRec& settings) : mHasTwoBends(settings.CurveType != aLdrCurve::curve)
{
    switch (settings.CurveType) {
    case aLdrCurve::curve:
        SetCurve(settings.Randomize);
        break;
    case aLdrCurve::sCurve:
        SetSCurve(settings.Randomize);
        break;
    case aLdrCurve::newCurve:
        SetNewCurve(settings.Randomize);
        break;
    }
}

void LeaderShape::SetCurve(int level)
{
    mAtEnd = {0.45, 0};
    mAtStart = Vector(75, 0.5);
    if (level == 0)
        return;
    // One number moves both control points together. At level 1, a chance of 0 gives 30 % and 80°,
    // and a chance of 1 gives 61 % and 91°.
    const double chance = GetRandomNbr();
    mAtEnd = {(30 + (11 + 20 * level) * chance) / 100, 0};
    mAtStart = Vector(80 + (15 * level - 4) * chance, (35 + 31 * chance) / 100);
}

void LeaderShape::SetSCurve(int level)
{
    const struct
    {
        Range start, middleAcross, middleDown, between, betweenAngle, control, controlAngle, end, endAngle;
    } kLevels[] = {
        {{15, 15}, {35, 35}, {35, 35}, {12.5, 12.5}, {135, 135}, {12.5, 12.5}, {40, 40}, {25, 25}, {45, 45}},
        {{13, 17},
         {31, 39},
         {31, 39},
         {10.7, 14.1},
         {131.6, 138.3},
         {10.7, 14.1},
         {36.6, 43.3},
         {21.6, 28.3},
         {41.6, 48.3}},
        {{11, 19},
         {28, 42},
         {28, 42},
         {9.1, 15.7},
         {128.3, 141.6},
         {9.1, 15.7},
         {33.3, 46.6},
         {18.3, 31.6},
         {38.3, 51.6}},
        {{9, 21}, {25, 45}, {25, 45}, {7.5, 17.5}, {125, 145}, {7.5, 17.5}, {30, 50}, {15, 35}, {35, 55}},
    };
    const auto& ranges = kLevels[level];
    mAtStart = {ranges.start.DrawShare(), 0};
    const double across = ranges.middleAcross.DrawShare(), down = ranges.middleDown.DrawShare();
    mToMiddle = {across, down};
    // Lengths are drawn into locals first, because C++ doesn't fix the order in which the
    // arguments of Vector are evaluated, and the sequence of random numbers would depend on it.
    const double between = ranges.between.DrawShare(), angle = ranges.betweenAngle.Draw();
    mBetween = Vector(angle, between);
    const double control = ranges.control.DrawShare();
    mAtMiddle = Vector(angle - ranges.controlAngle.Draw(), control);
    const double end = ranges.end.DrawShare();
    mAtEnd = Vector(ranges.endAngle.Draw(), end);
}

void LeaderShape::SetNewCurve(int level)
{
    const auto about = [](double middle, double spread) {
        return Range{middle - spread, middle + spread}.DrawShare();
    };
    const double wide = 4 * level, narrow = level == 0 ? 0 : level + 1;
    mAtStart = {about(50, wide), 0};
    const double across = about(50, narrow), down = about(50, narrow);
    mToMiddle = {across, down};
    const double back = -about(16.66, level), below = about(25, level);
    // Across is negative, so the nodes run backward. At level 0, with the middle at (0.5, 0.5),
    // the first node is at about (0.67, 0.25) and the second at (0.33, 0.75).
    mBetween = {back, below};
    const double controlAcross = about(0, level), controlDown = about(12.5, level);
    mAtMiddle = {controlAcross, controlDown};
    mAtEnd = {about(50, wide), 0};
}

TGObject LeaderShape::Path(TGPoint start, TGPoint end) const
{
    const TGPoint way = end - start;
    TGObject path;
    StartBez(path, start, start);
    TGPoint control = start + mAtStart * way;
    if (mHasTwoBends) {
        const TGPoint middle = start + mToMiddle * way;
        // The control points before and after a node lie opposite each other at the same distance,
        // which keeps the curve smooth there. The second one is carried over to the next segment.
        for (const TGPoint& node : {middle - mBetween * way, middle + mBetween * way}) {
            BezSegment(path, control, node - mAtMiddle * way, node);
            control = node + mAtMiddle * way;
        }
    }
    BezSegment(path, control, end - mAtEnd * way, end);
    EndBez(path, end);
    return path;
}
