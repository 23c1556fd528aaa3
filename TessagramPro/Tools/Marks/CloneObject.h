#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// The object that the rubber stamp holds: one for all drawings. Patterns repeat it too.

/// Takes up a copy of the object under the point, with the snapped point as its place. A miss drops the one
/// that was held, and gives false.
bool AdoptCloneObject(TGPtr<TGDB> db, TGPoint point);
bool CanGetCloneObject();
/// How often one was taken up since the program began, by whichever tool: such a click is not in vain.
unsigned TimesTakenUp();
void CountTakenUp();
/// A copy that is an object of its own, brought to that place. Nothing happens when none is held.
void GetCloneObject(TGPoint place, TGObject& object);
/// The same for the current layer of a drawing: its dimensions say what they measure there.
TGObject CloneObjectIn(TGPtr<TGDB> db, TGPoint place);
/// Such a copy, to be stored there in the undo step that the caller has opened. It brings its symbols and
/// attributes along, and takes the colour of the layer if that has one.
TGObject CloneObjectFor(TGPtr<TGDB> db, TGPoint place);
/// Stores it, selected.
void StampCloneObject(TGPtr<TGDB> db, TGPoint place);
