#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <map>
#include <memory>
#include <vector>

class TGDB;
class TGLayer;

/// A summary of the selection on the layers that commands work on. The drawing keeps it until the selection
/// changes.
class TGSelectionInfo
{
public:
    explicit TGSelectionInfo(TGPtr<TGDB> db);

    unsigned long Count() const { return mCount; }
    unsigned long Count(TGObjectType type) const;
    unsigned long Count(const TGUUID& layer) const;
    unsigned long LayerCount() const { return mByLayer.size(); }
    const TGObjectSpec& FirstObject() const { return mFirstObject; }
    const TGObjectSpec& LastObject() const { return mLastObject; }
    /// Includes leaders.
    const std::vector<TGObjectSpec>& Dimensions() const { return mDimensions; }
    std::shared_ptr<TGLayer> FirstLayer() const { return mFirstLayer; }
    /// The attributes of the first object.
    const TGAttributeRec& Attributes() const { return mAttributes; }
    /// The attribute records of all selected objects, each one once. Panes use them to show where objects
    /// differ.
    const std::vector<TGSharedResource<TGAttributeRec>>& DistinctAttributes() const { return mDistinct; }

private:
    unsigned long mCount = 0;
    std::map<TGObjectType, unsigned long> mByKind;
    std::map<TGUUID, unsigned long> mByLayer;
    TGObjectSpec mFirstObject;
    TGObjectSpec mLastObject;
    std::vector<TGObjectSpec> mDimensions;
    std::shared_ptr<TGLayer> mFirstLayer;
    TGAttributeRec mAttributes;
    std::vector<TGSharedResource<TGAttributeRec>> mDistinct;
};

/// Whether the object has an area that a label can show.
bool TakesArea(const TGObject* object);

/// Returns the list of the selection: the current list if it contains selected objects, otherwise that of the
/// first selected object. If the selection spans layers with several scales, the scale of this list applies
/// to all of it, since objects that move together must stay together on paper.
TGObjectList ListOfSelection(TGPtr<TGDB> db);

/// Call this after the selection has changed: repaints and announces it, and shows its object in the edit
/// bar.
void ShowNewSelection(TGPtr<TGDB> db);
