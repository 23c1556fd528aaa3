#pragma once

#include "Platform/Color.h"
#include "Platform/PrintInfo.h"
#include "Platform/Text/Font.h"

#include <QVariant>

#include <variant>

/// What streams write under a class name and only once: equal objects are named by their number afterwards.
struct PlatformObject
{
    /// Nothing, a colour, a font, a dictionary (or whatever other value its text holds) or print settings.
    std::variant<std::monostate, Platform::Color, Platform::Font, QVariant, Platform::PrintInfo> value;

    bool operator==(const PlatformObject&) const = default;
};
