/*
 * Walks the objects of one list, the layers of a drawing, or the objects across those layers, in
 * both directions. A known test is first translated into a comparison of flags and kind, so that
 * the search can reject entries by the sequence's columns. TGObjectIterator steps through the
 * layers and builds a list iterator for each from its own filter. A list iterator remembers
 * borders between entries, and moves them along with entries that have shifted before it searches
 * on.
 */
#include "Tessagramdb/Lists/TGIterators.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/FetchAhead.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QCoreApplication>
#include <QThread>

#include <algorithm>
#include <span>
#include <tuple>

namespace {

/// A test that only needs the flags and the kind, which the columns contain.
struct ColumnTest
{
    TGObjectTest test;
    std::uint32_t mask;
    std::uint32_t value;
    int kind; ///< -1: any
};

using F = TGObject;
constexpr std::uint32_t kHiddenOrDeleted = F::kHidden | F::kDeleted;

// A row replaces its test completely, because the filter drops the test once it finds a row here.
// A test that depends on anything else must not get a row; at most it belongs in one of the two
// lists below, whose tests still run.
const ColumnTest kColumnTests[] = {
    {&F::AllObjectTest, 0, 0, -1},
    {&F::VisibleObjectTest, kHiddenOrDeleted, 0, -1},
    {&F::NotDeletedObjectTest, kHiddenOrDeleted, 0, -1},
    {&F::InlineVisibleObjectTest, kHiddenOrDeleted, 0, -1},
    {&F::SelectedObjectTest, F::kSelectionMask, F::kSelected, -1},
    {&F::SelectedLockedObjectTest, F::kSelectionMask | F::kLocked, F::kSelected | F::kLocked, -1},
    {&F::SelectedTextTest, F::kSelectionMask, F::kSelected, int(TGObjectType::kAdvText)},
    {&F::LineObjectTest, 0, 0, int(TGObjectType::line)},
    {&F::GuidelineObjectTest, 0, 0, int(TGObjectType::guideLine)},
    {&F::GroupObjectTest, 0, 0, int(TGObjectType::grp)},
    {&F::UnpaintedHandlesTest, F::kHandlesStale | F::kDeleted, F::kHandlesStale, -1},
};

/// The other tests that only selected objects can pass.
constexpr TGObjectTest kTestsOfSelected[] = {&F::SelectedObjectsSkipRefsTest, &F::OpenBezierTest,
                                             &F::LinesArcOpenPolyOpenSmooth};
/// The other tests that no deleted object can pass.
constexpr TGObjectTest kTestsOfLive[] = {&F::VisibleUnlockedObjectTest, &F::HasEndPointsTest,
                                         &F::CanAdjoinTest};

// Without an application object, or on another thread, polling is off. Iterators ask this once,
// when they are constructed.
bool MayPoll()
{
    return QCoreApplication::instance() && QThread::currentThread() == QCoreApplication::instance()->thread();
}

} // namespace

// Layer filters

bool AllLayers(TGPtr<TGDB>, const std::shared_ptr<TGLayer>&, unsigned long)
{
    return true;
}

bool VisibleLayers(TGPtr<TGDB>, const std::shared_ptr<TGLayer>& layer, unsigned long)
{
    return layer->Visible();
}

bool InvisibleLayers(TGPtr<TGDB>, const std::shared_ptr<TGLayer>& layer, unsigned long)
{
    return !layer->Visible();
}

bool RequestedLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer)
{
    // A locked layer passes only while one of the two low bits of gTGAction is set: 5 & 3 is 1, so
    // it passes with 5, but 4 & 3 is 0, so it does not with 4.
    return layer->Visible() && (layer == db->GetLayer(currentLayer) || TGUserDefaults::AllLayers()) &&
           (!layer->Locked() || (gTGAction & 3) != 0);
}

bool UnlockedRequestedLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer,
                             unsigned long currentLayer)
{
    return !layer->Locked() && RequestedLayers(db, layer, currentLayer);
}

bool SnappableLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer)
{
    return layer->Visible() && layer->Snapable() &&
           (layer == db->GetLayer(currentLayer) || db->SnapAllVisibleLayers());
}

// One list

TGListIterator::Filter::Filter(TGObjectTest objectTest, TGObjectTestFunction objectFunction, bool poll)
    : test(objectTest), function(objectFunction), pollAbort(poll && MayPoll())
{
    if (!test)
        return;
    const auto known = std::find_if(std::begin(kColumnTests), std::end(kColumnTests),
                                    [this](const ColumnTest& candidate) { return candidate.test == test; });
    if (known != std::end(kColumnTests)) {
        test = nullptr;
        flagMask = known->mask;
        flags = known->value;
        kind = known->kind;
    } else if (std::ranges::count(kTestsOfSelected, test) > 0) {
        // This is only a first sieve: the test stays set, and Find still calls it for the selected
        // entries.
        flagMask = F::kSelectionMask;
        flags = F::kSelected;
    } else if (std::ranges::count(kTestsOfLive, test) > 0) {
        flagMask = F::kDeleted;
    }
    // This also becomes true for rows of the table that require kSelected, so that Find can jump
    // from one selected entry to the next.
    selectedOnly = (flags & F::kSelected) != 0;
}

