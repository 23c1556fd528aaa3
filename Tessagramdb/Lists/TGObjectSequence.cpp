/*
 * Stores the objects of one list in parallel columns and keeps derived data beside them: selection
 * counts per block, a bit set of deleted entries, the undo steps and a log of moves. Link and
 * Unlink attach or destroy one object; their callers make or close the gaps in the columns and,
 * where entries moved, call Renumber to repair what depends on the index. Entries report later
 * changes, which are compared with the stored copies so that the derived data is adjusted by the
 * difference. Steps and debris refer to entries by slot and may be outdated, so they are checked
 * when read.
 */
#include "Tessagramdb/Lists/TGObjectSequence.h"

#include "Platform/Memory.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Object/ObjectVisibility.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <functional>
#include <limits>
#include <utility>

namespace {

constexpr float kInfinity = std::numeric_limits<float>::infinity();

// The conversion to float rounds to the nearest value, which can lie above the argument; then the
// next float below is taken. For example, 0.1 becomes 0.100000001 as a float and is stepped down
// to 0.099999994.
float RoundedDown(double value)
{
    const float rounded = float(value);
    return rounded > value ? std::nextafter(rounded, -kInfinity) : rounded;
}

// The counterpart for the far edges: 16777217 has no float of its own and becomes 16777216, so the
// result is 16777218. Without the step, a box could end short of its object and a search would
// skip it.
float RoundedUp(double value)
{
    const float rounded = float(value);
    return rounded < value ? std::nextafter(rounded, kInfinity) : rounded;
}

// Compares all bits of the mask, so an entry with kSelected and a further bit of the mask does not
// count.
bool CountsAsSelected(std::uint32_t flags)
{
    return (flags & TGObject::kSelectionMask) == TGObject::kSelected;
}

bool IsDebris(TGObjectType type)
{
    return type == TGObjectType::empty || type == TGObjectType::placeholder;
}

void SortUnique(std::vector<unsigned long>& places)
{
    // Looks for a neighbour that is not greater than the one before it. If there is none, the list
    // is already strictly ascending. An empty list also returns here, which the search for the
    // maximum below needs.
    if (std::adjacent_find(places.begin(), places.end(), std::greater_equal()) == places.end())
        return;
    constexpr unsigned long kMany = 16; // at least one index in so many is included
    // With a highest index of 1600, 101 places take the map and 100 are sorted, since 1600 / 16 is
    // 100.
    if (const unsigned long last = std::ranges::max(places); last / kMany < places.size()) {
        // Marking them in a map of the list gives them in order, without sorting a million.
        std::vector<char> isMeant(last + 1);
        for (const unsigned long place : places)
            isMeant[place] = true;
        places.clear();
        for (unsigned long place = 0; place <= last; ++place)
            if (isMeant[place])
                places.push_back(place);
        return;
    }
    std::sort(places.begin(), places.end());
    places.erase(std::unique(places.begin(), places.end()), places.end());
}

// Everything() is the answer whenever the stored rectangles cannot be relied on, because an entry
// with that box is never ruled out by it and still gets the exact tests.
TGObjectSequence::Box BoxOf(const TGObject& entry)
{
    constexpr std::uint32_t valid = TGObject::kBoundsValid | TGObject::kExtentsValid;
    // The bounds of a shadow depend on the zoom, so it has none in the drawing.
    if ((entry.Flags() & valid) != valid || CastsShadow(entry))
        return TGObjectSequence::Box::Everything();
    const TGRect bounds = entry.DataRect();
    const TGRect extents = entry.Extents() | FrameBeyondBounds(entry);
    if (bounds.Null() || extents.Null())
        return TGObjectSequence::Box::Everything();
    // The pen can reach beyond either rectangle, so both are enlarged by it. The second box is
    // needed only if the bounds stick out of the extents.
    auto a = TGObjectSequence::Box::Around(extents, entry.PenSize());
    if (extents.Contains(bounds))
        return a;
    return a |= TGObjectSequence::Box::Around(bounds, entry.PenSize());
}

} // namespace

