/*
 * Chooses the layer for a tool's new object and puts the object there. SetSmartObj gets a list and
 * a layer index from GetListToPlace, adapts the color, stores the object and then lets
 * WhyNotSeenOnLayer explain a surprising outcome. The choice and the explanation look up the name
 * separately, so their conditions must agree.
 */
#include "TessagramPro/Operations/SmartLayer.h"

#include "Kitextras/RGBColor.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

void aSmartLayer::Keys(SettingKeys& key)
{
    key("UseSmartLayer", UseSmartLayer);
    key("OurLayerName", OurLayerName);
}

void SetSmartObj(TGPtr<TGDB> db, const aSmartLayer& smart, TGObject object)
{
    if (!db || !smart.UseSmartLayer)
        return SetTheObject(db, object);
    TGObjectList list;
    int layer = 0;
    GetListToPlace(db, smart, list, layer);
    if (RGBColor color; UseLayerColor(db, layer, color)) {
        object = object.CopyPreservingIdentity(); // members and text are shared with the caller's object
        SetObjectPenColor(color, object);
    }
    SetObjectInList(object, db, list);
    // Without commands on all layers, GetListToPlace has ignored the name, so a remark about the
    // named layer would not fit.
    if (TGUserDefaults::AllLayers())
        SayEachUntilNextPress({WhyNotSeenOnLayer(db, smart.OurLayerName)});
}

QString WhyNotSeenOnLayer(TGPtr<TGDB> db, const QString& name)
{
    const unsigned long named = db->FindLayerIndex(name);
    // An index at or past the count means that no layer was found, so this test must come before
    // GetLayer. With 3 layers, 0 to 2 are valid.
    if (named >= db->LayerCount())
        return u"There is no layer “%1”, so the result is on the current layer"_qs.arg(name);
    if (db->GetLayer(named)->Locked())
        return u"The layer “%1” is locked, so the result is on the current layer"_qs.arg(name);
    return db->GetLayer(named)->Visible() ? QString()
                                          : u"The result is on the layer “%1”, which is hidden"_qs.arg(name);
}

void GetListToPlace(TGPtr<TGDB> db, const aSmartLayer& smart, TGObjectList& list, int& layer)
{
    if (smart.UseSmartLayer && TGUserDefaults::AllLayers())
        return GetLayerListName(db, smart.OurLayerName, list, layer);
    list = db->CurrentList();
    layer = int(db->CurrentLayerIndex());
}

void GetLayerListName(TGPtr<TGDB> db, const QString& name, TGObjectList& list, int& layer)
{
    const unsigned long named = db->FindLayerIndex(name);
    // A hidden layer still counts as open and receives the object. One flag decides both results,
    // so the list and the index belong to the same layer.
    const bool isOpen = named < db->LayerCount() && !db->GetLayer(named)->Locked();
    list = isOpen ? db->GetLayer(named)->LayerList() : db->CurrentList();
    layer = int(isOpen ? named : db->CurrentLayerIndex());
}
