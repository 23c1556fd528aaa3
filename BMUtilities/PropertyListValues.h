#pragma once

#include <QVariant>

#include <concepts>
#include <string>
#include <type_traits>

namespace Platform {
class Color;
}
struct RGBColor;

// Converts values to and from the property lists in records. A color is a dictionary with its kind and its
// components.

template <typename T>
requires std::is_arithmetic_v<T> QVariant CreateCFType(T value)
{
    if constexpr (std::integral<T> && !std::same_as<T, bool>)
        return qlonglong(value);
    else
        return value;
}
QVariant CreateCFType(const QString& value);
QVariant CreateCFType(const std::string& bytes);
QVariant CreateCFType(const Platform::Color& color);
QVariant CreateCFType(const RGBColor& color, double alpha = 1);

// These are tolerant: text is accepted as a number, for example. If the type does not fit, they return false
// and leave the value unchanged. For colors, they still use the components that exist.

bool CFTypeToValue(const QVariant& object, bool& value);
bool CFTypeToValue(const QVariant& object, short& value);
bool CFTypeToValue(const QVariant& object, int& value);
bool CFTypeToValue(const QVariant& object, long& value);
bool CFTypeToValue(const QVariant& object, double& value);
bool CFTypeToValue(const QVariant& object, std::string& bytes);
bool CFTypeToValue(const QVariant& object, Platform::Color& color);
bool CFTypeToValue(const QVariant& object, RGBColor& color, double& alpha);
bool CFTypeToValue(const QVariant& object, RGBColor& color);

template <typename T>
bool CFDictionaryElementToValue(const QVariantMap& dictionary, const QString& key, T& value)
{
    return CFTypeToValue(dictionary.value(key), value);
}
