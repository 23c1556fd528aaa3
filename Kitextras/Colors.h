#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Color.h"

#include <QVariantMap>

// Property lists store a color as a dictionary with components from 0 to 1 under these keys.
constexpr const char* ColorRedKey = "r";
constexpr const char* ColorGreenKey = "g";
constexpr const char* ColorBlueKey = "b";
constexpr const char* ColorAlphaKey = "a";

/// Missing components are 0, so an empty dictionary is transparent black.
Platform::Color ColorWithRGBADictionary(const QVariantMap& dictionary);
QVariantMap RGBADictionary(const Platform::Color& color);

Platform::Color ColorWithRGBColor(const RGBColor& color, double alpha = 1);
/// Rounds components down, and clamps them to 0 … 65535.
RGBColor ToRGBColor(const Platform::Color& color);

Platform::Color LighterColor(const Platform::Color& color);
Platform::Color DarkerColor(const Platform::Color& color);
Platform::Color Inverted(const Platform::Color& color);
Platform::Color ColorByReducingSaturation(const Platform::Color& color, double factor);
/// A faint color, to distinguish objects while debugging.
Platform::Color RandomColor();

/// Converts a color for light windows to one for dark windows, by swapping light and dark.
Platform::Color ToDarkMode(const Platform::Color& color);
Platform::Color LightModeColorToCurrentMode(const Platform::Color& color);
