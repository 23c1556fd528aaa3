#pragma once

#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "TessagramProTools/Scale/ScaleJob.h"

/// The Scale tool scales a clicked object, or several that the user drags across or around. Alt inverts the
/// factor.
CatchRules ScaleRules(TGPtr<TGDB> db, const aScaleToolSet& settings);

/// Draws the outline that the object would get.
void DrawScaled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectSpec& object, const ScaleJob& job);
