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

/// A summary of what is selected on the layers that commands reach. The drawing keeps one until the selection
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
    /// Leaders are among them.
    const std::vector<TGObjectSpec>& Dimensions() const { return mDimensions; }
    std::shared_ptr<TGLayer> FirstLayer() const { return mFirstLayer; }
    /// Those of the first object.
    const TGAttributeRec& Attributes() const { return mAttributes; }
    /// The records that the objects share, for panes that show where they differ.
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

/// Whether it has an area that a label can tell.
bool TakesArea(const TGObject* object);

/// Where it lies: the current list, if some of it does, else that of its first object. A selection on layers
/// of several scales has the scale of this one, for what moves together stays together on the sheet.
TGObjectList ListOfSelection(TGPtr<TGDB> db);

/// After another selection has come about: it is redrawn, announced, and its object shown in the edit bar.
void ShowNewSelection(TGPtr<TGDB> db);
