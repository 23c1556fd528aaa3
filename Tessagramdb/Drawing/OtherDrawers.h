#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;
class TGStrokeworks;

namespace Platform {
class Color;
}

// Alternative ways to draw an object, which the program's own kinds do not use. Plug-ins can choose them.

/// Draws the object's outline as a polygon, with all of its attributes.
void DrawObjAsPoly(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
/// The same without shadow and area label. If `withFill` is true, fill and pen are drawn separately.
/// Otherwise there are no end marks.
void DrawAsSmashedPoly(TGStrokeworks* env, const TGObject* object, bool withFill);

/// Draws the selected members of a group. Does nothing for dimensions.
void DrawGroupWallFlood(TGStrokeworks* env, const TGObject* group, const TGRect* dirty);
/// Draws a symbol instance by copying the objects of its definition. Text remains readable if the instance is
/// mirrored.
void DrawUserObj_(TGStrokeworks* env, const TGObject* instance, const TGRect* dirty);

/// Draws a pale rectangle in place of text that is too small to read, rotated around its center.
void GreekTextBlock(TGStrokeworks* env, const Platform::Color& color, const TGRect& rect, double angle);
/// While the preview picture of a large drawing is being drawn, its number of pixels per point; otherwise 0.
/// Small text is replaced by such rectangles, as on screen.
extern double gPreviewPixels;
/// Draws a text object without shadow or other effects. The three names mean the same, since all text objects
/// are rich text.
void DrawTextItem(TGStrokeworks* env, const TGObject& text);
inline constexpr auto& DrawTextItemLayer = DrawTextItem;
inline constexpr auto& DrawTGTextItem = DrawTextItem;
