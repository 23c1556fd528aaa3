#pragma once

#include "Sketch.h"

#include <QPolygonF>

namespace People {

/// Returns the outline of the sketch as one closed line with this number of points. The last point repeats
/// the first. Lines connect the gaps inside it, and separate pieces are joined along the ground. Empty if a
/// piece doesn't touch the ground.
QPolygonF TraceOutline(const Sketch& sketch, int pointCount);

} // namespace People
