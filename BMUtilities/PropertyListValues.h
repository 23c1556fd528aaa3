#pragma once

#include <QVariant>

#include <concepts>
#include <string>
#include <type_traits>

namespace Platform {
class Color;
}
struct RGBColor;

// Values to and from the property lists that records keep. A colour is a dictionary of its kind and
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

// These read tolerantly, text as a number too. What is of another kind leaves the value as it was, and is
// told by false; only of a colour the components that are there count.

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
