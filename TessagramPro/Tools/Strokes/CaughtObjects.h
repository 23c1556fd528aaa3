#pragma once

#include "TessagramPro/Operations/ObjectFilters.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <functional>

// What a stroke or a frame of a tool catches, by default on the layers where it may be changed. Only what
// lies near it is looked at, so a step costs no more in a large drawing. The objects come list by list and in
// each from back to front, as ChangeObjects and ReplaceWithPieces want them.

class TGStrokeworks;

using CaughtObjects = std::vector<TGObjectSpec>;

/// Those near the rectangle that pass both tests; the second is the dear one.
CaughtObjects CatchObjects(TGPtr<TGDB> db, const TGRect& within, TGObjectTestFunction which,
                           TGLayerFilter layers, const std::function<bool(const TGObjectSpec&)>& isMeant);
/// Those that the segment a–b crosses.
CaughtObjects CrossedObjects(TGPtr<TGDB> db, TGPoint a, TGPoint b,
                             TGObjectTestFunction which = AllVisUnlockedNonRefObjs,
                             TGLayerFilter layers = UnlockedRequestedLayers);
/// Those that a path of lines crosses.
CaughtObjects CrossedObjects(TGPtr<TGDB> db, const std::vector<TGPoint>& path, TGObjectTestFunction which,
                             TGLayerFilter layers = UnlockedRequestedLayers);
/// The guide lines that the segment crosses, while they are shown.
CaughtObjects CrossedGuides(TGPtr<TGDB> db, TGPoint a, TGPoint b);
/// Those that lie wholly in a rectangle or polygon, by their bounds.
CaughtObjects EnclosedObjects(TGPtr<TGDB> db, const TGObject& area,
                              TGObjectTestFunction which = AllVisUnlockedNonRefObjs,
                              TGLayerFilter layers = UnlockedRequestedLayers);

/// Highlights them with their handles; of a crowd only as many as can be drawn before the pointer moves
/// again.
void ShowCaught(TGPtr<TGDB> db, TGStrokeworks* env, const CaughtObjects& objects);
/// Those of a crowd that are shown.
CaughtObjects ShownOf(const CaughtObjects& objects, size_t most = 1000);
