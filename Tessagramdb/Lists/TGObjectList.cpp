/*
 * Stores copies of objects in a shared sequence and gives them the undo numbers and the open group
 * that fit their new place. Insertions work out the step, stamp the copy and choose its group
 * before the sequence takes ownership; reading from files, resizing and copying a whole list
 * bypass this. MakeUndoCopies builds on the same path to replace objects within one undo step.
 * Calls with an index outside the list are mostly logged and change nothing.
 */
#include "Tessagramdb/Lists/TGObjectList.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <array>
#include <optional>

TGObject& FreshEmptyObject()
{
    // Callers can hold several of them at once, so each call returns a different one.
    static std::array<TGObject, 64> sObjects;
    static unsigned sNext = 0;
    // The objects are reused in turn: call 65 computes 64 % 64 = 0 and resets the first one, so a
    // reference is good for the next 63 calls only.
    return sObjects[sNext++ % sObjects.size()] = TGObject();
}

namespace {

/// Returns the undo step for objects stored in the list. It is the step of the drawing that owns the list:
/// with a higher number, the owner's next commit would remove the object.
long PresentStep(const TGObjectSequence& sequence, const TGPtr<TGDB>& db)
{
    if (sequence.owner.drawing)
        return sequence.owner.drawing->UndoRec().current;
    if (db)
        return db->UndoRec().current;
    const TGPtr<TGDB> active = ActiveDrawingWindow();
    return active ? active->UndoRec().current : 0;
}

void Stamp(TGObject& object, long step)
{
    object.SetFlags(object.Flags() & ~(TGObject::kLocked | TGObject::kDeleted | TGObject::kBoundsValid |
                                       TGObject::kExtentsValid));
    // In step 7 the object gets the numbers 7 and 6. The selection and hidden flags are not
    // touched here, so a copy keeps them.
    object.SetNumbers(step, step - 1);
    object.SetOnlyCopied(false);
}

/// While a group is open, objects added to its layer join it: always at the end of the list, elsewhere if the
/// next entry is a member. Copies from a group that was open do not belong to any group.
void JoinOpenGroup(const TGObjectSequence& sequence, unsigned long index, TGObject& object)
{
    const std::vector<TGUUID>& open = sequence.openGroups;
    const auto isOpen = [&open](const std::optional<TGUUID>& group) {
        return group && std::find(open.begin(), open.end(), *group) != open.end();
    };
    if (!sequence.owner.drawing || isOpen(OpenGroupOf(object)))
        return;
    std::optional<TGUUID> group;
    // With A and B open in this order, an object appended at the end joins B, one inserted before
    // a member of A joins A, and one before an entry outside both joins none. An object from a
    // group that is no longer open loses that group below.
    if (!open.empty())
        group = index < sequence.Size() ? OpenGroupOf(*sequence[index]) : open.back();
    SetOpenGroup(object, isOpen(group) ? group : std::nullopt);
}

} // namespace

TGObjectList::TGObjectList() : mSequence(std::make_shared<TGObjectSequence>()) {}

TGObjectList::TGObjectList(TGPtr<TGDB> db, const TGObject& object) : TGObjectList()
{
    Append(db, object);
}

TGObjectList::TGObjectList(TGPtr<TGDB> db, const std::vector<TGObject>& objects) : TGObjectList()
{
    for (const TGObject& object : objects)
        Append(db, object);
}

TGUUID TGObjectList::UUID() const
{
    return mSequence ? mSequence->ID() : TGUUID::Zero();
}

TGListOwner TGObjectList::Owner() const
{
    return mSequence ? mSequence->owner : TGListOwner();
}

void TGObjectList::SetOwner(TGPtr<TGDB> db)
{
    // Setting the same owner again must not reach the loop, which would discard the undo history.
    // For a new owner the old numbers mean nothing, since they count the steps of another drawing.
    if (!mSequence || mSequence->owner.drawing == db)
        return;
    mSequence->owner.drawing = db;
    for (unsigned long index = 0; index < size(); ++index)
        ResetUndos(TGObjectSpec(index, *this));
}

unsigned long TGObjectList::size() const
{
    return mSequence ? mSequence->Size() : 0;
}

TGObject& TGObjectList::operator[](unsigned long index) const
{
    if (index < size())
        return *(*mSequence)[index];
    TGLogError("No object %lu in a list of %lu", index, size());
    // The caller gets a spare object instead of a crash, but whatever it writes there does not
    // reach the list. A null handle has size 0 and always ends up here.
    return FreshEmptyObject();
}

TGObjectList::Iterator TGObjectList::begin() const
{
    return mSequence ? Iterator(mSequence->Entries()) : Iterator();
}

TGObjectList::Iterator TGObjectList::end() const
{
    return begin() + std::ptrdiff_t(size());
}

TGObject* TGObjectList::Append(TGPtr<TGDB> db, const TGObject& object)
{
    return Insert(db, size(), object);
}

TGObject* TGObjectList::AppendAsSaved(std::unique_ptr<TGObject> object)
{
    if (!mSequence) {
        TGLogError("An object for a list that does not exist");
        return nullptr;
    }
    object->SetFlags(object->Flags() &
                     ~(TGObject::kDeleted | TGObject::kBoundsValid | TGObject::kExtentsValid));
    return mSequence->Append(object.release());
}

void TGObjectList::Append(TGPtr<TGDB> db, TGObjectList other)
{
    const unsigned long count = other.size(); // `other` may be this list
    for (unsigned long index = 0; index < count; ++index) {
        const bool deleted = other[index].Deleted();
        // Insert clears the deleted flag of the copy, so it has to be deleted again afterwards.
        // The result is null if this handle has no list.
        TGObject* copy = Append(db, other[index]);
        if (copy && deleted)
            copy->VirtualDelete(copy->CreateNum()); // in the same step, so that redo leaves it deleted
    }
}

