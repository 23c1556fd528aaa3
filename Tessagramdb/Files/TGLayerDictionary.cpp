/*
 * Turns a layer into a QVariantMap and back. The list and the color are not in the map itself: the
 * adapter takes them, and the map stores the key that it returns. Create looks them up again by
 * these keys, and sets the other values on a new layer of the adapter's drawing.
 */
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"
#include "Tessagramdb/Layers/TGLayer.h"

// The dictionary form of a layer.

namespace {

// These bits are stored in "flags", so changing a value would misread existing dictionaries. A
// layer with mLocked and mHasScale, but without mHasColor, stores 1 + 4 = 5.
enum Flag : int { kLocked = 1, kHasColor = 2, kHasScale = 4 };

}

QVariantMap TGLayer::NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const
{
    QVariantMap dictionary{
        {"listID", adapter->PutList(mList)},
        {"name", mName},
        {"visible", mVisible},
        {"gray", mGray},
        {"transparent", mTransparent},
        {"printable", mPrintable},
        {"snappable", mSnapable},
        {"alpha", mAlpha},
        {"layerScale", mScale},
        {"internalLayerID", mID.UUIDString()},
        {"storeVis", false},
        {"storeGray", false},
        {"storeCurr", false},
        {"flags", (mLocked ? kLocked : 0) | (mHasColor ? kHasColor : 0) | (mHasScale ? kHasScale : 0)},
    };
    // Without a color the key is missing, and Create then leaves mColor alone.
    if (mColor)
        dictionary.insert("colorsID", adapter->PutColor(mColor));
    return dictionary;
}

std::shared_ptr<TGLayer> TGLayer::Create(DictionaryAdapter* adapter, const QVariantMap& dictionary)
{
    const std::shared_ptr<TGLayer> layer = Create(adapter->Drawing());
    const auto read = [&dictionary](const char* key, auto& field) {
        GetDictionaryValueIf(dictionary.value(key), field);
    };
    read("name", layer->mName);
    read("visible", layer->mVisible);
    read("gray", layer->mGray);
    read("transparent", layer->mTransparent);
    read("printable", layer->mPrintable);
    read("snappable", layer->mSnapable);
    read("alpha", layer->mAlpha);
    if (double scale; GetDictionaryValueIf(dictionary.value("layerScale"), scale) && scale != 0)
        layer->SetCustomScale(scale);
    // Read after the scale, so that the stored bit decides about mHasScale, whatever
    // SetCustomScale does to it.
    if (int flags; GetDictionaryValueIf(dictionary.value("flags"), flags)) {
        layer->mLocked = flags & kLocked;
        layer->mHasColor = flags & kHasColor;
        layer->mHasScale = flags & kHasScale;
    }
    // A zero ID is not accepted; the layer then keeps the one it was created with.
    if (const TGUUID id(dictionary.value("internalLayerID").toString()); id != TGUUID::Zero())
        layer->mID = id;
    if (const QVariant color = dictionary.value("colorsID"); color.isValid())
        layer->mColor = adapter->GetColor(color.toString());
    if (const QVariant list = dictionary.value("listID"); list.isValid())
        layer->SetLayerList(adapter->GetList(list.toString()));
    return layer;
}
