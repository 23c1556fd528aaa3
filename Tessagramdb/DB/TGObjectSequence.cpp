/*
 * Owns the objects of a list and keeps the columns beside them in agreement. New objects enter
 * through Link, and objects already in the list report their changes, which rewrite their row. For
 * entries in the list, mSlots and mPlaces are inverse to each other, so a slot still finds its
 * object after others have moved. The selection and the number range are caches that changes
 * discard and the next request rebuilds. Compact and InsertUndoCopies also record a move, with
 * which Follow translates places noted earlier.
 */
#include "Tessagramdb/DB/TGObjectSequence.h"

#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float kInfinity = std::numeric_limits<float>::infinity();

// Conversion to float takes the nearest value, which may lie above: 16777219 becomes 16777220, and
// the next float below is 16777218. Rounding outwards keeps a box from being smaller than the
// exact rectangle.
float RoundedDown(double value)
{
    const float rounded = float(value);
    return rounded > value ? std::nextafter(rounded, -kInfinity) : rounded;
}

float RoundedUp(double value)
{
    const float rounded = float(value);
    return rounded < value ? std::nextafter(rounded, kInfinity) : rounded;
}

// Callers add or subtract the result as 0 or 1 to keep mDebris exact.
bool IsDebris(TGObjectType type)
{
    return type == TGObjectType::empty || type == TGObjectType::placeholder;
}

TGObjectSequence::Box BoxOf(const TGObject& entry)
{
    constexpr std::uint32_t valid = TGObject::kBoundsValid | TGObject::kExtentsValid;
    // A stale rectangle must not rule an entry out, so the box then touches everything and the
    // exact tests decide.
    if ((entry.Flags() & valid) != valid)
        return TGObjectSequence::Box::Everything();
    const TGRect bounds = entry.DataRect();
    const TGRect extents = entry.Extents();
    if (bounds.Null() || extents.Null())
        return TGObjectSequence::Box::Everything();
    // Takes in both sides of each rectangle, since left may be greater than right and top greater
    // than bottom.
    const TGRect both(std::min({bounds.left, bounds.right, extents.left, extents.right}),
                      std::min({bounds.top, bounds.bottom, extents.top, extents.bottom}),
                      std::max({bounds.left, bounds.right, extents.left, extents.right}),
                      std::max({bounds.top, bounds.bottom, extents.top, extents.bottom}));
    return TGObjectSequence::Box::Around(both, entry.PenSize());
}

} // namespace

TGObjectSequence::Box TGObjectSequence::Box::Everything()
{
    return {-kInfinity, -kInfinity, kInfinity, kInfinity};
}

TGObjectSequence::Box TGObjectSequence::Box::Around(const TGRect& rect, double margin)
{
    const Box box{RoundedDown(std::min(rect.left, rect.right) - margin),
                  RoundedDown(std::min(rect.top, rect.bottom) - margin),
                  RoundedUp(std::max(rect.left, rect.right) + margin),
                  RoundedUp(std::max(rect.top, rect.bottom) + margin)};
    // A side that is not a number fails these, and the box is everything.
    return box.left <= box.right && box.top <= box.bottom ? box : Everything();
}

TGObjectSequence::~TGObjectSequence()
{
    // Detached first, so that no object refers to the sequence while it is destroyed.
    for (TGObject* entry : mEntries) {
        entry->mSequence = nullptr;
        delete entry;
    }
}

unsigned long TGObjectSequence::PlaceOf(const TGObject& entry) const
{
    return mPlaces[entry.mSlot];
}

const std::vector<unsigned long>& TGObjectSequence::Selected() const
{
    if (!mSelected) {
        mSelected.emplace();
        // The whole mask has to match: an entry with kSelected and another bit of the mask set
        // does not count as selected.
        for (unsigned long place = 0; place < mFlags.size(); ++place)
            if ((mFlags[place] & TGObject::kSelectionMask) == TGObject::kSelected)
                mSelected->push_back(place);
    }
    return *mSelected;
}

// Steps

void TGObjectSequence::NoteStep(const TGObject& entry)
{
    const auto note = [&](long step) {
        if (step <= 0)
            return;
        // Nearly always the newest step.
        auto at = mSteps.end();
        // mSteps stays sorted by step number, which the binary search in TouchedIn relies on.
        while (at != mSteps.begin() && std::prev(at)->first > step)
            --at;
        // Either way, `at` ends up just past the step's entry. Noting 5 in steps 3 and 7 inserts
        // it before 7 and leaves `at` on 7.
        if (at == mSteps.begin() || std::prev(at)->first != step)
            at = std::next(mSteps.insert(at, {step, {}}));
        std::vector<std::uint32_t>& touched = std::prev(at)->second;
        // Only the last slot is compared, so a slot can appear twice in a step. TouchedIn removes
        // such duplicates.
        if (touched.empty() || touched.back() != entry.mSlot)
            touched.push_back(entry.mSlot);
    };
    note(entry.mCreateNum);
    // A delete number below the create number stands for no deletion: 7 and 6 are noted under 7
    // only.
    if (entry.mDeleteNum >= entry.mCreateNum)
        note(entry.mDeleteNum);
}

