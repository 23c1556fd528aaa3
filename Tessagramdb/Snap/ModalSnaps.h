#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

// An object that has just been picked moves the point by the procedure of its kind; a group or a symbol by
// that of the member that was hit. False when there is none.

bool CenterSnapObj(TGPtr<TGDB> db, const TGObject* object, TGPoint& point);
bool FindPercentSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point);
bool FindDistSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point);
bool FindOffsetSnap(TGPtr<TGDB> db, const TGObject& object, TGPoint& point);
/// Here a kind without ends holds the point where it is.
bool FindEndPointSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point, double& best,
                      const TGRect& rect);
