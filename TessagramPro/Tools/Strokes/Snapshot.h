#pragma once

#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

// What a frame over the drawing takes a picture of: what reaches into it, on all visible layers. Plain groups
// and references are opened, and their members looked at one by one.

CaughtObjects ObjectsInFrame(TGPtr<TGDB> db, const TGRect& frame);

/// Copies of them for the current layer, where dimensions say what they measure there. Of a line it is the
/// part in the frame, without an arrow where it was cut.
std::vector<TGObject> SnapshotOf(TGPtr<TGDB> db, const TGRect& frame);
