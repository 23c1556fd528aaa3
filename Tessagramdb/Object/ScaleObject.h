#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Scales one object about a point or about its own center. A negative factor flips it. The caller must
// repaint and open the undo step.

/// Returns 1 instead of factors with an absolute value of 1e-5 or less.
double UsableScaleFactor(double factor);
void ScaleObject(TGPtr<TGDB> db, TGObject* object, bool aboutCentre, double horizontal, double vertical,
                 TGPoint about);
/// Ignores `about` for a symbol instance, and scales it about its insertion point.
void ScaleObject(TGPtr<TGDB> db, unsigned long index, TGObjectList list, bool aboutCentre, double horizontal,
                 double vertical, TGPoint about);
/// Like ScaleObject(), but also accepts tiny factors.
void ScaleObjectAcur(TGPtr<TGDB> db, TGObject& object, bool aboutCentre, double horizontal, double vertical,
                     TGPoint about);