TGObject* TGObjectList::Insert(TGPtr<TGDB> db, unsigned long index, const TGObject& object)
{
    if (!mSequence) {
        TGLogError("An object for a list that does not exist");
        return nullptr;
    }
    auto stored = std::make_unique<TGObject>(object);
    Stamp(*stored, PresentStep(*mSequence, db));
    // This must precede the insertion: the entry at the index is still the one that will follow
    // the object, and afterwards it would be the object itself.
    JoinOpenGroup(*mSequence, index, *stored);
    return mSequence->Insert(index, stored.release());
}

void TGObjectList::SetObject(TGPtr<TGDB> db, unsigned long index)
{
    if (index < size())
        Stamp(*(*mSequence)[index], PresentStep(*mSequence, db));
    else
        TGLogError("No object %lu in a list of %lu", index, size());
}

void TGObjectList::SetObject(TGPtr<TGDB> db, unsigned long index, const TGObject& object)
{
    if (index < size())
        *(*mSequence)[index] = object;
    SetObject(db, index);
}

void TGObjectList::Delete(unsigned long index)
{
    if (index < size())
        mSequence->Remove(index);
    else
        TGLogError("No object %lu in a list of %lu", index, size());
}

void TGObjectList::clear()
{
    if (mSequence)
        mSequence->RemoveFrom(0);
}

void TGObjectList::Resize(unsigned long newSize)
{
    if (!mSequence) {
        TGLogError("Places for a list that does not exist");
        return;
    }
    if (newSize < size())
        mSequence->RemoveFrom(newSize);
    while (size() < newSize)
        mSequence->Append(new TGObject);
}

void TGObjectList::SwapPointers(unsigned long a, unsigned long b)
{
    if (a < size() && b < size())
        mSequence->Swap(a, b);
    else
        TGLogError("No objects %lu and %lu in a list of %lu", a, b, size());
}

void TGObjectList::Compact()
{
    if (mSequence)
        mSequence->Compact();
}

TGObjectSpec TGObjectList::FirstObject() const
{
    return empty() ? TGObjectSpec() : TGObjectSpec(0, *this);
}

TGObjectSpec TGObjectList::LastObject() const
{
    return empty() ? TGObjectSpec() : TGObjectSpec(size() - 1, *this);
}

unsigned long TGObjectList::Count(TGObjectTest test) const
{
    unsigned long count = 0;
    // Polling is off, because a cancelled iteration would return a number that is too small.
    for (TGListIterator objects(*this, false, test); objects.Next();)
        ++count;
    return count;
}

TGObjectList TGObjectList::Copy() const
{
    TGObjectList copy;
    for (const TGObject& object : *this)
        copy.mSequence->Append(new TGObject(object.Copy()));
    return copy;
}

void TGObjectList::InsertCopies(TGPtr<TGDB> db, const std::vector<unsigned long>& indexes,
                                const std::vector<TGObject*>& objects, bool keepIdentity)
{
    const long step = PresentStep(*mSequence, db);
    std::vector<TGObject*> copies;
    copies.reserve(objects.size());
    for (std::size_t k = 0; k < objects.size(); ++k) {
        const TGObject& original = *objects[k];
        auto copy =
            std::make_unique<TGObject>(keepIdentity ? original.CopyPreservingIdentity() : original.Copy());
        Stamp(*copy, step);
        // Stamp has just cleared the lock, so it is taken from the original again.
        copy->SetLocked(original.Locked());
        if (TGObjectSequence::Holding(original) != mSequence.get()) // else its group is the original's
            JoinOpenGroup(*mSequence, indexes[k], *copy);
        copies.push_back(copy.release());
    }
    // The copies go in with one call because the indexes refer to the list before it. For A B C D
    // and the indexes 1 and 3, they land before B and D; inserted one by one, the second would
    // land before C.
    mSequence->Insert(indexes, copies);
}

void TGObjectList::InsertCopies(TGPtr<TGDB> db, const std::vector<unsigned long>& indexes,
                                const std::vector<TGObject*>& objects)
{
    // Since the indexes ascend, checking the last one is enough. It may equal the size, which
    // means the end.
    if (mSequence && indexes.size() == objects.size() && (indexes.empty() || indexes.back() <= size()))
        InsertCopies(db, indexes, objects, false);
    else
        TGLogError("Copies for places that a list of %lu does not have", size());
}

void TGObjectList::MakeUndoCopies(TGPtr<TGDB> db, const std::vector<unsigned long>& indexes,
                                  bool keepIdentity)
{
    if (indexes.empty())
        return;
    if (indexes.back() >= size()) {
        TGLogError("No object %lu in a list of %lu", indexes.back(), size());
        return;
    }
    std::vector<TGObject*> originals;
    originals.reserve(indexes.size());
    // The pointers are collected first, because the insertion moves the originals: those at 1 and
    // 3 are then at 2 and 5. Their addresses stay the same.
    for (const unsigned long index : indexes)
        originals.push_back((*mSequence)[index]);
    InsertCopies(db, indexes, originals, keepIdentity);
    mSequence->NoteUndoCopies(indexes);

    const long step = PresentStep(*mSequence, db);
    // The originals are deleted in the step in which their copies were created, so undoing that
    // step swaps both at once. This comes last, after the copies have been made from live objects.
    for (TGObject* const original : originals)
        original->VirtualDelete(step);
}
