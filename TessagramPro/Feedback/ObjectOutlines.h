#pragma once

#include "TessagramPro/Feedback/FeedbackTarget.h"

#include <functional>

// What the looks of objects in feedback are put together from. A shape is a line, a rectangle, an oval, an
// arc, a polygon or a curve, turned or not.

/// Along a shape or a dimension line, and smooth at that zoom; empty for all other kinds. An arc has no
/// wedge.
QPainterPath OutlinePath(const TGObject& object, double zoom);

/// Visits what a group shows. False for all other kinds.
bool ForEachMember(const TGObject& object, const std::function<void(const TGObject&)>& visit);

/// A hint of the fill of what has one; pictures at half strength.
void WeaklyFill(const FeedbackTarget& target, const TGObject& object);
/// The outline in the object's pen, or as a guide line where it has none. Texts and dimensions whole.
void FernlyFrame(const FeedbackTarget& target, const TGObject& object);
/// A fine line of contrast along the middle of a pen that is wide on screen; nothing for other pens.
void StrokeCenterLine(const FeedbackTarget& target, const TGObject& object);

// One unit of the screen wide, whatever the object's pen.

/// Shapes, dimension lines, points, and those in groups.
void DrawColorOutline(const FeedbackTarget& target, const Platform::Color& color, const TGObject& object,
                      double opacity = 1);
void FrameAsGuideline(const FeedbackTarget& target, const TGObject& object, double opacity = 1);
void DrawColorPoint(const FeedbackTarget& target, const Platform::Color& color, const TGObject& point,
                    double opacity = 1);
/// Round what a bitmap shows.
void HiliteBits(const FeedbackTarget& target, const Platform::Color& color, const TGObject& bitmap);
