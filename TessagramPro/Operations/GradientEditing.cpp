/*
 * Computes the line on which a gradient's stops are shown, and edits the stops by index. The line
 * functions take a box and may extend it upward and downward. The editing functions change the
 * caller's gradient data directly and move the caller's index along when stops are added or
 * removed. They expect the stops in ascending order, which holds as long as new positions stay
 * within GetPercentLimits.
 */
#include "TessagramPro/Operations/GradientEditing.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"

namespace {

constexpr double kLeastStopGap = 0.01;
constexpr TGPoint kMiddle(0.5, 0.5);

/// Returns where the ray from the center of the unit square leaves the square.
TGPoint EdgeOfUnitSquare(const TGPoint& direction)
{
    // Scales the larger component to one half, so (0.5, 0.25) leads to (1, 0.75). The direction
    // must not be zero.
    return kMiddle + direction / (2 * std::max(std::abs(direction.h), std::abs(direction.v)));
}

void GrowToHeightOf(TGRect& box, const TGPoint& a, const TGPoint& b)
{
    box.top = std::min({box.top, a.v, b.v});
    box.bottom = std::max({box.bottom, a.v, b.v});
}

bool HasStop(const TGGradientData& gradient, short index)
{
    return index >= 0 && index < std::ssize(gradient.Colors());
}

bool SameStop(const TGGradientColor& a, const TGGradientColor& b)
{
    return a.Color().WithAlpha(1) == b.Color().WithAlpha(1) && a.Percent() == b.Percent();
}

} // namespace

void GetLinearGradientABPoints(TGRect& box, double angle, TGPoint& a, TGPoint& b)
{
    // The line can't be wider than the box, but it can be higher. In a box 100 wide and 20 high,
    // an upright line makes the box 100 high.
    b = RadialPtWTRadians(box.MidPt(), angle, box.Width() / 2);
    MirrorPt(b, box.MidPt(), a);
    GrowToHeightOf(box, a, b);
}

void GetRadialGradientABPoints(TGRect& box, TGPoint where, TGPoint& a, TGPoint& b)
{
    // At the exact center there is no direction to follow, so the line runs to the right.
    // Otherwise (0.25, 0.5) gives (0.25, 0) and ends at (1, 0.5), on the opposite edge.
    const TGPoint direction = where == kMiddle ? TGPoint(1, 0) : kMiddle - where;
    a = box.TopLeft() + box.Size() * where;
    b = box.TopLeft() + box.Size() * EdgeOfUnitSquare(direction);
    GrowToHeightOf(box, a, b);
}

void ConstrainAndSetStartPt(TGGradientData& gradient, TGPoint point)
{
    // A point outside can't be the center, so the direction is not zero. A point on the edge would
    // come out unchanged either way.
    if (!TGRect(0, 0, 1, 1).Contains(point))
        point = EdgeOfUnitSquare(point - kMiddle);
    gradient.SetStart(point);
    gradient.SetEnd(point);
}

bool SameGradient(const TGGradientData& a, const TGGradientData& b)
{
    const bool samePlace =
        a.Type() == kLinearGradient ? a.Angle() == b.Angle() : a.Start() == b.Start() && a.End() == b.End();
    // Stops are compared in order, so the same stops in another sequence count as different.
    return a.Type() == b.Type() && samePlace && std::ranges::equal(a.Colors(), b.Colors(), SameStop);
}

void GetPercentLimits(const TGGradientData& gradient, short index, double& low, double& high)
{
    low = 0;
    high = 1;
    // Neighbors are told by index, not by position. With stops at 0, 0.4 and 1, the last may move
    // between 0.4 and 1, and may share the place of its neighbor.
    for (int i = 0; const TGGradientColor& stop : gradient.Colors()) {
        if (i < index)
            low = std::max(low, stop.Percent());
        else if (i > index)
            high = std::min(high, stop.Percent());
        ++i;
    }
}

void GetGradientColor(const TGGradientData& gradient, short index, FernColor& color)
{
    if (HasStop(gradient, index))
        color = gradient.Colors()[index];
}

void SetGradientColor(TGGradientData& gradient, FernColor color, short index)
{
    if (HasStop(gradient, index))
        gradient.Colors()[index] = {color.RGB(), gradient.Colors()[index].Percent()};
}

void SetGradientPercent(TGGradientData& gradient, double place, short index)
{
    // The place is neither clamped nor sorted in, so the caller has to keep it within
    // GetPercentLimits.
    if (HasStop(gradient, index))
        gradient.Colors()[index] = {gradient.Colors()[index].ColorRGB(), place};
}

bool CanDeletePoint(const TGGradientData& gradient)
{
    // Keeps at least two stops. DeleteColorPoint does not check this, so ask here first.
    return gradient.Colors().size() > 2;
}

void DeleteColorPoint(TGGradientData& gradient, short& index)
{
    Platform::SetCursor(Fernworks::disappearingObjsCsr());
    PlaySnipSnd();
    if (HasStop(gradient, index))
        gradient.Colors().erase(gradient.Colors().begin() + index);
    // After the first stop is deleted, the index stays 0 and means the stop that followed it.
    if (index > 0)
        --index;
}

void DuplicateColorPoint(TGGradientData& gradient, short& index, double place)
{
    std::vector<TGGradientColor>& stops = gradient.Colors();
    if (stops.empty())
        return;
    const RGBColor color = HasStop(gradient, index) ? stops[index].ColorRGB() : kWhiteRGB;

    // Stops at exactly this place do not count as neighbors.
    const auto next = std::ranges::find_if(stops, [&](const auto& stop) { return stop.Percent() > place; });
    const auto previous = std::find_if(std::reverse_iterator(next), stops.rend(),
                                       [&](const auto& stop) { return stop.Percent() < place; });
    const bool isFirst = previous == stops.rend(), isLast = next == stops.end();
    // With stops at 0 and 0.5, the range is 0.01 to 0.49, so a click at 0.495 adds the stop at
    // 0.49.
    const double low = isFirst ? 0 : previous->Percent() + kLeastStopGap;
    const double high = isLast ? 1 : next->Percent() - kLeastStopGap;
    // There is also no room if all stops lie exactly at this place. Beyond the outer stops, the
    // index still moves to the first or last one.
    if (low > high || (isFirst && isLast)) {
        if (isFirst || isLast)
            index = isFirst ? 0 : short(stops.size() - 1);
        return BMU::TGSysBeep();
    }
    // `previous.base()` is the position right after the previous stop, so the new stop goes before
    // any that lie exactly at the place.
    const auto added =
        stops.insert(isLast ? stops.end() : previous.base(), {color, std::clamp(place, low, high)});
    index = short(added - stops.begin());
    PlayClosePolySnd();
}

TGGradient GetHueSlotGradient(double angle)
{
    constexpr double kHues[][3] = {{1, 0, 0},   {1, 0.6, 0}, {0.8, 1, 0}, {0.2, 1, 0}, {0, 1, 0.4}, {0, 1, 1},
                                   {0, 0.4, 1}, {0.2, 0, 1}, {0.8, 0, 1}, {1, 0, 0.6}, {1, 0, 0}};
    TGGradientData rainbow;
    rainbow.SetAngle(DegToRad(angle));
    rainbow.Colors().clear();
    // The eleven colors get the positions 0, 0.1 and so on up to 1. The divisor has to change with
    // the length of the table.
    for (int step = 0; const auto& [red, green, blue] : kHues)
        rainbow.Colors().emplace_back(FernColor(red, green, blue).RGB(), step++ / 10.0);
    return TGGradient(rainbow);
}
