#pragma once

#include "Platform/Text/Font.h"

#include <QString>

#include <map>

/// The fonts of old drawings, which identify them by a family number and a byte of style flags.
namespace QD {

using FontMap = std::map<qint16, QString>;

enum Style : quint8 {
    Bold = 1,
    Italic = 2,
    Underline = 4,
    Outline = 8,
    Shadow = 16,
    Condense = 32,
    Extend = 64
};

struct FontInfo
{
    qint16 ascent = 0;
    qint16 descent = 0; ///< negative, since it is below the baseline
    qint16 widMax = 0;
    qint16 leading = 0;
};

/// The name in the current font map. If the number is missing, logs that once and returns the user font.
QString GetFontName(qint16 number);

/// While a drawing with its own font table is read, set that table here.
void SetFontMap(const FontMap& map);
FontMap GetFontMap();

/// Converts only the styles that are traits of a font.
quint32 LegacyFontStyleToSymbolicTraits(quint8 style);
Platform::Font LegacyFontIDToFont(qint16 number, double size, quint8 style);
/// Old drawings have several modes to blend text with what is below. All are replaced by normal painting.
constexpr int LegacyFontModeToMode(qint16)
{
    return 0;
}
FontInfo FetchFontInfo(qint16 number, double size, quint8 style);

} // namespace QD
