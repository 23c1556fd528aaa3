#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <optional>
#include <span>
#include <utility>
#include <vector>

class TGObject;

/// The data shared by the handles of TGObjectList: the objects of one list and, in the same order, packed
/// columns. An iteration over a million objects thus reads a few megabytes instead of a million places in
/// memory.
///
/// The columns only save work and never decide: entries are skipped if their box or flags rule them out, and
/// all others go to the exact tests, in the same order.
class TGObjectSequence
{
public:
    /// Bounds and extents together, enlarged by the pen and rounded outward. It is Everything() while either
    /// is out of date, and for objects with a shadow.
    struct Box
    {
        float left, top, right, bottom;

        static Box Everything();
        static Box Nothing();
        static Box Around(const TGRect& rect, double margin = 0);
        bool operator==(const Box&) const = default;
        Box& operator|=(const Box& other);
        bool Touches(const Box& other) const
        {
            // A search calls this for every object. Compilers turn four comparisons into four branches, half
            // of which are predicted wrong. One comparison of vectors is five times as fast.
            using Four = float __attribute__((vector_size(16)));
            using Two = long long __attribute__((vector_size(16)));
            const Two meets =
                Two(Four{left, top, other.left, other.top} <= Four{other.right, other.bottom, right, bottom});
            return (meets[0] & meets[1]) == -1;
        }
    };

    TGObjectSequence() = default;
    ~TGObjectSequence();
    TGObjectSequence(const TGObjectSequence&) = delete;
    TGObjectSequence& operator=(const TGObjectSequence&) = delete;

    const TGUUID& ID() const { return mID; }
    TGListOwner owner;
    /// The groups whose members are open in this list, with the innermost last. New objects join the
    /// innermost.
    std::vector<TGUUID> openGroups;

    unsigned long Size() const { return mEntries.size(); }
    TGObject* const* Entries() const { return mEntries.data(); }
    TGObject* operator[](unsigned long place) const { return mEntries[place]; }
    /// Returns the sequence in which the object is stored, or null.
    static const TGObjectSequence* Holding(const TGObject& object);
    unsigned long PlaceOf(const TGObject& entry) const;

    // The columns
    const std::vector<Box>& Boxes() const { return mBoxes; }
    const std::vector<std::uint32_t>& Flags() const { return mFlags; }
    const std::vector<std::uint16_t>& Kinds() const { return mKinds; }

    /// Returns the nearest entry that counts as selected, starting at an index, forward (1) or backward (-1);
    /// -1 if there is none.
    long NextSelected(long place, int direction) const;
    /// Returns the end of the block that NextSelected searches entry by entry. It can skip whole blocks after
    /// that.
    static long BlockBorder(long place, int direction)
    {
        const long from = place - place % long(kBlock);
        return direction > 0 ? from + long(kBlock) : from - 1;
    }
    unsigned long CountSelected() const;

    // Skipping deleted entries, 64 at a time. Undo keeps a deleted copy for each change of an object, so
    // after a day's work nearly all entries can be deleted.

    /// Returns false if there is nothing to skip.
    bool HoldsDeleted() const { return !mDeleted.empty(); }
    /// Finds the nearest entries that are not deleted, starting at an index, forward (1) or backward (-1).
    /// Returns the index of the first one, and the index after those that follow it directly. If there are
    /// none, both are beyond the list.
    std::pair<long, long> NextLive(long place, int direction) const;
    class LivePlaces;

    // Undo steps. Numbers above 0 are steps. Empty entries have none.

    /// Returns the indexes of the objects created or deleted in a step, in ascending order.
    std::vector<unsigned long> TouchedIn(long step) const;
    bool TouchedAnyIn(long step) const;
    /// Returns the number of objects created in the step minus those deleted. A change creates one and
    /// deletes one.
    long AddedIn(long step) const;
    /// Returns the indexes, in ascending order, of the objects created or deleted in steps outside a range.
    /// Includes objects that were deleted before steps were counted, if that is below the range.
    std::vector<unsigned long> TouchedOutside(long lowest, long highest) const;
    /// Returns the lowest create number, and the highest number of any kind.
    std::optional<std::pair<long, long>> NumberRange() const;

    // Changing the entries. The sequence takes ownership of the objects. The caller must have set their undo
    // numbers.

    /// Reserves memory for this many more objects.
    void Reserve(unsigned long more);
    TGObject* Append(TGObject* object);
    TGObject* Insert(unsigned long place, TGObject* object);
    /// Inserts each object before the entry at its index. The indexes must be ascending and refer to the old
    /// entries.
    void Insert(const std::vector<unsigned long>& places, const std::vector<TGObject*>& objects);
    void Remove(unsigned long place);
    void RemoveFrom(unsigned long place);
    void Swap(unsigned long a, unsigned long b);
    void Compact();

    // Undo moves, for which specs and iterators are adjusted: Compact(), and copies inserted before the
    // entries that they replace.

