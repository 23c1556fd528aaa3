#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Selection/SelectObjects.h"

#include <tuple>
#include <vector>

class TGStrokeworks;

// Finds what a marquee, a swipe or a lasso selects, by the exact shapes of the objects, on the layers that
// commands work on. With `toggle`, a gesture deselects objects that are already selected; otherwise it leaves
// them alone.

/// In list order. The second value is whether the object is currently selected.
using TGAffectedObjects = std::vector<std::tuple<TGObjectSpec, bool>>;

// The marquee

/// Returns all objects that the functions below may affect, in list order: those near the rectangle and, with
/// `toggle`, the selected ones. Takes a single box query, however large the drawing is.
std::vector<TGObjectSpec> MarqueeCandidates(TGPtr<TGDB> db, const TGRect& rect, bool toggle);

/// Whether the marquee shows the object's handles: the object will be selected or, with `toggle`, stay
/// selected.
bool ObjectAffectedByLiveSelection(TGObject* object, const TGRect& rect, SelectionType type, bool toggle);
TGAffectedObjects ObjectsAffectedByLiveSelection(TGPtr<TGDB> db, const TGRect& rect, SelectionType type,
                                                 bool toggle);
/// Paints these handles. With `commit`, selects or deselects the object instead, and needs no surface.
void DrawLiveHandles(TGStrokeworks* env, TGObject* object, SelectionType type, const TGRect& rect,
                     bool toggle, bool commit);
/// Returns the area of these handles; null if there are none.
TGRect CalcLiveHandlesInvalidRect(TGPtr<TGDB> db, TGObject* object, SelectionType type, const TGRect& rect,
                                  bool toggle);

// A swipe selects what its path crosses.

bool ObjectAffectedBySwipeSelection(TGObject* object, TGPolygonRef path, bool toggle);
TGAffectedObjects ObjectsAffectedBySwipeSelection(TGPtr<TGDB> db, TGPolygonRef path, bool toggle);

/// A polygon selects what is completely inside.
TGAffectedObjects ObjectsAffectedByPolySelection(TGPtr<TGDB> db, TGPolygonRef polygon, bool toggle);