std::vector<unsigned long> TGObjectSequence::TouchedIn(long step) const
{
    std::vector<unsigned long> places;
    const auto found = std::lower_bound(mSteps.begin(), mSteps.end(), step,
                                        [](const auto& entry, long number) { return entry.first < number; });
    if (found == mSteps.end() || found->first != step)
        return places;
    for (const std::uint32_t slot : found->second) {
        const unsigned long place = mPlaces[slot];
        // The slot may have been freed or given to another object since, and the object may have
        // other numbers now. Checking the slot at its place and then the numbers sorts out both
        // cases.
        if (place < mSlots.size() && mSlots[place] == slot &&
            (mCreateNums[place] == step || mDeleteNums[place] == step))
            places.push_back(place);
    }
    // Slots were noted in the order of the changes, not of the list.
    std::sort(places.begin(), places.end());
    places.erase(std::unique(places.begin(), places.end()), places.end());
    return places;
}

// Steps stay listed when their objects are renumbered or removed, so a number returned here may
// have no places left in TouchedIn.
std::vector<long> TGObjectSequence::StepsAbove(long step) const
{
    std::vector<long> steps;
    for (const auto& entry : mSteps)
        if (entry.first > step)
            steps.push_back(entry.first);
    return steps;
}

std::vector<long> TGObjectSequence::StepsBelow(long step) const
{
    std::vector<long> steps;
    for (const auto& entry : mSteps)
        if (entry.first < step)
            steps.push_back(entry.first);
    return steps;
}

std::optional<std::pair<long, long>> TGObjectSequence::NumberRange() const
{
    if (mNumberRange)
        return mNumberRange;
    // These start values are the wrong way round on purpose: if no entry counts, lowest stays
    // above highest and the result is empty.
    long lowest = std::numeric_limits<long>::max();
    long highest = std::numeric_limits<long>::min();
    for (unsigned long place = 0; place < mKinds.size(); ++place) {
        if (mKinds[place] == 0)
            continue;
        lowest = std::min({lowest, mCreateNums[place], mDeleteNums[place]});
        highest = std::max({highest, mCreateNums[place], mDeleteNums[place]});
    }
    if (lowest <= highest)
        mNumberRange = {lowest, highest};
    return mNumberRange;
}

/// An entry with these numbers goes or changes them; it may have held an end of the range.
void TGObjectSequence::ForgetRange(long createNum, long deleteNum)
{
    // With a range of 2 to 9, an entry with 4 and 6 can go without effect. One with 9 may have
    // been the only one, so the range has to be computed anew.
    if (mNumberRange && (std::min(createNum, deleteNum) <= mNumberRange->first ||
                         std::max(createNum, deleteNum) >= mNumberRange->second))
        mNumberRange.reset();
}

// Entries

template <typename Action>
void TGObjectSequence::ForEachColumn(Action action)
{
    // Insertion, removal and swapping all go through here. A column left out would no longer line
    // up with the others.
    action(mEntries);
    action(mBoxes);
    action(mFlags);
    action(mKinds);
    action(mCreateNums);
    action(mDeleteNums);
    action(mSlots);
}

void TGObjectSequence::WriteColumns(const TGObject& entry, unsigned long place)
{
    mBoxes[place] = BoxOf(entry);
    mFlags[place] = entry.mFlags;
    mKinds[place] = std::uint16_t(entry.mType);
    mCreateNums[place] = entry.mCreateNum;
    mDeleteNums[place] = entry.mDeleteNum;
    // The range can only grow here. Callers that replace numbers must call ForgetRange first,
    // while the columns still hold the old ones.
    if (entry.mType != TGObjectType::empty && mNumberRange) {
        const auto [low, high] = std::minmax(entry.mCreateNum, entry.mDeleteNum);
        mNumberRange = {std::min(mNumberRange->first, low), std::max(mNumberRange->second, high)};
    }
}

