#pragma once

class QPainter;
class QPainterPath;
class QPen;
class QRectF;

namespace Platform {

/// Strokes a path with a dashed pen. QPainter draws a solid line if a path has more than some thousand
/// dashes, as a wall's center line has when zoomed in. This function therefore draws only the dashes in
/// `visible`.
void StrokeDashed(QPainter& painter, const QPainterPath& path, QPen pen, const QRectF& visible);

} // namespace Platform
