#pragma once

#include <QPainterPath>

#include <vector>

namespace Platform {

// QPainter rasterizes a path in bands from top to bottom. In each band, it follows every side that touches
// the band along its whole length, and for each new edge it searches all edges already found in that row of
// pixels. One long line is noticeable in a drawing of thousands. Hundreds in one path, as in a hatch or a
// scribble, would take minutes.

/// Whether a side is so long that points should be added to it.
bool HasLongSide(QPointF from, QPointF to, double pixelsPerUnit);
/// Returns the same outline with additional points on the visible parts of its long sides. Painting it is
/// several times faster.
QPainterPath WithShortSides(const QPainterPath& path, const QRectF& visible, double pixelsPerUnit);

/// Whether a path has so many sides side by side that painting it takes too long even with short sides.
bool IsTangled(const QPainterPath& path, const QRectF& visible, double pixelsPerUnit);
struct StrokedPiece
{
    QPainterPath path;
    bool hasCaps; ///< if not set, the piece has flat ends
};
/// Splits a path into pieces that look like the whole when each is stroked with an opaque pen. They overlap
/// by `overlap`.
std::vector<StrokedPiece> StrokedPieces(const QPainterPath& path, double penWidth, double overlap);

} // namespace Platform
