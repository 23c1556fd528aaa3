#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// What a click with the paint bucket comes to. Nothing here changes the drawing; points are not snapped.

/// Null until a plug-in has given the item its tool.
extern TGPickboardItemRef gFloodToolNum;

/// On a shape that may be changed: sets `refill`, and `clicked` to the shape. In a closed area: `flood`
/// becomes the object that fills it, and `clicked` names one on the layer that bounds it. With Option:
/// AdoptFlood. False when the click meant nothing.
bool DrawFloodTool(TGPtr<TGDB> db, const TGPoint& point, TGObject& flood, bool& refill,
                   TGObjectSpec& clicked);
/// The paint bucket takes all attributes of the shape at the point, in a group too. Always true.
bool AdoptFlood(TGPtr<TGDB> db, TGPoint point);
void SetFloodToolCursor();
