#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;

/// What commands turn and flip the selection about. The value of a dimension does not count: it stands above
/// its line whatever way that is turned, and would make the middle wander.
TGPoint MiddleOfSelection(TGPtr<TGDB> db);

// Commands: one undo step each, about the middle of the selection. They beep when nothing is selected.

void RotateLeft(TGPtr<TGDB> db);
void RotateRight(TGPtr<TGDB> db);
void Rotate180(TGPtr<TGDB> db);
void Rotate(TGPtr<TGDB> db, double angle);
/// Turns every object that has an angle back to 0, about its own centre.
void RotateToZero(TGPtr<TGDB> db);

// For callers that open the undo step and redraw themselves.

void RotateSelectedAboutPt(TGPtr<TGDB> db, TGPoint about, double angle);
/// About one point, or each object about a point of its own, in the order that GetObjCenterPt gives them.
void RotateSelected(TGPtr<TGDB> db, double angle, bool, TGPoint about, bool useOneCentre,
                    const std::vector<TGPoint>& centres);
void GetObjCenterPt(TGPtr<TGDB> db, std::vector<TGPoint>& centres);
void RotateSelectedHatch(TGPtr<TGDB> db, double angle);
void BBoxSelected(TGPtr<TGDB> db);
