#pragma once

#include "TessagramPro/Operations/ObjectFilters.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <functional>

// Find the objects that a line or a frame of a tool catches, by default only on layers where they may be
// changed. Only nearby objects are tested, so that a step isn't slower in a large drawing. The objects are
// sorted by list, and in each from back to front, as ChangeObjects and ReplaceWithPieces require.

class TGStrokeworks;

using CaughtObjects = std::vector<TGObjectSpec>;

/// Returns the objects near the rectangle that pass both tests. The second test may be slow.
CaughtObjects CatchObjects(TGPtr<TGDB> db, const TGRect& within, TGObjectTestFunction which,
                           TGLayerFilter layers, const std::function<bool(const TGObjectSpec&)>& isMeant);
/// Returns the objects that the segment a–b crosses.
CaughtObjects CrossedObjects(TGPtr<TGDB> db, TGPoint a, TGPoint b,
                             TGObjectTestFunction which = AllVisUnlockedNonRefObjs,
                             TGLayerFilter layers = UnlockedRequestedLayers);
/// Returns the objects that a path of lines crosses.
CaughtObjects CrossedObjects(TGPtr<TGDB> db, const std::vector<TGPoint>& path, TGObjectTestFunction which,
                             TGLayerFilter layers = UnlockedRequestedLayers);
/// Returns the guide lines that the segment crosses, if guide lines are visible.
CaughtObjects CrossedGuides(TGPtr<TGDB> db, TGPoint a, TGPoint b);
/// Returns the objects whose bounds are completely inside a rectangle or polygon.
CaughtObjects EnclosedObjects(TGPtr<TGDB> db, const TGObject& area,
                              TGObjectTestFunction which = AllVisUnlockedNonRefObjs,
                              TGLayerFilter layers = UnlockedRequestedLayers);

/// Highlights the objects with their handles. If there are very many, shows only as many as can be drawn
/// before the pointer moves again.
void ShowCaught(TGPtr<TGDB> db, TGStrokeworks* env, const CaughtObjects& objects);
/// Returns the objects to show if there are very many.
CaughtObjects ShownOf(const CaughtObjects& objects, size_t most = 1000);
