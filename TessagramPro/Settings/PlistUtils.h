/*
 * Moves single values between a dictionary and typed variables, leaving the conversion to Setting.
 * Three templates do the work, and the names below them are references to their instances for
 * fixed types, so a change to a template affects them all. Lists and nested dictionaries have
 * functions of their own.
 */
#pragma once

// Access to single values of a dictionary, for data without a table as in SettingsRecord.h. When reading, the
// value does not change if the key is missing or contains something else.

#include "TessagramPro/Settings/SettingsRecord.h"

template <typename T>
void WriteSetting(const QString& key, QVariantMap& dictionary, const T& value)
{
    // Replaces an entry that already has this key.
    dictionary.insert(key, Setting::To(value));
}

template <typename T>
void ReadSetting(const QString& key, const QVariantMap& dictionary, T& value)
{
    // A missing key gives an invalid QVariant and is treated like unsuitable content. The result
    // of From is dropped, so the caller cannot tell whether anything was read.
    Setting::From(dictionary.value(key), value);
}

// The parameter is both the fallback and the result: with 5 passed in and no such key, 5 is
// returned. Without an argument the fallback is zero, false or empty.
template <typename T>
T SettingOr(const QString& key, const QVariantMap& dictionary, T value = {})
{
    ReadSetting(key, dictionary, value);
    return value;
}

// Since the type is fixed, arguments are converted to it: an int passed to NSWriteShort is stored
// as a short.
inline constexpr auto& NSWriteBool = WriteSetting<bool>;
inline constexpr auto& NSWriteChar = WriteSetting<char>;
inline constexpr auto& NSWriteShort = WriteSetting<short>;
inline constexpr auto& NSWriteUnsignedShort = WriteSetting<unsigned short>;
inline constexpr auto& NSWriteLong = WriteSetting<long>;
inline constexpr auto& NSWriteFloat = WriteSetting<float>;
inline constexpr auto& NSWriteDouble = WriteSetting<double>;
// Both names refer to the same function, so text is treated alike whichever is used.
inline constexpr auto& NSWriteCStr31 = WriteSetting<QString>;
inline constexpr auto& NSWriteCStr255 = WriteSetting<QString>;
inline constexpr auto& NSWriteTextState = WriteSetting<TGTextStyleRecord>;
inline constexpr auto& NSWriteCDPoint = WriteSetting<TGPoint>;
inline constexpr auto& NSWriteRGBColor = WriteSetting<RGBColor>;
inline constexpr auto& NSWriteUnitRecPartial = WriteSetting<TGUnitRecord>;
inline constexpr auto& NSWriteTGGradientData = WriteSetting<TGGradientData>;

// These fill a reference, so the variable must have exactly the named type; an int cannot be
// passed to NSReadShort.
inline constexpr auto& NSReadBool = ReadSetting<bool>;
inline constexpr auto& NSReadChar = ReadSetting<char>;
inline constexpr auto& NSReadShort = ReadSetting<short>;
inline constexpr auto& NSReadUnsignedShort = ReadSetting<unsigned short>;
inline constexpr auto& NSReadLong = ReadSetting<long>;
inline constexpr auto& NSReadFloat = ReadSetting<float>;
inline constexpr auto& NSReadDouble = ReadSetting<double>;
inline constexpr auto& NSReadCStr31 = ReadSetting<QString>;
inline constexpr auto& NSReadCStr255 = ReadSetting<QString>;
inline constexpr auto& NSReadTextState = ReadSetting<TGTextStyleRecord>;
inline constexpr auto& NSReadCDPoint = ReadSetting<TGPoint>;
inline constexpr auto& NSReadRGBColor = ReadSetting<RGBColor>;
inline constexpr auto& NSReadUnitRecPartial = ReadSetting<TGUnitRecord>;
inline constexpr auto& NSReadTGGradientData = ReadSetting<TGGradientData>;
// Returns the value, unlike the others. Default arguments are lost through a reference to a
// function, so the fallback must be given here.
inline constexpr auto& NSReadEnum = SettingOr<short>;

inline void NSWriteTGGradientColor(QVariantList& stops, const TGGradientColor& stop)
{
    // Colors have no key; their place in the list is the order of the calls.
    stops.append(Setting::To(stop));
}
inline void NSReadTGGradientColor(const QVariant& dictionary, TGGradientColor& stop)
{
    Setting::From(dictionary, stop);
}

// These return an empty value if the key is missing or contains something else.

inline QVariantMap NSGetDictionary(const QString& key, const QVariantMap& dictionary)
{
    return dictionary.value(key).toMap();
}
inline QVariantList NSGetArray(const QString& key, const QVariantMap& dictionary)
{
    const QVariant stored = dictionary.value(key);
    // The type is tested because toList would also convert a list of strings.
    return stored.typeId() == QMetaType::QVariantList ? stored.toList() : QVariantList();
}
inline QByteArray NSGetData(const QString& key, const QVariantMap& dictionary)
{
    return SettingOr<QByteArray>(key, dictionary);
}
