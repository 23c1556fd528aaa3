// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class COverlayBuffer;
class TGDB;

// Entry points that older plug-ins link to. Gestures are performed by the handlers (TGStretchHandlerBase), so
// these functions change nothing: they determine which drag was meant, and log that it is not implemented.

using OverlayDrag = void(void*& state, unsigned long count, COverlayBuffer& overlay, TGPtr<TGDB> db,
                         TGPoint point, TGObjectSpec object);
using OverlayDragInList = void(void*& state, unsigned long count, COverlayBuffer& overlay, TGPtr<TGDB> db,
                               TGPoint point, unsigned long index, TGObjectList list);

OverlayDrag DragGeneral, DragDimLine, DragDimArc, DragGroup, DragLeaderText;
OverlayDragInList DragGeneral, DragDimLine, DragDimArc, DragGroup, DragLeaderText, DragDimText,
    CreateDragBits, ResizeLeaderDim, ResizeRRectRad;

/// Sets `result` to the point. While Shift is held, `result` is horizontally or vertically aligned with the
/// anchor.
void TestConstrainToAxis(TGPoint anchor, TGPoint point, TGPoint& result);
