#pragma once

#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

/// The same as TGObjectTest, as a plain function.
using TGObjectTestFunction = bool (*)(const TGObject*);

/// The number is the index of the drawing's current layer. Null passes every layer.
using TGLayerFilter = bool (*)(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer,
                               unsigned long currentLayer);

bool AllLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);
bool VisibleLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);
bool InvisibleLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);
/// The layers that a command reaches. It depends on a preference and on what the tools are doing (gTGAction).
bool RequestedLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);
/// Those of them whose objects a tool may change.
bool UnlockedRequestedLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer,
                             unsigned long currentLayer);
bool SnappableLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);

/// Walks the objects of one list that pass a test, forwards with Next and backwards with Prev.
///
/// With `pollAbort` a walk on the main thread ends when the user cancels; a walk that changes the drawing
/// never polls, since half a change must not remain. Undo steps taken during the walk are followed; entries
/// appended meanwhile are not visited.
class TGListIterator
{
public:
    TGListIterator(const TGObjectList& list, bool pollAbort, TGObjectTest test = nullptr);
    TGListIterator(const TGObjectList& list, bool pollAbort, TGObjectTestFunction test);

    /// Leaves out entries that lie outside the rectangle, shadows included.
    TGListIterator& Within(const TGRect& rect);

    bool Next();
    bool Prev();
    /// Also fill the spec; at the end it keeps its value.
    bool Next(TGObjectSpec& spec);
    bool Prev(TGObjectSpec& spec);

    const TGObjectSpec& Spec() const { return mCurrent; }
    /// Null before the first step.
    TGObject* Object() const;
    void Stop() { mStopped = true; }

private:
    friend class TGObjectIterator;

    /// What the walk asks of an entry: the columns first, then the object itself.
    struct Filter
    {
        Filter(TGObjectTest test, TGObjectTestFunction function, bool pollAbort);

        TGObjectTest test; ///< null when the columns answer it
        TGObjectTestFunction function;
        bool pollAbort;
        bool selectedOnly = false; ///< the test passes nothing else
        std::uint32_t flagMask = 0;
        std::uint32_t flags = 0;
        int kind = -1; ///< any
        std::optional<TGRect> within;
    };
    TGListIterator(const TGObjectList& list, const Filter& filter);

    bool Step(int direction);
    long Find(long place, long end, int direction) const;
    void FollowUndoMoves();

    TGObjectList mList;
    Filter mFilter;
    TGObjectSpec mCurrent;
    bool mStarted = false;
    bool mStopped = false;
    // Borders between entries, each given by the number of entries before it.
    long mBefore = 0; ///< where a step backwards begins
    long mAfter = 0;  ///< where a step forwards begins
    long mEnd = 0;    ///< where the entries ended when the walk began
    std::uint64_t mSeenMoves = 0;
};

/// Walks the layers of a drawing that pass a filter.
class TGLayerIterator
{
public:
    TGLayerIterator(TGPtr<TGDB> db, bool pollAbort, TGLayerFilter filter);

    bool Next();
    bool Prev();
    bool Next(TGObjectList& list);
    bool Next(std::shared_ptr<TGLayer>& layer);
    std::shared_ptr<TGLayer> Layer() const;
    void Stop() { mStopped = true; }

private:
    friend class TGObjectIterator;

    bool Step(int direction);

    TGPtr<TGDB> mDB;
    bool mPollAbort;
    TGLayerFilter mFilter;
    std::vector<std::shared_ptr<TGLayer>> mLayers;
    long mIndex = -1;
    bool mStarted = false;
    bool mStopped = false;
};

/// Walks the objects that pass a test on the layers that pass a filter, layer by layer. The rules are those
/// of TGListIterator.
class TGObjectIterator
{
public:
    TGObjectIterator(TGPtr<TGDB> db, bool pollAbort, TGObjectTest test, TGLayerFilter filter);
    TGObjectIterator(TGPtr<TGDB> db, bool pollAbort, TGObjectTestFunction test, TGLayerFilter filter);

    TGObjectIterator& Within(const TGRect& rect);

    bool Next();
    bool Prev();
    bool Next(TGObjectSpec& spec);
    bool Prev(TGObjectSpec& spec);

    const TGObjectSpec& Spec() const;
    TGObject* Object() const;
    std::shared_ptr<TGLayer> CurrentIterationLayer() const;
    void Stop() { mStopped = true; }

private:
    bool Step(int direction);

    TGLayerIterator mLayers;
    TGListIterator::Filter mFilter;
    std::optional<TGListIterator> mObjects;
    bool mStopped = false;
};
