#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

enum aScaleWhat : qint16 { kScaleObjects = 0, kScaleObjectsAndPens = 1, kScalePens = 2 };

struct aScaleToolSet : SettingsRecord<aScaleToolSet>
{
    static constexpr short kAnchorsInARow = 3;
    static constexpr short kAnchors = kAnchorsInARow * kAnchorsInARow;

    double ScaleAmt = 2;
    /// The point of each object's bounds that stays, counted in reading order from the top left.
    short AboutChoice = 4;
    aScaleWhat ScaleWhat = kScaleObjects;
    /// A press that pauses on empty paper begins a line through objects; else a rectangle round them.
    bool FingerScaleByLine = true;

    void Keys(SettingKeys& key);
};
extern aScaleToolSet gScaleToolSet;

/// Of the Stretch tool.
struct ScaleRotRec : SettingsRecord<ScaleRotRec>
{
    aScaleWhat ScaleWhat = kScaleObjects;
    bool ScaleAndRotate = true;

    /// Pens alone have no direction.
    bool Rotates() const { return ScaleAndRotate && ScaleWhat != kScalePens; }

    void Keys(SettingKeys& key);
};
extern ScaleRotRec gScaleRotate;
