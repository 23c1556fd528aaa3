#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramProTools/Balloons/BalloonRec.h"

// The numbers of gBalloon are those of the drawing in front: each drawing counts its balloons for itself,
// from the first number on or from the highest that it holds. A balloon that is undone gives its number back.

/// Follows the drawings from now on.
void InstallBalloonCount();

/// The drawing's latest undo step has stored a balloon, and gBalloon has counted on from there.
void NoteBalloon(TGPtr<TGDB> db, const BaseBallText& placed);
