#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

#include <cstdint>

/// Names one object by its list and its place there. It owns nothing and is copied freely.
///
/// A spec taken before an undo step names the same object after it; when the step put an undo copy in the
/// object's place, the spec names the copy, the live one. Entries that a caller inserts, deletes or swaps
/// itself are not followed: the spec keeps its index. Undo and redo end the promise: take a new spec after
/// them.
class TGObjectSpec
{
public:
    /// No object: index -1 in a new empty list.
    TGObjectSpec();
    TGObjectSpec(unsigned long index, TGObjectList list);

    void Reset();
    bool Valid() const;
    explicit operator bool() const { return Valid(); }
    bool operator==(const TGObjectSpec& other) const;

    /// Both may be assigned, in either order. The references are not to be kept across an undo step.
    long& Index();
    long Index() const;
    TGObjectList& List();
    const TGObjectList& List() const;

    /// An invalid spec logs and reaches a fresh empty object.
    TGObject* operator->() const;
    operator TGObject&() const;
    /// Null when the spec is invalid.
    operator TGObject*() const;

    /// Replaces the object's content; its place in the undo history stays its own.
    TGObject& operator=(const TGObject& object) const;
    TGObjectSpec(const TGObjectSpec&) = default;
    TGObjectSpec& operator=(const TGObjectSpec&) = default;

    // For tools: stamped with the step of the list's own drawing.
    TGObject* InsertAtIndex(const TGObject* object) const;
    TGObject* Append(const TGObject* object) const;
    /// Removes the object for good; undo does not bring it back.
    void Delete() const;
    /// The object takes the attributes of the one that the spec names.
    void InsertAboptingAttributes(TGObject object) const;
    void AppendAboptingAttributes(TGObject object) const;

private:
    void FollowUndoMoves() const;

    mutable long mIndex = -1;
    TGObjectList mList;                    ///< made when it is asked for
    mutable std::uint64_t mNotedMoves = 0; ///< the count of undo moves at which the index was right
};
