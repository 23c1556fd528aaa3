#pragma once

#include "Kitextras/RGBColor.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// The look of text objects. For other kinds, these functions change neither the object nor the results.

bool IsATextObj(const TGObject& object);

/// These only copy the requested parts.
void GetTextObjAttr(const TGObject& object, bool font, bool size, bool traits, TGTextStyleRecord& style);
void SetTextObjAttr(const TGTextStyleRecord& style, bool font, bool size, bool traits, TGObject& object);

void GetTextObjColor(const TGObject* object, RGBColor& color);
void SetTextObjColor(const Platform::Color& color, TGObject& object);
void SetTextObjColor(RGBColor color, TGObject& object);
/// Makes pen and text white on a solid background. Works on objects of any kind.
void ReverseText(const TGSharedResource<TGColor>& ground, TGObject& object);

bool TextNotJustCenter(const TGObject& object);
void SetTextJustification(Platform::TextAlignment alignment, TGObject& object);
/// Updates the layout of the text.
void ForceAdvancedTextUpdate(TGObject& object);
/// Changes left alignment to right alignment, and vice versa.
void MirrorTEJustify(const TGObjectSpec& object);
/// Mirrors the position across the line a–b, but keeps the angle. With `copy`, mirrors a copy that is
/// inserted at this index, so the spec then refers to the mirror image.
void MirrorTextObject(const TGObjectSpec& object, bool copy, TGPoint a, TGPoint b);

/// Finds the ends of the rotated text's top edge, and the line height.
void GetTextObjInfo(const TGObject& object, TGPoint& left, TGPoint& right, double& lineHeight);

// The text style that tools use

/// Give the text tool another style, and restore its own. `style` then becomes the style that the tool had in
/// the meantime. A drawing that is saved in between is saved with its own style. If the drawing has been
/// closed, only the palette's tool gets its style back.
void SetToOurTextState(TGPtr<TGDB> db, const TGTextStyleRecord& style);
void RestoreOurTextState(TGPtr<TGDB> db, TGTextStyleRecord& style);

/// Returns the current style of the text tool.
TGTextStyleRecord TextToolStyle(TGPtr<TGDB> db);

/// For the current tool in the active drawing.
TGTextStyleRecord CurrentToolTextStyle();
void GetTextToolDefaults(Platform::Font& font, double& size, unsigned long& traits);
/// For the current tool. The size is 10 if the tool has none.
void GetTextDefault(TGPtr<TGDB> db, Platform::Font& font, double& size);

void PutTextState(const TGTextStyleRecord& style, TGStreamBase& stream);
TGTextStyleRecord GetTextState(TGStreamBase& stream);
