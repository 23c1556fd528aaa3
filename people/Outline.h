#pragma once

#include "Sketch.h"

#include <QPolygonF>

namespace People {

/// The edge of the sketch as one closed line of so many points, the last of which repeats the first. Cuts
/// lead to the gaps that it encloses, and pieces that stand apart are joined along the ground. Empty if a
/// piece floats.
QPolygonF TraceOutline(const Sketch& sketch, int pointCount);

} // namespace People
