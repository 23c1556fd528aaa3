#pragma once

// Includes all geometry functions for angles, points, lines and rectangles that the tools use.

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
