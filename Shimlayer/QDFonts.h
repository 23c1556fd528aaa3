#pragma once

#include "Platform/Text/Font.h"

#include <QString>

#include <map>

/// The fonts of old drawings, which name them by a family number and a byte of style bits.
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
    qint16 descent = 0; ///< negative, below the baseline
    qint16 widMax = 0;
    qint16 leading = 0;
};

/// The name that the map of now holds. A number that it lacks is logged once and gets the user font.
QString GetFontName(qint16 number);

/// A drawing with a font table of its own puts it here while it is read.
void SetFontMap(const FontMap& map);
FontMap GetFontMap();

/// Of the styles only those that a font itself can have.
quint32 LegacyFontStyleToSymbolicTraits(quint8 style);
Platform::Font LegacyFontIDToFont(qint16 number, double size, quint8 style);
/// Of the old ways to mix text with what lies under it, only plain painting is left.
constexpr int LegacyFontModeToMode(qint16)
{
    return 0;
}
FontInfo FetchFontInfo(qint16 number, double size, quint8 style);

} // namespace QD
