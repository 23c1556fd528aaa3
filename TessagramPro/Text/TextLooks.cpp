/*
 * Reads and changes the look of text objects, and exchanges the text tool's style for a temporary
 * one. The object functions find the text through TextOf, and edits that go through ChangeText
 * also mark the object as changed. The exchange has a single saved style, which SetToOurTextState
 * fills and RestoreOurTextState puts back, so loans cannot be nested. The other functions read the
 * styles of tools or pass a style through a stream.
 */
#include "TessagramPro/Text/TextLooks.h"

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Text/TGText.h"

using Platform::Font;
using Platform::TextAlignment;

namespace {

/// The text tool's own style, while it has another one.
std::optional<TGTextStyleRecord> gOldTextState;

/// Returns null for other kinds.
TGText* TextOf(const TGObject& object)
{
    return IsATextObj(object) ? static_cast<TGText*>(object.TextData()) : nullptr;
}

// The object is marked as changed even if `change` leaves the text as it was.
template <typename Change>
void ChangeText(TGObject& object, Change change)
{
    if (TGText* text = TextOf(object)) {
        change(*text);
        object.SetChanged();
    }
}

// Measures from the first character to the first one at a different height. If the characters are
// at 12, 12 and 26, the result is 14. Text on a single line has no such character, so the font's
// own line height is used.
double LineHeight(const TGText& text)
{
    const double firstLine = text.PointAtCharIndex(0).v;
    for (int i = 1; i < text.Length(); ++i) {
        if (const double line = text.PointAtCharIndex(i).v; line != firstLine)
            return line - firstLine;
    }
    return text.TextStyle().Font().LineHeight();
}

TGPickboardItemRef TextTool()
{
    return TGPickboard::GetToolByToolID(advancedTextToolID);
}

} // namespace

bool IsATextObj(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::kAdvText;
}

// A text without characters leaves `style` untouched, as other kinds of object do.
void GetTextObjAttr(const TGObject& object, bool font, bool size, bool traits, TGTextStyleRecord& style)
{
    const TGText* text = TextOf(object);
    if (!text || text->Empty())
        return;
    const auto face = quint32(traits ? text->TextFace() : style.FontTraits());
    const Font family = font ? text->TextFont() : style.Font();
    // Traits outside `face` are removed before those in it are added, since the family's font may
    // bring its own. If only the font is requested, a bold font in the text and an italic style
    // give an italic font that is not bold.
    style.SetFont(family.WithoutTraits(Font::AllTraits & ~face)
                      .WithTraits(face)
                      .WithSize(size ? text->TextSize() : style.FontSize()));
}

void SetTextObjAttr(const TGTextStyleRecord& style, bool font, bool size, bool traits, TGObject& object)
{
    const auto change = [&](TGText& text) {
        // Read before the font is replaced. If only the font is requested, the text thus keeps its
        // own traits, and not those of the style's font. The new font likewise starts at the
        // text's present size.
        const unsigned long face = traits ? style.FontTraits() : text.TextFace();
        if (font)
            text.SetTextFont(style.Font().WithSize(text.TextSize()));
        if (font || traits)
            text.SetFontTraits(face);
        if (size)
            text.SetTextSize(style.FontSize());
    };
    ChangeText(object, [&](TGText& text) { text.ChangeInPlace(change); });
}

// Accepts null. The color then keeps the caller's value, as it does for other kinds.
void GetTextObjColor(const TGObject* object, RGBColor& color)
{
    if (const TGText* text = object ? TextOf(*object) : nullptr)
        color = FernColor(text->TextColor()).RGB();
}

void SetTextObjColor(const Platform::Color& color, TGObject& object)
{
    ChangeText(object, [&](TGText& text) { text.SetTextColor(TGSharedResource<TGColor>(TGColor(color))); });
}

void SetTextObjColor(RGBColor color, TGObject& object)
{
    ChangeText(object, [&](TGText& text) { text.SetTextColor(FernColor(color).ColorRef()); });
}

void ReverseText(const TGSharedResource<TGColor>& ground, TGObject& object)
{
    TGAttributeRec whitePen;
    whitePen.SetPenColor(KFernWhite().ColorRef());
    ChangeAttrRec(kChangePenColor, &object, whitePen);
    SetTextObjColor(kWhiteRGB, object);
    object.SetFillColor(ground);
    object.SetFillPattern(kBlackPat());
}

