#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Needle/NeedleSettings.h"

class TGDB;

/// What the current tool picks up from an object.
struct MatchChoiceRec : SettingsRecord<MatchChoiceRec>
{
    bool DoLayer = true; ///< the object's layer becomes current
    NeedleChoiceRec attributes;

    void Keys(SettingKeys& key);
    bool CanMatchAttributes() const;
    void SetAllAttributes(bool on);
};
extern MatchChoiceRec gMatchSetting;

/// Lets the user click an object, and applies its look and layer to the current tool. Works with every tool
/// but the Selection Tool.
void DoMatchJob(bool withDialog, TGPtr<TGDB> db);
bool CanMatch(TGPtr<TGDB> db);
