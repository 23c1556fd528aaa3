#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/DB/TGObjectList.h"
#include "Tessagramdb/DB/TGUUID.h"

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

class TGObject;

/// What the handles of TGObjectList share: the objects of one list, and beside them packed columns in list
/// order, so that a walk over a million objects reads a few megabytes instead of a million places in memory.
///
/// The columns only save work, they never decide: a walk leaves out entries whose box or flags rule them out
/// and hands all others to the exact tests, in the same order.
class TGObjectSequence
{
public:
    /// Bounds and extents together, grown by the pen and rounded outwards. Everything while either is stale.
    struct Box
    {
        float left, top, right, bottom;

        static Box Everything();
        static Box Around(const TGRect& rect, double margin = 0);
        bool Touches(const Box& other) const
        {
            return left <= other.right && other.left <= right && top <= other.bottom && other.top <= bottom;
        }
    };

    TGObjectSequence() = default;
    ~TGObjectSequence();
    TGObjectSequence(const TGObjectSequence&) = delete;
    TGObjectSequence& operator=(const TGObjectSequence&) = delete;

    const TGUUID& ID() const { return mID; }
    TGListOwner owner;

    unsigned long Size() const { return mEntries.size(); }
    TGObject* const* Entries() const { return mEntries.data(); }
    TGObject* operator[](unsigned long place) const { return mEntries[place]; }
    unsigned long PlaceOf(const TGObject& entry) const;

    // The columns
    const std::vector<Box>& Boxes() const { return mBoxes; }
    const std::vector<std::uint32_t>& Flags() const { return mFlags; }
    const std::vector<std::uint16_t>& Kinds() const { return mKinds; }
    const std::vector<long>& CreateNums() const { return mCreateNums; }
    const std::vector<long>& DeleteNums() const { return mDeleteNums; }

    /// Places of the objects that count as selected, ascending.
    const std::vector<unsigned long>& Selected() const;
    /// Places of the objects created or deleted in an undo step, ascending. Steps from 1 on are known.
    std::vector<unsigned long> TouchedIn(long step) const;
    /// The steps above a number, or below one, in which objects were created or deleted.
    std::vector<long> StepsAbove(long step) const;
    std::vector<long> StepsBelow(long step) const;
    /// The lowest and the highest undo number of the objects that are not empty.
    std::optional<std::pair<long, long>> NumberRange() const;

    // Changing the entries. The sequence takes the objects over; the caller has stamped them.
    TGObject* Append(TGObject* object);
    TGObject* Insert(unsigned long place, TGObject* object);
    void Remove(unsigned long place);
    void RemoveFrom(unsigned long place);
    void Swap(unsigned long a, unsigned long b);
    void Compact();
    /// Puts each object before the entry at its place (ascending), which the next ones then follow.
    void InsertUndoCopies(const std::vector<unsigned long>& places, const std::vector<TGObject*>& copies);

    // Undo moves, which specs and walks follow
    std::uint64_t MoveCount() const { return mMoves.size(); }
    /// Where the entry at a place went in the moves since `seen`; -1 when it was removed.
    long Follow(long place, std::uint64_t seen) const;
    /// The same for a border between entries, given by the number of entries before it.
    long FollowBorder(long border, std::uint64_t seen) const;

    // An entry reports its changes.
    void FlagsChanged(const TGObject& entry);
    void NumbersChanged(const TGObject& entry);
    void EntryChanged(const TGObject& entry);

private:
    /// Places at which entries were removed, or copied.
    struct UndoMove
    {
        struct Run
        {
            unsigned long first;
            unsigned long count;
            unsigned long before; ///< places in the runs before this one
        };
        bool removed;
        std::vector<Run> runs;

        unsigned long CountBelow(unsigned long place) const;
        bool Holds(unsigned long place) const { return CountBelow(place + 1) > CountBelow(place); }
    };

    template <typename Action>
    void ForEachColumn(Action action);
    void Link(TGObject* object, unsigned long place);
    void WriteColumns(const TGObject& entry, unsigned long place);
    void Renumber(unsigned long from, unsigned long to);
    void NoteMove(const std::vector<unsigned long>& places, bool removed);
    void NoteStep(const TGObject& entry);
    void ForgetRange(long createNum, long deleteNum);

    TGUUID mID;
    std::vector<TGObject*> mEntries;
    std::vector<Box> mBoxes;
    std::vector<std::uint32_t> mFlags;
    std::vector<std::uint16_t> mKinds;
    std::vector<long> mCreateNums;
    std::vector<long> mDeleteNums;

    // An entry keeps its slot number for life; moving entries changes only these two arrays.
    std::vector<std::uint32_t> mSlots;  ///< by place
    std::vector<std::uint32_t> mPlaces; ///< by slot
    std::vector<std::uint32_t> mFreeSlots;

    std::vector<UndoMove> mMoves;
    unsigned long mDebris = 0; ///< entries that Compact removes
    /// Slots of what was created or deleted in a step. May name entries that have changed since.
    std::vector<std::pair<long, std::vector<std::uint32_t>>> mSteps;
    mutable std::optional<std::pair<long, long>> mNumberRange;
    mutable std::optional<std::vector<unsigned long>> mSelected;
};
