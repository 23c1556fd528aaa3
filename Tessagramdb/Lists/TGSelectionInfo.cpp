/*
 * Goes through the selected objects of the requested layers once and gathers what commands and
 * panes ask for: counts by type and layer, the first and last object, the dimensions and the
 * different looks. The constructor hands the finished summary to the drawing, from which
 * ListOfSelection reads it. ShowNewSelection drops it when the selection has changed.
 */
#include "Tessagramdb/Lists/TGSelectionInfo.h"

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Object/TGObject.h"

#include <unordered_set>
#include <utility>

namespace {

template <typename Key>
unsigned long Find(const std::map<Key, unsigned long>& counts, const Key& key)
{
    // Uses find() since operator[] would add an entry, which a const map does not allow. A missing
    // key counts as 0.
    const auto found = counts.find(key);
    return found == counts.end() ? 0 : found->second;
}

} // namespace

TGSelectionInfo::TGSelectionInfo(TGPtr<TGDB> db) : mAttributes(TGAttributeRec::NullAttributes())
{
    if (!db)
        return;
    std::unordered_set<const TGAttributeRec*> seen;
    const TGAttributeRec* previous = nullptr; // most objects have the same look
    const std::function noteLook = [&](const TGSharedResource<TGAttributeRec>& look) {
        // Compares addresses, not contents. For the looks A, A, B, A, the second A stops at
        // `previous`, the last one at the set, and the list becomes A, B.
        if (std::exchange(previous, look.get()) != look.get() && seen.insert(look.get()).second)
            mDistinct.push_back(look);
    };
    std::shared_ptr<TGLayer> layer;
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(layer);) {
        const unsigned long before = mCount;
        TGListIterator selected(layer->LayerList(), false, &TGObject::SelectedObjectTest);
        for (; selected.Next(); ++mCount) {
            const TGObject& object = *selected.Object();
            // Half of a dual dimension can be without lines of its own. The visible lines are those of the
            // other half.
            const bool isHalf = object.WhatObjInSet(TGObjectType::dimLine, TGObjectType::grp) &&
                                HasHiddenLines(selected.Spec());
            const TGObject& seen = isHalf ? *OtherOfPair(layer->LayerList(), object) : object;
            // mCount goes up after the loop body, so it is still 0 for the first object of the
            // whole selection, not of each layer.
            if (mCount == 0) {
                mFirstObject = selected.Spec();
                mFirstLayer = layer;
                mAttributes = *ShownAttributes(seen);
            }
            if (MeasuringPartOf(object) || IsWholeDimension(object, TGGroupType::leaderDim))
                mDimensions.push_back(selected.Spec());
            ForEachLook(seen, noteLook);
            ++mByKind[object.ObjectType()];
        }
        // Layers without selected objects get no entry, which keeps LayerCount() right. With 3, 0
        // and 2 objects on three layers, there are two entries, the last being 5 - 3 = 2. The spec
        // is read after Next() has failed, so this relies on the iterator still naming its last
        // match.
        if (mCount > before) {
            mLastObject = selected.Spec();
            mByLayer[layer->LayerID()] = mCount - before;
        }
    }
    // Comes last, so that the drawing does not get a half-filled summary. Without a drawing, the
    // constructor has returned before.
    db->SetSelectionInfo(this);
}

unsigned long TGSelectionInfo::Count(TGObjectType type) const
{
    return Find(mByKind, type);
}

unsigned long TGSelectionInfo::Count(const TGUUID& layer) const
{
    return Find(mByLayer, layer);
}

TGObjectList ListOfSelection(TGPtr<TGDB> db)
{
    const TGSelectionInfo* const selection = db->GetSelectionInfo();
    const std::shared_ptr<TGLayer> current = db->CurrentLayer();
    // Without a summary, a selection or a current layer, the current list is the answer.
    const bool isElsewhere =
        selection && selection->Count() > 0 && current && selection->Count(current->LayerID()) == 0;
    return isElsewhere ? selection->FirstObject().List() : db->CurrentList();
}

void ShowNewSelection(TGPtr<TGDB> db)
{
    // The old summary goes before the edit object is looked up, so that the lookup can't meet
    // counts of the previous selection.
    db->InvalSelection();
    db->InvalSelectionInfo();
    FindAndSetEditObj(db);
}

bool TakesArea(const TGObject* object)
{
    const auto supports = object->CanChangeAttrProc();
    // An object type without such a function takes no area.
    return supports && supports(object, long(FourCharCode("AREA")));
}
