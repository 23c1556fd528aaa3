#pragma once

#include <QImage>
#include <QPoint>

/// Returns the image of a tool's cursor, composed from a recipe such as "cross marquee delete/red": a base
/// shape at the hot spot, then up to four badges. A color after a slash is used for the shape's accent.
/// Returns a null image if a word is unknown.
QImage ComposeCursorPicture(const QString& recipe, QPoint hotSpot, double devicePixelRatio);
