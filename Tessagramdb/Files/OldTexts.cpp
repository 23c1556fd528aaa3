/*
 * Builds TGText objects from old texts whose characters are UTF-8 or Mac Roman. The characters are
 * set first and the styles afterwards, because the styles apply to ranges of the finished text.
 * Both steps test the encoding with IsUtf8, so that they agree on what a byte position means.
 */
#include "Tessagramdb/Files/OldTexts.h"

#include "QuorCommon/TGLog.h"
#include "Shimlayer/QDFonts.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Text/TGText.h"

#include <QStringDecoder>

namespace {

bool IsUtf8(const QByteArray& characters)
{
    QStringDecoder decoder(QStringDecoder::Utf8);
    // The decoder works only when its result is converted to a QString, so without this variable
    // hasError() would report nothing.
    const QString decoded = decoder(characters);
    return !decoder.hasError();
}

} // namespace

std::unique_ptr<TGText> CreateAdvancedTextFromWEHandle(const OldStyledText& styled, double angle)
{
    auto text = std::make_unique<TGText>(styled.viewRect, styled.isCaption);
    text->SetAngle(angle);
    text->SetText(IsUtf8(styled.characters) ? QString::fromUtf8(styled.characters)
                                            : QString(QStringDecoder("macintosh")(styled.characters)));
    ApplyWEStylesToAdvancedText(styled, text.get());
    text->SetAlignment(styled.alignment);
    return text;
}

void ApplyWEStylesToAdvancedText(const OldStyledText& styled, TGText* text)
{
    using namespace Platform::TextAttribute;
    const bool isUtf8 = IsUtf8(styled.characters);
    // Converts a byte position to a QString position. In UTF-8, "é" takes two bytes, so byte 3 of
    // "éa" is position 2; in Mac Roman, each byte is one character.
    const auto place = [&](int byte) {
        return isUtf8 ? int(QString::fromUtf8(styled.characters.left(byte)).size()) : byte;
    };
    Platform::RichText& view = text->GetWorkingView();
    for (const auto& [start, length, font, face, size, color] : styled.runs) {
        const int first = place(start);
        view.SetAttributes({{kFont, QVariant::fromValue(QD::LegacyFontIDToFont(font, size, face))},
                            {kColor, QVariant::fromValue(TGColor(color).Color())}},
                           {first, place(start + length) - first});
    }
    text->FlushWorkToData();
}

std::unique_ptr<TGText> CreateAdvancedTextFromHText2(const QByteArray& record)
{
    TGSimpleStream stream(record, TGStreamBase::kNoHeader);
    auto text = std::make_unique<TGText>(stream.GetTGRect(), false);
    text->SetAngle(stream.GetDouble());
    TGLogError("The characters of an old text cannot be read.");
    return text;
}
