#pragma once

#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

/// Like TGObjectTest, but a plain function.
using TGObjectTestFunction = bool (*)(const TGObject*);

/// `currentLayer` is the index of the drawing's current layer. A null filter passes every layer.
using TGLayerFilter = bool (*)(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer,
                               unsigned long currentLayer);

bool AllLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);
bool VisibleLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);
bool InvisibleLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);
/// The layers that commands work on. They depend on a preference and on what the tools are doing (gTGAction).
bool RequestedLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);
/// Those of the requested layers whose objects a tool may change.
bool UnlockedRequestedLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer,
                             unsigned long currentLayer);
bool SnappableLayers(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer);

/// Iterates over the objects of one list that pass a test: forward with Next, backward with Prev.
///
/// With `pollAbort`, an iteration on the main thread ends when the user cancels. Never use it for an
/// iteration that changes the drawing, since half a change must not remain. Undo steps during the iteration
/// are taken into account; entries appended during it are not visited.
class TGListIterator
{
public:
    TGListIterator(const TGObjectList& list, bool pollAbort, TGObjectTest test = nullptr);
    TGListIterator(const TGObjectList& list, bool pollAbort, TGObjectTestFunction test);

    /// Skips entries outside the rectangle. Shadows count as part of an entry.
    TGListIterator& Within(const TGRect& rect);

    bool Next();
    bool Prev();
    /// These also set the spec; at the end it keeps its value.
    bool Next(TGObjectSpec& spec);
    bool Prev(TGObjectSpec& spec);

    const TGObjectSpec& Spec() const { return mCurrent; }
    /// Null before the first step.
    TGObject* Object() const;
    void Stop() { mStopped = true; }

private:
    friend class TGObjectIterator;

    /// What an entry must pass: first the columns, then the tests of the object itself.
    struct Filter
    {
        Filter(TGObjectTest test, TGObjectTestFunction function, bool pollAbort);

        TGObjectTest test; ///< null if the columns are sufficient
        TGObjectTestFunction function;
        bool pollAbort;
        bool selectedOnly = false; ///< only selected objects pass the test
        std::uint32_t flagMask = 0;
        std::uint32_t flags = 0;
        int kind = -1; ///< -1: any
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
    // Positions between entries, given as the number of entries before them.
    long mBefore = 0; ///< where a step backward starts
    long mAfter = 0;  ///< where a step forward starts
    long mEnd = 0;    ///< the end of the entries when the iteration began
    std::uint64_t mSeenMoves = 0;
};

/// Iterates over the layers of a drawing that pass a filter.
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

/// Iterates over the objects that pass a test on the layers that pass a filter, layer by layer. Follows the
/// rules of TGListIterator.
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
