#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

/// Whether the object is a line, polygon or rectangle.
bool HasStraightSides(const TGObject* object);

/// Gives lines a thickness: adds closed, selected polygons on both sides of the selected objects with
/// straight sides, at the distance of the preference ParPolyAmnt. Sides that share an end are connected.
/// Makes one undo step. Beeps if no such object is selected.
void MakeSelectionParallel(TGPtr<TGDB> db);
