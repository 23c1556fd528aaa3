/*
 * Converts C++ values to variants for property lists and back. The readers for numbers share
 * IsNumeric, which decides by the type of the variant whether a conversion is tried. Colors are
 * dictionaries whose components are read one at a time through the reader for double, so a
 * component can also be text. Writing a color always produces the RGB kind, while reading a
 * Platform::Color also understands CMYK and Gray.
 */
#include "BMUtilities/PropertyListValues.h"

#include "Kitextras/Colors.h"
#include "Platform/Values.h"
#include "QuorCommon/TGLog.h"

#include <QDebug>

#include <array>

namespace {

const QString kKind = u"ColorKind"_qs;
const QString kAlpha = u"alpha"_qs;

/// Whether the object can be read as a number. If it exists but can't be, logs that.
bool IsNumeric(const QVariant& object, const char* wanted)
{
    // Only the type is checked. Text passes whatever it contains, and the conversion functions in
    // Platform determine the number.
    if (Platform::IsNumber(object) || object.typeId() == QMetaType::QString)
        return true;
    // A missing dictionary entry arrives as an invalid variant. That is normal, so it isn't
    // logged.
    if (object.isValid())
        TGLogError("t doesn't respond to %s - not valid. t: %s", wanted,
                   qUtf8Printable(QDebug::toString(object)));
    return false;
}

template <typename T>
bool ToWhole(const QVariant& object, T& value, const char* wanted)
{
    if (!IsNumeric(object, wanted))
        return false;
    value = T(Platform::ToInteger(object));
    return true;
}

/// Reads the components in order, until one is missing.
template <size_t N>
bool ReadComponents(const QVariantMap& color, const std::array<const char*, N>& keys,
                    std::array<double, N>& values)
{
    for (size_t i = 0; i < N; ++i) {
        // The remaining values keep what the caller put there, which is 0 in this code. With red
        // 0.5 and no green, the result is 0.5, 0, 0, even if blue exists.
        if (!CFTypeToValue(color.value(QLatin1String(keys[i])), values[i]))
            return false;
    }
    return true;
}

} // namespace

QVariant CreateCFType(const QString& value)
{
    return value;
}

QVariant CreateCFType(const std::string& bytes)
{
    // Stored as bytes, not as text, because the reader for std::string accepts nothing else.
    return QByteArray::fromStdString(bytes);
}

QVariant CreateCFType(const Platform::Color& color)
{
    return QVariantMap{{kKind, u"RGB"_qs},
                       {kAlpha, color.Alpha()},
                       {u"red"_qs, color.Red()},
                       {u"green"_qs, color.Green()},
                       {u"blue"_qs, color.Blue()}};
}

QVariant CreateCFType(const RGBColor& color, double alpha)
{
    return CreateCFType(ColorWithRGBColor(color, alpha));
}

bool CFTypeToValue(const QVariant& object, bool& value)
{
    if (!IsNumeric(object, "boolValue"))
        return false;
    value = Platform::ToBool(object);
    return true;
}

bool CFTypeToValue(const QVariant& object, short& value)
{
    return ToWhole(object, value, "shortValue");
}

bool CFTypeToValue(const QVariant& object, int& value)
{
    return ToWhole(object, value, "intValue");
}

bool CFTypeToValue(const QVariant& object, long& value)
{
    return ToWhole(object, value, "longValue");
}

bool CFTypeToValue(const QVariant& object, double& value)
{
    if (!IsNumeric(object, "doubleValue"))
        return false;
    value = Platform::ToReal(object);
    return true;
}

bool CFTypeToValue(const QVariant& object, std::string& bytes)
{
    if (object.typeId() != QMetaType::QByteArray)
        return false;
    bytes = object.toByteArray().toStdString();
    return true;
}

bool CFTypeToValue(const QVariant& object, Platform::Color& color)
{
    const QVariantMap components = object.toMap();
    double alpha = 1;
    if (components.contains(kAlpha))
        CFTypeToValue(components.value(kAlpha), alpha);

    // If the object isn't a dictionary or its kind is unknown, no branch runs: `color` stays
    // unchanged and the result is false.
    const QString kind = components.value(kKind).toString();
    bool complete = false;
    if (kind == u"RGB") {
        std::array<double, 3> rgb = {};
        complete = ReadComponents(components, std::array{"red", "green", "blue"}, rgb);
        color = Platform::Color(rgb[0], rgb[1], rgb[2], alpha);
    } else if (kind == u"CMYK") {
        std::array<double, 4> cmyk = {};
        complete = ReadComponents(components, std::array{"cyan", "magenta", "yellow", "black"}, cmyk);
        // Black darkens the other three equally. With cyan 0.5, black 0.2 and no other ink,
        // `light` is 0.8, so red is 0.5 * 0.8 = 0.4, and green and blue are 0.8.
        const double light = 1 - cmyk[3];
        color = Platform::Color((1 - cmyk[0]) * light, (1 - cmyk[1]) * light, (1 - cmyk[2]) * light, alpha);
    } else if (kind == u"Gray") {
        std::array<double, 1> gray = {};
        complete = ReadComponents(components, std::array{"gray"}, gray);
        color = Platform::Color::Gray(gray[0], alpha);
    }
    return complete;
}

bool CFTypeToValue(const QVariant& object, RGBColor& color, double& alpha)
{
    // Without this check, another type would become an empty dictionary and turn `color` black.
    if (object.typeId() != QMetaType::QVariantMap)
        return false;
    const QVariantMap components = object.toMap();
    std::array<double, 3> rgb = {};
    const bool complete = ReadComponents(components, std::array{"red", "green", "blue"}, rgb);
    color = ToRGBColor({rgb[0], rgb[1], rgb[2]});
    // Alpha is required here, unlike for Platform::Color. If a component is missing, alpha isn't
    // read and keeps its value.
    return complete && CFTypeToValue(components.value(kAlpha), alpha);
}

bool CFTypeToValue(const QVariant& object, RGBColor& color)
{
    double alpha = 1;
    return CFTypeToValue(object, color, alpha);
}