    void NoteUndoCopies(const std::vector<unsigned long>& places) { NoteMove(places, false); }
    /// Counts the moves of all lists together, so that a count is a point in time for every list.
    static std::uint64_t MoveCount() { return sMoveCount; }
    /// Returns the new index of an entry after the moves since `seen`; -1 if it was removed.
    long Follow(long place, std::uint64_t seen) const;
    /// The same for a position between entries, given as the number of entries before it.
    long FollowBorder(long border, std::uint64_t seen) const;

    // Entries call these to report changes.

    void FlagsChanged(const TGObject& entry);
    void NumbersChanged(const TGObject& entry);
    void EntryChanged(const TGObject& entry);

private:
    /// The indexes at which entries were removed or copied.
    struct UndoMove
    {
        /// Indexes at equal distances. If every object has undo copies beside it, they are seldom adjacent.
        struct Run
        {
            unsigned long first;
            unsigned long count;
            unsigned long before; ///< number of indexes in the runs before this one
            unsigned long distance = 1;
        };
        std::uint64_t number; ///< the number of moves before it
        bool removed;
        std::vector<Run> runs;

        unsigned long CountBelow(unsigned long place) const;
        bool Holds(unsigned long place) const { return CountBelow(place + 1) > CountBelow(place); }
    };

    /// An undo number that entries have.
    struct Step
    {
        long number;
        unsigned long created; ///< number of entries with it as their create number
        unsigned long deleted; ///< number of entries with it as their delete number
        /// Slots of the entries created or deleted in it. Some may have other numbers since then.
        std::vector<std::uint32_t> touched;
    };

    static constexpr unsigned long kBlock = 1024;
    static constexpr int kWord = 64; ///< entries in a word of mDeleted

    template <typename Action>
    void ForEachColumn(Action action);
    void Link(TGObject* object, unsigned long place);
    void Unlink(TGObject* entry);
    void Renumber(unsigned long from);
    void NoteMove(const std::vector<unsigned long>& places, bool removed);
    std::span<const UndoMove> MovesSince(std::uint64_t seen) const;

    const Step* FindStep(long number) const;
    Step& StepOf(long number);
    void Use(const TGObject& entry);
    void Release(TGObjectType kind, long createNum, long deleteNum);
    bool StillHolds(const Step& step, std::uint32_t slot) const;
    template <typename Test>
    std::vector<unsigned long> Touched(Test ofStep) const;

    unsigned long SelectedInBlock(unsigned long block) const;
    void SelectedChanged(unsigned long place, int change);
    void DeletedChanged(unsigned long place);
    void FindDeleted(unsigned long from);

    static std::uint64_t sMoveCount;

    TGUUID mID;
    std::vector<TGObject*> mEntries;
    std::vector<Box> mBoxes;
    std::vector<std::uint32_t> mFlags;
    std::vector<std::uint16_t> mKinds;

    // An entry keeps its slot number for life. Moving entries changes only these two arrays.
    std::vector<std::uint32_t> mSlots;  ///< by index
    std::vector<std::uint32_t> mPlaces; ///< by slot
    std::vector<std::uint32_t> mFreeSlots;

    /// The undo numbers under which the steps know the entries, indexed by slot. No iteration reads them in
    /// order, so they need not move.
    struct Numbers
    {
        std::int32_t created, deleted;
    };
    std::vector<Numbers> mNumbers;

    std::vector<UndoMove> mMoves;
    std::vector<Step> mSteps;           ///< ascending
    std::vector<std::uint32_t> mDebris; ///< slots of entries that Compact removes; some may have been reused
    /// The number of selected entries in each block. Contains only the leading blocks; the others are counted
    /// on demand.
    mutable std::vector<std::uint16_t> mSelected;
    /// A bit for each entry, set if it is deleted. Contains only the leading words; no entry after them is
    /// deleted. Unlike mSelected, only changes of the list write it, since several threads read the lists of
    /// groups at the same time.
    std::vector<std::uint64_t> mDeleted;
};

/// The indexes of the entries that are not deleted, in ascending order, for a loop that does not change the
/// list. There are none without a list.
class TGObjectSequence::LivePlaces
{
public:
    explicit LivePlaces(const TGObjectSequence* objects)
        : LivePlaces(objects, 0, objects ? objects->Size() : 0)
    {
    }
    LivePlaces(const TGObjectSequence* objects, unsigned long from, unsigned long end)
        : mObjects(objects), mPlace(long(from)), mEnd(long(end))
    {
        FindNext();
    }

    LivePlaces begin() const { return *this; }
    std::default_sentinel_t end() const { return {}; }
    bool operator==(std::default_sentinel_t) const { return mPlace == mEnd; }
    unsigned long operator*() const { return (unsigned long)mPlace; }
    void operator++()
    {
        if (++mPlace == mBorder)
            FindNext();
    }

private:
    void FindNext()
    {
        if (mPlace == mEnd)
            return;
        const auto [place, border] = mObjects->NextLive(mPlace, 1);
        mPlace = std::min(place, mEnd);
        mBorder = std::min(border, mEnd);
    }

    const TGObjectSequence* mObjects;
    long mPlace, mEnd;
    long mBorder = 0; ///< the end of the live entries that follow directly
};

/// Returned for an invalid spec or index: a new empty object for each call.
TGObject& FreshEmptyObject();
