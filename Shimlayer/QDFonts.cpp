/*
 * Turns the family numbers and style bytes of old drawings into fonts and their rounded
 * measurements. All lookups share one map for the whole process, so a map set for one drawing
 * stays in force until another replaces it.
 */
#include "Shimlayer/QDFonts.h"

#include "QuorCommon/TGLog.h"

#include <algorithm>
#include <cmath>
#include <limits>

using Platform::Font;

namespace QD {

namespace {

// Returns a reference, so callers change the shared map itself.
FontMap& CurrentMap()
{
    static FontMap map = {
        {0, u"Times"_qs},    {1, u"Times"_qs},      {2, u"Times"_qs},      {3, u"Geneva"_qs},
        {4, u"Courier"_qs},  {5, u"Times"_qs},      {6, u"Times"_qs},      {7, u"Times"_qs},
        {8, u"Times"_qs},    {9, u"Helvetica"_qs},  {11, u"Helvetica"_qs}, {12, u"Helvetica"_qs},
        {20, u"Times"_qs},   {21, u"Helvetica"_qs}, {22, u"Courier"_qs},   {23, u"Symbol"_qs},
        {24, u"Courier"_qs},
    };
    return map;
}

// Clamps before converting, since a double outside the range of qint16 has no defined result.
// 40000 becomes 32767, and halves round away from zero.
qint16 Rounded(double value)
{
    constexpr double kMost = std::numeric_limits<qint16>::max();
    return qint16(std::clamp(std::round(value), -kMost, kMost));
}

} // namespace

QString GetFontName(qint16 number)
{
    FontMap& map = CurrentMap();
    const auto found = map.find(number);
    if (found != map.end())
        return found->second;
    const QString name = Font::User().Name();
    TGLogError("familyID (%d) not found in font map. Returning '%s'.", number, qUtf8Printable(name));
    // Remembering the fallback keeps the next lookup from logging again, until SetFontMap discards
    // it.
    map.emplace(number, name);
    return name;
}

void SetFontMap(const FontMap& map)
{
    CurrentMap() = map;
}

FontMap GetFontMap()
{
    return CurrentMap();
}

// Flags without a matching trait are dropped: 5, bold and underlined, gives only bold.
quint32 LegacyFontStyleToSymbolicTraits(quint8 style)
{
    quint32 traits = 0;
    if (style & Bold)
        traits |= Font::Bold;
    if (style & Italic)
        traits |= Font::Italic;
    if (style & Condense)
        traits |= Font::Condensed;
    if (style & Extend)
        traits |= Font::Expanded;
    return traits;
}

Font LegacyFontIDToFont(qint16 number, double size, quint8 style)
{
    return Font(GetFontName(number), size).WithTraits(LegacyFontStyleToSymbolicTraits(style));
}

FontInfo FetchFontInfo(qint16 number, double size, quint8 style)
{
    const Font font = LegacyFontIDToFont(number, size, style);
    return {Rounded(font.Ascent()), Rounded(font.Descent()), Rounded(font.MaximumAdvance()),
            Rounded(font.Leading())};
}

} // namespace QD
