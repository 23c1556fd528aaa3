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

/// A test of one object for iterators and counts, such as &TGObject::SelectedObjectTest. Null passes every
/// object.
using TGObjectTest = bool (TGObject::*)() const;

/// The owner of a list: a drawing, or nobody.
struct TGListOwner
{
    TGPtr<TGDB> drawing;
};

/// A shared handle to a sequence that owns its objects: those of a layer, a group or a symbol, the guide
/// lines, or the temporary objects of a tool. Copies of a handle share the sequence. The last object is in
/// front.
///
/// A stored object is a copy of the caller's object, marked with the current undo step. It is neither locked
/// nor deleted, and its bounds are not calculated yet. It keeps its address until it is removed.
class TGObjectList
{
public:
    /// Creates a new, empty list.
    TGObjectList();
    /// Creates a null handle without a list.
    explicit TGObjectList(std::nullptr_t) {}
    TGObjectList(TGPtr<TGDB> db, const TGObject& object);
    TGObjectList(TGPtr<TGDB> db, const std::vector<TGObject>& objects);

    explicit operator bool() const { return mSequence != nullptr; }
    /// Whether both share one sequence.
    bool operator==(const TGObjectList&) const = default;

    TGUUID UUID() const;
    TGListOwner Owner() const;
    /// The drawing takes ownership of the list. The objects of a list without an owner start without undo
    /// history.
    void SetOwner(TGPtr<TGDB> db);

    /// The number of entries, including deleted and empty ones.
    unsigned long size() const;
    bool empty() const { return size() == 0; }
    TGObject& operator[](unsigned long index) const;

    class Iterator;
    Iterator begin() const;
    Iterator end() const;

    TGObject* Append(TGPtr<TGDB> db, const TGObject& object);
    /// For code that reads files: takes ownership of the object, and keeps its lock and its undo numbers.
    TGObject* AppendAsSaved(std::unique_ptr<TGObject> object);
    /// Appends copies of all entries of another list. Copies of deleted entries are deleted, too.
    void Append(TGPtr<TGDB> db, TGObjectList other);
    /// Later entries move up by one. An index beyond the end appends.
    TGObject* Insert(TGPtr<TGDB> db, unsigned long index, const TGObject& object);
    /// Inserts full copies of the objects, with their locks, each before the entry at its index. The indexes
    /// must be ascending and refer to the list before the call; size() is the end.
    void InsertCopies(TGPtr<TGDB> db, const std::vector<unsigned long>& indexes,
                      const std::vector<TGObject*>& objects);
    /// Marks the entry as created in the current step.
    void SetObject(TGPtr<TGDB> db, unsigned long index);
    void SetObject(TGPtr<TGDB> db, unsigned long index, const TGObject& object);

    /// Removes an entry permanently; undo does not restore it.
    void Delete(unsigned long index);
    void clear();
    /// Appends empty entries, or destroys entries at the end.
    void Resize(unsigned long size);
    void SwapPointers(unsigned long a, unsigned long b);
    /// Removes empty entries and placeholders. Specs and iterators are adjusted.
    void Compact();

    TGObjectSpec FirstObject() const;
    TGObjectSpec LastObject() const;
    unsigned long Count(TGObjectTest test) const;

    /// Returns a list of full copies without an owner. The copies have new identifiers; order, indexes and
    /// flags stay the same.
    TGObjectList Copy() const;
    void RangeCheck(unsigned long) const {}

    /// Inserts a live copy before each of the entries (ascending) and deletes the entry itself, both in the
    /// current undo step. Existing specs then refer to the copies.
    void MakeUndoCopies(TGPtr<TGDB> db, const std::vector<unsigned long>& indexes, bool keepIdentity = false);

    /// The columns, with which iterators skip objects quickly. Null for a null handle.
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
