#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

/// Lines, polygons and rectangles.
bool HasStraightSides(const TGObject* object);

/// Makes a thick drawing of a stick drawing: adds closed, selected polygons that run at the distance of the
/// preference ParPolyAmnt on both sides of the selected objects with straight sides, in one undo step. Sides
/// are connected where they share an end. Without any it beeps.
void MakeSelectionParallel(TGPtr<TGDB> db);
