/*
 * Lays out the on-screen editor of a gradient and tells which part of it a point hits. Both
 * constructors set the scale and the rectangle and then call SetUp(), which derives the line, the
 * center, the chart and the bounds; the methods after it only read those. The line lives in the
 * drawing's coordinates, but the chart is kept unrotated, so a point has to go through ToChart()
 * before it is compared with the chart. Sizes in pixels become drawing units by a factor of
 * mPixel.
 */
#include "TessagramProTools/GradientFill/GradientEditInfo.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/GradientEditing.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <array>

namespace {

// In pixels
constexpr double kLeastWidth = 400;
// The three sliders of a side stand 0, 8 and 16 pixels in from the chart's edge. With a reach of 3
// pixels the innermost ends at 19, short of the 24 where the plot starts, so hits on neighbors and
// on the plot can't overlap.
constexpr double kSliderStep = 8;
constexpr double kSliders = 24; ///< width of the sliders on each side of the chart
constexpr double kSliderReach = 3;
constexpr double kChartOffset = 40;
constexpr double kLeastHalfChart = 60;

} // namespace

void SetColorPart(FernColor& color, ColorSlider part, double value)
{
    switch (part) {
    case ColorSlider::hue:
        color.SetHue(value);
        break;
    case ColorSlider::saturation:
        color.SetSaturation(value);
        break;
    case ColorSlider::brightness:
        color.SetBrightness(value);
        break;
    case ColorSlider::red:
        color.SetRed(value);
        break;
    case ColorSlider::green:
        color.SetGreen(value);
        break;
    case ColorSlider::blue:
        color.SetBlue(value);
        break;
    }
}

GradientEditInfo::GradientEditInfo(const TGGradientData& gradient, TGRect rect, double zoom)
    : mPixel(1 / zoom), mRect(rect)
{
    SetUp(gradient);
}

GradientEditInfo::GradientEditInfo(const TGGradientData& gradient, const TGObject& object, double zoom)
    : mPixel(1 / zoom), mRect(object.ObjectType() == TGObjectType::oval ? object.DataRect() : object.Bounds())
{
    // Widens a narrow object so that the line has room. At zoom 2 a pixel is 0.5 units and the
    // least width 200, so an object 150 wide gets 25 on each side. This has to come before
    // SetUp(), which works from mRect.
    if (const double missing = kLeastWidth * mPixel - mRect.Width(); missing > 0)
        mRect.Outset(missing / 2, 0);
    SetUp(gradient);
}

void GradientEditInfo::SetUp(const TGGradientData& gradient)
{
    constexpr double kShareOfRect = 0.3, kHeightOfChart = 0.6;
    mType = gradient.Type();
    // The end points come first, since ChartAngle(), used for the bounds below, is computed from
    // them.
    if (mType == kLinearGradient)
        GetLinearGradientABPoints(mRect, gradient.Angle(), mA, mB);
    else
        GetRadialGradientABPoints(mRect, gradient.Start(), mA, mB);
    mCentre = mRect.MidPt();
    // A rectangle of 400 by 300 at zoom 1 gives max(60, 0.3 * 300) = 90, so a chart 180 wide and
    // 108 high. The minimum keeps the chart usable on small or flat objects.
    const double half =
        std::max(kLeastHalfChart * mPixel, kShareOfRect * std::min(mRect.Width(), mRect.Height()));
    const double top = mCentre.v + kChartOffset * mPixel;
    mChart = TGRect(mCentre.h - half, top, mCentre.h + half, top + 2 * kHeightOfChart * half);

    mBounds = mRect;
    TGRect room = mChart;
    room.Outset(2 * kSliderStep * mPixel, 2 * kSliderStep * mPixel);
    // Turns the corners by +ChartAngle(), the reverse of ToChart(), to get the chart's place in
    // the drawing. Without them the bounds would miss a rotated chart that sticks out of the
    // object.
    for (TGPoint corner : {room.TopLeft(), TGPoint(room.right, room.top), room.BottomRight(),
                           TGPoint(room.left, room.bottom)}) {
        RotatePtAbout(corner, ChartAngle(), mCentre);
        mBounds |= TGRect(corner, corner);
    }
    mBounds.Outset(5 * Radius(), 5 * Radius());
}

double GradientEditInfo::Radius() const
{
    return TGUserDefaults::SelectionHandleRadius() * mPixel;
}

double GradientEditInfo::LineAngle() const
{
    return GetAngle(mA, mB);
}

// Projects the point onto the line. From (0, 0) to (100, 0), the point (25, 40) gives 2500 / 10000
// = 0.25. The tiny divisor keeps a line without length from dividing by zero; the result is then
// 0.
double GradientEditInfo::PlaceOf(TGPoint point) const
{
    const TGPoint line = mB - mA;
    return std::clamp((point - mA).Dot(line) / std::max(line.LengthSquared(), 1e-12), 0.0, 1.0);
}

TGPoint GradientEditInfo::HotSpot() const
{
    return RadialPt(mRect.MidPt(), LineAngle() + (mB.h > mA.h ? 90 : -90), kChartOffset * mPixel);
}

// The chart

bool GradientEditInfo::IsFlipped() const
{
    const double angle = LineAngle();
    return angle > 90 && angle < 270;
}

double GradientEditInfo::ChartAngle() const
{
    return LineAngle() + (IsFlipped() ? 180 : 0);
}

