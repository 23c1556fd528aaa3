#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGDB;
class TGObject;
class TGObjectList;

/// The setting by which a tool puts its objects on a layer of a given name, and not on the current one.
struct aSmartLayer : SettingsRecord<aSmartLayer>
{
    aSmartLayer() = default;
    aSmartLayer(bool use, const QString& name) : UseSmartLayer(use), OurLayerName(name) {}

    bool UseSmartLayer = false;
    QString OurLayerName;

    void Keys(SettingKeys& key);
};

/// Stores the object, selected. With the setting on it takes the colour of its layer, if that has one, and
/// the strip says when it went elsewhere than where it was meant to.
void SetSmartObj(TGPtr<TGDB> db, const aSmartLayer& smart, TGObject object);
/// The current layer, unless the setting is on and commands reach all layers.
void GetListToPlace(TGPtr<TGDB> db, const aSmartLayer& smart, TGObjectList& list, int& layer);
/// The first layer of exactly that name; the current one when there is none, or when it is locked.
void GetLayerListName(TGPtr<TGDB> db, const QString& name, TGObjectList& list, int& layer);
