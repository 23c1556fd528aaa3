#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

// For constructions, which want the shape under the pointer and not the group or symbol that it belongs to.

/// Right after a pick that found `picked`: a copy of it or, of a group or symbol, of the member that was hit,
/// where it is seen in the drawing.
TGObject PickedShape(TGPtr<TGDB> db, const TGObject& picked);

/// Picks on the layers that snaps or commands reach. An empty object for a miss.
TGObject PickShapeToSnapTo(TGPtr<TGDB> db, const TGPoint& point);
