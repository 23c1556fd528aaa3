/*
 * Gives colors small random changes and applies them to the pen and fill of an object.
 * JiggleNoiseJob turns the amounts into fractions once; JiggleTheColor then picks the parts that
 * may change and passes their colors through Vary.
 */
#include "TessagramProTools/Jiggle/ColorNoise.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/RandomNumbers.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGObject.h"

double AdjustValue(double value, double closeness)
{
    // Value 0.8 with closeness 0.5 gives a spread of 0.2, so a result from 0.6 to 1.0. Zero stays
    // zero.
    const double spread = value * (1 - closeness) / 2;
    return GetRandomR(value - spread, value + spread);
}

double AdjustHue(double hue, double spread)
{
    const double half = spread * hue / 2;
    // Near the top the range moves down and keeps its width: hue 0.99 with spread 0.05 gives about
    // 0.94 to 0.99.
    return hue + half <= 1 ? GetRandomR(hue - half, hue + half) : GetRandomR(hue - 2 * half, hue);
}

JiggleNoiseJob::JiggleNoiseJob(aColorNoiseMode mode, short noiseAmount, short brightnessAmount)
    : mMode(mode), mSaturation(noiseAmount / 100.0), mBrightness(brightnessAmount / 200.0 + 0.5),
      mHue(0.05 * (mSaturation + mBrightness / 2))
{
}

FernColor JiggleNoiseJob::Vary(FernColor color) const
{
    double hue, saturation, brightness;
    color.GetHSB(hue, saturation, brightness);
    if (color.GrayScale()) {
        color.SetHSB(0, 0, AdjustValue(brightness, mBrightness));
        return color;
    }
    // Not as arguments of one call: the order of their random numbers would depend on the compiler.
    hue = AdjustHue(hue, mHue);
    saturation = AdjustValue(saturation, mSaturation);
    brightness = AdjustValue(brightness, mBrightness);
    // AdjustValue can go above 1: 0.9 with closeness 0.5 reaches 1.125.
    color.SetHSB(hue, std::min(saturation, 1.0), std::min(brightness, 1.0));
    return color;
}

void JiggleNoiseJob::JiggleTheColor(TGObject& object) const
{
    if (const FernColor pen = object.PenColor(); Varies(aColorNoiseMode::pen) && PenColorRelevant(object) &&
                                                 object.PenPattern() != kNonePat() && !pen.GrayScale())
        object.SetPenColor(Vary(pen).ColorRef());
    if (Varies(aColorNoiseMode::fill) && FillColorRelevant(object) && object.FillPattern() != kNonePat())
        object.SetFillColor(Vary(object.FillColor()).ColorRef());
}