TGObjectSequence::Box TGObjectSequence::Box::Everything()
{
    return {-kInfinity, -kInfinity, kInfinity, kInfinity};
}

// The inverted infinities make this the neutral start for |=: the first box that is joined
// replaces all four edges.
TGObjectSequence::Box TGObjectSequence::Box::Nothing()
{
    return {kInfinity, kInfinity, -kInfinity, -kInfinity};
}

/// The smallest box around both.
TGObjectSequence::Box& TGObjectSequence::Box::operator|=(const Box& other)
{
    left = std::min(left, other.left);
    top = std::min(top, other.top);
    right = std::max(right, other.right);
    bottom = std::max(bottom, other.bottom);
    return *this;
}

TGObjectSequence::Box TGObjectSequence::Box::Around(const TGRect& rect, double margin)
{
    // The sum is NaN if any term is, and also if infinities of opposite sign meet. Comparisons
    // with NaN are false, so such a box would be skipped by every search; Everything() keeps the
    // entry in play.
    if (std::isnan(rect.left + rect.top + rect.right + rect.bottom + margin))
        return Everything();
    // Min and max put the edges in order, so a rectangle with swapped sides still gives a proper
    // box.
    return {RoundedDown(std::min(rect.left, rect.right) - margin),
            RoundedDown(std::min(rect.top, rect.bottom) - margin),
            RoundedUp(std::max(rect.left, rect.right) + margin),
            RoundedUp(std::max(rect.top, rect.bottom) + margin)};
}

// The sequence owns its objects. Each back pointer is cleared first, so that no object refers to
// the sequence while it is being destroyed.
TGObjectSequence::~TGObjectSequence()
{
    for (TGObject* entry : mEntries) {
        entry->mSequence = nullptr;
        delete entry;
    }
}

const TGObjectSequence* TGObjectSequence::Holding(const TGObject& object)
{
    return object.mSequence;
}

// The entry must be in this sequence: its slot is used as an index without a check.
unsigned long TGObjectSequence::PlaceOf(const TGObject& entry) const
{
    return mPlaces[entry.mSlot];
}

// The selected entries

unsigned long TGObjectSequence::SelectedInBlock(unsigned long block) const
{
    // Counts all blocks up to the wanted one, since mSelected has no gaps. The block must start
    // within the list, or the subtraction for the remaining entries would wrap around. With 2500
    // entries, block 2 has 452 left and takes the slower branch.
    while (mSelected.size() <= block) {
        const std::uint32_t* flags = mFlags.data() + mSelected.size() * kBlock;
        const unsigned long left = Size() - mSelected.size() * kBlock;
        std::uint32_t count = 0;
        if (left >= kBlock) // with a fixed length, the compiler counts several at a time
            for (unsigned long k = 0; k < kBlock; ++k)
                count += CountsAsSelected(flags[k]);
        else
            count = std::uint32_t(std::count_if(flags, flags + left, CountsAsSelected));
        mSelected.push_back(std::uint16_t(count));
    }
    return mSelected[block];
}

// Blocks that are not counted yet are left alone, because their count will be taken from mFlags
// later. Adding to them here would count the change twice.
void TGObjectSequence::SelectedChanged(unsigned long place, int change)
{
    if (const unsigned long block = place / kBlock; block < mSelected.size())
        mSelected[block] = std::uint16_t(mSelected[block] + change);
}

long TGObjectSequence::NextSelected(long place, int direction) const
{
    const auto size = long(Size());
    while (place >= 0 && place < size) {
        // The border is exclusive in both directions. From index 2100 it is 3072 going forward and
        // 2047 going backward, which is also where the search continues in the next block.
        const long border = BlockBorder(place, direction);
        if (SelectedInBlock((unsigned long)place / kBlock) == 0)
            place = border;
        for (; place != border && place < size; place += direction)
            if (CountsAsSelected(mFlags[(unsigned long)place]))
                return place;
    }
    return -1;
}

unsigned long TGObjectSequence::CountSelected() const
{
    unsigned long count = 0;
    for (unsigned long block = 0; block * kBlock < Size(); ++block)
        count += SelectedInBlock(block);
    return count;
}

// The deleted entries

