#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <QString>

class TGDB;
class TGObject;

/// Writes area and perimeter as texts onto the selected objects, in one undo step: onto each, or by the
/// preference Cumulative their sums for each layer. Objects whose ends meet are measured as one outline; they
/// themselves stay as they are. Texts, dimensions, points and symbols leave the selection.
void CalcSelectedAreas(TGPtr<TGDB> db);
/// Whether it would write anything for that object.
bool GetsAreaText(const TGObject* object);

/// Those of the two that the preferences ask for: the area above the point, the perimeter below.
void PlaceAreaText(TGPtr<TGDB> db, TGObjectList list, TGPoint point, const QString& area,
                   const QString& perimeter);
