#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "TessagramProTools/Jiggle/ColorNoise.h"

class TGDB;

enum class JiggleType : qint32 { none, horizontal, vertical, both };
enum class JiggleMode : qint32 { absolute, relativeToSize };

/// How far the command moves objects, and what else it varies.
struct aJiggleRec : SettingsRecord<aJiggleRec>
{
    JiggleType mJiggleType = JiggleType::both;
    JiggleMode mJiggleMode = JiggleMode::absolute;
    double mMaxJiggle = 144;   ///< in the real world
    double mOPMaxJiggle = 144; ///< on paper
    bool mToScale = true;
    double mJigPercent = 10; ///< percentage of the mean of width and height
    aFWSizeUnit mSizeUnit = kSizeInMillimetres;
    bool mRandomRotate = false;
    aColorNoiseMode mColorNoiseMode = aColorNoiseMode::none;
    short mNoiseAmt = 90;
    short mBritNoiseAmt = 90;

    void Keys(SettingKeys& key);
    /// Settings that would change nothing are set to move objects in both directions.
    void CheckSettings();
    /// Returns a random offset that keeps the object inside the drawing.
    TGPoint GetJiggleDXDY(TGPtr<TGDB> db, const TGObject& object) const;
};
extern aJiggleRec gJiggleSet;

/// Makes a regular arrangement irregular: moves, rotates and colors each selected object at random.
void HandleJiggle(TGPtr<TGDB> db);
