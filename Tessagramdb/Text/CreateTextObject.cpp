/*
 * Builds captions in three ways, each replacing whatever the given object held before.
 * StartCaption makes the empty text, then its contents and style are set, and only then is it
 * moved, because the placement depends on the finished font and width. The variant that takes a
 * font builds a style and passes it to the one that takes a style.
 */
#include "Tessagramdb/Text/CreateTextObject.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/StTextChanges.h"
#include "Tessagramdb/Text/TGText.h"

namespace {

TGText& StartCaption(TGObject& object)
{
    object = TGObject(TGObjectType::kAdvText);
    object.SetFillPattern(kNonePat());
    TGText& caption = *object.TextData();
    caption.SetIsCaption(true);
    return caption;
}

/// The distance from the top left corner of a text to its first baseline.
TGPoint ToBaseline(const TGText& text)
{
    return {0, text.TextFont().Ascent() + text.ExtraAscent()};
}

} // namespace

bool CreateTextObject(const QString& text, double size, bool bold, bool italic, double angle,
                      const TGPoint& point, TGObject& object)
{
    TGText& caption = StartCaption(object);
    const StTextChanges changes(caption);
    caption.SetText(text);
    caption.SetAngle(angle);
    if (text.isEmpty()) {
        // An empty text gets no size or face, and is moved by the whole point without allowing for
        // a baseline.
        caption.Offset(point);
        return false;
    }
    caption.SetTextSize(size);
    if (bold)
        caption.SetTextBold(true);
    if (italic)
        caption.SetTextItalic(true);
    // Must follow the size and face, which decide the ascent. With an ascent of 12 in total and
    // the point (100, 200), the text moves by (100, 188), which puts its baseline at 200.
    caption.Offset(point - ToBaseline(caption));
    return true;
}

void CreateTextObject(const QString& text, const TGTextStyleRecord& style, Platform::TextAlignment alignment,
                      const TGPoint& point, TextBaseLoc location, TGObject& object)
{
    TGText& caption = StartCaption(object);
    {
        // The block ends the life of changes before the width is read below.
        const StTextChanges changes(caption);
        caption.SetText(text);
        caption.SetTextStyle(style, TGText::kWholeStyle);
        // Set after the style, so that this alignment replaces the one in the style.
        caption.SetAlignment(alignment);
        caption.SetLeading(0);
    }
    caption.Offset(point);
    // For a width of 80, an ascent of 12 and the point (100, 200), the top left corner ends at
    // (60, 188). An empty text keeps its corner on the point.
    if (location == TextBaseLoc::baselineCenter && !text.isEmpty())
        caption.Offset(-(ToBaseline(caption) + TGPoint(caption.Bounds().Width() / 2, 0)));
}

void CreateTextObject(const QString& text, const Platform::Font& font, double size,
                      Platform::TextAlignment alignment, const TGPoint& point, double angle, TGObject& object)
{
    const TGTextStyleRecord style(font.WithSize(size), kBlackColor(), alignment, 1);
    CreateTextObject(text, style, alignment, point, TextBaseLoc::baselineCenter, object);
    // Rotation comes last, since the centering uses the width of the upright text.
    if (angle != 0)
        RotateObj(nullptr, &object, angle, point);
}
