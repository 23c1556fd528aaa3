#pragma once

#include <QPainterPath>

namespace Platform {

/// Filling adds a side to each open subpath, from its end back to its start.
enum class FoldFor { Filling, Stroking };

/// Moves everything outside the box onto the box's edges, since QPainter takes seconds to paint sides that
/// come from very far away. Inside the box, the result looks the same when filled or stroked, except within a
/// pen's width of the edges. Curves that cross an edge are replaced by line segments of at most `flatness`.
QPainterPath FoldedInto(const QRectF& box, const QPainterPath& path, double flatness, FoldFor use);

} // namespace Platform
