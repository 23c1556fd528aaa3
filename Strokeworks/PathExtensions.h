// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPoint.h"

#include <QPainterPath>
#include <QPen>

#include <vector>

/// The subpaths of a path, each closed. Single points are left out.
std::vector<QPainterPath> Subpaths(const QPainterPath& path);

/// The points of each subpath, which end with the first point: the ends of lines and, for each curve, its two
/// control points and its end.
std::vector<std::vector<TGPoint>> SubpathPoints(const QPainterPath& path);

/// The outline of the stroked path, with the pen's width, caps, joins and miter limit.
QPainterPath pathByStrokingPath(const QPainterPath& path, const QPen& pen);
QPainterPath pathByStrokingPathWithWidth(const QPainterPath& path, QPen pen, double width);
