/*
 * Reads and changes the attributes of a whole text. Readers that take no index answer from the
 * summary of AtAGlance() or from the first character. Setters go through a TGTextIterator, which
 * changes the working view run by run and flushes it to the data when its loop ends.
 * SetTextAttrsCommand() turns menu commands into these calls, so a toggle reads the start of the
 * text and gives all of it the opposite.
 */
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/Text/TGTextIterator.h"
#include "Tessagramdb/Text/TextCase.h"

#include <cmath>

using Platform::Font;
using Platform::TextAlignment;
using I = TGTextIterator;

constexpr double kUsualSize = 12;

// The range covers one character, so a text of mixed values reports only the value at its start.
// Without any run the result is an invalid QVariant, which the callers' conversions turn into 0,
// false, an empty string or a null font or color.
QVariant TGText::FirstAttribute(const QString& name) const
{
    I runs(GetWorkingView(), name, {{0, 1}});
    return runs.Next() ? runs.Attribute() : QVariant();
}

// The loop must run until Next() returns false, since only then is the changed view flushed to the
// data. A name for a part of an attribute, such as kFontBold, leaves the other parts of each run's
// value alone.
void TGText::SetAttribute(const QString& name, const QVariant& value)
{
    for (I runs(this, name); runs.Next();)
        runs.SetAttribute(value);
}

// One character

QString TGText::FontName(int index) const
{
    const auto font = GetWorkingView().Attribute(I::kFont, index).value<Font>();
    return font.IsNull() ? u"Helvetica"_qs : font.Name();
}

double TGText::Size(int index) const
{
    constexpr double kNoSize = 1e-12;
    const auto font = GetWorkingView().Attribute(I::kFont, index).value<Font>();
    return font.IsNull() || std::abs(font.Size()) <= kNoSize ? kUsualSize : font.Size();
}

TGSharedResource<TGColor> TGText::Color(int index) const
{
    const auto color = GetWorkingView().Attribute(I::kColor, index).value<Platform::Color>();
    return color.IsNull() ? kBlackColor() : TGSharedResource<TGColor>(TGColor(color));
}

void TGText::GetOldFont(int, short& font, short& face) const
{
    constexpr short kHelvetica = 21;
    font = kHelvetica;
    face = 0;
}

// Characters

Font TGText::TextFont() const
{
    // A summary without a font means the user's font, as does a run without one below. If there is
    // no run at all, the result is a null font, for which TextSize() has a fallback.
    if (const Platform::RtfSummary* const glance = AtAGlance())
        return glance->font.IsNull() ? Font::User() : glance->font;
    return FirstAttribute(I::kFont).value<Font>();
}

void TGText::SetTextFont(const Font& font)
{
    if (!font.IsNull())
        SetAttribute(I::kFont, QVariant::fromValue(font));
}

QString TGText::TextFontName() const
{
    return FirstAttribute(I::kFontName).toString();
}

void TGText::SetTextFontName(const QString& name)
{
    // Each run keeps its size, and its traits too if the name is that of a family.
    if (!name.isNull())
        SetAttribute(I::kFontName, name);
}

double TGText::TextSize() const
{
    const Font font = TextFont();
    return font.IsNull() ? kUsualSize : font.Size();
}

void TGText::SetTextSize(double size)
{
    constexpr double kRounding = 1e-6; // 8.2 is 8199.999… thousandths
    // Cuts off after thousandths: 12.3456 becomes 12.345, while the added millionth lifts
    // 8199.999… over 8200, so that 8.2 stays 8.2.
    SetAttribute(I::kFontSize, std::floor(size * 1000 + kRounding) / 1000);
}

TGSharedResource<TGColor> TGText::TextColor() const
{
    const Platform::RtfSummary* const glance = AtAGlance();
    const auto color = glance ? glance->color : FirstAttribute(I::kColor).value<Platform::Color>();
    return color.IsNull() ? kBlackColor() : TGSharedResource<TGColor>(TGColor(color));
}

void TGText::SetTextColor(const TGSharedResource<TGColor>& color)
{
    if (color)
        SetAttribute(I::kColor, QVariant::fromValue(color->Color()));
}

