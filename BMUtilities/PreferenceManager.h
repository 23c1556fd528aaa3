#pragma once

#include "QuorCommon/TGPoint.h"

#include <QString>
#include <QVariant>

class QDateTime;

namespace Platform {
class Color;
}

/// Typed access to the user's preferences.
class CPreferenceManager
{
public:
    // These return whether the key is set. If it is not, `value` becomes 0, false or null.
    static bool Get(const QString& key, bool& value);
    static bool Get(const QString& key, int& value);
    static bool Get(const QString& key, long& value);
    static bool Get(const QString& key, float& value);
    static bool Get(const QString& key, double& value);
    static bool Get(const QString& key, QString& value);
    static bool Get(const QString& key, QVariantList& value);
    static bool Get(const QString& key, QVariantMap& value);
    static bool Get(const QString& key, Platform::Color& value);
    static bool Get(const QString& key, TGPoint& value);

    static bool GetBoolean(const QString& key);
    static int GetInt(const QString& key);
    static long GetLong(const QString& key);
    static double GetDouble(const QString& key);
    /// A number is converted to text.
    static QString GetString(const QString& key);
    static QDateTime GetDate(const QString& key);
    static QByteArray GetData(const QString& key);
    static QVariantList GetArray(const QString& key);
    static QVariantMap GetDictionary(const QString& key);

    /// Accepts any property list value. An invalid value removes the key.
    static void Set(const QString& key, const QVariant& value);
    static void Set(const QString& key, bool value) { Set(key, QVariant(value)); }
    static void Set(const QString& key, int value) { Set(key, QVariant(value)); }
    static void Set(const QString& key, long value) { Set(key, QVariant(qlonglong(value))); }
    static void Set(const QString& key, double value) { Set(key, QVariant(value)); }
    static void Set(const QString& key, const QString& value) { Set(key, QVariant(value)); }
    static void Set(const QString& key, const QByteArray& value) { Set(key, QVariant(value)); }
    static void Set(const QString& key, const char* value) = delete; // would be converted to bool
    static void Set(const QString& key, const Platform::Color& value);
    static void Set(const QString& key, const TGPoint& value);

    static void Remove(const QString& key);
};
