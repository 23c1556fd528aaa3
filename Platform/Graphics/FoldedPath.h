#pragma once

#include <QPainterPath>

namespace Platform {

/// A fill has one side more, from the end of each outline to its start.
enum class FoldFor { Filling, Stroking };

/// The path with all that lies outside the box laid onto the box's edges. Inside, it is filled and stroked as
/// before, but for a pen's width along the edges. The painter takes seconds over a side that comes from far
/// away. Curves that cross an edge do so in straight pieces no longer than `flatness`.
QPainterPath FoldedInto(const QRectF& box, const QPainterPath& path, double flatness, FoldFor use);

} // namespace Platform
