#pragma once

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGObject;

enum class aColorNoiseMode : qint32 { none, pen, fill, both };

inline constexpr short kLeastNoiseAmount = 2;
inline constexpr short kMostNoiseAmount = 100;

/// Varies colors slightly, at random. The larger an amount, the closer colors stay to the original.
class JiggleNoiseJob
{
public:
    JiggleNoiseJob(aColorNoiseMode mode, short noiseAmount, short brightnessAmount);

    bool UseColorNoise() const { return mMode != aColorNoiseMode::none; }
    bool Varies(aColorNoiseMode part) const { return mMode == part || mMode == aColorNoiseMode::both; }
    /// A gray stays gray, and only varies if it is a fill color.
    void JiggleTheColor(TGObject& object) const;
    FernColor Vary(FernColor color) const;

private:
    aColorNoiseMode mMode;
    double mSaturation;
    double mBrightness;
    double mHue;
};

/// Returns a random value. With closeness 1 it is the value itself, with 0 up to half as much more or less.
double AdjustValue(double value, double closeness);
/// The spread is a fraction of the hue. The result never exceeds 1.
double AdjustHue(double hue, double spread);
