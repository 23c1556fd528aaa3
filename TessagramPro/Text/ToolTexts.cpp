/*
 * Creates text objects for tools, either as plain captions or with the current tool's attributes.
 * For framed text, MakeToolCaption creates and measures a caption, and Frame then sets its final
 * bounds with a margin. The measuring has to come first, since it reads the bounds that Frame
 * replaces. Wherever a point is given, CornerFor converts it to a top left corner, from the
 * record's location or from one derived from the alignment.
 */
#include "TessagramPro/Text/ToolTexts.h"

#include "QuorCommon/TGLog.h"
#include "Shimlayer/QDFonts.h"
#include "TessagramPro/Text/TextLooks.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

using Platform::Font;
using Platform::TextAlignment;

namespace {

/// Returns the top left corner of a text of that size. A location is the number of halves of the text before
/// the point.
TGPoint CornerFor(TGPoint where, TGPoint size, aHTextLoc h, aVTextLoc v)
{
    // A text of 40 by 20 that is centered horizontally and has its bottom at (100, 100) gets the
    // corner (100 - 40 * 1 / 2, 100 - 20 * 2 / 2) = (80, 80). This relies on the enum values 0, 1
    // and 2.
    return where - size * TGPoint(double(h), double(v)) / 2;
}

// Centered text also counts as left here, so it starts at the point.
aHTextLoc LocationFor(TextAlignment alignment)
{
    return alignment == TextAlignment::Right ? kTextRight : kTextLeft;
}

void MoveTo(TGPoint where, aHTextLoc h, aVTextLoc v, TGObject& object)
{
    const TGRect bounds = object.Bounds();
    // Moves by the difference between the corners, so it does not matter where the object was
    // created.
    object.Offset(nullptr, CornerFor(where, bounds.Size(), h, v) - bounds.TopLeft());
}

void MakePlainCaption(const QString& text, const TGTextStyleRecord& style, TGObject& object)
{
    CreateTextObject(text, style, style.Alignment(), {}, TextBaseLoc::topLeft, object);
}

/// Creates a caption with the current tool's attributes. Returns the size of the text itself.
TGPoint MakeToolCaption(const QString& text, TGTextStyleRecord style, double lineSpacing, TGObject& object)
{
    // `style` is a copy, so the caller's record keeps its null font. A positive size is carried
    // over to the substitute.
    if (style.Font().IsNull()) {
        TGLog("TheFont is NULL, using system font");
        style.SetFont(Font::Message(style.FontSize() > 0 ? style.FontSize() : Font::SystemSize));
    }
    MakePlainCaption(text, style, object);
    ApplyToolAttributesToObject(object);
    TGText& caption = *object.TextData();
    // Set before measuring, since the spacing affects the height of text with several lines.
    caption.SetLeading(lineSpacing);
    constexpr double kCaptionSpare = 1; // a caption is this much wider than its longest line
    // A caption that is 51 wide holds a line of 50, so 50 is returned. The height is not reduced.
    return caption.Bounds().Size() - TGPoint(kCaptionSpare, 0);
}

TGTextStyleRecord ColoredStyle(const aTextLocRecFW& look)
{
    TGTextStyleRecord style = look.style;
    style.SetFontColor(look.color.ColorRef());
    return style;
}

enum class Margin { narrow, wide };

Margin MarginFor(TextAlignment alignment)
{
    return alignment == TextAlignment::Right || alignment == TextAlignment::Center ? Margin::wide
                                                                                   : Margin::narrow;
}

/// Only left-aligned text remains a caption. Any other alignment needs a fixed width.
void Frame(TGPoint corner, TGPoint size, Margin margin, TGObject& object)
{
    TGRect bounds(corner, corner + size);
    // A corner at (80, 80) and a size of 40 by 20 give a wide frame from (79, 79) to (121, 101). A
    // narrow one runs from 79.5 to 120.5 horizontally.
    bounds.Outset(margin == Margin::wide ? 1 : 0.5, 1);
    TGText& text = *object.TextData();
    text.SetBounds(bounds);
    if (text.TextAlignmet() != TextAlignment::Left)
        text.SetIsCaption(false);
    object.SetChanged();
}

// The text itself starts at the origin, so the frame extends slightly above it and to its left.
void MakeAtOrigin(const QString& text, const TGTextStyleRecord& style, double lineSpacing, TGObject& object)
{
    const TGPoint size = MakeToolCaption(text, style, lineSpacing, object);
    Frame({}, size, MarginFor(style.Alignment()), object);
}

bool HasSeveralLines(const QString& text)
{
    const auto endsLine = [](QChar c) {
        return c == u'\n' || c == u'\r' || c == QChar::LineSeparator || c == QChar::ParagraphSeparator;
    };
    // A break at the very end starts no further line: "a\n" counts as one line and "a\nb" as
    // several. The check for empty text must come first, because `end() - 1` needs a character.
    return !text.isEmpty() && std::any_of(text.begin(), text.end() - 1, endsLine);
}

} // namespace

