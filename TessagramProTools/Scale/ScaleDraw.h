#pragma once

#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "TessagramProTools/Scale/ScaleJob.h"

/// The Scale tool scales an object that is clicked, or many that are crossed or framed. With Option the
/// factor is the inverse.
CatchRules ScaleRules(TGPtr<TGDB> db, const aScaleToolSet& settings);

/// The outline that the object would get.
void DrawScaled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectSpec& object, const ScaleJob& job);
