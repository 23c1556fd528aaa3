#pragma once

#include "TessagramPro/Tools/Strokes/SelectCaught.h"

// Shared by the tools that select with a frame or an outline.

/// Returns the selectable objects that are completely inside a rectangle or polygon. Tests the points of
/// lines and polygons, and the bounds of other objects.
CaughtObjects ObjectsInside(TGPtr<TGDB> db, const TGObject& shape);

/// Starts a marquee or, with Alt, selects the objects inside the clicked closed shape.
bool PressWithMarquee(TGPtr<TGDB> db, const std::function<bool(TGPoint click, SelectBy how)>& draw);
void SetMarqueeCursor();
