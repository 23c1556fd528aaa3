#pragma once

#include "TessagramPro/Dialogs/SegmentedFaces.h"

#include <QPainterPath>

/// The small plans on the buttons of doors and windows. Points are relative to the center of the icon, with y
/// pointing down.
namespace PlanIcons {

using Strokes = std::vector<QPolygonF>;

QPolygonF Line(double x1, double y1, double x2, double y2);
QPolygonF Box(double left, double top, double width, double height);
/// Three sides of a box, open at `from`.
QPolygonF WallEnd(double from, double to, double halfThickness);
QPainterPath PathOf(const Strokes& strokes);

/// Returns a segment for each tip and path. The center of each icon is the center of a pixel, at this
/// distance below the middle of the cell.
SegmentedFace Icons(double below, std::initializer_list<std::pair<const char*, QPainterPath>> icons);

} // namespace PlanIcons
