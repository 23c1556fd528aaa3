#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "TessagramProTools/Jiggle/ColorNoise.h"

class TGDB;

enum class JiggleType : qint32 { none, horizontal, vertical, both };
enum class JiggleMode : qint32 { absolute, relativeToSize };

/// How far, and in what else, the command makes objects differ.
struct aJiggleRec : SettingsRecord<aJiggleRec>
{
    JiggleType mJiggleType = JiggleType::both;
    JiggleMode mJiggleMode = JiggleMode::absolute;
    double mMaxJiggle = 144;   ///< in the real world
    double mOPMaxJiggle = 144; ///< on paper
    bool mToScale = true;
    double mJigPercent = 10; ///< of half the width and half the height together
    aFWSizeUnit mSizeUnit = kSizeInMillimetres;
    bool mRandomRotate = false;
    aColorNoiseMode mColorNoiseMode = aColorNoiseMode::none;
    short mNoiseAmt = 90;
    short mBritNoiseAmt = 90;

    void Keys(SettingKeys& key);
    /// One that would do nothing moves objects both ways.
    void CheckSettings();
    /// A shift by chance that keeps the object on the sheet.
    TGPoint GetJiggleDXDY(TGPtr<TGDB> db, const TGObject& object) const;
};
extern aJiggleRec gJiggleSet;

/// Roughens a regular arrangement: shifts, turns and colours each selected object by chance.
void HandleJiggle(TGPtr<TGDB> db);
