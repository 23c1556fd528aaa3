#pragma once

#include "Tessagramdb/Object/TGObject.h"

// New objects with the attributes of the source. What cannot become the kind gives an empty object.

/// A polygon, or a smooth polygon, on the nodes of a Bezier path.
TGObject UnsmoothBezToPoly(const TGObject& path);
TGObject ConvBezToSmooth(const TGObject& path);

/// Of arcs and shapes the outline, of curves their nodes.
TGObject ConvertedToPoly(const TGObject& source);
TGObject ConvertedToSmooth(const TGObject& source);
