#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Color.h"

#include <QVariantMap>

// The form that colours have in property lists: components from 0 to 1 under these keys.
constexpr const char* ColorRedKey = "r";
constexpr const char* ColorGreenKey = "g";
constexpr const char* ColorBlueKey = "b";
constexpr const char* ColorAlphaKey = "a";

/// What is missing reads as 0, so an empty dictionary is a transparent black.
Platform::Color ColorWithRGBADictionary(const QVariantMap& dictionary);
QVariantMap RGBADictionary(const Platform::Color& color);

Platform::Color ColorWithRGBColor(const RGBColor& color, double alpha = 1);
/// Components are cut, not rounded, and pinned to 0 … 65535.
RGBColor ToRGBColor(const Platform::Color& color);

Platform::Color LighterColor(const Platform::Color& color);
Platform::Color DarkerColor(const Platform::Color& color);
Platform::Color Inverted(const Platform::Color& color);
Platform::Color ColorByReducingSaturation(const Platform::Color& color, double factor);
/// Faint, to tell things apart while debugging.
Platform::Color RandomColor();

/// What a colour that was chosen for light windows becomes in dark ones: light and dark change places.
Platform::Color ToDarkMode(const Platform::Color& color);
Platform::Color LightModeColorToCurrentMode(const Platform::Color& color);
