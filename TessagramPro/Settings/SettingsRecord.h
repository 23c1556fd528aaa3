#pragma once

// A settings record consists of its members with their default values, and of one table of keys that is used
// both to read and to write them:
//
//     struct aRotToolRec : SettingsRecord<aRotToolRec>
//     {
//         bool RotItems = true;
//         double AngIncrement = 5;
//         aRotModeRec Mode;
//
//         void Keys(SettingKeys& key)
//         {
//             key("RotItems", RotItems);
//             key("AngIncrement", AngIncrement, 0, 360);
//             key("RotMode", Mode);
//         }
//     };
//
// A member may be a flag, a number, an enumeration, a QString, a QByteArray, a point, an RGBColor, a unit
// record, a text style, a gradient, another record, or a std::vector of any of these. Files come from
// outside: a value that is missing, of another type, not finite or out of its range leaves its member as it
// is.

#include "Platform/Values.h"
#include "QuorCommon/TGPoint.h"

#include <QVariantMap>

#include <cmath>
#include <concepts>
#include <limits>
#include <type_traits>
#include <vector>

class SettingKeys;
class TGGradientColor;
class TGGradientData;
class TGTextStyleRecord;
class TGUnitRecord;
struct RGBColor;

template <typename T>
concept HasSettingKeys = requires(T record, SettingKeys& key)
{
    record.Keys(key);
};
template <typename T>
concept SettingNumber = std::is_arithmetic_v<T> || std::is_enum_v<T>;

/// Converts each type to its stored form and back. For an invalid value, `From` returns false and changes
/// nothing.
namespace Setting {

QVariant To(const QString& text);
QVariant To(const QByteArray& data);
QVariant To(const TGPoint& point);
QVariant To(const RGBColor& color);
/// Stores only scale, units and accuracy.
QVariant To(const TGUnitRecord& units);
QVariant To(const TGTextStyleRecord& style);
/// Does not store the opacity.
QVariant To(const TGGradientColor& stop);
QVariant To(const TGGradientData& gradient);

bool From(const QVariant& stored, QString& text);
bool From(const QVariant& stored, QByteArray& data);
bool From(const QVariant& stored, TGPoint& point);
bool From(const QVariant& stored, RGBColor& color);
bool From(const QVariant& stored, TGUnitRecord& units);
bool From(const QVariant& stored, TGTextStyleRecord& style);
bool From(const QVariant& stored, TGGradientColor& stop);
bool From(const QVariant& stored, TGGradientData& gradient);

template <SettingNumber T>
QVariant To(T number)
{
    if constexpr (std::same_as<T, bool>)
        return number;
    else if constexpr (std::floating_point<T>)
        return double(number);
    else
        return qlonglong(number);
}

/// Accepts any type of number whose value fits. Enumerations have 16 bits in files.
template <SettingNumber T>
bool From(const QVariant& stored, T& number)
{
    if (!Platform::IsNumber(stored) || !std::isfinite(Platform::ToReal(stored)))
        return false;
    if constexpr (std::same_as<T, bool>) {
        number = Platform::ToBool(stored);
    } else {
        using Limits = std::numeric_limits<std::conditional_t<std::is_enum_v<T>, qint16, T>>;
        const double real = Platform::ToReal(stored);
        if (real < double(Limits::lowest()) || real > double(Limits::max()))
            return false;
        if constexpr (std::floating_point<T>)
            number = T(real);
        else
            number = T(Platform::ToInteger(stored));
    }
    return true;
}

template <HasSettingKeys Record>
QVariant To(Record record);
template <HasSettingKeys Record>
bool From(const QVariant& stored, Record& record);

template <typename T>
QVariant To(const std::vector<T>& list)
{
    QVariantList stored;
    for (const T& each : list)
        stored.append(To(each));
    return stored;
}

/// Leaves out invalid entries.
template <typename T>
bool From(const QVariant& stored, std::vector<T>& list)
{
    if (stored.typeId() != QMetaType::QVariantList)
        return false;
    list.clear();
    for (const QVariant& entry : stored.toList())
        if (T each{}; From(entry, each))
            list.push_back(std::move(each));
    return true;
}

} // namespace Setting

/// Reads or writes a record according to its table. Each call is one row of the table.
class SettingKeys
{
public:
    enum Direction { Reading, Writing };

    SettingKeys(Direction direction, QVariantMap& dictionary) : mDirection(direction), mDictionary(dictionary)
    {
    }

    /// For a table that must adjust its members after reading.
    bool IsReading() const { return mDirection == Reading; }
    /// Returns false for a key that an older program did not store.
    bool Holds(const QString& key) const { return mDictionary.contains(key); }

    /// An enumeration that many records use needs a function `bool IsKnown(TheEnumeration)` beside it. Any
    /// other enumeration needs a row with a range.
    template <typename T>
    void operator()(const QString& key, T& member)
    {
        if constexpr (std::is_enum_v<T>)
            Where(key, member, [](T value) { return IsKnown(value); });
        else if (IsReading())
            Setting::From(mDictionary.value(key), member);
        else
            mDictionary.insert(key, Setting::To(member));
    }
    /// Accepts values from `least` to `most`, both included.
    template <SettingNumber T>
    void operator()(const QString& key, T& member, double least,
                    double most = std::numeric_limits<double>::max())
    {
        Where(key, member, [=](T value) { return double(value) >= least && double(value) <= most; });
    }
    /// Accepts values that pass the test.
    template <typename T, std::predicate<T> Test>
    void Where(const QString& key, T& member, Test accepts)
    {
        if (!IsReading())
            mDictionary.insert(key, Setting::To(member));
        else if (T read = member; Setting::From(mDictionary.value(key), read) && accepts(read))
            member = std::move(read);
    }
    /// For a size that is used as a divisor or as a step.
    void AboveZero(const QString& key, double& member)
    {
        Where(key, member, [](double value) { return value > 0; });
    }

private:
    Direction mDirection;
    QVariantMap& mDictionary;
};

template <HasSettingKeys Record>
QVariant Setting::To(Record record)
{
    QVariantMap dictionary;
    SettingKeys key(SettingKeys::Writing, dictionary);
    record.Keys(key);
    return dictionary;
}

template <HasSettingKeys Record>
bool Setting::From(const QVariant& stored, Record& record)
{
    if (stored.typeId() != QMetaType::QVariantMap)
        return false;
    QVariantMap dictionary = stored.toMap();
    SettingKeys key(SettingKeys::Reading, dictionary);
    record.Keys(key);
    return true;
}

/// The functions that every record has because of its table. SettingsFile.h stores a record in a file.
template <typename Record>
struct SettingsRecord
{
    /// As a dictionary inside the parent.
    void Write(const QString& key, QVariantMap& parent) const { parent.insert(key, Setting::To(Self())); }
    void Read(const QString& key, const QVariantMap& parent) { Setting::From(parent.value(key), Self()); }
    /// As keys of the dictionary itself.
    void Write(QVariantMap& dictionary) const { dictionary.insert(Setting::To(Self()).toMap()); }
    void Read(const QVariantMap& dictionary) { Setting::From(dictionary, Self()); }

    bool operator==(const SettingsRecord&) const = default;

private:
    Record& Self() { return static_cast<Record&>(*this); }
    const Record& Self() const { return static_cast<const Record&>(*this); }
};
