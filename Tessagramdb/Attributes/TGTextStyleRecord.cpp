/*
 * Converts a text style to and from versioned streams and dictionaries, turns it into rich text
 * attributes and applies menu commands to it. The stream version selects the layout: real fonts
 * start at 70, names as QString, background color and decorations at 75, and colors written as
 * shared resources at 76. Put and Get test the same thresholds and must handle the same sequence
 * of values, since a stream has no markers to recover by. Dictionaries hold the colors inline, so
 * the adapter is not used.
 */
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

#include "BMUtilities/TGStreamBase.h"
#include "Platform/Text/TextAttributes.h"
#include "QuorCommon/TGLog.h"
#include "Shimlayer/QDFonts.h"
#include "Tessagramdb/Attributes/FontAttributes.h"
#include "Tessagramdb/Attributes/LegacyText.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"

using Platform::TextAlignment;
using PlatformFont = Platform::Font;

namespace {

// The first stream version that contains each field, or its present form.
constexpr qint64 kSharedColors = 76;
constexpr qint64 kDecorations = 75;
constexpr qint64 kRealFont = 70;
constexpr qint64 kName = 35;

// Put writes this number whatever the font is. On reading, the number in the stream serves at most
// to build a default name.
constexpr qint16 kLegacyFontNumber = 20;

TGSharedResource<TGColor> SharedColor(const Platform::Color& color)
{
    // A null platform color and a null handle both mean "no color"; PlainColor is the inverse.
    return color.IsNull() ? nullptr : TGSharedResource<TGColor>(TGColor(color));
}

Platform::Color PlainColor(const TGSharedResource<TGColor>& color)
{
    return color ? color->Color() : Platform::Color();
}

void PutLegacyName(const QString& name, TGStreamBase& stream)
{
    const QByteArray bytes = name.toUtf8();
    stream.PutSInt32(qint32(bytes.size()));
    // Each UTF-8 byte takes 16 bits and is sign-extended: 0x41 becomes 0x0041, but 0xC3 becomes
    // 0xFFC3. GetLegacyName keeps the low byte, which restores both. The size written before them
    // counts bytes, not characters.
    for (const char byte : bytes)
        stream.PutUInt16(quint16(qint8(byte)));
}

QString GetLegacyName(TGStreamBase& stream)
{
    const qint32 size = stream.GetSInt32();
    // The size comes from the stream, so it is checked before the array is allocated. On failure
    // the name is empty, and Get then uses a default name.
    if (!stream.CheckCount(size, sizeof(quint16)))
        return {};
    QByteArray bytes(size, Qt::Uninitialized);
    for (char& byte : bytes)
        byte = char(stream.GetUInt16());
    return TextWithLegacyBytes(bytes);
}

} // namespace

TGTextStyleRecord::TGTextStyleRecord() : mFont(u"Times"_qs, 12), mColor(kBlackColor()) {}

TGTextStyleRecord::TGTextStyleRecord(const PlatformFont& font, const TGSharedResource<TGColor>& color,
                                     TextAlignment alignment, double extraLineSpacing)
    : mFont(font.IsNull() ? PlatformFont::User(9) : font), mColor(color), mAlignment(alignment),
      mExtraLineSpacing(extraLineSpacing)
{
}

// An empty name selects the user font at the given size. The traits are added afterwards, so they
// apply to either font.
TGTextStyleRecord::TGTextStyleRecord(const QString& fontName, double size, unsigned long traits,
                                     const TGSharedResource<TGColor>& color, TextAlignment alignment,
                                     double extraLineSpacing)
    : TGTextStyleRecord((fontName.isEmpty() ? PlatformFont::User(size) : PlatformFont(fontName, size))
                            .WithTraits(quint32(traits)),
                        color, alignment, extraLineSpacing)
{
}

