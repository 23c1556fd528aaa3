/*
 * Reads and writes preferences through Defaults::Standard(), converting between stored variants
 * and C++ types. The Get overloads fetch the value with the getter for the type. Except for
 * colors, they then ask the store separately whether the key exists. Colors and points are kept as
 * dictionaries, so they pass through GetDictionary and the Set for variants.
 */
#include "BMUtilities/PreferenceManager.h"

#include "Kitextras/Colors.h"
#include "Platform/Defaults.h"

#include <QDateTime>

using Platform::Defaults;

namespace {

/// Sets `value`, and returns whether the key is set.
template <typename T>
bool Take(const QString& key, T& value, const T& found)
{
    // The result tells that the key exists, not that its value fits: a key that holds a number
    // gives true and an empty list in the overload for lists.
    value = found;
    return Defaults::Standard().Contains(key);
}

} // namespace

bool CPreferenceManager::Get(const QString& key, bool& value)
{
    return Take(key, value, GetBoolean(key));
}

bool CPreferenceManager::Get(const QString& key, int& value)
{
    return Take(key, value, GetInt(key));
}

bool CPreferenceManager::Get(const QString& key, long& value)
{
    return Take(key, value, GetLong(key));
}

bool CPreferenceManager::Get(const QString& key, float& value)
{
    // The cast is needed because Take deduces a single T from both arguments.
    return Take(key, value, float(GetDouble(key)));
}

bool CPreferenceManager::Get(const QString& key, double& value)
{
    return Take(key, value, GetDouble(key));
}

bool CPreferenceManager::Get(const QString& key, QString& value)
{
    return Take(key, value, GetString(key));
}

bool CPreferenceManager::Get(const QString& key, QVariantList& value)
{
    return Take(key, value, GetArray(key));
}

bool CPreferenceManager::Get(const QString& key, QVariantMap& value)
{
    return Take(key, value, GetDictionary(key));
}

bool CPreferenceManager::Get(const QString& key, Platform::Color& value)
{
    const QVariantMap components = GetDictionary(key);
    value = components.isEmpty() ? Platform::Color() : ColorWithRGBADictionary(components);
    // The color decides the result here, not the key. An empty dictionary, or a value of another
    // type, counts as not set.
    return !value.IsNull();
}

bool CPreferenceManager::Get(const QString& key, TGPoint& value)
{
    return Take(key, value, TGPoint(GetDictionary(key)));
}

bool CPreferenceManager::GetBoolean(const QString& key)
{
    return Defaults::Standard().Bool(key);
}

int CPreferenceManager::GetInt(const QString& key)
{
    return int(Defaults::Standard().Integer(key));
}

long CPreferenceManager::GetLong(const QString& key)
{
    return long(Defaults::Standard().Integer(key));
}

double CPreferenceManager::GetDouble(const QString& key)
{
    return Defaults::Standard().Real(key);
}

QString CPreferenceManager::GetString(const QString& key)
{
    return Defaults::Standard().Text(key);
}

QDateTime CPreferenceManager::GetDate(const QString& key)
{
    return Defaults::Standard().Value(key).toDateTime();
}

QByteArray CPreferenceManager::GetData(const QString& key)
{
    const QVariant value = Defaults::Standard().Value(key);
    // QVariant would also convert text to bytes, so the type is checked first: the text "abc"
    // gives an empty array, not three bytes.
    return value.typeId() == QMetaType::QByteArray ? value.toByteArray() : QByteArray();
}

QVariantList CPreferenceManager::GetArray(const QString& key)
{
    return Defaults::Standard().Value(key).toList();
}

QVariantMap CPreferenceManager::GetDictionary(const QString& key)
{
    return Defaults::Standard().Value(key).toMap();
}

void CPreferenceManager::Set(const QString& key, const QVariant& value)
{
    Defaults::Standard().Set(key, value);
}

void CPreferenceManager::Set(const QString& key, const Platform::Color& value)
{
    // A null color becomes an invalid variant, which removes the key. Reading it then gives a null
    // color again.
    Set(key, value.IsNull() ? QVariant() : RGBADictionary(value));
}

void CPreferenceManager::Set(const QString& key, const TGPoint& value)
{
    Set(key, value.Dictionary());
}

void CPreferenceManager::Remove(const QString& key)
{
    Defaults::Standard().Remove(key);
}
