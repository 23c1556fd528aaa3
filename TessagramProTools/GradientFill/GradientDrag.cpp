/*
 * Carries out one drag in the gradient editor. The constructor finds the pressed part, and MoveTo
 * then changes a stop, a slider or the center accordingly. After each change mInfo is laid out
 * again, so the next move is measured against what is shown. Places, colors and directions change
 * at once, while deleting a stop or adding one in the chart is just noted in mTracking and waits
 * for Finish.
 */
#include "TessagramProTools/GradientFill/GradientDrag.h"

#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/GradientEditing.h"
#include "TessagramPro/Runtime/ToolCursors.h"

namespace {

constexpr double kLeastGap = 0.01;
constexpr double kOff = 3, kGone = 6; ///< distances from the line, in radii of a handle

} // namespace

void CheckSelectedColorPt(const TGGradientData& gradient, short& selected)
{
    // With three colors, 5 becomes 2. Without colors the result is 0, which is then no valid
    // index.
    selected = short(std::clamp<long>(selected, 0, std::max(0L, long(gradient.Colors().size()) - 1)));
}

// Looks up the stops on both sides of the place, duplicates a stop there, and colors it with their
// blend. Between stops at 0.2 and 0.6, a place of 0.3 gives a share of 0.25. The search relies on
// stops in ascending order.
bool AddGradientPointAtPercent(TGGradientData& gradient, double place, short& index)
{
    // A copy, because the duplication changes the gradient while the neighbors are still needed
    // for the blend.
    const std::vector<TGGradientColor> before = gradient.Colors();
    if (before.empty())
        return false;
    const auto next = std::ranges::find_if(before, [&](const auto& stop) { return stop.Percent() > place; });
    // Outside the outermost stops both neighbors are the same stop. The distance is then 0, and
    // the new stop takes that color.
    const TGGradientColor& after = next == before.end() ? before.back() : *next;
    const TGGradientColor& previous = next == before.begin() ? after : *(next - 1);
    const double way = after.Percent() - previous.Percent();
    const double share = way > 0 ? (place - previous.Percent()) / way : 0;
    DuplicateColorPoint(gradient, index, place);
    // An unchanged number of stops is the sign that none was added.
    if (gradient.Colors().size() == before.size())
        return false;
    SetGradientColor(gradient, BlendFernColors(previous, after, share), index);
    return true;
}

void SetGradientDirection(TGGradientData& gradient, double angle, TGPoint size)
{
    constexpr TGPoint kMiddle(0.5, 0.5);
    if (gradient.Type() == kLinearGradient)
        return gradient.SetAngle(DegToRad(angle));
    // A radial gradient is turned by moving its start around the middle, at the same distance.
    // Dividing by the size converts the visible direction to the unit square: in a box of 200 by
    // 100, (0.71, 0.71) becomes (0.45, 0.89) after normalizing.
    const TGPoint direction = (RadialPt({}, angle, 1) / size).Normalized();
    ConstrainAndSetStartPt(gradient, kMiddle - direction * LineLength(kMiddle, gradient.Start()));
}

// The hit test uses mInfo, so mInfo must stay declared before mHit.
GradientDrag::GradientDrag(TGGradientData& gradient, short& selected, const Layout& layout, TGPoint press)
    : mGradient(gradient), mSelected(selected), mLayout(layout), mInfo(layout(gradient)),
      mHit(mInfo.HitTest(gradient, press))
{
    // Comes before the slider is handled, because DragSlider changes the color of the selected
    // stop.
    if (mHit.index >= 0)
        mSelected = mHit.index;
    if (mHit.part == GradientHit::slider)
        DragSlider(mInfo.ToChart(press));
    if (mHit.part != GradientHit::line && mHit.part != GradientHit::profile)
        return;
    const bool isAdded = AddGradientPointAtPercent(mGradient, mHit.place, mSelected);
    // The press goes on as a drag of the new stop. If none was added, IsOnPart becomes false.
    mHit.part = isAdded ? GradientHit::stop : GradientHit::nothing;
}

void GradientDrag::MoveTo(TGPoint pointer)
{
    const TGPoint inChart = mInfo.ToChart(pointer);
    switch (mHit.part) {
    case GradientHit::stop:
        mHit.inChart ? DragInChart(inChart) : DragOnLine(pointer);
        break;
    case GradientHit::slider:
        DragSlider(inChart);
        break;
    case GradientHit::centre: {
        const TGRect& rect = mInfo.Rect();
        // Keeps the center inside the box, so both coordinates of the place lie between 0 and 1.
        const TGPoint within(std::clamp(pointer.h, rect.left, rect.right),
                             std::clamp(pointer.v, rect.top, rect.bottom));
        const TGPoint place = (within - rect.TopLeft()) / rect.Size();
        mGradient.SetStart(place);
        mGradient.SetEnd(place);
        break;
    }
    default:
        return;
    }
    mInfo = mLayout(mGradient);
}

