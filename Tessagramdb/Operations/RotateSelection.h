#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;

/// The center about which commands rotate and flip the selection. Ignores the numbers of dimensions: they are
/// above the line in any rotation, so the center would move each time.
TGPoint MiddleOfSelection(TGPtr<TGDB> db);

// Commands that rotate the selection about its center, each with one undo step. They beep if nothing is
// selected.

void RotateLeft(TGPtr<TGDB> db);
void RotateRight(TGPtr<TGDB> db);
void Rotate180(TGPtr<TGDB> db);
void Rotate(TGPtr<TGDB> db, double angle);
/// Rotates every selected object that has an angle back to 0, about its own center.
void RotateToZero(TGPtr<TGDB> db);

// These don't open an undo step and don't repaint: the caller does both.

void RotateSelectedAboutPt(TGPtr<TGDB> db, TGPoint about, double angle);
/// Rotates the selection about one point or, if `useOneCentre` is false, each object about its own point.
/// These are in the order that GetObjCenterPt() returns.
void RotateSelected(TGPtr<TGDB> db, double angle, bool, TGPoint about, bool useOneCentre,
                    const std::vector<TGPoint>& centres);
void GetObjCenterPt(TGPtr<TGDB> db, std::vector<TGPoint>& centres);
void RotateSelectedHatch(TGPtr<TGDB> db, double angle);
void BBoxSelected(TGPtr<TGDB> db);
