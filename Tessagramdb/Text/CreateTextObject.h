#pragma once

#include "QuorCommon/TGPoint.h"

#include <QString>

class TGObject;
class TGTextStyleRecord;

namespace Platform {
class Font;
enum class TextAlignment;
} // namespace Platform

// Captions as objects: advanced text without a fill, as wide as its longest line.

/// What of the text lies at the point that it is made for.
enum class TextBaseLoc { topLeft = 0, baselineCenter = 1 };

/// The point is the left end of the first baseline. False for an empty text.
bool CreateTextObject(const QString& text, double size, bool bold, bool italic, double angle,
                      const TGPoint& point, TGObject& object);
void CreateTextObject(const QString& text, const TGTextStyleRecord& style, Platform::TextAlignment alignment,
                      const TGPoint& point, TextBaseLoc location, TGObject& object);
/// Black, centred on the point and turned about it.
void CreateTextObject(const QString& text, const Platform::Font& font, double size,
                      Platform::TextAlignment alignment, const TGPoint& point, double angle,
                      TGObject& object);