/// Gives the object its slot and fills the columns at its place, which exists already.
void TGObjectSequence::Link(TGObject* object, unsigned long place)
{
    // Freed slots are used again, so mPlaces grows only when none is left.
    if (mFreeSlots.empty()) {
        object->mSlot = std::uint32_t(mPlaces.size());
        mPlaces.push_back(0);
    } else {
        object->mSlot = mFreeSlots.back();
        mFreeSlots.pop_back();
    }
    object->mSequence = this;
    mEntries[place] = object;
    mSlots[place] = object->mSlot;
    mPlaces[object->mSlot] = std::uint32_t(place);
    mDebris += IsDebris(object->mType);
    WriteColumns(*object, place);
    // Needs the slot assigned above, since steps are recorded by slot.
    NoteStep(*object);
    if (object->Selected())
        mSelected.reset();
}

// Expects mSlots to be in its new order already. The cached selection consists of places, so it is
// discarded as well.
void TGObjectSequence::Renumber(unsigned long from, unsigned long to)
{
    for (unsigned long place = from; place < to; ++place)
        mPlaces[mSlots[place]] = std::uint32_t(place);
    mSelected.reset();
}

TGObject* TGObjectSequence::Append(TGObject* object)
{
    ForEachColumn([](auto& column) { column.emplace_back(); });
    Link(object, mEntries.size() - 1);
    return object;
}

TGObject* TGObjectSequence::Insert(unsigned long place, TGObject* object)
{
    if (place >= Size())
        return Append(object);
    ForEachColumn([place](auto& column) { column.emplace(column.begin() + long(place)); });
    // Must come before Renumber: the new row's slot is still 0, and Renumber would enter this
    // place for whichever object has slot 0.
    Link(object, place);
    Renumber(place, Size());
    return object;
}

// Not recorded as an undo move, so Follow does not take this removal into account.
void TGObjectSequence::Remove(unsigned long place)
{
    TGObject* entry = mEntries[place];
    ForEachColumn([place](auto& column) { column.erase(column.begin() + long(place)); });
    Renumber(place, Size());
    mFreeSlots.push_back(entry->mSlot);
    mDebris -= IsDebris(entry->mType);
    ForgetRange(entry->mCreateNum, entry->mDeleteNum);
    entry->mSequence = nullptr;
    delete entry;
}

void TGObjectSequence::RemoveFrom(unsigned long place)
{
    for (unsigned long at = Size(); at > place; --at) {
        TGObject* entry = mEntries[at - 1];
        mFreeSlots.push_back(entry->mSlot);
        mDebris -= IsDebris(entry->mType);
        ForgetRange(entry->mCreateNum, entry->mDeleteNum);
        entry->mSequence = nullptr;
        delete entry;
    }
    ForEachColumn([place](auto& column) { column.erase(column.begin() + long(place), column.end()); });
    mSelected.reset();
    // With no entries left, slots start again from 0. The steps have to go too, because they name
    // the old slots.
    if (Size() == 0) {
        mPlaces.clear();
        mFreeSlots.clear();
        mSteps.clear();
    }
}

// Steps name slots, not places, so only the two places need an update.
void TGObjectSequence::Swap(unsigned long a, unsigned long b)
{
    ForEachColumn([a, b](auto& column) { std::swap(column[a], column[b]); });
    mPlaces[mSlots[a]] = std::uint32_t(a);
    mPlaces[mSlots[b]] = std::uint32_t(b);
    mSelected.reset();
}

void TGObjectSequence::Compact()
{
    // Also guarantees that `removed` has a first element below and that no empty move is recorded.
    if (mDebris == 0)
        return;
    std::vector<unsigned long> removed;
    removed.reserve(mDebris);
    for (unsigned long place = 0; place < Size(); ++place) {
        if (!IsDebris(TGObjectType(mKinds[place])))
            continue;
        removed.push_back(place);
        TGObject* entry = mEntries[place];
        mFreeSlots.push_back(entry->mSlot);
        entry->mSequence = nullptr;
        delete entry;
    }
    // What stands between two removed entries moves down as a block.
    ForEachColumn([&removed](auto& column) {
        // Removing 1 and 3 from A B C D E F moves C to 1, then E and F to 2 and 3, which leaves A
        // C E F. Each block is moved once, however many entries are removed.
        auto to = column.begin() + long(removed.front());
        for (std::size_t k = 0; k < removed.size(); ++k) {
            const auto from = column.begin() + long(removed[k]) + 1;
            const auto end = k + 1 < removed.size() ? column.begin() + long(removed[k + 1]) : column.end();
            to = std::move(from, end, to);
        }
        column.erase(to, column.end());
    });
    Renumber(removed.front(), Size());
    // Takes the places as they were before the removal, which is how Follow reads them.
    NoteMove(removed, true);
    mDebris = 0;
    mNumberRange.reset();
}

