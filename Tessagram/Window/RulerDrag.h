#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <functional>
#include <vector>

class TGDrawingCanvas;

namespace Platform {
struct Event;
}

/// The line through the point from one side of the rectangle to the opposite side.
TGLine LineAcross(const TGRect& rect, Qt::Orientation orientation, const TGPoint& point);

/// Follows the pointer from a press beside the canvas to its release. The keys for snaps work during the
/// drag. `linesAt` is called for each snapped point, and returns the guide lines to show. Returns false if
/// the user presses Escape, or the drawing is closed during the drag.
bool DragOutOfRuler(TGDrawingCanvas& canvas, const Platform::Event& press,
                    const std::function<std::vector<TGLine>(const TGPoint&)>& linesAt);
