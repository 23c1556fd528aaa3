/*
 * Looks up colors in a table in two ways: by tolerance, where the first entry that is close enough
 * wins, or by distance, where the nearest entry wins however far away it is.
 */
#include "Tessagramdb/Attributes/Tables/ColorTables.h"

#include <algorithm>
#include <cmath>

namespace {

double SquaredDistance(const Platform::Color& a, const Platform::Color& b)
{
    const double red = a.Red() - b.Red();
    const double green = a.Green() - b.Green();
    const double blue = a.Blue() - b.Blue();
    return red * red + green * green + blue * blue;
}

} // namespace

bool EqualColors(const Platform::Color& a, const Platform::Color& b)
{
    // In steps of 16-bit components, a difference of 2047 still counts as equal, one of 2100 does
    // not.
    constexpr double kTolerance = 2048.0 / 65535;
    return std::abs(a.Red() - b.Red()) < kTolerance && std::abs(a.Green() - b.Green()) < kTolerance &&
           std::abs(a.Blue() - b.Blue()) < kTolerance;
}

bool ColorExists(const Platform::Color& color, quint16& index, const TGColorTableRef& table)
{
    const auto found = std::ranges::find_if(*table, [&](const TGSharedResource<TGColor>& entry) {
        return entry && EqualColors(entry->Color(), color);
    });
    const bool exists = found != table->end();
    // Without a match in a table of 5 colors the index becomes 4. For an empty table it is 0,
    // which refers to no entry.
    const size_t last = table->empty() ? 0 : table->size() - 1;
    index = quint16(exists ? found - table->begin() : last);
    return exists;
}

void AddColor(const Platform::Color& color, quint16& index, const TGColorTableRef& table)
{
    if (ColorExists(color, index, table))
        return;
    // Taken before the append, when the size is still the position of the new entry.
    index = quint16(table->size());
    table->push_back(TGSharedResource<TGColor>(TGColor(color)));
}

size_t FindColorIndex(const TGSharedResource<TGColor>& color, const TGColorTableRef& table)
{
    const auto distance = [&](const TGSharedResource<TGColor>& entry) {
        // Null entries rank behind all others. If the color itself is null, all distances tie and
        // the result is 0, as for an empty table.
        return entry && color ? SquaredDistance(entry->Color(), color->Color()) : HUGE_VAL;
    };
    return std::ranges::min_element(*table, {}, distance) - table->begin();
}

TGSharedResource<TGColor> GetColorFromPalette(unsigned long index, const TGColorTableRef& table)
{
    if (!table || table->empty())
        return kBlackColor();
    return (*table)[std::min<size_t>(index, table->size() - 1)];
}
