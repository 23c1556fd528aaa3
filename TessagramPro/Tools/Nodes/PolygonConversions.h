#pragma once

#include "Tessagramdb/Object/TGObject.h"

// Return new objects with the attributes of the source, or an empty object if the source can't be converted.

/// Convert a Bezier path to a polygon, or a smooth polygon, through its nodes.
TGObject UnsmoothBezToPoly(const TGObject& path);
TGObject ConvBezToSmooth(const TGObject& path);

/// Use the outline of arcs and shapes, but the nodes of curves.
TGObject ConvertedToPoly(const TGObject& source);
TGObject ConvertedToSmooth(const TGObject& source);
