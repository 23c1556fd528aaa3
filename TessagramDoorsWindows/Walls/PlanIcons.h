#pragma once

#include "TessagramPro/Dialogs/SegmentedFaces.h"

#include <QPainterPath>

/// The little plans on the buttons of doors and windows. Points count from an icon's centre, with y
/// downwards.
namespace PlanIcons {

using Strokes = std::vector<QPolygonF>;

QPolygonF Line(double x1, double y1, double x2, double y2);
QPolygonF Box(double left, double top, double width, double height);
/// Three sides of a box, open at `from`.
QPolygonF WallEnd(double from, double to, double halfThickness);
QPainterPath PathOf(const Strokes& strokes);

/// A segment for each tip and path. The centre of each icon is that of a pixel, so far below the cell's
/// middle.
SegmentedFace Icons(double below, std::initializer_list<std::pair<const char*, QPainterPath>> icons);

} // namespace PlanIcons
