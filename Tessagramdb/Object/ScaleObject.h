#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Scaling one object about a point, or about its own centre. A negative factor mirrors. Nothing is redrawn,
// and no undo step is opened.

/// A factor of 1e-5 or less in size counts as 1.
double UsableScaleFactor(double factor);
void ScaleObject(TGPtr<TGDB> db, TGObject* object, bool aboutCentre, double horizontal, double vertical,
                 TGPoint about);
/// For a symbol instance the point is its insertion point.
void ScaleObject(TGPtr<TGDB> db, unsigned long index, TGObjectList list, bool aboutCentre, double horizontal,
                 double vertical, TGPoint about);
/// Takes every factor as it is.
void ScaleObjectAcur(TGPtr<TGDB> db, TGObject& object, bool aboutCentre, double horizontal, double vertical,
                     TGPoint about);
