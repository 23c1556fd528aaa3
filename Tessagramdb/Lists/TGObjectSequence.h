#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <cstdint>
#include <optional>
#include <span>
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
    /// Bounds and extents together, grown by the pen and rounded outwards. Everything while either is stale,
    /// and for objects with a shadow.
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
            // A search asks this of every object. Compilers turn four comparisons into four branches, which
            // are guessed wrong half of the time; as one comparison of vectors it is five times as fast.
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
    /// The groups whose members lie open in this list, the innermost last. New objects join that one.
    std::vector<TGUUID> openGroups;

    unsigned long Size() const { return mEntries.size(); }
    TGObject* const* Entries() const { return mEntries.data(); }
    TGObject* operator[](unsigned long place) const { return mEntries[place]; }
    /// The sequence in which the object is stored, or null.
    static const TGObjectSequence* Holding(const TGObject& object);
    unsigned long PlaceOf(const TGObject& entry) const;

    // The columns
    const std::vector<Box>& Boxes() const { return mBoxes; }
    const std::vector<std::uint32_t>& Flags() const { return mFlags; }
    const std::vector<std::uint16_t>& Kinds() const { return mKinds; }

    /// The nearest entry that counts as selected, from a place on, forwards (1) or backwards (-1); -1 when
    /// there is none.
    long NextSelected(long place, int direction) const;
    /// The end of what NextSelected looks through entry by entry. Beyond it there may be many in a row that
    /// it leaves out at once.
    static long BlockBorder(long place, int direction)
    {
        const long from = place - place % long(kBlock);
        return direction > 0 ? from + long(kBlock) : from - 1;
    }
    unsigned long CountSelected() const;

    // Undo steps. Numbers above 0 are steps; entries that are empty have none.

    /// Places of the objects created or deleted in a step, ascending.
    std::vector<unsigned long> TouchedIn(long step) const;
    bool TouchedAnyIn(long step) const;
    /// How many objects the step brought, less those that it took away. A change brings one and takes one.
    long AddedIn(long step) const;
    /// Places of the objects created or deleted in steps below or above a range, ascending, and of those that
    /// were deleted before the steps were counted, when they are below it.
    std::vector<unsigned long> TouchedOutside(long lowest, long highest) const;
    /// The lowest create number and the highest number of all.
    std::optional<std::pair<long, long>> NumberRange() const;

    // Changing the entries. The sequence takes the objects over; the caller has stamped them.

    /// For so many more objects that will be appended.
    void Reserve(unsigned long more);
    TGObject* Append(TGObject* object);
    TGObject* Insert(unsigned long place, TGObject* object);
    /// Puts each object before the entry at its place; the places ascend and count the old entries.
    void Insert(const std::vector<unsigned long>& places, const std::vector<TGObject*>& objects);
    void Remove(unsigned long place);
    void RemoveFrom(unsigned long place);
    void Swap(unsigned long a, unsigned long b);
    void Compact();

    // Undo moves, which specs and walks follow: Compact, and copies inserted before the entries that they
    // replace.

    void NoteUndoCopies(const std::vector<unsigned long>& places) { NoteMove(places, false); }
    /// The moves of all lists are counted together, so that a count is a moment which any list understands.
    static std::uint64_t MoveCount() { return sMoveCount; }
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
        /// Places at equal distances. Where each object has undo copies beside it, they are seldom
        /// neighbours.
        struct Run
        {
            unsigned long first;
            unsigned long count;
            unsigned long before; ///< places in the runs before this one
            unsigned long distance = 1;
        };
        std::uint64_t number; ///< the count of moves before it
        bool removed;
        std::vector<Run> runs;

        unsigned long CountBelow(unsigned long place) const;
        bool Holds(unsigned long place) const { return CountBelow(place + 1) > CountBelow(place); }
    };

    /// An undo number that entries have.
    struct Step
    {
        long number;
        unsigned long created; ///< how many entries have it as create number
        unsigned long deleted; ///< and as delete number
        /// Slots of the entries created or deleted in it. Some may have other numbers by now.
        std::vector<std::uint32_t> touched;
    };

    static constexpr unsigned long kBlock = 1024;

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

    static std::uint64_t sMoveCount;

    TGUUID mID;
    std::vector<TGObject*> mEntries;
    std::vector<Box> mBoxes;
    std::vector<std::uint32_t> mFlags;
    std::vector<std::uint16_t> mKinds;

    // An entry keeps its slot number for life; moving entries changes only these two arrays.
    std::vector<std::uint32_t> mSlots;  ///< by place
    std::vector<std::uint32_t> mPlaces; ///< by slot
    std::vector<std::uint32_t> mFreeSlots;

    /// The undo numbers that the steps know the entries by. They lie by slot: no walk reads them in order,
    /// and so they need not move.
    struct Numbers
    {
        std::int32_t created, deleted;
    };
    std::vector<Numbers> mNumbers;

    std::vector<UndoMove> mMoves;
    std::vector<Step> mSteps; ///< ascending
    std::vector<std::uint32_t>
        mDebris; ///< slots of what Compact removes; some may hold something else by now
    /// How many entries count as selected in each block of places, of the leading blocks. The others are
    /// counted when somebody asks.
    mutable std::vector<std::uint16_t> mSelected;
};

/// What an invalid spec or index reaches: a new empty object each time.
TGObject& FreshEmptyObject();
