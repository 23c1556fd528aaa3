#pragma once

#include "Platform/Error.h"

#include <QObject>
#include <QSet>
#include <QString>
#include <QStringList>
#include <QVariant>

#include <list>

namespace Platform {

/// Posted after a key got another value, with the Defaults as sender and the key under "key".
extern const QString kDefaultsChangedNotification;

/// The user's preferences: values of property lists by key, in one file that is replaced whole. Reading and
/// setting touch memory only; changes are saved together a moment later and when the program ends. Main
/// thread only.
class Defaults
{
public:
    /// The program's own, in the user's configuration folder.
    static Defaults& Standard();

    explicit Defaults(const QString& file);
    ~Defaults();

    bool Contains(const QString& key) const { return Value(key).isValid(); }
    /// Invalid when there is none.
    QVariant Value(const QString& key) const;
    /// Read as the wanted type, a number as text and text as a number; 0, false or null when there is none.
    bool Bool(const QString& key) const;
    qlonglong Integer(const QString& key) const;
    double Real(const QString& key) const;
    QString Text(const QString& key) const;

    /// An invalid value or null text removes the key. A value that no property list can hold is refused and
    /// logged.
    void Set(const QString& key, const QVariant& value);
    void Remove(const QString& key) { Set(key, {}); }
    QStringList Keys() const { return mValues.keys(); }

    /// Writes what has changed, now. Values of other running copies of the program stay.
    bool Save(Error* error = nullptr);
    /// Keeps the file, if there is one, as UserFile does. The values stay, and are saved when they change.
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
    std::list<Layer> mLayers; ///< the newest first
    QObject mTimerOwner;
    bool mSaveIsDue = false;
};

/// Lays a value over a preference for as long as it lives. Readers get it and hear of it; it is never saved,
/// and what is set meanwhile shows when it ends.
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
