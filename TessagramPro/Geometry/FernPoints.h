#pragma once

// The tools' arithmetic on angles, points, lines and rectangles, in one include.

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