void TGObjectSequence::DeletedChanged(unsigned long place)
{
    const unsigned long word = place / kWord;
    if (word >= mDeleted.size())
        mDeleted.resize(word + 1);
    const std::uint64_t bit = std::uint64_t(1) << place % kWord;
    mDeleted[word] = mFlags[place] & TGObject::kDeleted ? mDeleted[word] | bit : mDeleted[word] & ~bit;
}

// Rebuilds whole words, starting with the one that contains the index. Bits after the last entry
// become 0, so an entry appended later counts as live until it is marked.
void TGObjectSequence::FindDeleted(unsigned long from)
{
    mDeleted.resize((Size() + kWord - 1) / kWord);
    for (unsigned long word = from / kWord; word < mDeleted.size(); ++word) {
        const std::uint32_t* const flags = mFlags.data() + word * kWord;
        const unsigned long count = std::min(Size() - word * kWord, (unsigned long)kWord);
        std::uint64_t deleted = 0;
        for (unsigned long bit = 0; bit < count; ++bit)
            deleted |= std::uint64_t((flags[bit] & TGObject::kDeleted) != 0) << bit;
        mDeleted[word] = deleted;
    }
}

std::pair<long, long> TGObjectSequence::NextLive(long place, int direction) const
{
    const auto size = long(Size()), known = long(mDeleted.size() * kWord);
    while (place >= 0 && place < size) {
        // No entry from here on is deleted. Going forward, the run reaches the end of the list;
        // going backward, it stops at the last entry that has a bit.
        if (place >= known)
            return {place, direction > 0 ? size : known - 1};
        const std::uint64_t live = ~mDeleted[(unsigned long)place / kWord];
        const int bit = int(place % long(kWord));
        // The shift moves the bit of this place to the bottom, so the trailing zeros are the
        // deleted entries to skip and the ones after them are the live run. With entries 0 to 2
        // deleted and 3 to 9 live in a list of 10, starting at 0 gives {3, 10}. The limit to the
        // size is needed because unused bits look live.
        if (const std::uint64_t ahead = live >> bit; direction > 0 && ahead) {
            place += std::countr_zero(ahead);
            return {place, std::min(place + std::countr_one(ahead >> std::countr_zero(ahead)), size)};
        }
        // The mirror image: the bit of this place moves to the top and the leading bits are
        // counted. The second index is the one before the run, so it can be -1.
        if (const std::uint64_t ahead = live << (kWord - 1 - bit); direction < 0 && ahead) {
            place -= std::countl_zero(ahead);
            return {place, place - std::countl_one(ahead << std::countl_zero(ahead))};
        }
        place += direction > 0 ? kWord - bit : -1 - bit; // the next word
    }
    return {place, place};
}

// Steps

TGObjectSequence::Step& TGObjectSequence::StepOf(long number)
{
    // It is nearly always one of the last.
    auto at = mSteps.end();
    for (int looked = 0; looked < 2 && at != mSteps.begin() && std::prev(at)->number >= number; ++looked)
        --at;
    if (at != mSteps.begin() && std::prev(at)->number >= number)
        at = std::lower_bound(mSteps.begin(), at, number,
                              [](const Step& step, long wanted) { return step.number < wanted; });
    if (at == mSteps.end() || at->number != number)
        at = mSteps.insert(at, {number, 0, 0, {}});
    return *at;
}

// Counts the entry under both of its numbers and notes its slot in the steps that touched it.
// NumbersChanged and Link call this after the slot is assigned.
void TGObjectSequence::Use(const TGObject& entry)
{
    if (entry.mType == TGObjectType::empty)
        return;
    const auto touch = [&entry](Step& step) {
        // An entry created and deleted in the same step would otherwise be noted twice in a row.
        // Other repetitions are removed by SortUnique.
        if (step.touched.empty() || step.touched.back() != entry.mSlot)
            step.touched.push_back(entry.mSlot);
    };
    const long created = entry.mCreateNum;
    const long deleted = entry.mDeleteNum;
    // This step must be finished before StepOf is called for the other number, which may insert
    // and so move the steps in memory.
    Step& creation = StepOf(created);
    ++creation.created;
    if (created > 0)
        touch(creation);
    Step& deletion = StepOf(deleted);
    ++deletion.deleted;
    if (entry.Deleted() || (deleted > 0 && deleted >= created))
        touch(deletion);
}

