#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

/// How a line shows that it passes another one without joining it.
enum class LineBreakMode : qint32 {
    undershoot, ///< it stops before the crossing
    overshoot,  ///< it extends a little beyond
    bothSides,  ///< it has a gap there
    jump,       ///< it jumps over in an arc
};

struct aLineBreakRec : SettingsRecord<aLineBreakRec>
{
    LineBreakMode TheMode = LineBreakMode::bothSides;
    double TrimAmt = 9;
    double OnPTrimAmt = 9;
    bool ToScale = false; ///< true: TrimAmt is used, false: OnPTrimAmt
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    short EndType = 0; ///< 1: with triangles
    double TriagSize = 11.25;
    aFWSizeUnit TrSizeUnit = kSizeInMillimetres;
    bool OptClick = false;
    bool ClickPause = true;

    bool IsJump() const { return TheMode == LineBreakMode::jump; }
    bool HasTriangles() const { return EndType == 1 && !IsJump(); }

    void Keys(SettingKeys& key)
    {
        key("TheMode", TheMode, 0, 3);
        key.AboveZero("TrimAmt", TrimAmt);
        key.AboveZero("OnPTrimAmt", OnPTrimAmt);
        key("ToScale", ToScale);
        key("SizeUnit", SizeUnit);
        key("EndType", EndType, 0, 1);
        key.AboveZero("TriagSize", TriagSize);
        key("TrSizeUnit", TrSizeUnit);
        key("OptClick", OptClick);
        key("ClickPause", ClickPause);
    }
};