/// Rotates the gradient while a stop is dragged far outside. Returns false if it isn't.
bool GradientDrag::Turn(TGPoint pointer)
{
    constexpr double kFar = 0.55;
    const auto [a, b] = mInfo.Line();
    const bool isLinear = mGradient.Type() == kLinearGradient;
    const TGPoint middle = isLinear ? mInfo.Rect().MidPt() : (a + b) / 2;
    // For a linear gradient in a box 200 wide, turning starts 110 from the middle. For a radial
    // one the length of the line counts, and only its end b can be turned.
    const double reach = isLinear ? mInfo.Rect().Width() : LineLength(a, b);
    const bool isAtEnd = LineLength(pointer, b) <= LineLength(pointer, a);
    if (LineLength(pointer, middle) <= kFar * reach || !(isLinear || isAtEnd))
        return false;
    // The angle always runs from a towards b. Near a it is therefore taken from the pointer to the
    // middle, so that the nearer end follows the pointer.
    SetGradientDirection(mGradient, isAtEnd ? GetAngle(middle, pointer) : GetAngle(pointer, middle),
                         mInfo.Rect().Size());
    mTracking = ColorPtTracking::rotate;
    Platform::SetCursor(Fernworks::smallPlusCsr());
    return true;
}

bool GradientDrag::MoveStop(double place)
{
    double low, high;
    GetPercentLimits(mGradient, mSelected, low, high);
    // Keeps a gap to the neighbors, but lets the first and last stops reach their outer limits. A
    // middle stop with limits of 0.2 and 0.6 can move from 0.21 to 0.59; beyond that it stays
    // where it is.
    low += mSelected > 0 ? kLeastGap : 0;
    high -= mSelected < std::ssize(mGradient.Colors()) - 1 ? kLeastGap : 0;
    if (place < low || place > high)
        return false;
    SetGradientPercent(mGradient, place, mSelected);
    return true;
}

void GradientDrag::DragOnLine(TGPoint pointer)
{
    if (Turn(pointer))
        return;
    const auto [a, b] = mInfo.Line();
    const double distance = LineLength(pointer, PerpendicularPt(a, b, pointer)) / mInfo.Radius();
    const bool canGo = CanDeletePoint(mGradient);
    // With a radius of 5, the stop counts as off the line from 15 and as deleted from 30. If no
    // stop may be deleted, the distance has no effect.
    mTracking = canGo && distance >= kGone  ? ColorPtTracking::deleteFromLine
                : canGo && distance >= kOff ? ColorPtTracking::offLine
                                            : ColorPtTracking::drag;
    Platform::SetCursor(mTracking == ColorPtTracking::deleteFromLine ? Fernworks::penDragDelete()
                                                                     : Fernworks::penDrag());
    // The stop follows along the line even while it is off it.
    MoveStop(mInfo.PlaceOf(pointer));
}

void GradientDrag::DragInChart(TGPoint inChart)
{
    const TGRect plot = mInfo.PlotRect();
    // Positive above or below the plot, negative inside it.
    const double beyond = std::max(plot.top - inChart.v, inChart.v - plot.bottom);
    const bool isAcross = inChart.h >= plot.left && inChart.h <= plot.right;
    mTracking = ColorPtTracking::drag;
    if (CanDeletePoint(mGradient) && isAcross && beyond > 0)
        mTracking =
            beyond > kGone * mInfo.Radius() ? ColorPtTracking::deleteFromChart : ColorPtTracking::offChart;
    Platform::SetCursor(mTracking == ColorPtTracking::deleteFromChart ? Fernworks::penDragDelete()
                                                                      : Fernworks::penDrag());
    const double place = mInfo.PlaceAt(inChart);
    // Adding is considered only when the stop is blocked and isn't being pulled out of the chart.
    if (MoveStop(place) || mTracking != ColorPtTracking::drag)
        return;
    double low, high;
    GetPercentLimits(mGradient, mSelected, low, high);
    // These limits lack the gap used in MoveStop. With 0.2 and 0.6, a middle stop is held from
    // 0.59 to 0.61, and beyond 0.61 the release adds a stop instead.
    if (place < low - kLeastGap || place > high + kLeastGap) {
        mTracking = ColorPtTracking::addInChart;
        mNewPlace = place;
        Platform::SetCursor(Fernworks::greenSmallPlusCsr());
    }
}

void GradientDrag::DragSlider(TGPoint inChart)
{
    const double value = mInfo.ComponentAt(inChart);
    FernColor color;
    // Reads the whole color first, so that the other components keep their values.
    GetGradientColor(mGradient, mSelected, color);
    SetColorPart(color, mHit.which, value);
    SetGradientColor(mGradient, color, mSelected);
}

void GradientDrag::Finish()
{
    // Moving back before the release cancels a deletion or addition, since the moves set mTracking
    // anew. A rotation has already been applied and needs nothing here.
    if (mTracking == ColorPtTracking::deleteFromLine || mTracking == ColorPtTracking::deleteFromChart)
        DeleteColorPoint(mGradient, mSelected);
    else if (mTracking == ColorPtTracking::addInChart)
        DuplicateColorPoint(mGradient, mSelected, mNewPlace);
    // A second call would otherwise delete or add another stop.
    mTracking = ColorPtTracking::drag;
}
