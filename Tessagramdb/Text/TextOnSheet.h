#pragma once

#include <QPointF>

class TGStrokeworks;

namespace Platform {
class RichText;
}

/// A text that is being typed, in drawing coordinates. On a dark sheet light and dark change places, as in
/// all that is drawn there.
void DrawTextOnSheet(const TGStrokeworks* env, const Platform::RichText& text, QPointF topLeft);