// Undoes the counting of Use and erases steps that no entry uses any longer. The slots in the
// remaining steps are not searched for and removed; StillHolds filters them out.
void TGObjectSequence::Release(TGObjectType kind, long createNum, long deleteNum)
{
    if (kind == TGObjectType::empty)
        return;
    --StepOf(createNum).created;
    --StepOf(deleteNum).deleted;
    for (const long number : {createNum, deleteNum}) {
        // If both numbers are equal, the first pass may erase the step. The second pass then
        // inserts an empty one and erases it again.
        const Step& step = StepOf(number);
        if (step.created == 0 && step.deleted == 0)
            mSteps.erase(mSteps.begin() + (&step - mSteps.data()));
    }
}

/// Whether the slot has an entry that was created or deleted in this step.
bool TGObjectSequence::StillHolds(const Step& step, std::uint32_t slot) const
{
    // A freed slot keeps its last index, which may now be beyond the end or belong to another
    // entry, hence the check in both directions. The numbers are compared too, since the slot may
    // have been reused or the entry renumbered.
    const unsigned long place = mPlaces[slot];
    return place < Size() && mSlots[place] == slot &&
           (mNumbers[slot].created == step.number || mNumbers[slot].deleted == step.number);
}

template <typename Test>
std::vector<unsigned long> TGObjectSequence::Touched(Test ofStep) const
{
    std::vector<unsigned long> places;
    for (const Step& step : mSteps) {
        if (!ofStep(step.number))
            continue;
        places.reserve(places.size() + step.touched.size());
        for (const std::uint32_t slot : step.touched)
            if (StillHolds(step, slot))
                places.push_back(mPlaces[slot]);
    }
    // The slots are in order of the changes, not of the list, and an entry can be noted in several
    // steps or repeatedly in one.
    SortUnique(places);
    return places;
}

// Unlike StepOf, this does not insert a missing step, so const methods can use it.
const TGObjectSequence::Step* TGObjectSequence::FindStep(long number) const
{
    const auto step = std::ranges::lower_bound(mSteps, number, {}, &Step::number);
    return step != mSteps.end() && step->number == number ? &*step : nullptr;
}

bool TGObjectSequence::TouchedAnyIn(long number) const
{
    const Step* const step = FindStep(number);
    return step &&
           std::ranges::any_of(step->touched, [&](std::uint32_t slot) { return StillHolds(*step, slot); });
}

long TGObjectSequence::AddedIn(long number) const
{
    const Step* const step = FindStep(number);
    return step ? long(step->created) - long(step->deleted) : 0;
}

std::vector<unsigned long> TGObjectSequence::TouchedIn(long number) const
{
    return Touched([number](long step) { return step == number; });
}

std::vector<unsigned long> TGObjectSequence::TouchedOutside(long lowest, long highest) const
{
    return Touched([lowest, highest](long step) { return step < lowest || step > highest; });
}

std::optional<std::pair<long, long>> TGObjectSequence::NumberRange() const
{
    // Numbers that occur only as delete numbers are passed over at the start, but the last step
    // counts whatever its use.
    const auto first =
        std::find_if(mSteps.begin(), mSteps.end(), [](const Step& step) { return step.created > 0; });
    if (first == mSteps.end())
        return std::nullopt;
    return std::pair(first->number, mSteps.back().number);
}

// Entries

template <typename Action>
void TGObjectSequence::ForEachColumn(Action action)
{
    action(mEntries);
    action(mBoxes);
    action(mFlags);
    action(mKinds);
    action(mSlots);
}

