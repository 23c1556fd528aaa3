#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "TessagramPro/Tools/Patterns/LinearPatSpec.h"

class TGStreamBase;

enum class PatternPath : qint32 { picked, drawnWithPen };
enum class PatternSeed : qint32 { crossPoint, marker, clone, symbol };

/// The settings of the linear pattern tool. LinearPatSpec explains most of them.
struct aLinePatRec : SettingsRecord<aLinePatRec>
{
    PatternPath TheToolMode = PatternPath::picked;
    PatternSeed PatMode = PatternSeed::crossPoint;
    PatternSpacing SpacingMode = PatternSpacing::distribute;
    double TheSpacing = 144;
    double OnPSpacing = 144;
    aFudgeMode Fudge = kNoFudge;
    short NbrObjs = 4;
    /// When the typed offset is used. 0: unless Shift is held, 1: while Shift is held, others: never.
    short TheMode = 0;
    double TheOffset = 0;
    double OnPOffset = 0;
    /// Whether the spacing and offset in the real world are used, or else those on paper.
    bool ToScale = true;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool PlaceGroup = true;
    bool PlaceBehind = false;
    bool DoJiggle = false;
    double JigPercent = 10;
    PatternRotation RotMode = PatternRotation::withPath;
    bool DoRibbon = false;
    bool CurvedLine = false;
    bool OmitPts = false;
    bool DoHatch = false;
    /// Not used, only stored.
    bool QuickPreview = false;
    bool FanDistort = true;

    void Keys(SettingKeys& key);
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
};

extern aLinePatRec g2DLinPatSetting;
extern aLinePatRec g3DLinPatSetting;
extern short g2DLinPatToolNum;
extern short g3DLinPatToolNum;
