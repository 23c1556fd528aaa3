#pragma once

#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

// What a frame over the drawing takes a picture of: what reaches into it, on all visible layers. Plain groups
// and references are opened, and their members looked at one by one.

CaughtObjects ObjectsInFrame(TGPtr<TGDB> db, const TGRect& frame);

/// A copy of such an object. Of a line it is the part in the frame, without an arrow where it was cut.
TGObject SnapshotOf(const TGObject& object, const TGRect& frame);
