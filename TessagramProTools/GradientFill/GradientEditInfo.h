#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGRect.h"
#include "Strokeworks/Gradient.h"

class FernColor;
class TGObject;
class TGStrokeworks;

enum class ColorSlider : qint32 { hue, saturation, brightness, red, green, blue };
/// The value is between 0 and 1.
void SetColorPart(FernColor& color, ColorSlider part, double value);

/// The part of the editor at a point.
struct GradientHit
{
    enum Part { nothing, stop, centre, line, profile, slider };

    Part part = nothing;
    bool inChart = false; ///< for a stop: in the chart, not on the line
    short index = -1;     ///< of the stop, or of the stop that covers the center
    double place = 0;     ///< position on the line or on a profile, from 0 to 1
    ColorSlider which = ColorSlider::hue;
};

/// The layout of a gradient's editor: a line with the stops, and a chart of the colors along it, which is
/// rotated with the line. All sizes are sizes on screen. Create a new layout when the gradient is rotated or
/// the view changes.
class GradientEditInfo
{
public:
    GradientEditInfo() = default;
    /// For a rectangle, in a view with this zoom factor.
    GradientEditInfo(const TGGradientData& gradient, TGRect rect, double zoom);
    GradientEditInfo(const TGGradientData& gradient, const TGObject& object, double zoom);

    const TGRect& Rect() const { return mRect; }
    const TGRect& Bounds() const { return mBounds; }
    TGLine Line() const { return {mA, mB}; }
    TGPoint LinePt(double place) const { return mA + (mB - mA) * place; }
    /// Returns the position on the line that is closest to the point, from 0 to 1.
    double PlaceOf(TGPoint point) const;
    double LineAngle() const;
    /// The center of a circle beside the line. A press in it gives the object the tool's gradient.
    TGPoint HotSpot() const;
    double HotSpotRadius() const { return 10 * mPixel; }
    double Pixel() const { return mPixel; }
    /// The radius of a handle.
    double Radius() const;

    GradientHit HitTest(const TGGradientData& gradient, TGPoint point) const;

    // The chart, in its own coordinates, in which it is horizontal

    const TGRect& ChartRect() const { return mChart; }
    /// The chart without the sliders on both sides.
    TGRect PlotRect() const;
    TGPoint ToChart(TGPoint point) const;
    /// The chart is never upside down. If the line would make it so, positions run from right to left
    /// (IsFlipped).
    double ChartAngle() const;
    bool IsFlipped() const;
    TGPoint ChartCentre() const { return mCentre; }
    double ChartX(double place) const;
    double ChartY(double component) const;
    double SliderX(ColorSlider slider) const;
    /// These convert a point in the chart's coordinates to a value between 0 and 1.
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
