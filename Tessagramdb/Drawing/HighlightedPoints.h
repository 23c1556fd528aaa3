// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPoint.h"

#include <span>

class TGStrokeworks;

// The mark of a marked point on a white square, of one size at every zoom. It is drawn at the point plus the
// offset.

void DrawHighLightedPt(TGStrokeworks* env, TGPoint point, TGPoint offset);
void DrawHighLightedPts(TGStrokeworks* env, std::span<const TGPoint> points, TGPoint offset);