// Delegating to the default constructor first sets Times 12 and black. Those stay if the
// dictionary is invalid or has no font or foreground color; missing decorations and spacing become
// 0, and a missing background becomes null.
TGTextStyleRecord::TGTextStyleRecord(DictionaryAdapter*, const QVariant& dictionary) : TGTextStyleRecord()
{
    if (!dictionary.isValid())
        return;
    const QVariantMap entries = dictionary.toMap();
    const auto color = [&entries](const char* key) {
        const QVariant value = entries.value(key);
        return value.isValid() ? TGSharedResource<TGColor>(TGColor(value)) : nullptr;
    };
    if (const QVariant font = entries.value(textStyleFontAttributesKey); font.isValid())
        mFont = FontWithAttributes(font.toMap());
    mName = entries.value(textStyleNameKey, mName).toString();
    if (const auto foreground = color(textStyleForegroundColorKey))
        mColor = foreground;
    mBackgroundColor = color(textStyleBackgroundColorKey);
    mStrikethrough = qint16(entries.value(textStyleStrikethroughKey).toInt());
    mUnderline = qint16(entries.value(textStyleUnderlineKey).toInt());
    mOutline = qint16(entries.value(textStyleOutlineKey).toInt());
    mAlignment = Platform::TextAlignmentOf(entries.value(textStyleAlignmentKey).toInt());
    mExtraLineSpacing = entries.value(textStyleSpacingKey).toDouble();
}

QVariantMap TGTextStyleRecord::NSDictionaryAddingLeavesToContainer(DictionaryAdapter*) const
{
    QVariantMap dictionary{
        {textStyleNameKey, mName},
        {textStyleStrikethroughKey, int(mStrikethrough)},
        {textStyleUnderlineKey, int(mUnderline)},
        {textStyleOutlineKey, int(mOutline)},
        {textStyleAlignmentKey, int(mAlignment)},
        {textStyleSpacingKey, mExtraLineSpacing},
    };
    if (!mFont.IsNull())
        dictionary.insert(textStyleFontAttributesKey, FontAttributes(mFont));
    if (mColor)
        dictionary.insert(textStyleForegroundColorKey, QVariantMap(*mColor));
    if (mBackgroundColor)
        dictionary.insert(textStyleBackgroundColorKey, QVariantMap(*mBackgroundColor));
    return dictionary;
}

void TGTextStyleRecord::DoStyleCommand(long long command)
{
    // Any value other than 1 turns into 1, so a decoration of 2 needs two commands to reach 0.
    const auto toggle = [](qint16& decoration) { decoration = decoration == 1 ? 0 : 1; };
    switch (command) {
    // Removes only font traits; underline, outline and strikethrough keep their values.
    case cmdPlain:
        for (const auto trait :
             {PlatformFont::Bold, PlatformFont::Italic, PlatformFont::Condensed, PlatformFont::Expanded})
            mFont = mFont.WithoutTraits(trait);
        break;
    case cmdBold:
        mFont = FontByTogglingTrait(mFont, PlatformFont::Bold);
        break;
    case cmdItalic:
        mFont = FontByTogglingTrait(mFont, PlatformFont::Italic);
        break;
    case cmdCondense:
        mFont = FontByTogglingTrait(mFont, PlatformFont::Condensed);
        break;
    case cmdExtend:
        mFont = FontByTogglingTrait(mFont, PlatformFont::Expanded);
        break;
    case cmdUnderline:
        toggle(mUnderline);
        break;
    case cmdOutline:
        toggle(mOutline);
        break;
    case cmdStrikethrough:
        toggle(mStrikethrough);
        break;
    case cmdLeftJustify:
        mAlignment = TextAlignment::Left;
        break;
    case cmdCenterJustify:
        mAlignment = TextAlignment::Center;
        break;
    case cmdRightJustify:
        mAlignment = TextAlignment::Right;
        break;
    case cmdFullJustify:
        mAlignment = TextAlignment::Justified;
        break;
    case cmdAlignmentNatural:
        mAlignment = TextAlignment::Natural;
        break;
    default:
        TGLogError("Not handled.  command: %lld", command);
    }
}

QVariantMap TGTextStyleRecord::GetAttributes() const
{
    namespace TextAttribute = Platform::TextAttribute;
    Platform::ParagraphStyle paragraph;
    paragraph.alignment = mAlignment;
    paragraph.lineSpacing = mExtraLineSpacing;
    // The paragraph style is always present. The other attributes are added only if they are set,
    // so a missing key means no such attribute.
    QVariantMap attributes{{TextAttribute::kParagraph, QVariant::fromValue(paragraph)}};
    if (!mFont.IsNull())
        attributes.insert(TextAttribute::kFont, QVariant::fromValue(mFont));
    if (mColor)
        attributes.insert(TextAttribute::kColor, QVariant::fromValue(mColor->Color()));
    if (mBackgroundColor)
        attributes.insert(TextAttribute::kBackgroundColor, QVariant::fromValue(mBackgroundColor->Color()));
    if (mStrikethrough != 0)
        attributes.insert(TextAttribute::kStrikethrough, int(mStrikethrough));
    if (mUnderline != 0)
        attributes.insert(TextAttribute::kUnderline, int(mUnderline));
    if (mOutline != 0)
        attributes.insert(TextAttribute::kOutline, double(mOutline));
    return attributes;
}

