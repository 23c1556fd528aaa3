#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

enum aBrushType : qint32 {
    kLineBrush,         ///< a plain line
    kSquiggleBrush,     ///< a line that wobbles
    kCalligraphicBrush, ///< a flat nib that keeps its angle
    kRoundBrush,
    kEllipticalBrush,
    kNarrowEllipticalBrush,
    kQuillBrush, ///< a flat nib that follows the tilt of the pen
};

/// Sizes are points on paper.
struct aBrush : SettingsRecord<aBrush>
{
    static constexpr double kLeastSize = 0.1, kLargestSize = 1000;

    aBrushType BrushType = kRoundBrush;
    bool Locked = false;     ///< not used, only stored
    bool VariablePen = true; ///< the width follows the pressure
    double PenSize = 9;
    aFWSizeUnit PenSizeUnit = kSizeInPoints;
    double MinVariablePen = 3; ///< at the lightest pressure
    double PenAngle = 0;

    void Keys(SettingKeys& key);

    /// Whether the brush draws a line, and not a filled outline.
    bool IsLineType() const { return BrushType < kCalligraphicBrush; }
};

/// Returns how far a curve may deviate from the stroke that it follows, as a squared distance in pixels.
/// `freedom` is 0 to 3.
double CurveErrorOf(int freedom);

struct aSketchRec : SettingsRecord<aSketchRec>
{
    aSketchRec() { ResetBrushes(); }

    short CurrBrushID = 7;
    std::vector<aBrush> BrushList;
    bool ShakeyLine = true; ///< keeps every tremor of the hand
    bool ConvertToBez = false;
    qint32 BezSmooth = 2;

    void Keys(SettingKeys& key);

    /// Sets the 25 default brushes.
    void ResetBrushes();
    aBrush& CurrentBrush() { return BrushList[size_t(CurrBrushID)]; }
    const aBrush& CurrentBrush() const { return BrushList[size_t(CurrBrushID)]; }
    /// Returns how far a smooth stroke may deviate: see CurveErrorOf.
    double StdCurveErr() const { return CurveErrorOf(BezSmooth); }
};

extern aSketchRec gSketch;
