#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

/// Aligns one side or the center of the selected objects with that of the whole selection or, if exactly one
/// object is locked, with that object. Locked objects don't move. The command is one of cmdAlignLeft to
/// cmdAlignBottom. The caller opens the undo step.
void DoAlignObjSides(TGPtr<TGDB> db, long command);

/// The rectangle that is aligned, and its center.
TGRect GetObjectAlignmentRect(const TGObject& object);
TGPoint ObjExtentsCenterPt(const TGObject& object);
