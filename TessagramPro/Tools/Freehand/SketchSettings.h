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
    bool Locked = false;     ///< only kept
    bool VariablePen = true; ///< the width follows the pressure
    double PenSize = 9;
    aFWSizeUnit PenSizeUnit = kSizeInPoints;
    double MinVariablePen = 3; ///< at the lightest pressure
    double PenAngle = 0;

    void Keys(SettingKeys& key);

    /// Whether it makes no filled outline.
    bool IsLineType() const { return BrushType < kCalligraphicBrush; }
};

/// By which a curve may miss the stroke that it follows, by how freely it does so: 0 to 3. A squared distance
/// in pixels.
double CurveErrorOf(int freedom);

struct aSketchRec : SettingsRecord<aSketchRec>
{
    aSketchRec() { ResetBrushes(); }

    short CurrBrushID = 7;
    std::vector<aBrush> BrushList;
    bool ShakeyLine = true; ///< every tremor of the hand stays
    bool ConvertToBez = false;
    qint32 BezSmooth = 2;

    void Keys(SettingKeys& key);

    /// The 25 that there are at first.
    void ResetBrushes();
    aBrush& CurrentBrush() { return BrushList[size_t(CurrBrushID)]; }
    const aBrush& CurrentBrush() const { return BrushList[size_t(CurrBrushID)]; }
    /// By which a smooth stroke may miss the hand's.
    double StdCurveErr() const { return CurveErrorOf(BezSmooth); }
};

extern aSketchRec gSketch;