void TGObjectSequence::InsertUndoCopies(const std::vector<unsigned long>& places,
                                        const std::vector<TGObject*>& copies)
{
    if (places.empty())
        return;
    const unsigned long oldSize = Size();
    ForEachColumn([&](auto& column) {
        column.resize(oldSize + places.size());
        auto from = column.begin() + long(oldSize);
        auto to = column.end();
        // Works from the back so that no block overwrites one that has yet to move. For places 1
        // and 3 in A B C D, D goes to 5, leaving 4 for a copy, then B and C go to 2 and 3, leaving
        // 1.
        for (std::size_t k = places.size(); k-- > 0;) {
            const auto block = column.begin() + long(places[k]);
            to = std::move_backward(block, from, to) - 1; // the copy's place
            from = block;
        }
    });
    // The k copies before this one shift it by k, so those for 1 and 3 land at 1 and 4. All must
    // be linked before Renumber reads their slots.
    for (std::size_t k = 0; k < places.size(); ++k)
        Link(copies[k], places[k] + k);
    Renumber(places.front(), Size());
    NoteMove(places, false);
}

// Undo moves

void TGObjectSequence::NoteMove(const std::vector<unsigned long>& places, bool removed)
{
    UndoMove move{removed, {}};
    // Joins adjacent places into runs: 2, 3, 4 and 9 become a run of three from 2 with none before
    // it, and a run of one from 9 with three before it.
    for (std::size_t k = 0; k < places.size(); ++k) {
        if (!move.runs.empty() && move.runs.back().first + move.runs.back().count == places[k])
            ++move.runs.back().count;
        else
            move.runs.push_back({places[k], 1, k});
    }
    mMoves.push_back(std::move(move));
}

unsigned long TGObjectSequence::UndoMove::CountBelow(unsigned long place) const
{
    // Finds the last run that starts at or below the place. In the runs 2 to 4 and 9, there are 2
    // below place 4, 3 below place 6 and 4 below place 10.
    const auto after = std::upper_bound(runs.begin(), runs.end(), place,
                                        [](unsigned long at, const Run& run) { return at < run.first; });
    if (after == runs.begin())
        return 0;
    const Run& run = *std::prev(after);
    return run.before + std::min(place - run.first, run.count);
}

long TGObjectSequence::Follow(long place, std::uint64_t seen) const
{
    // Each move counts in the places that were valid when it happened, so they have to be applied
    // in order. After the removal of 2, 3, 4 and 9, place 6 becomes 3, and place 3 gives -1, which
    // ends the loop.
    for (; seen < mMoves.size() && place >= 0; ++seen) {
        const UndoMove& move = mMoves[seen];
        if (move.removed && move.Holds((unsigned long)place))
            return -1;
        const long below = long(move.CountBelow((unsigned long)place));
        place += move.removed ? -below : below;
    }
    return place;
}

long TGObjectSequence::FollowBorder(long border, std::uint64_t seen) const
{
    // Unlike an entry, a border cannot be lost. One at 4, amid the removed 2, 3 and 4, moves to 2,
    // where the gap closed.
    for (; seen < mMoves.size(); ++seen) {
        const long below = long(mMoves[seen].CountBelow((unsigned long)border));
        border += mMoves[seen].removed ? -below : below;
    }
    return border;
}

// Reports of the entries

void TGObjectSequence::FlagsChanged(const TGObject& entry)
{
    const unsigned long place = mPlaces[entry.mSlot];
    // The column still holds the flags from before the change, so comparing shows which bits
    // flipped. It must be read before it is overwritten.
    const std::uint32_t changed = mFlags[place] ^ entry.mFlags;
    if (changed & TGObject::kSelectionMask)
        mSelected.reset();
    mFlags[place] = entry.mFlags;
    // The box depends on these flags: losing one widens it to everything, and regaining both
    // narrows it again.
    if (changed & (TGObject::kBoundsValid | TGObject::kExtentsValid))
        mBoxes[place] = BoxOf(entry);
}

void TGObjectSequence::NumbersChanged(const TGObject& entry)
{
    const unsigned long place = mPlaces[entry.mSlot];
    // The entry already has its new numbers, so the old ones come from the columns, before
    // WriteColumns replaces them.
    ForgetRange(mCreateNums[place], mDeleteNums[place]);
    WriteColumns(entry, place);
    NoteStep(entry);
}

void TGObjectSequence::EntryChanged(const TGObject& entry)
{
    const unsigned long place = mPlaces[entry.mSlot];
    // Counts the new type and then takes off the old one, which mKinds still holds. An object that
    // becomes empty thus adds one, and adding first keeps the unsigned count from passing below
    // zero.
    mDebris += IsDebris(entry.mType);
    mDebris -= IsDebris(TGObjectType(mKinds[place]));
    ForgetRange(mCreateNums[place], mDeleteNums[place]);
    WriteColumns(entry, place);
    NoteStep(entry);
    mSelected.reset();
}