void TGTextStyleRecord::Put(TGStreamBase& stream) const
{
    const qint64 version = stream.streamVersion;
    if (version < kRealFont) {
        // Only the size and, from version 35, the name come from this style; the rest are
        // constants that fill the fixed layout.
        stream.PutSInt16(kLegacyFontNumber);
        stream.PutSInt16(0);
        stream.PutDouble(mFont.Size());
        stream.PutSInt16(1);
        if (version >= kName)
            PutLegacyName(mName, stream);
        return;
    }
    if (version >= kDecorations)
        stream.PutQString(mName);
    stream.PutFont(mFont);
    if (version >= kSharedColors) {
        PutRCP(stream, mColor);
        PutRCP(stream, mBackgroundColor);
    } else {
        // Versions 70 to 74 have only the text color; 75 adds the background color. A missing
        // color is written as a null one.
        stream.PutColor(PlainColor(mColor));
        if (version >= kDecorations)
            stream.PutColor(PlainColor(mBackgroundColor));
    }
    if (version >= kDecorations) {
        stream.PutSInt16(mStrikethrough);
        stream.PutSInt16(mUnderline);
        stream.PutSInt16(mOutline);
    } else {
        // Versions 70 to 74 have this block where later ones have the decorations. Get skips the
        // same five values, and a change in their number or types would misplace the alignment and
        // spacing after them.
        stream.PutSInt16(kLegacyFontNumber);
        stream.PutSInt16(0);
        stream.PutDouble(mFont.Size());
        stream.PutSInt16(1);
        stream.PutSInt16(0);
    }
    stream.PutSInt16(qint16(mAlignment));
    stream.PutDouble(mExtraLineSpacing);
}

void TGTextStyleRecord::Get(TGStreamBase& stream)
{
    const qint64 version = stream.streamVersion;
    if (version < kRealFont) {
        const qint16 fontNumber = stream.GetSInt16();
        // Unused values must still be read, to bring the stream to the next one.
        stream.GetSInt16();
        const double size = stream.GetDouble();
        stream.GetSInt16();
        const QString name = version >= kName ? GetLegacyName(stream) : QString();
        mName = name.isEmpty() ? DefaultStyleName(fontNumber, size) : name;
        return;
    }
    if (version >= kDecorations)
        mName = stream.GetQString();
    mFont = stream.GetFont();
    if (version >= kSharedColors) {
        GetRCP(stream, mColor);
        GetRCP(stream, mBackgroundColor);
    } else {
        // What a stream below 75 lacks, namely the name, background and decorations, keeps the
        // value it had before the call.
        mColor = SharedColor(stream.GetColor());
        if (version >= kDecorations)
            mBackgroundColor = SharedColor(stream.GetColor());
    }
    if (version >= kDecorations) {
        mStrikethrough = stream.GetSInt16();
        mUnderline = stream.GetSInt16();
        mOutline = stream.GetSInt16();
    } else {
        stream.GetSInt16();
        stream.GetSInt16();
        stream.GetDouble();
        stream.GetSInt16();
        stream.GetSInt16();
    }
    mAlignment = Platform::TextAlignmentOf(stream.GetSInt16());
    mExtraLineSpacing = stream.GetDouble();
}

PlatformFont FontByTogglingTrait(const PlatformFont& font, unsigned long trait)
{
    // Adding a trait that the font already has gives an equal font, and that equality is the sign
    // to remove it: bold on a bold font changes nothing, so the result is the font without bold.
    const PlatformFont changed = font.WithTraits(quint32(trait));
    return changed == font ? font.WithoutTraits(quint32(trait)) : changed;
}

QString DefaultStyleName(short fontNumber, double size)
{
    const PlatformFont font = QD::LegacyFontIDToFont(fontNumber, size, 0);
    // Four significant digits without trailing zeros: 12 gives "12" and 10.5 gives "10.5". Passing
    // both texts to one arg call keeps a "%2" within the font name from being replaced.
    return u"%1 %2"_qs.arg(font.Name(), QString::number(size, 'g', 4));
}
