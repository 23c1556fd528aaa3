#pragma once

#include "TessagramPro/Feedback/FeedbackTarget.h"

#include <functional>

// Building blocks for showing objects as feedback. A shape is a line, a rectangle, an oval, an arc, a polygon
// or a curve, rotated or not.

/// Returns a path along a shape or a dimension line that looks smooth at that zoom, and an empty path for all
/// other kinds. For a filled arc, leaves out the two radii.
QPainterPath OutlinePath(const TGObject& object, double zoom);

/// Calls `visit` for the visible members of a group. Returns false for all other kinds.
bool ForEachMember(const TGObject& object, const std::function<void(const TGObject&)>& visit);

/// Draws the object's fill almost transparent, and pictures half transparent.
void WeaklyFill(const FeedbackTarget& target, const TGObject& object);
/// Draws the outline with the object's pen or, if it has none, as a guide line. Text and dimensions are drawn
/// completely.
void FernlyFrame(const FeedbackTarget& target, const TGObject& object);
/// Draws a thin contrasting line along the center of a pen that is wide on screen. Does nothing for other
/// pens.
void StrokeCenterLine(const FeedbackTarget& target, const TGObject& object);

// These draw one screen unit wide, whatever the object's pen.

/// Draws shapes, dimension lines and points, also those in groups.
void DrawColorOutline(const FeedbackTarget& target, const Platform::Color& color, const TGObject& object,
                      double opacity = 1);
void FrameAsGuideline(const FeedbackTarget& target, const TGObject& object, double opacity = 1);
void DrawColorPoint(const FeedbackTarget& target, const Platform::Color& color, const TGObject& point,
                    double opacity = 1);
/// Frames the visible part of a bitmap.
void HiliteBits(const FeedbackTarget& target, const Platform::Color& color, const TGObject& bitmap);
