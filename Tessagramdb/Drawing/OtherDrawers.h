#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;
class TGStrokeworks;

namespace Platform {
class Color;
}

// Ways of drawing that no kind of the program's own takes, for plug-ins to choose.

/// The object's outline as a polygon, with all of its look.
void DrawObjAsPoly(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
/// The same without shadow and area label. With `withFill` fill and pen are drawn one after the other, and
/// only then are there arrows.
void DrawAsSmashedPoly(TGStrokeworks* env, const TGObject* object, bool withFill);

/// The selected members of a group that is no dimension.
void DrawGroupWallFlood(TGStrokeworks* env, const TGObject* group, const TGRect* dirty);
/// A symbol instance, by copies of its definition's objects. Mirrored, its texts stay readable.
void DrawUserObj_(TGStrokeworks* env, const TGObject* instance, const TGRect* dirty);

/// A pale block that stands for text too small to read, turned about its middle.
void GreekTextBlock(TGStrokeworks* env, const Platform::Color& color, const TGRect& rect, double angle);
/// How many pixels the picture that stands for a large drawing has for a point, while it is drawn; else 0.
/// Its small text becomes such blocks, as on the screen.
extern double gPreviewPixels;
/// A text object without shadow or other effects. Every text is rich text by now, so the three are one.
void DrawTextItem(TGStrokeworks* env, const TGObject& text);
inline constexpr auto& DrawTextItemLayer = DrawTextItem;
inline constexpr auto& DrawTGTextItem = DrawTextItem;