double TGText::TextOutline() const
{
    return FirstAttribute(I::kOutline).toDouble();
}

void TGText::SetTextOutline(double width)
{
    SetAttribute(I::kOutline, width);
}

bool TGText::TextShadow() const
{
    return FirstAttribute(I::kShadow).toBool();
}

void TGText::SetTextShadow(bool on)
{
    SetAttribute(I::kShadow, on);
}

bool TGText::TextBold() const
{
    return FirstAttribute(I::kFontBold).toBool();
}

void TGText::SetTextBold(bool on)
{
    SetAttribute(I::kFontBold, on);
}

bool TGText::TextItalic() const
{
    return FirstAttribute(I::kFontItalic).toBool();
}

void TGText::SetTextItalic(bool on)
{
    SetAttribute(I::kFontItalic, on);
}

bool TGText::TextCondense() const
{
    return FirstAttribute(I::kFontCondense).toBool();
}

void TGText::SetTextCondense(bool on)
{
    SetAttribute(I::kFontCondense, on);
}

bool TGText::TextExtend() const
{
    return FirstAttribute(I::kFontExtend).toBool();
}

void TGText::SetTextExtend(bool on)
{
    SetAttribute(I::kFontExtend, on);
}

int TGText::TextUnderline() const
{
    return FirstAttribute(I::kUnderline).toInt();
}

void TGText::SetTextUnderline(int style)
{
    SetAttribute(I::kUnderline, style);
}

int TGText::TextStrikethrough() const
{
    return FirstAttribute(I::kStrike).toInt();
}

void TGText::SetTextStrikethrough(int style)
{
    SetAttribute(I::kStrike, style);
}

unsigned long TGText::TextFace() const
{
    return TextFont().Traits();
}

// Adds to the traits that each run has and removes none, whereas SetFontTraits() replaces them.
void TGText::SetTextFace(unsigned long traits)
{
    for (I runs(this, I::kFont); runs.Next();)
        runs.SetAttribute(QVariant::fromValue(runs.Attribute().value<Font>().WithTraits(quint32(traits))));
}

void TGText::SetFontTraits(unsigned long traits)
{
    for (I runs(this, I::kFont); runs.Next();) {
        // The mask holds the traits that aren't wanted. If only bold is asked for, an italic run
        // loses italic here and gains bold in the next step; with 0 it loses all of them.
        const Font plain = runs.Attribute().value<Font>().WithoutTraits(Font::AllTraits & ~quint32(traits));
        runs.SetAttribute(QVariant::fromValue(plain.WithTraits(quint32(traits))));
    }
}

// Each call makes its own pass and flush. Font family, size, color, strikethrough and paragraph
// attributes stay as they are.
void TGText::SetTextPlain()
{
    SetTextOutline(0);
    SetTextShadow(false);
    SetFontTraits(0);
    SetTextUnderline(0);
}

// Paragraphs

double TGText::Leading() const
{
    const double leading = FirstAttribute(I::kLineSpacing).toDouble();
    return leading == 0 ? 1 : leading;
}

void TGText::SetLeading(double leading)
{
    SetAttribute(I::kLineSpacing, leading);
}

void TGText::AddLeading(double amount)
{
    // Each run starts from its own value, so paragraphs with different spacing keep their
    // differences.
    for (I runs(this, I::kLineSpacing); runs.Next();)
        runs.SetAttribute(runs.Attribute().toDouble() + amount);
}

double TGText::LineHeightMultiple() const
{
    const double multiple = FirstAttribute(I::kLineHeightMultiple).toDouble();
    return multiple == 0 ? 1 : multiple;
}

void TGText::SetLineHeightMultiple(double multiple)
{
    SetAttribute(I::kLineHeightMultiple, multiple);
}

TextAlignment TGText::TextAlignmet() const
{
    const Platform::RtfSummary* const glance = AtAGlance();
    return glance ? glance->alignment : Platform::TextAlignmentOf(FirstAttribute(I::kAlign).toInt());
}

void TGText::SetAlignment(TextAlignment alignment)
{
    SetAttribute(I::kAlign, int(alignment));
}

// Styles and commands

