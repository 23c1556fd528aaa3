/*
 * Reads and changes the attributes of characters and paragraphs in the edited text. Character
 * setters end in ChangeTextRuns(), which walks the runs with a TGTextIterator and treats the
 * typing attributes as one more run. Getters end in First(), which looks at a single character.
 * Paragraph setters end in ChangeParagraphs(), which rewrites the formats of the text blocks. The
 * writes happen inside EditedText::Change(), and a setter made of several others wraps them in an
 * outer one, to keep them together.
 */
#include "Tessagram/EditTextWindow/TextAttributeFunctions.h"

#include "Platform/Text/TextFormats.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Text/TGTextIterator.h"

#include <QTextBlock>

#include <cmath>

using Platform::ParagraphStyle;
using Platform::RichText;
using Platform::TextRange;
using I = TGTextIterator;

namespace {

// A selection can have several parts, such as table cells, and a part can be empty. Callers must
// handle both.
QList<TextRange> PartsOf(const EditedText& text, TextReach reach)
{
    return reach == TextReach::selection ? text.SelectedParts() : QList{text.Text().All()};
}

/// One letter with the typing attributes, to read and change these like the attributes of a run.
RichText TypedLetter(const EditedText& text)
{
    return RichText(u"x"_qs, text.typingAttributes());
}

// Ignores the old value, so runs that differed before become equal in this attribute.
void Set(EditedText& text, const QString& kind, const QVariant& value, TextReach reach)
{
    ChangeTextRuns(text, kind, reach, [&](const QVariant&) { return value; });
}

// Skips empty parts of a selection: with parts {0, 0} and {5, 3}, it reads the character at 5. If
// there is no run to read, the result is an invalid QVariant, which the getters convert to 0,
// false or a default font.
QVariant First(const EditedText& text, const QString& kind, TextReach reach)
{
    const auto firstOf = [&](RichText& runsOf, int position) {
        I runs(runsOf, kind, {{position, 1}});
        return runs.Next() ? runs.Attribute() : QVariant();
    };
    // The whole text is one part and is read even if it is empty, so the typing attributes below
    // answer only for a selection without characters.
    for (const TextRange part : PartsOf(text, reach))
        if (part.length > 0 || reach == TextReach::wholeText)
            return firstOf(text.Text(), part.start);
    RichText letter = TypedLetter(text);
    return firstOf(letter, 0);
}

/// Includes an empty paragraph at the end, which has no run.
void ChangeParagraphs(EditedText& text, TextRange range, const std::function<void(ParagraphStyle&)>& change)
{
    // Starts with the block that contains the start of the range, and goes on while a block begins
    // at or before its end. With blocks at 0, 6 and 12, the range {2, 4} ends at 6 and changes the
    // first two blocks, but {2, 3} changes only the first.
    for (QTextBlock block = text.Text().Document().findBlock(range.start);
         block.isValid() && block.position() <= range.End(); block = block.next()) {
        // setBlockFormat() replaces the whole format. Starting from the block's own format keeps
        // whatever ParagraphStyle does not hold.
        QTextBlockFormat format = block.blockFormat();
        ParagraphStyle style = Platform::GetParagraphStyle(format);
        change(style);
        Platform::SetParagraphStyle(format, style);
        QTextCursor(block).setBlockFormat(format);
    }
}

// Without selected characters, spacing changes throughout the text, while alignment goes through
// ChangeSelectedParagraphs() and stays with the paragraphs at hand.
void ChangeSpacing(EditedText& text, TextReach reach, const std::function<void(ParagraphStyle&)>& change)
{
    if (reach == TextReach::selection && text.Selection().length > 0)
        ChangeSelectedParagraphs(text, change);
    else
        text.Change([&] { ChangeParagraphs(text, text.Text().All(), change); });
}

// For example, 1.2345 becomes 123.45, then 123, then 1.23. An invalid value gives 0.
double InHundredths(const QVariant& value)
{
    return std::round(value.toDouble() * 100) / 100;
}

} // namespace

// Characters

