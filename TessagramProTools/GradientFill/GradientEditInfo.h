#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGRect.h"
#include "Strokeworks/Gradient.h"

class FernColor;
class TGObject;
class TGStrokeworks;

enum class ColorSlider : qint32 { hue, saturation, brightness, red, green, blue };
/// From 0 to 1.
void SetColorPart(FernColor& color, ColorSlider part, double value);

/// What of the editor lies under a point.
struct GradientHit
{
    enum Part { nothing, stop, centre, line, profile, slider };

    Part part = nothing;
    bool inChart = false; ///< of a stop: on the chart, not on the line
    short index = -1;     ///< of the stop, also of one that covers the centre
    double place = 0;     ///< on the line or on a profile
    ColorSlider which = ColorSlider::hue;
};

/// Where the parts of a gradient's editor lie: its line with the stops, and a chart of the colours along it,
/// turned with the line. All sizes are those on screen. Set up anew when the gradient turns or the view
/// changes.
class GradientEditInfo
{
public:
    GradientEditInfo() = default;
    /// Over a rectangle, in a view of that magnification.
    GradientEditInfo(const TGGradientData& gradient, TGRect rect, double zoom);
    GradientEditInfo(const TGGradientData& gradient, const TGObject& object, double zoom);

    const TGRect& Rect() const { return mRect; }
    const TGRect& Bounds() const { return mBounds; }
    TGLine Line() const { return {mA, mB}; }
    TGPoint LinePt(double place) const { return mA + (mB - mA) * place; }
    /// On the line, whatever lies beside it.
    double PlaceOf(TGPoint point) const;
    double LineAngle() const;
    /// A circle beside the line, where a press gives the object the tool's gradient.
    TGPoint HotSpot() const;
    double HotSpotRadius() const { return 10 * mPixel; }
    double Pixel() const { return mPixel; }
    /// That of a handle.
    double Radius() const;

    GradientHit HitTest(const TGGradientData& gradient, TGPoint point) const;

    // The chart, in a frame of its own in which it is level

    const TGRect& ChartRect() const { return mChart; }
    /// Without the sliders at its sides.
    TGRect PlotRect() const;
    TGPoint ToChart(TGPoint point) const;
    /// So that it never stands on its head; then its places run from right to left.
    double ChartAngle() const;
    bool IsFlipped() const;
    TGPoint ChartCentre() const { return mCentre; }
    double ChartX(double place) const;
    double ChartY(double component) const;
    double SliderX(ColorSlider slider) const;
    /// Back from a point in the chart's frame, between 0 and 1.
    double PlaceAt(TGPoint inChart) const;
    double ComponentAt(TGPoint inChart) const;

private:
    void SetUp(const TGGradientData& gradient);
    bool HitsProfile(const TGGradientData& gradient, TGPoint inChart) const;
    bool HitsSlider(TGPoint inChart, ColorSlider& slider) const;

    KGradientType mType = kLinearGradient;
    double mPixel = 1;
    TGRect mRect, mBounds, mChart;
    TGPoint mCentre, mA, mB;
};
