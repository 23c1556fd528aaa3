#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGDB;
class TGObject;
class TGObjectList;

/// The setting with which a tool puts its objects on the layer of a given name, instead of the current layer.
struct aSmartLayer : SettingsRecord<aSmartLayer>
{
    aSmartLayer() = default;
    aSmartLayer(bool use, const QString& name) : UseSmartLayer(use), OurLayerName(name) {}

    bool UseSmartLayer = false;
    QString OurLayerName;

    void Keys(SettingKeys& key);
};

/// Adds the object, and selects it. If the setting is on, the object gets the color of its layer, if that has
/// one, and Tool Settings says so if it went to another layer than intended.
void SetSmartObj(TGPtr<TGDB> db, const aSmartLayer& smart, TGObject object);
/// Finds the current layer, unless the setting is on and commands work on all layers.
void GetListToPlace(TGPtr<TGDB> db, const aSmartLayer& smart, TGObjectList& list, int& layer);
/// Finds the first layer with exactly that name. If there is none, or if it is locked, finds the current
/// layer.
void GetLayerListName(TGPtr<TGDB> db, const QString& name, TGObjectList& list, int& layer);
/// Explains if objects for the layer of this name are now on another layer, or hidden. Otherwise empty.
QString WhyNotSeenOnLayer(TGPtr<TGDB> db, const QString& name);
