#pragma once

#include "Platform/Color.h"
#include "Platform/Error.h"
#include "Platform/Text/Font.h"
#include "Platform/Text/RichText.h"

namespace Platform {

/// Reads RTF with its pictures and tables, either plain or packaged with attached files. If an error occurs,
/// returns everything that could be read.
RichText ReadRtf(const QByteArray& rtf, Error* error = nullptr);
/// Whether ReadRtf would succeed. Much faster than reading.
bool IsWholeRtf(const QByteArray& rtf);

/// Information about an RTF text, found without creating a document, which would take several times as long
/// and twenty kilobytes for a single word.
struct RtfSummary
{
    QString plainText;
    Font font; ///< Of the first character, like the color. Null if not specified.
    Color color;
    TextAlignment alignment = TextAlignment::Natural; ///< Of the first paragraph.
    bool isPlain = false;    ///< Whether the text is a single paragraph with exactly this look.
    bool hasItsFonts = true; ///< Whether all fonts in the text are installed.
};
RtfSummary SummaryOfRtf(const QByteArray& rtf);

} // namespace Platform
