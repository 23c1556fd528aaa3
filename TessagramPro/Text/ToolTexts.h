#pragma once

#include "Platform/Text/TextAttributes.h"
#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Text/TextLocation.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

class TGObject;

// The texts that tools write. Each maker replaces its last argument with a new text object.

/// A style and a colour, at first those of the current tool's text.
struct aTextLocRecFW
{
    aTextLocRecFW();

    TGTextStyleRecord style;
    FernColor color;
};

/// The same, and how the text lies at its point: centred at first.
struct aTextLocRec : aTextLocRecFW
{
    void SetHVLoc(aHTextLoc h, aVTextLoc v);
    void SetFont(const Platform::Font& font) { style.SetFont(font); }
    void SetFontSize(double size) { style.SetFontSize(size); }
    void SetAlign(Platform::TextAlignment alignment) { style.SetAlignment(alignment); }

    aHTextLoc hLoc = kTextHCenter;
    aVTextLoc vLoc = kTextVCenter;
};

// Unfilled captions.

/// In the usual font, with its baseline beginning at the origin. Of the style, size, bold, italic and
/// alignment count; of the numbers, size and alignment. The model does not.
void GetATextObj(const QString& text, const TGTextStyleRecord& style, const TGObject& model,
                 TGObject& object);
void GetATextObj(const QString& text, short fontNumber, short size, unsigned char face,
                 Platform::TextAlignment alignment, const TGObject& model, TGObject& object);

/// In the colour of the style.
void GetTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, TGObject& object);
void GetTextLocObjString(const QString& text, const aTextLocRec& place, TGPoint where, TGObject& object);
/// Below the point. It begins there or, when aligned right, ends there.
void GetTextLocObjFW(const QString& text, const aTextLocRecFW& look, TGPoint where, TGObject& object);

// Texts with the current tool's attributes and a small margin.

/// The upper left corner at the origin.
void GetaFWTextObj(const QString& text, const TGTextStyleRecord& style, TGObject& object);
void GetaFWTextObj(const QString& text, short fontNumber, short size, unsigned char face,
                   Platform::TextAlignment alignment, FernColor color, double lineSpacing, TGObject& object);

/// In the colour of the record.
void GetFWNSTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, double lineSpacing,
                       TGObject& object);
void GetFWTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, double lineSpacing,
                     TGObject& object);
/// Below the point. It begins there or, when aligned right, ends there.
void GetAdvancedTextLocObjFW(const QString& text, const aTextLocRecFW& look, TGPoint where,
                             double lineSpacing, TGObject& object);
/// Centred on the point.
void GetEmojiTextLocObjFW(const QString& text, TGPoint where, short size, TGObject& object);
