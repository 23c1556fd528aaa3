#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Selection/SelectObjects.h"

#include <tuple>
#include <vector>

class TGStrokeworks;

// What a marquee, a swipe or a lasso selects, by the objects' exact shapes, on the layers that commands
// reach. With `toggle` a gesture deselects the selected objects that it takes; without, it leaves them alone.

/// In list order, each with whether it is selected now.
using TGAffectedObjects = std::vector<std::tuple<TGObjectSpec, bool>>;

// The marquee

/// All objects that the functions below can have to do with, in list order: those near the rectangle, and
/// with `toggle` the selected ones. However large the drawing is, it takes one box query.
std::vector<TGObjectSpec> MarqueeCandidates(TGPtr<TGDB> db, const TGRect& rect, bool toggle);

/// Whether the marquee shows the object's handles: it is going to be selected, or with `toggle` to stay so.
bool ObjectAffectedByLiveSelection(TGObject* object, const TGRect& rect, SelectionType type, bool toggle);
TGAffectedObjects ObjectsAffectedByLiveSelection(TGPtr<TGDB> db, const TGRect& rect, SelectionType type,
                                                 bool toggle);
/// Paints those handles; with `commit` it applies the marquee to the object instead, and needs no surface.
void DrawLiveHandles(TGStrokeworks* env, TGObject* object, SelectionType type, const TGRect& rect,
                     bool toggle, bool commit);
/// Where they are painted; null when they are not.
TGRect CalcLiveHandlesInvalidRect(TGPtr<TGDB> db, TGObject* object, SelectionType type, const TGRect& rect,
                                  bool toggle);

// A swipe takes what its path crosses.

bool ObjectAffectedBySwipeSelection(TGObject* object, TGPolygonRef path, bool toggle);
TGAffectedObjects ObjectsAffectedBySwipeSelection(TGPtr<TGDB> db, TGPolygonRef path, bool toggle);

/// A polygon takes what lies wholly inside.
TGAffectedObjects ObjectsAffectedByPolySelection(TGPtr<TGDB> db, TGPolygonRef polygon, bool toggle);