void ChangeTextRuns(EditedText& text, const QString& kind, TextReach reach,
                    const std::function<QVariant(const QVariant&)>& changed)
{
    // Works on the text as well as on a single typed letter. SetAttribute() applies to the run
    // that Next() has just reached, so each run gets the result for its own old value.
    const auto change = [&](RichText& runsOf, TextRange range) {
        for (I runs(runsOf, kind, {range}); runs.Next();)
            runs.SetAttribute(changed(runs.Attribute()));
    };
    // The typing attributes are changed too, so that text typed next matches the changed
    // characters. `changed` therefore also runs for the letter, and its result should depend on
    // nothing but the value it receives.
    text.Change([&] {
        RichText letter = TypedLetter(text);
        change(letter, letter.All());
        text.setTypingAttributes(letter.Attributes(0));
        const QList<TextRange> parts = PartsOf(text, reach);
        for (const TextRange part : parts) {
            change(text.Text(), part);
            // An empty cell has no characters to hold the attributes, so they go into the
            // character format of its block. Cells with "ab" and nothing give parts of length 2
            // and 0, and the second comes here. A single empty part needs no such step, as the
            // typing attributes set above cover it.
            if (part.length == 0 && parts.size() > 1) { // an empty cell: changes the attributes for typing
                RichText typed(u"x"_qs, text.Text().Attributes(part.start));
                change(typed, typed.All());
                QTextCursor(text.Text().Document().findBlock(part.start))
                    .setBlockCharFormat(Platform::ToCharFormat(typed.Attributes(0)));
            }
        }
    });
}

// The step is added to the size of each run, so differences remain: 10 and 24 with a step of 2
// become 12 and 26. A size of 1 with a step of -3 gives 0 and not -2, before CapText() is applied.
void AdjustTextSize(EditedText& text, double step, TextReach reach)
{
    ChangeTextRuns(text, I::kFontSize, reach,
                   [step](const QVariant& size) { return CapText(std::max(size.toDouble() + step, 0.0)); });
}

void SetTextFont(EditedText& text, const Platform::Font& descriptor, TextReach reach)
{
    // The descriptor may set the family or face, the size, or both. What it lacks stays as it is
    // in the text.
    text.Change([&] {
        if (!descriptor.IsNull())
            Set(text, I::kFontName, descriptor.Name(), reach);
        if (descriptor.Size() > 0)
            SetTextSize(text, descriptor.Size(), reach);
    });
}

// The font comes first because a face brings its own traits, which would replace those set before
// it. Each of the four traits is switched on or off, so the text also loses traits that the style
// lacks. A style without a color leaves the colors alone.
void SetTextStyle(EditedText& text, const TGTextStyleRecord& style)
{
    text.Change([&] {
        SetTextFont(text, style.Font());
        SetTextBold(text, style.FontTraits() & Platform::Font::Bold);
        SetTextItalic(text, style.FontTraits() & Platform::Font::Italic);
        SetTextCondense(text, style.FontTraits() & Platform::Font::Condensed);
        SetTextExtend(text, style.FontTraits() & Platform::Font::Expanded);
        if (style.FontColor())
            SetTextColor(text, style.FontColor()->Color());
    });
}

void SetTextPlain(EditedText& text, TextReach reach)
{
    // The first five are switches and become false. The other three hold a number, and get an
    // invalid value instead. Font, size, colors, kerning and baseline are not touched.
    text.Change([&] {
        for (const auto kind : {I::kFontBold, I::kFontItalic, I::kFontCondense, I::kFontExtend, I::kShadow})
            Set(text, kind, false, reach);
        for (const auto kind : {I::kUnderline, I::kOutline, I::kStrike})
            Set(text, kind, {}, reach);
    });
}

void SetTextSize(EditedText& text, double size, TextReach reach)
{
    Set(text, I::kFontSize, CapText(size), reach);
}

void SetTextColor(EditedText& text, const Platform::Color& color, TextReach reach)
{
    Set(text, I::kColor, QVariant::fromValue(color), reach);
}

void SetTextBackgroundColor(EditedText& text, const Platform::Color& color, TextReach reach)
{
    Set(text, Platform::TextAttribute::kBackgroundColor, QVariant::fromValue(color), reach);
}

void SetTextOutline(EditedText& text, double width, TextReach reach)
{
    Set(text, I::kOutline, width, reach);
}

void SetTextShadow(EditedText& text, bool on, TextReach reach)
{
    Set(text, I::kShadow, on, reach);
}

void SetFontTrait(EditedText& text, const QString& kind, bool on, TextReach reach)
{
    Set(text, kind, on, reach);
}