// The color is read from the `style` member, which therefore has to be declared before `color`.
aTextLocRecFW::aTextLocRecFW() : style(CurrentToolTextStyle()), color(style.FontColor()) {}

void aTextLocRec::SetHVLoc(aHTextLoc h, aVTextLoc v)
{
    hLoc = h;
    vLoc = v;
}

void GetATextObj(const QString& text, const TGTextStyleRecord& style, const TGObject&, TGObject& object)
{
    const unsigned long traits = style.FontTraits();
    CreateTextObject(text, style.FontSize(), traits & Font::Bold, traits & Font::Italic, 0, {}, object);
    // The alignment is set separately, since this form of CreateTextObject does not receive it.
    SetTextJustification(style.Alignment(), object);
}

void GetATextObj(const QString& text, short, short size, unsigned char, TextAlignment alignment,
                 const TGObject&, TGObject& object)
{
    CreateTextObject(text, size, false, false, 0, {}, object);
    SetTextJustification(alignment, object);
}

// The position follows the record's location, and not the alignment of its style.
void GetTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, TGObject& object)
{
    MakePlainCaption(text, place.style, object);
    MoveTo(where, place.hLoc, place.vLoc, object);
}

void GetTextLocObjString(const QString& text, const aTextLocRec& place, TGPoint where, TGObject& object)
{
    GetTextLocObj(text, place, where, object);
}

void GetTextLocObjFW(const QString& text, const aTextLocRecFW& look, TGPoint where, TGObject& object)
{
    MakePlainCaption(text, look.style, object);
    MoveTo(where, LocationFor(look.style.Alignment()), kTextTop, object);
}

void GetaFWTextObj(const QString& text, const TGTextStyleRecord& style, TGObject& object)
{
    MakeAtOrigin(text, style, 0, object);
}

void GetaFWTextObj(const QString& text, short fontNumber, short size, unsigned char face,
                   TextAlignment alignment, FernColor color, double lineSpacing, TGObject& object)
{
    const TGTextStyleRecord style(QD::LegacyFontIDToFont(fontNumber, size, face), color.ColorRef(), alignment,
                                  0);
    MakeAtOrigin(text, style, lineSpacing, object);
}

void GetFWNSTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, double lineSpacing,
                       TGObject& object)
{
    const TGPoint size = MakeToolCaption(text, ColoredStyle(place), lineSpacing, object);
    TGPoint corner = CornerFor(where, size, place.hLoc, place.vLoc);
    // Several centered lines are placed one point higher. With a height of 30 at a vertical
    // position of 100, the corner moves from 85 to 84.
    if (place.vLoc == kTextVCenter && HasSeveralLines(text))
        corner.v -= 1;
    // Here the margin depends on the location, whereas MakeAtOrigin and GetAdvancedTextLocObjFW
    // derive it from the alignment.
    Frame(corner, size, place.hLoc == kTextLeft ? Margin::narrow : Margin::wide, object);
}

void GetFWTextLocObj(const QString& text, const aTextLocRec& place, TGPoint where, double lineSpacing,
                     TGObject& object)
{
    GetFWNSTextLocObj(text, place, where, lineSpacing, object);
}

void GetAdvancedTextLocObjFW(const QString& text, const aTextLocRecFW& look, TGPoint where,
                             double lineSpacing, TGObject& object)
{
    const TextAlignment alignment = look.style.Alignment();
    const TGPoint size = MakeToolCaption(text, ColoredStyle(look), lineSpacing, object);
    Frame(CornerFor(where, size, LocationFor(alignment), kTextTop), size, MarginFor(alignment), object);
}

void GetEmojiTextLocObjFW(const QString& text, TGPoint where, short size, TGObject& object)
{
    // Drawings use this font name. If the font is not installed, a font with these emoji replaces it.
    const TGTextStyleRecord style(Font(u"Apple Color Emoji"_qs, size), kBlackColor(), TextAlignment::Left, 0);
    MakeToolCaption(text, style, 0, object);
    object.SetChanged();
    // Frame is not called, so the emoji are centered by the object's own bounds, without an added
    // margin.
    MoveTo(where, kTextHCenter, kTextVCenter, object);
}
