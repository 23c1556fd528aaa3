#pragma once

#include "TessagramPro/Tools/Strokes/SelectCaught.h"

// What the tools share that select by a frame or an outline.

/// What lies wholly in a rectangle or polygon and can be selected: lines and polygons by their points, other
/// objects by their bounds.
CaughtObjects ObjectsInside(TGPtr<TGDB> db, const TGObject& shape);

/// Begins a marquee, or with Option selects what lies in the closed shape that was clicked.
bool PressWithMarquee(TGPtr<TGDB> db, const std::function<bool(TGPoint click, SelectBy how)>& draw);
void SetMarqueeCursor();
