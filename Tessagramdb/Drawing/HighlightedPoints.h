// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPoint.h"

#include <span>

class TGStrokeworks;

// Draw the symbol for marked points on a white square, in the same size at every zoom. The position is the
// point plus the offset.

void DrawHighLightedPt(TGStrokeworks* env, TGPoint point, TGPoint offset);
void DrawHighLightedPts(TGStrokeworks* env, std::span<const TGPoint> points, TGPoint offset);