void SetTextBold(EditedText& text, bool on, TextReach reach)
{
    Set(text, I::kFontBold, on, reach);
}

void SetTextItalic(EditedText& text, bool on, TextReach reach)
{
    Set(text, I::kFontItalic, on, reach);
}

void SetTextCondense(EditedText& text, bool on, TextReach reach)
{
    Set(text, I::kFontCondense, on, reach);
}

void SetTextExtend(EditedText& text, bool on, TextReach reach)
{
    Set(text, I::kFontExtend, on, reach);
}

void SetTextUnderline(EditedText& text, int style, TextReach reach)
{
    Set(text, I::kUnderline, style, reach);
}

void SetTextStrike(EditedText& text, int style, TextReach reach)
{
    Set(text, I::kStrike, style, reach);
}

void SetTextKern(EditedText& text, double kerning, TextReach reach)
{
    Set(text, I::kKernAmount, kerning, reach);
}

void SetTextBaseline(EditedText& text, double offset, TextReach reach)
{
    Set(text, I::kBaseline, offset, reach);
}

// Paragraphs

void SetLineHeightMultiple(EditedText& text, double multiple, TextReach reach)
{
    ChangeSpacing(text, reach, [=](ParagraphStyle& style) { style.lineHeightMultiple = multiple; });
}

// With an amount of 2, paragraphs with a spacing of 0 and 3 get 2 and 5 if it is relative, and
// otherwise 2 each.
void SetLeading(EditedText& text, double amount, bool relative, TextReach reach)
{
    ChangeSpacing(text, reach, [=](ParagraphStyle& style) {
        style.lineSpacing = amount + (relative ? style.lineSpacing : 0);
    });
}

void ChangeSelectedParagraphs(EditedText& text, const std::function<void(ParagraphStyle&)>& change)
{
    text.Change([&] {
        for (TextRange part : text.SelectedParts()) {
            // With blocks at 0 and 6, the selection {0, 6} becomes {0, 5} and leaves the second
            // block alone. An empty part stays at length 0 and still changes the paragraph around
            // it.
            part.length = std::max(part.length - 1, 0); // excludes the paragraph that begins at its end
            ChangeParagraphs(text, part, change);
        }
    });
}

void SetTextAlignment(EditedText& text, Platform::TextAlignment alignment)
{
    ChangeSelectedParagraphs(text, [=](ParagraphStyle& style) { style.alignment = alignment; });
}

// Reading

bool FirstFontTrait(const EditedText& text, const QString& kind, TextReach reach)
{
    return First(text, kind, reach).toBool();
}

double FirstTextSize(const EditedText& text, TextReach reach)
{
    return First(text, I::kFontSize, reach).toDouble();
}

// Returns the whole font of the first run, not just its family.
Platform::Font FirstFontFamily(const EditedText& text, TextReach reach)
{
    return First(text, I::kFont, reach).value<Platform::Font>();
}

bool GetTextBold(const EditedText& text, TextReach reach)
{
    return FirstFontTrait(text, I::kFontBold, reach);
}

bool GetTextItalic(const EditedText& text, TextReach reach)
{
    return FirstFontTrait(text, I::kFontItalic, reach);
}

bool GetTextCondense(const EditedText& text, TextReach reach)
{
    return FirstFontTrait(text, I::kFontCondense, reach);
}

bool GetTextExtend(const EditedText& text, TextReach reach)
{
    return FirstFontTrait(text, I::kFontExtend, reach);
}

double GetTextOutline(const EditedText& text, TextReach reach)
{
    return First(text, I::kOutline, reach).toDouble();
}

bool GetTextShadow(const EditedText& text, TextReach reach)
{
    return First(text, I::kShadow, reach).toBool();
}

int GetTextUnderline(const EditedText& text, TextReach reach)
{
    return First(text, I::kUnderline, reach).toInt();
}

int GetTextStrike(const EditedText& text, TextReach reach)
{
    return First(text, I::kStrike, reach).toInt();
}

double GetTextKern(const EditedText& text, TextReach reach)
{
    return InHundredths(First(text, I::kKernAmount, reach));
}

double GetTextBaseline(const EditedText& text, TextReach reach)
{
    return InHundredths(First(text, I::kBaseline, reach));
}