TGListIterator::TGListIterator(const TGObjectList& list, const Filter& filter) : mList(list), mFilter(filter)
{
    mBefore = mEnd = long(list.size());
    mSeenMoves = TGObjectSequence::MoveCount();
}

TGListIterator::TGListIterator(const TGObjectList& list, bool pollAbort, TGObjectTest test)
    : TGListIterator(list, Filter(test, nullptr, pollAbort))
{
}

TGListIterator::TGListIterator(const TGObjectList& list, bool pollAbort, TGObjectTestFunction test)
    : TGListIterator(list, Filter(nullptr, test, pollAbort))
{
}

TGListIterator& TGListIterator::Within(const TGRect& rect)
{
    mFilter.within = rect;
    return *this;
}

void TGListIterator::FollowUndoMoves()
{
    const TGObjectSequence* sequence = mList.Sequence();
    if (mSeenMoves == TGObjectSequence::MoveCount())
        return;
    // The three borders must be translated from the same old count, so the count is updated last.
    mBefore = sequence->FollowBorder(mBefore, mSeenMoves);
    mAfter = sequence->FollowBorder(mAfter, mSeenMoves);
    mEnd = sequence->FollowBorder(mEnd, mSeenMoves);
    mSeenMoves = TGObjectSequence::MoveCount();
}

/// Returns the nearest index that passes, starting with this one; -1 if there is none.
long TGListIterator::Find(long place, long end, int direction) const
{
    const TGObjectSequence& sequence = *mList.Sequence();
    const auto box =
        mFilter.within ? TGObjectSequence::Box::Around(*mFilter.within) : TGObjectSequence::Box::Everything();
    const TGObjectSequence::Box* const boxes = sequence.Boxes().data();
    while (place >= 0 && place < end) {
        // Each round searches one stretch, up to but not including the border. Without a shortcut,
        // the stretch is the whole rest, and the border is -1 when going backward. Otherwise the
        // selected or live entries limit it, and the next round continues at the border.
        long border = direction > 0 ? end : -1;
        if (mFilter.selectedOnly) {
            place = sequence.NextSelected(place, direction);
            if (place < 0 || place >= end)
                break;
            const long block = TGObjectSequence::BlockBorder(place, direction);
            border = direction > 0 ? std::min(block, end) : block;
        } else if (mFilter.flagMask & F::kDeleted && sequence.HoldsDeleted()) {
            std::tie(place, border) = sequence.NextLive(place, direction);
            if (place < 0 || place >= end)
                break;
            border = std::min(border, end);
        }
        for (; place != border; place += direction) {
            // In a large drawing nearly all objects are outside, so this loop does nothing else.
            while (mFilter.within && place != border && !boxes[place].Touches(box))
                place += direction;
            if (place == border)
                break;
            const auto at = (unsigned long)place;
            // The checks go from cheap to expensive: flags and kind come from the columns, and
            // only entries that match them cost a call.
            if ((sequence.Flags()[at] & mFilter.flagMask) != mFilter.flags)
                continue;
            if (mFilter.kind >= 0 && sequence.Kinds()[at] != mFilter.kind)
                continue;
            if (mFilter.function && !mFilter.function(sequence[at]))
                continue;
            if (mFilter.test && !(sequence[at]->*mFilter.test)())
                continue;
            return place;
        }
    }
    return -1;
}

bool TGListIterator::Step(int direction)
{
    const TGObjectSequence* sequence = mList.Sequence();
    if (!sequence || mStopped || (mFilter.pollAbort && Aborted()))
        return false;
    FollowUndoMoves();
    // Entries appended since the start lie beyond mEnd, while removals can make the list shorter
    // than mEnd, so the smaller number counts.
    const long end = std::min(mEnd, long(sequence->Size()));
    const long place = Find(direction > 0 ? mAfter : std::min(mBefore, end) - 1, end, direction);
    if (place < 0) {
        // Both borders go to the end that was reached. After Next fails in a list of 5 they are 5,
        // so Prev looks at entry 4 first. mCurrent keeps the last object found.
        mBefore = mAfter = direction > 0 ? end : 0;
        return false;
    }
    // Turning round does not return the same entry again: after entry 2 the borders are 2 and 3,
    // so Prev starts at 1 and Next at 3.
    mBefore = place;
    mAfter = place + 1;
    if (!mStarted)
        mCurrent = TGObjectSpec(0, mList);
    mStarted = true;
    mCurrent.Index() = place;
    return true;
}

