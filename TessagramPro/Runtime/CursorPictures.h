#pragma once

#include <QImage>
#include <QPoint>

/// The picture of a tool's cursor, composed from a recipe such as "cross marquee delete/red": a base, which
/// stands on the hot spot, then up to four badges. A word may name the colour of its shape's accent. Null
/// when a word is unknown.
QImage ComposeCursorPicture(const QString& recipe, QPoint hotSpot, double devicePixelRatio);
