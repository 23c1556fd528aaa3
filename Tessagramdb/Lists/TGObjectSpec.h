#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

#include <cstdint>

/// Refers to one object by its list and its index. It does not own the object, and can be copied freely.
///
/// A spec created before an undo step refers to the same object after it; if the step replaced the object by
/// an undo copy, the spec refers to that live copy. Entries that a caller inserts, deletes or swaps itself
/// are not taken into account: the spec keeps its index. After undo or redo, a spec may refer to another
/// object: create a new one.
class TGObjectSpec
{
public:
    /// Refers to no object: index -1 in a new, empty list.
    TGObjectSpec();
    TGObjectSpec(unsigned long index, TGObjectList list);

    void Reset();
    bool Valid() const;
    explicit operator bool() const { return Valid(); }
    bool operator==(const TGObjectSpec& other) const;

    /// Both can be assigned, in either order. Do not keep the references beyond the next undo step.
    long& Index();
    long Index() const;
    TGObjectList& List();
    const TGObjectList& List() const;

    /// An invalid spec logs an error and returns a new empty object.
    TGObject* operator->() const;
    operator TGObject&() const;
    /// Returns null if the spec is invalid.
    operator TGObject*() const;

    /// Replaces the content of the object. Its undo numbers do not change.
    TGObject& operator=(const TGObject& object) const;
    TGObjectSpec(const TGObjectSpec&) = default;
    TGObjectSpec& operator=(const TGObjectSpec&) = default;

    // For tools. The new object gets the current step of the drawing that owns the list.
    TGObject* InsertAtIndex(const TGObject* object) const;
    TGObject* Append(const TGObject* object) const;
    /// Removes the object permanently; undo does not restore it.
    void Delete() const;
    /// The inserted object gets the attributes of the object that the spec refers to.
    void InsertAboptingAttributes(TGObject object) const;
    void AppendAboptingAttributes(TGObject object) const;

private:
    void FollowUndoMoves() const;

    mutable long mIndex = -1;
    TGObjectList mList;                    ///< created on demand
    mutable std::uint64_t mNotedMoves = 0; ///< the number of undo moves for which the index is valid
};
