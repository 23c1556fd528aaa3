#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

class TGDB;
class TGObjectSpec;

// For constructions, which want the shape under the pointer and not the group or symbol that it belongs to.
// Shapes are copies, and lie where they are seen in the drawing; a miss is an empty object.

/// Right after a pick that found `picked`: the object itself or, of a plain group, a symbol or a reference,
/// PickedMember.
TGObject PickedShape(TGPtr<TGDB> db, const TGObject& picked);
/// Of any kind that has members: the innermost that the pick hit.
TGObject PickedMember(TGPtr<TGDB> db, const TGObject& picked);

/// Picks on the layers that snaps or commands reach.
bool PickObjectToSnapTo(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& picked);
TGObject PickShapeToSnapTo(TGPtr<TGDB> db, const TGPoint& point);

/// Looks through objects of other kinds, but not through the other members of a symbol.
TGObject PickShapeOfKind(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds);
TGObject PickShapeOfKindToSnapTo(TGPtr<TGDB> db, const TGPoint& point,
                                 const std::vector<TGObjectType>& kinds);
/// Whether the point would hit one of them if it had a fill.
bool LiesInShapeOfKind(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds);
