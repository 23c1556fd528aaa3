/*
 * Describes a gradient as plain values: color stops, two points, two radii and an angle, which
 * DrawGradient paints into a context. A stop passes its position through one clamp, so it stays
 * between 0 and 1 whichever constructor or setter receives it. The gradient itself stores what it
 * is given and hands out its list of stops for direct editing, so the order and number of the
 * stops are up to the caller.
 */
#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Color.h"
#include "QuorCommon/TGPoint.h"

#include <QVariantMap>

#include <algorithm>
#include <vector>

namespace Platform {
class GraphicsContext;
}

/// A color stop of a gradient. Its position is 0 at the start and 1 at the end.
class TGGradientColor
{
public:
    static constexpr const char* GradientColorPercentKey = "percent";

    constexpr TGGradientColor() = default;
    // Only the position is clamped, so 1.2 becomes 1. The color components are stored as given,
    // even outside 0 to 1.
    constexpr TGGradientColor(double red, double green, double blue, double alpha, double position)
        : mRed(red), mGreen(green), mBlue(blue), mAlpha(alpha), mPosition(Pinned(position))
    {
    }
    TGGradientColor(const RGBColor& color, double position);
    constexpr TGGradientColor(const Platform::Color& color, double position)
        : TGGradientColor(color.Red(), color.Green(), color.Blue(), color.Alpha(), position)
    {
    }
    explicit TGGradientColor(const QVariantMap& dictionary);
    QVariantMap Dictionary() const;

    constexpr double Red() const { return mRed; }
    constexpr double Green() const { return mGreen; }
    constexpr double Blue() const { return mBlue; }
    constexpr double Alpha() const { return mAlpha; }
    constexpr double Percent() const { return mPosition; }
    constexpr Platform::Color Color() const { return {mRed, mGreen, mBlue, mAlpha}; }
    RGBColor ColorRGB() const;

    // Assigns a whole new stop built from the color and the old position. The alpha is replaced
    // too, and clamping the position again does not change it.
    constexpr void SetColor(const Platform::Color& color) { *this = {color, mPosition}; }
    constexpr void SetColor(double red, double green, double blue, double alpha)
    {
        *this = {red, green, blue, alpha, mPosition};
    }
    constexpr void SetAlpha(double alpha) { mAlpha = alpha; }
    constexpr void SetPercent(double position) { mPosition = Pinned(position); }

    // Equality compares all five members exactly, while the order below uses the position alone.
    // Two stops at 0.5 with different colors are unequal although neither is less, so only a
    // stable sort keeps their sequence.
    friend constexpr bool operator==(const TGGradientColor&, const TGGradientColor&) = default;
    /// Compares positions.
    constexpr bool operator<(const TGGradientColor& other) const { return mPosition < other.mPosition; }

private:
    static constexpr double Pinned(double position) { return std::clamp(position, 0.0, 1.0); }

    double mRed = 1;
    double mGreen = 1;
    double mBlue = 1;
    double mAlpha = 1;
    double mPosition = 0;
};

enum KGradientType { kLinearGradient = 1, kRadialGradient = 2 };

/// A linear gradient between two points, or a radial one between two circles. The angle is not used for
/// painting; it is stored for editors and objects that derive the points from it.
class TGGradientData
{
public:
    KGradientType Type() const { return mType; }
    void SetType(KGradientType type) { mType = type; }
    double Angle() const { return mAngle; }
    // Does not move the start or the end. The points have to be set as well for a change that can
    // be seen.
    void SetAngle(double radians) { mAngle = radians; }
    const TGPoint& Start() const { return mStart; }
    void SetStart(const TGPoint& start) { mStart = start; }
    const TGPoint& End() const { return mEnd; }
    void SetEnd(const TGPoint& end) { mEnd = end; }
    double StartRadius() const { return mStartRadius; }
    void SetStartRadius(double radius) { mStartRadius = radius; }
    double EndRadius() const { return mEndRadius; }
    void SetEndRadius(double radius) { mEndRadius = radius; }
    /// Whether the first color continues before the start, and the last color after the end.
    bool ExtendStart() const { return mExtendStart; }
    void SetExtendStart(bool extend) { mExtendStart = extend; }
    bool ExtendEnd() const { return mExtendEnd; }
    void SetExtendEnd(bool extend) { mExtendEnd = extend; }

    // Edits take effect directly. Nothing sorts the stops afterwards or keeps the list from
    // becoming empty.
    std::vector<TGGradientColor>& Colors() { return mColors; }
    const std::vector<TGGradientColor>& Colors() const { return mColors; }

    quint64 Hash() const;

private:
    KGradientType mType = kLinearGradient;
    double mAngle = 0;
    TGPoint mStart;
    TGPoint mEnd;
    double mStartRadius = 0;
    double mEndRadius = 1000;
    bool mExtendStart = true;
    bool mExtendEnd = true;
    // A new gradient already has two stops, from opaque white to half transparent white. Code that
    // appends its own stops has to clear these first.
    std::vector<TGGradientColor> mColors = {{1, 1, 1, 1, 0}, {1, 1, 1, 0.5, 1}};
};

/// Fills the context's clip.
void DrawGradient(Platform::GraphicsContext& context, const TGGradientData& gradient);