/// Assigns a slot to the object and fills the columns at its index, which must exist.
void TGObjectSequence::Link(TGObject* object, unsigned long place)
{
    // A new slot extends both arrays that are indexed by slot, so that they keep the same length.
    if (mFreeSlots.empty()) {
        object->mSlot = std::uint32_t(mPlaces.size());
        mPlaces.push_back(0);
        mNumbers.push_back({});
    } else {
        object->mSlot = mFreeSlots.back();
        mFreeSlots.pop_back();
    }
    object->mSequence = this;
    mEntries[place] = object;
    mSlots[place] = object->mSlot;
    mPlaces[object->mSlot] = std::uint32_t(place);
    mBoxes[place] = BoxOf(*object);
    mFlags[place] = object->mFlags;
    mKinds[place] = std::uint16_t(object->mType);
    mNumbers[object->mSlot] = {object->mCreateNum, object->mDeleteNum};
    if (IsDebris(object->mType))
        mDebris.push_back(object->mSlot);
    // From here on the derived data is updated. It relies on the slot assigned above, and
    // DeletedChanged reads the flags column.
    Use(*object);
    if (object->Selected())
        SelectedChanged(place, 1);
    if (object->Deleted())
        DeletedChanged(place);
}

/// Destroys the object of an entry that is about to be removed.
void TGObjectSequence::Unlink(TGObject* entry)
{
    mFreeSlots.push_back(entry->mSlot);
    Release(entry->mType, entry->mCreateNum, entry->mDeleteNum);
    entry->mSequence = nullptr;
    delete entry;
}

/// Call this after entries from this index on have moved.
void TGObjectSequence::Renumber(unsigned long from)
{
    for (unsigned long place = from; place < Size(); ++place)
        mPlaces[mSlots[place]] = std::uint32_t(place);
    // Keeps only blocks that lie completely before the index. From 2500 on, blocks 0 and 1 stay
    // and the others are counted again on demand.
    mSelected.resize(std::min(mSelected.size(), from / kBlock));
    if (HoldsDeleted())
        FindDeleted(from);
}

void TGObjectSequence::Reserve(unsigned long more)
{
    const auto reserve = [size = Size() + more](auto& column) {
        if (size <= column.capacity())
            return;
        // A new vector is built instead of calling reserve on the old one, because that would copy
        // the entries before large pages could be requested.
        std::remove_reference_t<decltype(column)> larger;
        larger.reserve(size);
        Platform::UseLargePages(larger.data(), size * sizeof column[0]); // before anything is written
        larger.assign(column.begin(), column.end());
        column.swap(larger);
    };
    ForEachColumn(reserve);
    reserve(mPlaces);
    reserve(mNumbers);
}

TGObject* TGObjectSequence::Append(TGObject* object)
{
    // Makes an empty element in each column, which Link then fills. No other entry moves, so there
    // is nothing to renumber.
    ForEachColumn([](auto& column) { column.emplace_back(); });
    Link(object, Size() - 1);
    return object;
}

TGObject* TGObjectSequence::Insert(unsigned long place, TGObject* object)
{
    if (place >= Size())
        return Append(object);
    ForEachColumn([place](auto& column) { column.emplace(column.begin() + long(place)); });
    // Link must come before Renumber, which reads the slot at this index. Any count that Link adds
    // to a block from here on is discarded and taken anew.
    Link(object, place);
    Renumber(place);
    return object;
}

void TGObjectSequence::Insert(const std::vector<unsigned long>& places, const std::vector<TGObject*>& objects)
{
    if (places.empty())
        return;
    if (places.size() > kBlock && Size() + places.size() > mEntries.capacity())
        Reserve(places.size() + Size() / 8); // the next steps will have room
    const auto oldSize = long(Size());
    ForEachColumn([&](auto& column) {
        column.resize(column.size() + places.size());
        // Starts at the end: the entries behind an index move up as a block and leave room for the new entry.
        auto from = column.begin() + oldSize;
        auto to = column.end();
        // For example, indexes {1, 3} in A B C D: D moves to 5 and leaves a gap at 4, then B and C
        // move to 2 and 3 and leave a gap at 1. Equal indexes give adjacent gaps, in the order of
        // the objects.
        for (std::size_t k = places.size(); k-- > 0;) {
            const auto block = column.begin() + long(places[k]);
            to = std::move_backward(block, from, to) - 1;
            from = block;
        }
    });
    // Each earlier object has shifted the gap by one, hence the k: the gaps in the example are 1 +
    // 0 and 3 + 1.
    for (std::size_t k = 0; k < places.size(); ++k)
        Link(objects[k], places[k] + k);
    Renumber(places.front());
}

