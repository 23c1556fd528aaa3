#pragma once

#include "Platform/Error.h"

#include <QObject>
#include <QSet>
#include <QString>
#include <QStringList>
#include <QVariant>

#include <list>

namespace Platform {

/// Posted after a value has changed, with the Defaults object as sender and the key under "key".
extern const QString kDefaultsChangedNotification;

/// The user's preferences: property list values by key, stored in one file that is always replaced as a
/// whole. Reading and setting only touch memory. Changes are saved together a moment later, and when the
/// program ends. Main thread only.
class Defaults
{
public:
    /// The program's own preferences, in the user's configuration folder.
    static Defaults& Standard();

    explicit Defaults(const QString& file);
    ~Defaults();

    bool Contains(const QString& key) const { return Value(key).isValid(); }
    /// Returns an invalid value if the key is not set.
    QVariant Value(const QString& key) const;
    /// These convert the value to the wanted type: text to a number, a number to text. They return 0, false
    /// or null if the key is not set.
    bool Bool(const QString& key) const;
    qlonglong Integer(const QString& key) const;
    double Real(const QString& key) const;
    QString Text(const QString& key) const;

    /// An invalid value or a null string removes the key. A value that a property list can't hold is rejected
    /// and logged.
    void Set(const QString& key, const QVariant& value);
    void Remove(const QString& key) { Set(key, {}); }
    QStringList Keys() const { return mValues.keys(); }

    /// Writes pending changes immediately. Keeps what other running copies of the program have saved under
    /// other keys.
    bool Save(Error* error = nullptr);
    /// Renames the file, if there is one, and keeps it (see UserFile::SetAside). The values in memory stay,
    /// and are saved when one changes.
    void SetFileOfAnotherVersionAside();

private:
    friend class TemporaryDefault;
    struct Layer
    {
        QString key;
        QVariant value;
    };

    void SaveSoon();
    template <typename Change>
    void Announcing(const QString& key, Change change);

    QString mFile;
    QVariantMap mValues;
    QSet<QString> mChanged;
    std::list<Layer> mLayers; ///< newest first
    QObject mTimerOwner;
    bool mSaveIsDue = false;
};

/// Overrides a preference as long as this object exists. Readers get the temporary value, and observers are
/// notified. It is never saved. Values set in the meantime take effect when the override ends.
class [[nodiscard]] TemporaryDefault
{
public:
    TemporaryDefault(const QString& key, const QVariant& value, Defaults& defaults = Defaults::Standard());
    ~TemporaryDefault();
    TemporaryDefault(const TemporaryDefault&) = delete;
    TemporaryDefault& operator=(const TemporaryDefault&) = delete;

private:
    Defaults& mDefaults;
    std::list<Defaults::Layer>::iterator mLayer;
};

} // namespace Platform
