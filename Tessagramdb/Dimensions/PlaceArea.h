#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <QString>

class TGDB;
class TGObject;

/// Adds texts with area and perimeter to the selected objects, in one undo step: to each object or, if the
/// preference Cumulative is set, the sums for each layer. Objects whose ends meet are measured as one
/// outline, but are not changed. Texts, dimensions, points and symbols are deselected.
void CalcSelectedAreas(TGPtr<TGDB> db);
/// Whether CalcSelectedAreas() adds any text for this object.
bool GetsAreaText(const TGObject* object);

/// Adds the texts that the preferences ask for: the area above the point, the perimeter below it.
void PlaceAreaText(TGPtr<TGDB> db, TGObjectList list, TGPoint point, const QString& area,
                   const QString& perimeter);
