// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Icons/FernQuartzEnv.h"

class TGStrokeworks;

// The symbols in front of typed values. Each starts at the point, on the baseline, with y increasing
// downward, and sets the standard pen. The length symbol uses the color of the pen, the others make it black.

void DrawLengthIcon(FernQuartzEnv env, TGPoint start);
void DrawAngleIcon(FernQuartzEnv env, TGPoint start);
void DrawXLocIcon(FernQuartzEnv env, TGPoint start);
void DrawYLocIcon(FernQuartzEnv env, TGPoint start);
void DrawNbrIcon(FernQuartzEnv env, TGPoint start);

// These restore the state.
void DrawXLocIcon(TGStrokeworks* env, TGPoint start);
void DrawYLocIcon(TGStrokeworks* env, TGPoint start);
