#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramProTools/Balloons/BalloonRec.h"

// Each drawing counts its own balloons. The numbers of gBalloon are those of the drawing in front: they start
// at the first number, or continue from the highest one in the drawing. Undoing a balloon makes its number
// available again.

/// Starts to update the numbers when the user switches drawings, or uses Undo and Redo.
void InstallBalloonCount();

/// Call this after a balloon was placed in the drawing's latest undo step, and gBalloon has advanced to the
/// next numbers.
void NoteBalloon(TGPtr<TGDB> db, const BaseBallText& placed);
