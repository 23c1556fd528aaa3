#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGAttributeRec;
class TGDB;
class TGObject;

// What linked offset objects can do besides what groups can.

/// Keeps the copies linked while both directions grow alike, or KeepsCopyDistances. Otherwise the object
/// becomes a plain group, since its copies no longer lie at one distance.
void MapParOffset(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to);
/// Pens, fills, arrows and dashes, for all members.
bool ChangeParOffsetAttr(short code, TGObject* object, TGAttributeRec& values);

/// Once, when the program starts.
void InstallParallelObjectMethods();
