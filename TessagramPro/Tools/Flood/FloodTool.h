#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// Handles clicks with the paint bucket. These functions don't change the drawing, and don't snap points.

/// Null until a plug-in has registered the tool.
extern TGPickboardItemRef gFloodToolNum;

/// If the click is on a shape that may be changed, sets `refill`, and `clicked` to the shape. In a closed
/// area, sets `flood` to the object that fills it, and `clicked` to an object on the layer that bounds it.
/// With Alt, calls AdoptFlood. Returns false if the click had no effect.
bool DrawFloodTool(TGPtr<TGDB> db, const TGPoint& point, TGObject& flood, bool& refill,
                   TGObjectSpec& clicked);
/// Copies all attributes of the shape at the point to the paint bucket, even within a group. Returns true.
bool AdoptFlood(TGPtr<TGDB> db, TGPoint point);
void SetFloodToolCursor();
