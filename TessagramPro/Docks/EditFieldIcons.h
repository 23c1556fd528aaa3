// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Icons/FernQuartzEnv.h"

class TGStrokeworks;

// The symbols in front of typed values. Each starts at the point, on its baseline, where y grows down, and
// leaves the standard pen. The length is in the pen's colour, the others make it black.

void DrawLengthIcon(FernQuartzEnv env, TGPoint start);
void DrawAngleIcon(FernQuartzEnv env, TGPoint start);
void DrawXLocIcon(FernQuartzEnv env, TGPoint start);
void DrawYLocIcon(FernQuartzEnv env, TGPoint start);
void DrawNbrIcon(FernQuartzEnv env, TGPoint start);

// These leave all as it was.
void DrawXLocIcon(TGStrokeworks* env, TGPoint start);
void DrawYLocIcon(TGStrokeworks* env, TGPoint start);
