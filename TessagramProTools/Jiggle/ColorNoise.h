#pragma once

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGObject;

enum class aColorNoiseMode : qint32 { none, pen, fill, both };

inline constexpr short kLeastNoiseAmount = 2;
inline constexpr short kMostNoiseAmount = 100;

/// Varies colours a little by chance. The larger an amount, the closer colours stay to what they were.
class JiggleNoiseJob
{
public:
    JiggleNoiseJob(aColorNoiseMode mode, short noiseAmount, short brightnessAmount);

    bool UseColorNoise() const { return mMode != aColorNoiseMode::none; }
    bool Varies(aColorNoiseMode part) const { return mMode == part || mMode == aColorNoiseMode::both; }
    /// A grey stays grey, and only as a fill it varies.
    void JiggleTheColor(TGObject& object) const;
    FernColor Vary(FernColor color) const;

private:
    aColorNoiseMode mMode;
    double mSaturation;
    double mBrightness;
    double mHue;
};

/// Closeness 1 gives the value itself, 0 anything within half of it.
double AdjustValue(double value, double closeness);
/// The spread is a share of the hue; no hue passes the end of its range.
double AdjustHue(double hue, double spread);
