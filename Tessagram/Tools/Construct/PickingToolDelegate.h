#pragma once

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"

/// An object that was hit by a point of the entry.
struct Pick
{
    TGObjectSpec object;
    TGObjectSpec inner; ///< the group member that was hit; otherwise the object itself
    TGPoint at;         ///< on the object, within the tolerance of a pick

    explicit operator bool() const { return object.Valid(); }
};

/// Kinds() allows only these kinds, AllKindsBut() all others.
SelDiscrimT Kinds(const std::vector<TGObjectType>& kinds);
SelDiscrimT AllKindsBut(const std::vector<TGObjectType>& kinds);

/// The object whose scale applies to lengths: one on the current layer or, if there is none, the first.
TGObjectSpec MeasuredObject(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects);

/// The base of tools that work on objects which they pick, while nothing is selected. Before the insertion, a
/// tool must only show feedback. In the insertion, change an object in an undo copy (SetUndoOne), or replace
/// it by others (ReplaceWithPieces); specs stay valid after both. A tool without a result must call giveUp(),
/// which leaves no trace.
class PickingToolDelegate : public TGBuiltInToolDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase phase) final;
    TGObjectSpec madeOf() const final { return MeasuredObject(db(), sources()); }

protected:
    // The objects shown before the first click and after it, and those to be stored in addition to the tool's
    // own changes.
    virtual TGObjectList createObjectsForPreEdit() { return {}; }
    virtual TGObjectList createObjectsForTracking() = 0;
    virtual TGObjectList createObjectsForInsertion() = 0;

    /// The objects from which the new ones are made.
    virtual std::vector<TGObjectSpec> sources() const { return {}; }

    /// The object of these kinds at a point of the entry.
    Pick pick(size_t index, SelDiscrimT kinds) const;
    /// Highlighted copies of these objects. Invalid specs are skipped.
    TGObjectList highlighted(std::initializer_list<TGObjectSpec> objects) const;
    void showPoints(const std::vector<TGPoint>& points) const;

    /// If one of the objects or its layer is locked, asks the user and unlocks it. Undo locks objects again,
    /// but not layers.
    bool mayChange(const std::vector<TGObjectSpec>& objects) const;
    /// Cancels the entry and discards all its changes. Use it as `return giveUp();`.
    TGObjectList giveUp() const;
    TGObjectList giveUpWithBeep() const;
};