TGTextStyleRecord TGText::TextStyle() const
{
    constexpr double kExtraLineSpacing = 1;
    // Alignment and spacing are fixed values here, not read from the text.
    return {TextFont(), TextColor(), TextAlignment::Left, kExtraLineSpacing};
}

// The bits of parts choose what is taken over. Font and face together replace each run's font but
// keep its size; the font alone changes the family and keeps the traits; the face alone changes
// the traits and keeps the family. Size and color follow in passes of their own.
void TGText::SetTextStyle(const TGTextStyleRecord& style, short parts)
{
    const Font& font = style.Font();
    const bool takesFont = parts & kStyleFont && !font.IsNull(), takesFace = parts & kStyleFace;
    if (takesFont && takesFace) {
        // Also applies traits that are simulated, since the family has no such face.
        for (I runs(this, I::kFont); runs.Next();)
            runs.SetAttribute(QVariant::fromValue(font.WithSize(runs.Attribute().value<Font>().Size())));
    } else if (takesFont) {
        SetTextFontName(font.FamilyName());
    } else if (takesFace) {
        SetFontTraits(font.Traits());
    }
    if (parts & kStyleSize)
        SetTextSize(style.FontSize());
    if (parts & kStyleColor)
        SetTextColor(style.FontColor());
}

void TGText::DoStylesMenu(TGPtr<TGDB> db, long long command)
{
    const std::vector<TGTextStyleRecord>& styles = db->GetStyleTable();
    // A command below cmdSetTextStyle gives a negative difference, which becomes a huge unsigned
    // index, so one comparison rejects both ends. The command cmdSetTextStyle + 2 picks styles[2]
    // if the table has at least three entries.
    if (const auto index = std::size_t(command - cmdSetTextStyle); index < styles.size())
        SetTextStyle(styles[index], kWholeStyle);
}

void TGText::ChangeCase(long long command)
{
    // This changes the working view without an iterator, so the new letters have to be flushed to
    // the data here.
    ChangeTextCase(GetWorkingView(), GetWorkingView().All(), command);
    FlushWorkToData();
}

void TGText::SetTextAttrsCommand(TGPtr<TGDB> db, long long command)
{
    constexpr double kOutlineWidth = 3;
    switch (command) {
    case cmdPlain:
        return SetTextPlain();
    case cmdBold:
        // Toggles go by the first character: if it is bold and the rest isn't, the command removes
        // bold everywhere, and choosing it again makes the whole text bold.
        return SetTextBold(!TextBold());
    case cmdItalic:
        return SetTextItalic(!TextItalic());
    case cmdUnderline:
        return SetTextUnderline(TextUnderline() == 0);
    case cmdOutline:
        return SetTextOutline(TextOutline() == 0 ? kOutlineWidth : 0);
    case cmdShadow:
        return SetTextShadow(!TextShadow());
    case cmdCondense:
        return SetTextCondense(!TextCondense());
    case cmdExtend:
        return SetTextExtend(!TextExtend());
    case cmdStrikethrough:
        return SetTextStrikethrough(TextStrikethrough() == 0);
    case cmdLowerCase:
    case cmdUpperCase:
    case cmdTitleCase:
        return ChangeCase(command);
    case cmdTextLeadingIncrease:
        return AddLeading(1);
    case cmdTextLeadingDecrease:
        return AddLeading(-1);
    }

    static const QHash<long long, TextAlignment> kAlignments = {
        {cmdLeftJustify, TextAlignment::Left},
        {cmdCenterJustify, TextAlignment::Center},
        {cmdRightJustify, TextAlignment::Right},
        {cmdFullJustify, TextAlignment::Justified},
        {cmdAlignmentNatural, TextAlignment::Natural}};
    if (const auto alignment = kAlignments.constFind(command); alignment != kAlignments.constEnd()) {
        // Captions ignore alignment commands, which still count as handled and aren't logged.
        if (!mIsCaption)
            SetAlignment(*alignment);
    } else if (command >= cmdSetTextStyle && command <= cmdLastTextStyle) {
        DoStylesMenu(db, command);
    } else {
        TGLogError("SetTextAttrsCommand - command not handled. command: %lld", command);
    }
}