void TGObjectSequence::Remove(unsigned long place)
{
    Unlink(mEntries[place]);
    ForEachColumn([place](auto& column) { column.erase(column.begin() + long(place)); });
    Renumber(place);
}

// The index must not exceed the size, since the resize would then add null entries instead of
// removing any.
void TGObjectSequence::RemoveFrom(unsigned long place)
{
    for (unsigned long at = Size(); at > place; --at)
        Unlink(mEntries[at - 1]);
    ForEachColumn([place](auto& column) { column.resize(place); });
    Renumber(place);
}

void TGObjectSequence::Swap(unsigned long a, unsigned long b)
{
    // Both differences are taken before the columns are swapped, while the flags are still at
    // their old indexes. Within one block they cancel out.
    SelectedChanged(a, CountsAsSelected(mFlags[b]) - CountsAsSelected(mFlags[a]));
    SelectedChanged(b, CountsAsSelected(mFlags[a]) - CountsAsSelected(mFlags[b]));
    ForEachColumn([a, b](auto& column) { std::swap(column[a], column[b]); });
    mPlaces[mSlots[a]] = std::uint32_t(a);
    mPlaces[mSlots[b]] = std::uint32_t(b);
    // The bits are read from the swapped flags, so this has to follow the swap. If both entries
    // are deleted or both are live, the bits are already right.
    if ((mFlags[a] ^ mFlags[b]) & TGObject::kDeleted) {
        DeletedChanged(a);
        DeletedChanged(b);
    }
}

void TGObjectSequence::Compact()
{
    std::vector<unsigned long> removed;
    // Takes the whole list of candidates and leaves it empty. A candidate is dropped if its slot
    // is free or its entry is no longer debris; an entry that becomes debris again is noted anew
    // by EntryChanged.
    for (const std::uint32_t slot : std::exchange(mDebris, {})) {
        const unsigned long place = mPlaces[slot];
        if (place < Size() && mSlots[place] == slot && IsDebris(TGObjectType(mKinds[place])))
            removed.push_back(place);
    }
    if (removed.empty())
        return;
    SortUnique(removed);
    for (const unsigned long place : removed)
        Unlink(mEntries[place]);
    // The entries between two removed ones move down as a block.
    ForEachColumn([&removed](auto& column) {
        // For example, removing 2 and 5 from 8 entries moves 3 and 4 to 2, then 6 and 7 to 4, and
        // erases from 6 on.
        auto to = column.begin() + long(removed.front());
        for (std::size_t k = 0; k < removed.size(); ++k) {
            const auto from = column.begin() + long(removed[k]) + 1;
            const auto end = k + 1 < removed.size() ? column.begin() + long(removed[k + 1]) : column.end();
            to = std::move(from, end, to);
        }
        column.erase(to, column.end());
    });
    Renumber(removed.front());
    NoteMove(removed, true);
}

// Undo moves

std::uint64_t TGObjectSequence::sMoveCount = 0;

// Packs ascending indexes, as they were before the move, into runs. The second index of a run sets
// its distance: 3, 5, 7, 8, 9 become 3 with count 3 and distance 2, then 8 with count 2 and
// distance 1. A repeated index starts a new run.
void TGObjectSequence::NoteMove(const std::vector<unsigned long>& places, bool removed)
{
    UndoMove move{sMoveCount++, removed, {}};
    for (std::size_t k = 0; k < places.size(); ++k) {
        UndoMove::Run* const last = move.runs.empty() ? nullptr : &move.runs.back();
        if (last && last->count == 1 && places[k] > last->first)
            last->distance = places[k] - last->first;
        if (last && last->first + last->count * last->distance == places[k])
            ++last->count;
        else
            move.runs.push_back({places[k], 1, k});
    }
    mMoves.push_back(std::move(move));
}

