#pragma once

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"

/// An object that a point of the entry has hit.
struct Pick
{
    TGObjectSpec object;
    TGObjectSpec inner; ///< the member of a group that was hit; otherwise the object itself
    TGPoint at;         ///< on the object, as nearly as a pick asks

    explicit operator bool() const { return object.Valid(); }
};

/// These kinds and no others; every kind but these.
SelDiscrimT Kinds(const std::vector<TGObjectType>& kinds);
SelDiscrimT AllKindsBut(const std::vector<TGObjectType>& kinds);

/// Of several, the one at whose scale lengths count: one on the current layer, or else the first.
TGObjectSpec MeasuredObject(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects);

/// The base of tools that work on objects which they pick, while nothing is selected. Until the insertion
/// they only show. Then an object is changed in an undo copy (SetUndoOne) or gives way to others
/// (ReplaceWithPieces); specs follow both. A tool that comes to nothing gives up, and leaves no trace.
class PickingToolDelegate : public TGBuiltInToolDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase phase) final;
    TGObjectSpec madeOf() const final { return MeasuredObject(db(), sources()); }

protected:
    // What is shown before the first click and after it, and what is stored beside the tool's own changes.
    virtual TGObjectList createObjectsForPreEdit() { return {}; }
    virtual TGObjectList createObjectsForTracking() = 0;
    virtual TGObjectList createObjectsForInsertion() = 0;

    /// The objects that the new ones are made of.
    virtual std::vector<TGObjectSpec> sources() const { return {}; }

    /// What the entry's point of that index hits, among these kinds.
    Pick pick(size_t index, SelDiscrimT kinds) const;
    /// Copies that stand out, of those that are there.
    TGObjectList highlighted(std::initializer_list<TGObjectSpec> objects) const;
    void showPoints(const std::vector<TGPoint>& points) const;

    /// Asks the user if one of these or its layer is locked, and unlocks it. Undo locks only objects again.
    bool mayChange(const std::vector<TGObjectSpec>& objects) const;
    /// Cancels the entry, with all that it has changed: `return giveUp();`
    TGObjectList giveUp() const;
    TGObjectList giveUpWithBeep() const;
};
