#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// The object that the Rubber Stamp places. All drawings share it, and patterns use it, too.

/// Picks up a copy of the object under the point, with the snapped point as its position. If there is no
/// object, discards the previous copy and returns false.
bool AdoptCloneObject(TGPtr<TGDB> db, TGPoint point);
bool CanGetCloneObject();
/// Sets `object` to an independent copy at that position. Does nothing if there is no copy to place.
void GetCloneObject(TGPoint place, TGObject& object);
/// The same for the current layer of a drawing. Dimensions are measured again at its scale.
TGObject CloneObjectIn(TGPtr<TGDB> db, TGPoint place);
/// The same, for storing the copy there in the undo step that the caller has opened. Adds its symbols and
/// attributes to the drawing, and gives it the color of the layer, if that has one.
TGObject CloneObjectFor(TGPtr<TGDB> db, TGPoint place);
/// Places a copy, and selects it.
void StampCloneObject(TGPtr<TGDB> db, TGPoint place);
