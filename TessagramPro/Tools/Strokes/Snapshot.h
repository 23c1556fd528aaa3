#pragma once

#include "TessagramPro/Tools/Strokes/CaughtObjects.h"

// Returns the objects that are inside the frame or extend into it, on all visible layers. The members of
// plain groups and references are tested one by one.

CaughtObjects ObjectsInFrame(TGPtr<TGDB> db, const TGRect& frame);

/// Returns copies of these objects for the current layer. Dimensions are measured again at its scale. Lines
/// are cut off at the frame, without an arrow there.
std::vector<TGObject> SnapshotOf(TGPtr<TGDB> db, const TGRect& frame);