TGPoint GradientEditInfo::ToChart(TGPoint point) const
{
    RotatePtAbout(point, -ChartAngle(), mCentre);
    return point;
}

TGRect GradientEditInfo::PlotRect() const
{
    return {mChart.left + kSliders * mPixel, mChart.top, mChart.right - kSliders * mPixel, mChart.bottom};
}

// PlaceAt() is the inverse. On a flipped plot 100 wide, place 0.25 is drawn 75 from the left, and
// PlaceAt() turns that back into 1 - 0.75.
double GradientEditInfo::ChartX(double place) const
{
    const TGRect plot = PlotRect();
    return IsFlipped() ? plot.right - place * plot.Width() : plot.left + place * plot.Width();
}

double GradientEditInfo::ChartY(double component) const
{
    return mChart.bottom - component * mChart.Height();
}

double GradientEditInfo::SliderX(ColorSlider slider) const
{
    const int number = int(slider);
    return number < 3 ? mChart.left + number * kSliderStep * mPixel
                      : mChart.right - (5 - number) * kSliderStep * mPixel;
}

double GradientEditInfo::PlaceAt(TGPoint inChart) const
{
    const TGRect plot = PlotRect();
    const double share = std::clamp((inChart.h - plot.left) / plot.Width(), 0.0, 1.0);
    return IsFlipped() ? 1 - share : share;
}

double GradientEditInfo::ComponentAt(TGPoint inChart) const
{
    return std::clamp((mChart.bottom - inChart.v) / mChart.Height(), 0.0, 1.0);
}

// Hit tests

GradientHit GradientEditInfo::HitTest(const TGGradientData& gradient, TGPoint point) const
{
    constexpr double kReachOfChartStop = 2, kBeyondChart = 10;
    const TGPoint inChart = ToChart(point);
    const double radius = std::max(Radius(), 3 * mPixel);
    const auto isAt = [&](TGPoint place) {
        return std::abs(point.h - place.h) <= radius && std::abs(point.v - place.v) <= radius;
    };
    // The stops go before the line and the profiles, which pass through them and would otherwise
    // turn a press on a stop into a new one. Where stops overlap, the first in the list wins.
    for (short index = 0; const TGGradientColor& stop : gradient.Colors()) {
        const bool isInChart = std::abs(inChart.h - ChartX(stop.Percent())) <= kReachOfChartStop * mPixel &&
                               inChart.v >= mChart.top - kBeyondChart * mPixel &&
                               inChart.v <= mChart.bottom + kBeyondChart * mPixel;
        if (const TGPoint place = LinePt(stop.Percent()); isAt(place)) {
            // The first stop of a radial gradient usually covers its center. A press there moves the center;
            // the stop can still be moved in the chart.
            const bool isCentre =
                mType == kRadialGradient && LineLength(point, mA) <= LineLength(point, place);
            return {isCentre ? GradientHit::centre : GradientHit::stop, false, index};
        }
        if (isInChart)
            return {GradientHit::stop, true, index};
        ++index;
    }
    if (mType == kRadialGradient && isAt(mA))
        return {GradientHit::centre};
    const double slop = TGUserDefaults::PickSlop() * mPixel;
    if (LineLength(point, LinePt(PlaceOf(point))) <= slop)
        return {.part = GradientHit::line, .place = PlaceOf(point)};
    if (HitsProfile(gradient, inChart))
        return {.part = GradientHit::profile, .inChart = true, .place = PlaceAt(inChart)};
    if (ColorSlider slider; HitsSlider(inChart, slider))
        return {.part = GradientHit::slider, .which = slider};
    return {};
}

bool GradientEditInfo::HitsProfile(const TGGradientData& gradient, TGPoint inChart) const
{
    const std::vector<TGGradientColor>& stops = gradient.Colors();
    if (stops.empty() || !PlotRect().Contains(inChart))
        return false;
    const double place = PlaceAt(inChart), slop = TGUserDefaults::PickSlop() * mPixel;
    // Needs the stops in ascending order. Before the first and after the last stop both neighbors
    // are the same, which gives the flat ends that are drawn there. Between stops at 0.2 and 0.6,
    // place 0.3 has a share of 0.25, so red rising from 0 to 1 is tested at 0.25.
    const auto next = std::ranges::find_if(stops, [&](const auto& stop) { return stop.Percent() >= place; });
    const TGGradientColor& after = next == stops.end() ? stops.back() : *next;
    const TGGradientColor& before = next == stops.begin() || next == stops.end() ? after : *(next - 1);
    const double way = after.Percent() - before.Percent();
    const double share = way > 0 ? (place - before.Percent()) / way : 0;
    const auto isOn = [&](double from, double to) {
        return std::abs(inChart.v - ChartY(from + share * (to - from))) <= slop;
    };
    return isOn(before.Red(), after.Red()) || isOn(before.Green(), after.Green()) ||
           isOn(before.Blue(), after.Blue());
}

bool GradientEditInfo::HitsSlider(TGPoint inChart, ColorSlider& slider) const
{
    if (inChart.v < mChart.top || inChart.v > mChart.bottom)
        return false;
    for (int number = 0; number <= int(ColorSlider::blue); ++number) {
        slider = ColorSlider(number);
        if (std::abs(inChart.h - SliderX(slider)) <= kSliderReach * mPixel)
            return true;
    }
    return false;
}
