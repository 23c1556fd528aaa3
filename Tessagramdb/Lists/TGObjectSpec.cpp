/*
 * Finds an object again by list and index although undo steps move the entries of lists.
 * FollowUndoMoves compares the number of moves noted at the last use with the current one and, if
 * they differ, has the sequence translate the index. The accessors, the comparison and Valid() run
 * it before they read mIndex, and the conversions, operator-> and the editing methods reach it
 * through these. A new method that reads mIndex must do the same first.
 */
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/TGObject.h"

#include <utility>

TGObjectSpec::TGObjectSpec() : mList(nullptr) {}

TGObjectSpec::TGObjectSpec(unsigned long index, TGObjectList list)
    : mIndex(long(index)), mList(std::move(list)), mNotedMoves(TGObjectSequence::MoveCount())
{
}

void TGObjectSpec::Reset()
{
    *this = TGObjectSpec();
}

/// Updates the index after the undo steps since it was last used. List() counts as a use, so that a list
/// assigned by the caller is followed from then on.
void TGObjectSpec::FollowUndoMoves() const
{
    // The new count is stored even if the list has no sequence yet. `seen` keeps the old count,
    // from which Follow() has to start.
    const std::uint64_t seen = std::exchange(mNotedMoves, TGObjectSequence::MoveCount());
    if (const TGObjectSequence* sequence = mList.Sequence(); sequence && seen != mNotedMoves)
        mIndex = sequence->Follow(mIndex, seen);
}

bool TGObjectSpec::Valid() const
{
    FollowUndoMoves();
    return mIndex >= 0 && (unsigned long)mIndex < mList.size();
}

bool TGObjectSpec::operator==(const TGObjectSpec& other) const
{
    // Both sides must be at the same count of moves. Otherwise two specs of one object could
    // differ merely because one was used less recently.
    FollowUndoMoves();
    other.FollowUndoMoves();
    return mList == other.mList && mIndex == other.mIndex;
}

long& TGObjectSpec::Index()
{
    // An index assigned through the reference thus counts as valid from the current number of
    // moves on.
    FollowUndoMoves();
    return mIndex;
}

long TGObjectSpec::Index() const
{
    FollowUndoMoves();
    return mIndex;
}

TGObjectList& TGObjectSpec::List()
{
    FollowUndoMoves();
    if (!mList)
        mList = TGObjectList();
    return mList;
}

const TGObjectList& TGObjectSpec::List() const
{
    // Uses the other overload so that a null list is replaced here, too.
    return const_cast<TGObjectSpec*>(this)->List();
}

TGObject* TGObjectSpec::operator->() const
{
    if (Valid())
        return (*mList.Sequence())[(unsigned long)mIndex];
    TGLogError("Invalid TGObjectSpec");
    return &FreshEmptyObject();
}

TGObjectSpec::operator TGObject&() const
{
    return *operator->();
}

TGObjectSpec::operator TGObject*() const
{
    return Valid() ? (*mList.Sequence())[(unsigned long)mIndex] : nullptr;
}

TGObject& TGObjectSpec::operator=(const TGObject& object) const
{
    TGObject& entry = *operator->();
    TGObject content(object);
    // The entry keeps its place in the undo history: if it was created in step 3 and the new
    // content comes from an object of step 7, it still belongs to step 3.
    content.SetNumbers(entry.CreateNum(), entry.DeleteNum());
    content.SetDeleted(entry.Deleted());
    return entry = std::move(content);
}

TGObject* TGObjectSpec::InsertAtIndex(const TGObject* object) const
{
    // List() brings mIndex up to date. This works within one expression because the object of a
    // call is evaluated before its arguments.
    return TGObjectList(List()).Insert(ActiveDrawingWindow(), (unsigned long)mIndex, *object);
}

TGObject* TGObjectSpec::Append(const TGObject* object) const
{
    return TGObjectList(List()).Append(ActiveDrawingWindow(), *object);
}

void TGObjectSpec::Delete() const
{
    TGObjectList(List()).Delete((unsigned long)mIndex);
}

void TGObjectSpec::InsertAboptingAttributes(TGObject object) const
{
    object.SetAttributes((*this)->Attributes());
    InsertAtIndex(&object);
}

void TGObjectSpec::AppendAboptingAttributes(TGObject object) const
{
    object.SetAttributes((*this)->Attributes());
    // The open group is set on the stored object that Append returns, not on the local one, and is
    // skipped if Append returns null.
    if (TGObject* const stored = Append(&object))
        SetOpenGroup(*stored, OpenGroupOf(**this));
}
