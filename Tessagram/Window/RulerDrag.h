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

/// The line through the point from one side of the rectangle to the other.
TGLine LineAcross(const TGRect& rect, Qt::Orientation orientation, const TGPoint& point);

/// Follows the pointer from a press beside the canvas to its release, with the snap keys at work. `linesAt`
/// hears of each snapped point, and answers with the guide lines to show. False after Escape, and when the
/// drawing has closed meanwhile.
bool DragOutOfRuler(TGDrawingCanvas& canvas, const Platform::Event& press,
                    const std::function<std::vector<TGLine>(const TGPoint&)>& linesAt);
