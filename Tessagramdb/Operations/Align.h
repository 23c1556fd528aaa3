#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

/// Lines up one side, or the middles, of the selected objects: with that of the locked one when exactly one
/// is locked, else with that of the whole selection. Locked objects stay. The command is one of cmdAlignLeft
/// to cmdAlignBottom; the undo step is the caller's.
void DoAlignObjSides(TGPtr<TGDB> db, long command);

/// What is lined up, and its middle.
TGRect GetObjectAlignmentRect(const TGObject& object);
TGPoint ObjExtentsCenterPt(const TGObject& object);
