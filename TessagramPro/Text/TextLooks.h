#pragma once

#include "Kitextras/RGBColor.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// The looks of text objects. Objects of other kinds are left alone, and so are the results asked of them.

bool IsATextObj(const TGObject& object);

/// Only the parts that are asked for are carried over.
void GetTextObjAttr(const TGObject& object, bool font, bool size, bool traits, TGTextStyleRecord& style);
void SetTextObjAttr(const TGTextStyleRecord& style, bool font, bool size, bool traits, TGObject& object);

void GetTextObjColor(const TGObject* object, RGBColor& color);
void SetTextObjColor(const Platform::Color& color, TGObject& object);
void SetTextObjColor(RGBColor color, TGObject& object);
/// White pen and letters on a solid ground; for objects of any kind.
void ReverseText(const TGSharedResource<TGColor>& ground, TGObject& object);

bool TextNotJustCenter(const TGObject& object);
void SetTextJustification(Platform::TextAlignment alignment, TGObject& object);
/// Lays the text out again.
void ForceAdvancedTextUpdate(TGObject& object);
/// Left becomes right, and right left.
void MirrorTEJustify(const TGObjectSpec& object);
/// Across the line a–b, but at the angle it had. With `copy` the mirror image takes the spec's place.
void MirrorTextObject(const TGObjectSpec& object, bool copy, TGPoint a, TGPoint b);

/// The ends of the text's top edge as it is turned, and the distance from line to line.
void GetTextObjInfo(const TGObject& object, TGPoint& left, TGPoint& right, double& lineHeight);

// The style that tools write in

/// Lends the text tool a style, and gives it back the one it had; the argument then gets the style that it
/// had meanwhile. A drawing that is saved in between is saved with its own. When the drawing has gone, only
/// the palette's tool gets its style back.
void SetToOurTextState(TGPtr<TGDB> db, const TGTextStyleRecord& style);
void RestoreOurTextState(TGPtr<TGDB> db, TGTextStyleRecord& style);

/// What the text tool has there now.
TGTextStyleRecord TextToolStyle(TGPtr<TGDB> db);

/// Of the current tool in the active drawing.
TGTextStyleRecord CurrentToolTextStyle();
void GetTextToolDefaults(Platform::Font& font, double& size, unsigned long& traits);
/// Of the current tool; the size is 10 where it has none.
void GetTextDefault(TGPtr<TGDB> db, Platform::Font& font, double& size);

void PutTextState(const TGTextStyleRecord& style, TGStreamBase& stream);
TGTextStyleRecord GetTextState(TGStreamBase& stream);
