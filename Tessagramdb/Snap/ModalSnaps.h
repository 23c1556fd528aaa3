#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

// Snap to an object that has just been picked, with the procedure of its kind; for a group or a symbol, with
// that of the member that was hit. Return false if there is none.

bool CenterSnapObj(TGPtr<TGDB> db, const TGObject* object, TGPoint& point);
bool FindPercentSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point);
bool FindDistSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point);
bool FindOffsetSnap(TGPtr<TGDB> db, const TGObject& object, TGPoint& point);
/// Unlike the others, returns true for a kind without ends, and leaves the point where it is.
bool FindEndPointSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point, double& best,
                      const TGRect& rect);
