#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGAttributeRec;
class TGDB;
class TGObject;

// Methods of linked offset objects that differ from those of groups.

/// Keeps the copies linked if both directions scale equally, or if KeepsCopyDistances(). Otherwise the object
/// becomes a plain group, since the distances of its copies would vary.
void MapParOffset(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to);
/// Changes pens, fills, arrows and dashes of all members.
bool ChangeParOffsetAttr(short code, TGObject* object, TGAttributeRec& values);

/// Called once, when the program starts.
void InstallParallelObjectMethods();
