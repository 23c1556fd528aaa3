#pragma once

class QPainter;
class QPainterPath;
class QPen;
class QRectF;

namespace Platform {

/// Strokes like the painter itself, which gives up dashing where a path is longer than some thousand dashes:
/// a wall's centre line would turn solid when one zooms in. Here only what lies in `visible` is dashed.
void StrokeDashed(QPainter& painter, const QPainterPath& path, QPen pen, const QRectF& visible);

} // namespace Platform
