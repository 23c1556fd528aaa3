#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

class TGDB;
class TGObjectSpec;

// For constructions, which need the shape under the pointer, not the group or symbol that it belongs to.
// Shapes are copies in their visible position. If nothing is hit, they are empty objects.

/// Call this right after a pick that found `picked`. Returns the object itself; for a plain group, a symbol
/// or a reference, PickedMember().
TGObject PickedShape(TGPtr<TGDB> db, const TGObject& picked);
/// Returns the innermost member that the pick hit. `picked` can be of any kind that has members.
TGObject PickedMember(TGPtr<TGDB> db, const TGObject& picked);

/// Pick on the layers that can be snapped to or that commands work on.
bool PickObjectToSnapTo(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& picked);
TGObject PickShapeToSnapTo(TGPtr<TGDB> db, const TGPoint& point);

/// Ignore objects of other kinds in front, but not other members of the same symbol.
TGObject PickShapeOfKind(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds);
TGObject PickShapeOfKindToSnapTo(TGPtr<TGDB> db, const TGPoint& point,
                                 const std::vector<TGObjectType>& kinds);
/// Whether the point would hit an object of these kinds if it had a fill.
bool LiesInShapeOfKind(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds);