// Counts the noted indexes that are less than this one. The division rounds up: for the run 3, 5,
// 7, place 6 gives (3 + 1) / 2 = 2, and place 5 gives 1. Holds relies on that difference to find
// that 5 is in the run.
unsigned long TGObjectSequence::UndoMove::CountBelow(unsigned long place) const
{
    const auto after = std::ranges::lower_bound(runs, place, {}, &Run::first); // several runs can start there
    if (after == runs.begin())
        return 0;
    const Run& run = *std::prev(after);
    return run.before + std::min((place - run.first + run.distance - 1) / run.distance, run.count);
}

std::span<const TGObjectSequence::UndoMove> TGObjectSequence::MovesSince(std::uint64_t seen) const
{
    // The numbers ascend within a list but have gaps, because all lists share the counter. A count
    // taken from MoveCount() thus excludes the moves made before it.
    return {std::ranges::lower_bound(mMoves, seen, {}, &UndoMove::number), mMoves.end()};
}

long TGObjectSequence::Follow(long place, std::uint64_t seen) const
{
    if (place < 0)
        return place;
    for (const UndoMove& move : MovesSince(seen)) {
        if (move.removed && move.Holds((unsigned long)place))
            return -1;
        // Each move is applied to the result of the one before, as its indexes refer to the list
        // at that time. After copies at 2 and 5, index 5 becomes 6, which is the copy and not the
        // entry behind it.
        const long below = long(move.CountBelow((unsigned long)place));
        place += move.removed ? -below : below;
    }
    return place;
}

// A border survives the removal of the entry behind it: after 2 and 5 are removed, border 5
// becomes 4. A copy inserted exactly at the border ends up behind it.
long TGObjectSequence::FollowBorder(long border, std::uint64_t seen) const
{
    for (const UndoMove& move : MovesSince(seen)) {
        const long below = long(move.CountBelow((unsigned long)border));
        border += move.removed ? -below : below;
    }
    return border;
}

// Changes reported by the entries

void TGObjectSequence::FlagsChanged(const TGObject& entry)
{
    const unsigned long place = mPlaces[entry.mSlot];
    const std::uint32_t old = std::exchange(mFlags[place], entry.mFlags);
    if (const int change = CountsAsSelected(entry.mFlags) - CountsAsSelected(old))
        SelectedChanged(place, change);
    if ((old ^ entry.mFlags) & TGObject::kDeleted)
        DeletedChanged(place);
    if ((old ^ entry.mFlags) & (TGObject::kBoundsValid | TGObject::kExtentsValid))
        mBoxes[place] = BoxOf(entry);
}

void TGObjectSequence::NumbersChanged(const TGObject& entry)
{
    const unsigned long place = mPlaces[entry.mSlot];
    const auto oldKind = TGObjectType(std::exchange(mKinds[place], std::uint16_t(entry.mType)));
    const Numbers old = std::exchange(mNumbers[entry.mSlot], {entry.mCreateNum, entry.mDeleteNum});
    // The new numbers are counted before the old ones are released. Otherwise a step that both
    // share could drop to zero and be erased, along with the slots of all entries it touched.
    Use(entry);
    Release(oldKind, old.created, old.deleted);
}

void TGObjectSequence::EntryChanged(const TGObject& entry)
{
    const unsigned long place = mPlaces[entry.mSlot];
    // The old type must be read before NumbersChanged overwrites it in the column.
    const auto oldKind = TGObjectType(mKinds[place]);
    if (IsDebris(entry.mType) && !IsDebris(oldKind))
        mDebris.push_back(entry.mSlot);
    const bool wasEmpty = oldKind == TGObjectType::empty;
    const Numbers& known = mNumbers[entry.mSlot];
    // A change to or from an empty entry matters even with the same numbers, because Use and
    // Release ignore empty entries.
    if (entry.mCreateNum != known.created || entry.mDeleteNum != known.deleted ||
        entry.EmptyObject() != wasEmpty)
        NumbersChanged(entry);
    mKinds[place] = std::uint16_t(entry.mType);
    FlagsChanged(entry);
    // The box is computed in any case, since the rectangles or the pen can change while the flags
    // stay the same.
    mBoxes[place] = BoxOf(entry);
}
