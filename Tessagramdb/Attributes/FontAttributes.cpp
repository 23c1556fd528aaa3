/*
 * Writes a font's name, size and traits under three keys and rebuilds a font from the same keys.
 */
#include "Tessagramdb/Attributes/FontAttributes.h"

namespace {

constexpr const char* kNameKey = "NSFontNameAttribute";
constexpr const char* kSizeKey = "NSFontSizeAttribute";
constexpr const char* kTraitsKey = "NSFontSymbolicTrait";

} // namespace

QVariantMap FontAttributes(const Platform::Font& font)
{
    return {{kNameKey, font.Name()}, {kSizeKey, font.Size()}, {kTraitsKey, font.Traits()}};
}

// Missing entries become an empty name, size 0 and traits 0.
Platform::Font FontWithAttributes(const QVariantMap& attributes)
{
    return {attributes.value(kNameKey).toString(), attributes.value(kSizeKey).toDouble(),
            attributes.value(kTraitsKey).toUInt()};
}