// False means either centered text or no text at all.
bool TextNotJustCenter(const TGObject& object)
{
    const TGText* text = TextOf(object);
    return text && text->TextAlignmet() != TextAlignment::Center;
}

void SetTextJustification(TextAlignment alignment, TGObject& object)
{
    ChangeText(object, [&](TGText& text) { text.SetAlignment(alignment); });
}

void ForceAdvancedTextUpdate(TGObject& object)
{
    ChangeText(object, [](TGText& text) { text.RecalcBounds(); });
}

// Any alignment other than left or right stays, but the layout is still updated.
void MirrorTEJustify(const TGObjectSpec& object)
{
    ChangeText(object, [](TGText& text) {
        if (text.TextAlignmet() == TextAlignment::Left)
            text.SetAlignment(TextAlignment::Right);
        else if (text.TextAlignmet() == TextAlignment::Right)
            text.SetAlignment(TextAlignment::Left);
    });
    ForceAdvancedTextUpdate(object);
}

void MirrorTextObject(const TGObjectSpec& object, bool copy, TGPoint a, TGPoint b)
{
    if (!IsATextObj(object))
        return;
    // Must be read first, because the mirroring can alter the angle, and with `copy` the spec
    // refers to another object afterwards.
    const double angle = object->RotationAngle();
    MirrorObject(nullptr, object.Index(), object.List(), a, b, copy);
    object->SetRotationAngle(angle);
}

// For other kinds, both points become zero and the line height keeps the caller's value.
void GetTextObjInfo(const TGObject& object, TGPoint& left, TGPoint& right, double& lineHeight)
{
    const TGText* text = TextOf(object);
    if (!text) {
        left = right = {};
        return;
    }
    const TGRect& bounds = text->Bounds();
    left = bounds.TopLeft();
    right = {bounds.right, bounds.top};
    // The bounds are those of the text before rotation, so the corners are turned about its
    // center.
    for (TGPoint* corner : {&left, &right})
        RotatePtAbout(*corner, -RadToDeg(text->Angle()), bounds.MidPt());
    lineHeight = LineHeight(*text);
}

void SetToOurTextState(TGPtr<TGDB> db, const TGTextStyleRecord& style)
{
    // Cleared before the check, so that without a drawing there is nothing for RestoreOurTextState
    // to put back.
    gOldTextState.reset();
    if (!db)
        return;
    gOldTextState = TextToolStyle(db);
    db->ToolSettings().ownTextInfo = gOldTextState;
    SetToolTextAttributes(db, TextTool(), style);
}

void RestoreOurTextState(TGPtr<TGDB> db, TGTextStyleRecord& style)
{
    if (!gOldTextState)
        return;
    if (db) {
        // Must be read before the tool's own style overwrites it. Without a drawing, `style` keeps
        // the caller's value.
        style = TextToolStyle(db);
        db->ToolSettings().ownTextInfo.reset();
    }
    const TGPickboardItemRef tool = TextTool();
    SetToolTextAttributes(db, tool, *gOldTextState);
    if (tool && gOldTextState->FontColor())
        tool->SetPenColor(gOldTextState->FontColor()); // the tool's color, which does not depend on a drawing
}

TGTextStyleRecord TextToolStyle(TGPtr<TGDB> db)
{
    return GetToolTextAttributes(db, TextTool());
}

TGTextStyleRecord CurrentToolTextStyle()
{
    return GetToolTextAttributes(ActiveDrawingWindow(), CurrentTool());
}

void GetTextToolDefaults(Font& font, double& size, unsigned long& traits)
{
    const TGTextStyleRecord style = CurrentToolTextStyle();
    font = style.Font();
    size = style.FontSize();
    traits = style.FontTraits();
}

void GetTextDefault(TGPtr<TGDB> db, Font& font, double& size)
{
    constexpr double kUsualSize = 10;
    font = GetToolTextAttributes(db, CurrentTool()).Font();
    // Only `size` gets the substitute. The font that is returned keeps the size it had in the
    // tool.
    size = font.Size() > 0 ? font.Size() : kUsualSize;
}

void PutTextState(const TGTextStyleRecord& style, TGStreamBase& stream)
{
    style.Put(stream);
}

// Must mirror PutTextState, so that reading ends where writing did.
TGTextStyleRecord GetTextState(TGStreamBase& stream)
{
    TGTextStyleRecord style;
    style.Get(stream);
    return style;
}
