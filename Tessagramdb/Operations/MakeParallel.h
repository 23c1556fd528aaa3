#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Makes a thick drawing of a stick drawing: adds closed, selected polygons that run at the distance of the
/// preference ParPolyAmnt on both sides of the selected lines and polygons, in one undo step. Segments are
/// connected where they share an end. Objects are gathered from the front to the first selected one of
/// another kind; without a segment it beeps.
void MakeSelectionParallel(TGPtr<TGDB> db);
