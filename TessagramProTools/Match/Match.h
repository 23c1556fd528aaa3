#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Needle/NeedleSettings.h"

class TGDB;

/// What the tool in hand takes over from an object.
struct MatchChoiceRec : SettingsRecord<MatchChoiceRec>
{
    bool DoLayer = true; ///< the object's layer becomes current
    NeedleChoiceRec attributes;

    void Keys(SettingKeys& key);
    bool CanMatchAttributes() const;
    void SetAllAttributes(bool on);
};
extern MatchChoiceRec gMatchSetting;

/// Lets the user click an object, and gives its look and layer to the tool in hand. Any tool but the arrow
/// has a look.
void DoMatchJob(bool withDialog, TGPtr<TGDB> db);
bool CanMatch(TGPtr<TGDB> db);
