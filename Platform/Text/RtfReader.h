#pragma once

#include "Platform/Color.h"
#include "Platform/Error.h"
#include "Platform/Text/Font.h"
#include "Platform/Text/RichText.h"

namespace Platform {

/// Reads RTF with its pictures and tables, plain or packed together with attached files. What could be read
/// is given back in any case; the error says why that is not all.
RichText ReadRtf(const QByteArray& rtf, Error* error = nullptr);
/// Whether ReadRtf would give no error. Much quicker than reading.
bool IsWholeRtf(const QByteArray& rtf);

/// What ReadRtf would tell of a text, found without the document that it makes: that takes several times as
/// long, and twenty kilobytes for a word.
struct RtfSummary
{
    QString plainText;
    Font font; ///< Of the first character, like the colour; null where it has none of its own.
    Color color;
    TextAlignment alignment = TextAlignment::Natural; ///< Of the first paragraph.
    bool isPlain = false;    ///< Whether that is all: one paragraph of this look, without any other style.
    bool hasItsFonts = true; ///< Whether all that it names are installed.
};
RtfSummary SummaryOfRtf(const QByteArray& rtf);

} // namespace Platform
