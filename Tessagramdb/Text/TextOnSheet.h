#pragma once

#include <QPointF>

class TGStrokeworks;

namespace Platform {
class RichText;
}

/// Draws a text that is being typed, in drawing coordinates. On a dark background, light and dark colors are
/// swapped like in the rest of the drawing.
void DrawTextOnSheet(const TGStrokeworks* env, const Platform::RichText& text, QPointF topLeft);
