#pragma once

#include "Platform/Text/TextAttributes.h"
#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Text/TextLocation.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

class TGObject;

// Functions that create the text objects of tools. Each replaces its last argument with a new text object.

/// A text style and a color. The initial values are those of the current tool.
struct aTextLocRecFW
{
    aTextLocRecFW();

    TGTextStyleRecord style;
    FernColor color;
};

/// Also contains the position of the text relative to its point. Initially, the text is centered.
struct aTextLocRec : aTextLocRecFW
{
    void SetHVLoc(aHTextLoc h, aVTextLoc v);
    void SetFont(const Platform::Font& font) { style.SetFont(font); }
    void SetFontSize(double size) { style.SetFontSize(size); }
    void SetAlign(Platform::TextAlignment alignment) { style.SetAlignment(alignment); }

    aHTextLoc hLoc = kTextHCenter;
    aVTextLoc vLoc = kTextVCenter;
};

// Captions without a fill.

/// In the default font, with the start of the baseline at the origin. Only uses size, bold, italic and
/// alignment of the style, or `size` and `alignment`. Ignores the model.
void GetATextObj(const QString& text, const TGTextStyleRecord& style, const TGObject& model,
                 TGObject& object);
void GetATextObj(const QString& text, short fontNumber, short size, unsigned char face,
                 Platform::TextAlignment alignment, const TGObject& model, TGObject& object);

/// Uses the color of the style.
void GetTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, TGObject& object);
void GetTextLocObjString(const QString& text, const aTextLocRec& place, TGPoint where, TGObject& object);
/// Below the point. The text starts there or, if it is aligned right, ends there.
void GetTextLocObjFW(const QString& text, const aTextLocRecFW& look, TGPoint where, TGObject& object);

// Text with the current tool's attributes and a small margin.

/// The top left corner is at the origin.
void GetaFWTextObj(const QString& text, const TGTextStyleRecord& style, TGObject& object);
void GetaFWTextObj(const QString& text, short fontNumber, short size, unsigned char face,
                   Platform::TextAlignment alignment, FernColor color, double lineSpacing, TGObject& object);

/// Uses the color of the record.
void GetFWNSTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, double lineSpacing,
                       TGObject& object);
void GetFWTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, double lineSpacing,
                     TGObject& object);
/// Below the point. The text starts there or, if it is aligned right, ends there.
void GetAdvancedTextLocObjFW(const QString& text, const aTextLocRecFW& look, TGPoint where,
                             double lineSpacing, TGObject& object);
/// Centered on the point.
void GetEmojiTextLocObjFW(const QString& text, TGPoint where, short size, TGObject& object);
