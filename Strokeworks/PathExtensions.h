// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPoint.h"

#include <QPainterPath>
#include <QPen>

#include <vector>

/// The parts of a path, each closed. A lone point is no part.
std::vector<QPainterPath> Subpaths(const QPainterPath& path);

/// The same as lists of points that end where they begin: the ends of lines and, for each curve, its two
/// control points and its end.
std::vector<std::vector<TGPoint>> SubpathPoints(const QPainterPath& path);

/// The outline of what the pen draws along the path, with its width, caps, joins and miter limit.
QPainterPath pathByStrokingPath(const QPainterPath& path, const QPen& pen);
QPainterPath pathByStrokingPathWithWidth(const QPainterPath& path, QPen pen, double width);