bool TGListIterator::Next()
{
    return Step(1);
}

bool TGListIterator::Prev()
{
    return Step(-1);
}

bool TGListIterator::Next(TGObjectSpec& spec)
{
    return Next() && (spec = mCurrent, true);
}

bool TGListIterator::Prev(TGObjectSpec& spec)
{
    return Prev() && (spec = mCurrent, true);
}

TGObject* TGListIterator::Object() const
{
    if (!mStarted || !mCurrent)
        return nullptr;
    const TGObjectSequence& sequence = *mList.Sequence();
    const auto place = (unsigned long)mCurrent.Index();
    FetchAhead(std::span(sequence.Entries(), sequence.Size()), place);
    return sequence[place];
}

// Layers

TGLayerIterator::TGLayerIterator(TGPtr<TGDB> db, bool pollAbort, TGLayerFilter filter)
    : mDB(db), mPollAbort(pollAbort && MayPoll()), mFilter(filter)
{
    // The vector is copied, so layers added or removed during the iteration do not shift the
    // index, and the shared pointers keep removed ones alive.
    if (db)
        if (const auto layers = db->Layers())
            mLayers = *layers;
}

bool TGLayerIterator::Step(int direction)
{
    if (mStopped || (mPollAbort && Aborted()))
        return false;
    const long count = long(mLayers.size());
    long index = mStarted ? mIndex + direction : direction > 0 ? 0 : count - 1;
    mStarted = true;
    const unsigned long current = mDB ? mDB->CurrentLayerIndex() : ~0UL;
    while (index >= 0 && index < count && mFilter && !mFilter(mDB, mLayers[std::size_t(index)], current))
        index += direction;
    // The index stops one place outside the layers, however often a step fails. With 3 layers, a
    // failed Next leaves 3, so Prev continues with index 2.
    mIndex = std::clamp(index, -1L, count);
    return index >= 0 && index < count;
}

bool TGLayerIterator::Next()
{
    return Step(1);
}

bool TGLayerIterator::Prev()
{
    return Step(-1);
}

bool TGLayerIterator::Next(TGObjectList& list)
{
    return Next() && (list = Layer()->LayerList(), true);
}

bool TGLayerIterator::Next(std::shared_ptr<TGLayer>& layer)
{
    return Next() && (layer = Layer(), true);
}

std::shared_ptr<TGLayer> TGLayerIterator::Layer() const
{
    return mIndex >= 0 && mIndex < long(mLayers.size()) ? mLayers[std::size_t(mIndex)] : nullptr;
}

// A whole drawing

TGObjectIterator::TGObjectIterator(TGPtr<TGDB> db, bool pollAbort, TGObjectTest test, TGLayerFilter filter)
    : mLayers(db, pollAbort, filter), mFilter(test, nullptr, pollAbort)
{
}

TGObjectIterator::TGObjectIterator(TGPtr<TGDB> db, bool pollAbort, TGObjectTestFunction test,
                                   TGLayerFilter filter)
    : mLayers(db, pollAbort, filter), mFilter(nullptr, test, pollAbort)
{
}

// Call this before the first step: a list iterator that already exists has its own copy of the
// filter and would not notice the rectangle.
TGObjectIterator& TGObjectIterator::Within(const TGRect& rect)
{
    mFilter.within = rect;
    return *this;
}

bool TGObjectIterator::Step(int direction)
{
    while (!mStopped) {
        // The current list is used up before the layer changes. The fresh iterator for the next
        // layer then starts at its first entry for Next and at its last for Prev, and the loop
        // passes over layers without a match.
        if (mObjects && mObjects->Step(direction))
            return true;
        if (!mLayers.Step(direction))
            return false;
        mObjects = TGListIterator(mLayers.Layer()->LayerList(), mFilter);
    }
    return false;
}

bool TGObjectIterator::Next()
{
    return Step(1);
}

bool TGObjectIterator::Prev()
{
    return Step(-1);
}

bool TGObjectIterator::Next(TGObjectSpec& spec)
{
    return Next() && (spec = Spec(), true);
}

bool TGObjectIterator::Prev(TGObjectSpec& spec)
{
    return Prev() && (spec = Spec(), true);
}

const TGObjectSpec& TGObjectIterator::Spec() const
{
    // Before the first layer there is no list iterator to refer to. Later the result refers to its
    // current spec, which the next step changes, so a caller that keeps it must copy it.
    static const TGObjectSpec none;
    return mObjects ? mObjects->Spec() : none;
}

TGObject* TGObjectIterator::Object() const
{
    return mObjects ? mObjects->Object() : nullptr;
}

std::shared_ptr<TGLayer> TGObjectIterator::CurrentIterationLayer() const
{
    return mLayers.Layer();
}
