#pragma once

#include "Platform/Color.h"
#include "Platform/PrintInfo.h"
#include "Platform/Text/Font.h"

#include <QVariant>

#include <variant>

/// An object that streams write with its class name, and only once. Later occurrences of an equal object
/// refer to its number.
struct PlatformObject
{
    /// Nothing, a color, a font, print settings, or any value that JSON can represent, usually a dictionary.
    std::variant<std::monostate, Platform::Color, Platform::Font, QVariant, Platform::PrintInfo> value;

    bool operator==(const PlatformObject&) const = default;
};
