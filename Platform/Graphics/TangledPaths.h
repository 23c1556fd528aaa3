#pragma once

#include <QPainterPath>

#include <vector>

namespace Platform {

// The painter works from the top down in bands, and in each it follows every side that touches the band from
// end to end. What it finds in a row of pixels it looks through again for every new edge. One long line is
// felt in a drawing of thousands; hundreds of them in one path, such as a hatch or a scribble, would take
// minutes.

/// Whether a side should have more points.
bool HasLongSide(QPointF from, QPointF to, double pixelsPerUnit);
/// The same outline with more points on its long sides, as far as they are visible. Several times quicker.
QPainterPath WithShortSides(const QPainterPath& path, const QRectF& visible, double pixelsPerUnit);

/// Whether so many sides lie side by side that even then it takes too long.
bool IsTangled(const QPainterPath& path, const QRectF& visible, double pixelsPerUnit);
struct StrokedPiece
{
    QPainterPath path;
    bool hasCaps; ///< else its ends are cut off flat
};
/// Pieces that look like the whole when each is stroked with an opaque pen. They overlap a little.
std::vector<StrokedPiece> StrokedPieces(const QPainterPath& path, double penWidth, double overlap);

} // namespace Platform
