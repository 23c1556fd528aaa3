#pragma once

#include "QuorCommon/TGPoint.h"

#include <QString>

class TGObject;
class TGTextStyleRecord;

namespace Platform {
class Font;
enum class TextAlignment;
} // namespace Platform

// Creates captions: text objects without a fill, as wide as their longest line.

/// The part of the text that is placed at the given point.
enum class TextBaseLoc { topLeft = 0, baselineCenter = 1 };

/// The point is the left end of the first baseline. Returns false for an empty text.
bool CreateTextObject(const QString& text, double size, bool bold, bool italic, double angle,
                      const TGPoint& point, TGObject& object);
void CreateTextObject(const QString& text, const TGTextStyleRecord& style, Platform::TextAlignment alignment,
                      const TGPoint& point, TextBaseLoc location, TGObject& object);
/// A black text, centered on the point and rotated about it.
void CreateTextObject(const QString& text, const Platform::Font& font, double size,
                      Platform::TextAlignment alignment, const TGPoint& point, double angle,
                      TGObject& object);
