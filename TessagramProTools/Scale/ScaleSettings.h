#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

enum aScaleWhat : qint16 { kScaleObjects = 0, kScaleObjectsAndPens = 1, kScalePens = 2 };

struct aScaleToolSet : SettingsRecord<aScaleToolSet>
{
    static constexpr short kAnchorsInARow = 3;
    static constexpr short kAnchors = kAnchorsInARow * kAnchorsInARow;

    double ScaleAmt = 2;
    /// The point of each object's bounds that stays in place, counted in reading order from the top left.
    short AboutChoice = 4;
    aScaleWhat ScaleWhat = kScaleObjects;
    /// Whether a drag on empty paper, after a pause, draws a line across objects. Otherwise it draws a
    /// rectangle around them.
    bool FingerScaleByLine = true;

    void Keys(SettingKeys& key);
};
extern aScaleToolSet gScaleToolSet;

/// Settings of the Stretch tool.
struct ScaleRotRec : SettingsRecord<ScaleRotRec>
{
    aScaleWhat ScaleWhat = kScaleObjects;
    bool ScaleAndRotate = true;

    /// Scaling only the pens can't rotate anything.
    bool Rotates() const { return ScaleAndRotate && ScaleWhat != kScalePens; }

    void Keys(SettingKeys& key);
};
extern ScaleRotRec gScaleRotate;
