#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <cstddef>
#include <iterator>
#include <memory>
#include <vector>

class TGDB;
class TGObject;
class TGObjectSequence;
class TGObjectSpec;

/// A test of one object, handed to walks and counts: &TGObject::SelectedObjectTest. Null passes every object.
using TGObjectTest = bool (TGObject::*)() const;

/// Whose list it is: a drawing, or nobody.
struct TGListOwner
{
    TGPtr<TGDB> drawing;
};

/// A shared handle on a sequence that owns its objects: those of a layer, of a group, of a symbol, the guide
/// lines, the scratch objects of a tool. Copies of a handle share the sequence. The last object lies in
/// front.
///
/// A stored object is a copy of the caller's, stamped with the present undo step: neither locked nor deleted,
/// bounds to be computed. It keeps its address until it is removed.
class TGObjectList
{
public:
    /// A new empty list.
    TGObjectList();
    /// The null handle, on no list at all.
    explicit TGObjectList(std::nullptr_t) {}
    TGObjectList(TGPtr<TGDB> db, const TGObject& object);
    TGObjectList(TGPtr<TGDB> db, const std::vector<TGObject>& objects);

    explicit operator bool() const { return mSequence != nullptr; }
    /// Whether both share one sequence.
    bool operator==(const TGObjectList&) const = default;

    TGUUID UUID() const;
    TGListOwner Owner() const;
    /// The drawing takes the list over: an unowned list's objects then begin without undo history.
    void SetOwner(TGPtr<TGDB> db);

    /// Entries, deleted and empty ones included.
    unsigned long size() const;
    bool empty() const { return size() == 0; }
    TGObject& operator[](unsigned long index) const;

    class Iterator;
    Iterator begin() const;
    Iterator end() const;

    TGObject* Append(TGPtr<TGDB> db, const TGObject& object);
    /// For readers of files: the object is taken over with its lock and its undo numbers.
    TGObject* AppendAsSaved(std::unique_ptr<TGObject> object);
    /// Copies of every entry of another list; a deleted entry gives a deleted copy.
    void Append(TGPtr<TGDB> db, TGObjectList other);
    /// Later entries move up by one; an index beyond the end appends.
    TGObject* Insert(TGPtr<TGDB> db, unsigned long index, const TGObject& object);
    /// Full copies of the objects, locks kept, each before the entry at its place. The places ascend and
    /// count the entries as they are now; size() stands for the end.
    void InsertCopies(TGPtr<TGDB> db, const std::vector<unsigned long>& indexes,
                      const std::vector<TGObject*>& objects);
    /// Stamps the entry as created in the present step.
    void SetObject(TGPtr<TGDB> db, unsigned long index);
    void SetObject(TGPtr<TGDB> db, unsigned long index, const TGObject& object);

    /// Removes an entry for good; undo does not bring it back.
    void Delete(unsigned long index);
    void clear();
    /// Adds empty places at the end, or destroys entries from the end.
    void Resize(unsigned long size);
    void SwapPointers(unsigned long a, unsigned long b);
    /// Removes empty entries and placeholders. Specs and walks follow.
    void Compact();

    TGObjectSpec FirstObject() const;
    TGObjectSpec LastObject() const;
    unsigned long Count(TGObjectTest test) const;

    /// A list of full copies, without owner: new identifiers; order, places and flags stay.
    TGObjectList Copy() const;
    void RangeCheck(unsigned long) const {}

    /// Puts before each of the entries (ascending) a live copy of it and deletes the entry itself, both in
    /// the present undo step. Specs taken before name the copies afterwards.
    void MakeUndoCopies(TGPtr<TGDB> db, const std::vector<unsigned long>& indexes, bool keepIdentity = false);

    /// The columns, for walks that leave out what cannot matter. Null for the null handle.
    TGObjectSequence* Sequence() const { return mSequence.get(); }

private:
    void InsertCopies(TGPtr<TGDB> db, const std::vector<unsigned long>& indexes,
                      const std::vector<TGObject*>& objects, bool keepIdentity);

    std::shared_ptr<TGObjectSequence> mSequence;
};

class TGObjectList::Iterator
{
public:
    using iterator_category = std::random_access_iterator_tag;
    using value_type = TGObject;
    using difference_type = std::ptrdiff_t;
    using pointer = TGObject*;
    using reference = TGObject&;

    Iterator() = default;
    explicit Iterator(TGObject* const* entry) : mEntry(entry) {}

    TGObject& operator*() const { return **mEntry; }
    TGObject* operator->() const { return *mEntry; }
    TGObject& operator[](std::ptrdiff_t offset) const { return *mEntry[offset]; }
    Iterator& operator++() { return ++mEntry, *this; }
    Iterator operator++(int) { return Iterator(mEntry++); }
    Iterator& operator--() { return --mEntry, *this; }
    Iterator operator--(int) { return Iterator(mEntry--); }
    Iterator& operator+=(std::ptrdiff_t offset) { return mEntry += offset, *this; }
    Iterator& operator-=(std::ptrdiff_t offset) { return mEntry -= offset, *this; }
    friend Iterator operator+(Iterator a, std::ptrdiff_t offset) { return a += offset; }
    friend Iterator operator+(std::ptrdiff_t offset, Iterator a) { return a += offset; }
    friend Iterator operator-(Iterator a, std::ptrdiff_t offset) { return a -= offset; }
    friend std::ptrdiff_t operator-(Iterator a, Iterator b) { return a.mEntry - b.mEntry; }
    auto operator<=>(const Iterator&) const = default;

private:
    TGObject* const* mEntry = nullptr;
};
