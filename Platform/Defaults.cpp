/*
 * Keeps preferences in memory, with temporary overrides layered above the stored values. A change
 * is normalized, marked as changed, announced to observers if it alters what readers get, and
 * written by a delayed save. Saving merges just the marked keys into the file, so several copies
 * of the program can share it. The destructor saves what is still pending.
 */
#include "Platform/Defaults.h"

#include "Platform/NotificationCenter.h"
#include "Platform/PropertyList.h"
#include "Platform/UserFile.h"
#include "Platform/Values.h"

#include <QCoreApplication>
#include <QFile>
#include <QStandardPaths>
#include <QTimer>

#include <algorithm>

namespace Platform {

const QString kDefaultsChangedNotification = u"PlatformDefaultsChangedNotification"_qs;

namespace {

constexpr int kSaveDelay = 1000; // milliseconds

bool IsNil(const QVariant& value)
{
    // A null string inside a variant makes the variant valid, so it needs its own test.
    return !value.isValid() || (value.typeId() == QMetaType::QString && value.toString().isNull());
}

bool IsSame(const QVariant& a, const QVariant& b)
{
    // Variants of different number types can compare equal, such as 1 and 1.0, but here a change
    // of type counts as a change.
    return a.typeId() == b.typeId() && a == b;
}

} // namespace

Defaults& Defaults::Standard()
{
    static Defaults defaults(QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation) +
                             u"/Preferences.plist"_qs);
    return defaults;
}

Defaults::Defaults(const QString& file) : mFile(file), mValues(UserFile::Read(file).value_or(QVariantMap()))
{
}

Defaults::~Defaults()
{
    Save();
}

QVariant Defaults::Value(const QString& key) const
{
    // New layers are inserted at the front, so the first match is the latest override. An override
    // with an invalid value hides the stored one.
    const auto layer =
        std::find_if(mLayers.begin(), mLayers.end(), [&](const Layer& layer) { return layer.key == key; });
    return layer != mLayers.end() ? layer->value : mValues.value(key);
}

bool Defaults::Bool(const QString& key) const
{
    return ToBool(Value(key));
}

qlonglong Defaults::Integer(const QString& key) const
{
    return ToInteger(Value(key));
}

double Defaults::Real(const QString& key) const
{
    return ToReal(Value(key));
}

QString Defaults::Text(const QString& key) const
{
    return ToText(Value(key));
}

template <typename Change>
void Defaults::Announcing(const QString& key, Change change)
{
    // Compares what readers get, not what is stored: while an override gives 5, changing the
    // stored value from 1 to 2 notifies nobody.
    const QVariant before = Value(key);
    change();
    if (!IsSame(before, Value(key)))
        NotificationCenter::Default().Post(kDefaultsChangedNotification, this, {{u"key"_qs, key}});
}

void Defaults::Set(const QString& key, const QVariant& given)
{
    // Converted through a property list, so that the value reads the same before and after a restart.
    QVariant value;
    if (!IsNil(given)) {
        Error error;
        value = PropertyList::Read(PropertyList::Write(QVariantMap{{key, given}}, &error)).toMap().value(key);
        if (error) {
            qCritical("The preference %s is refused. %s", qUtf8Printable(key), qUtf8Printable(error.text));
            return;
        }
    }
    // Compared with the stored value, since an override must not keep a new value from being
    // recorded.
    if (IsSame(mValues.value(key), value))
        return;
    // Marked before observers run, so that a save started by one of them includes this key.
    mChanged.insert(key);
    SaveSoon();
    Announcing(key, [&] {
        if (value.isValid())
            mValues.insert(key, value);
        else
            mValues.remove(key);
    });
}

void Defaults::SaveSoon()
{
    if (mSaveIsDue || !QCoreApplication::instance())
        return; // without an application the destructor saves
    mSaveIsDue = true;
    // The timer is bound to a member, so it is cancelled when this object is destroyed.
    QTimer::singleShot(kSaveDelay, &mTimerOwner, [this] {
        Error error;
        if (!Save(&error))
            qWarning("Preferences cannot be saved: %s", qUtf8Printable(error.text));
    });
}

bool Defaults::Save(Error* error)
{
    // Cleared even if saving fails, so that the next change can start a new timer.
    mSaveIsDue = false;
    if (mChanged.isEmpty())
        return true;
    const auto withChanges = [this](const std::optional<QVariantMap>& before) {
        // If another copy has saved A and only B has changed here, the result holds its A and our
        // B. Without earlier contents, all values in memory are written.
        QVariantMap stored = before.value_or(mValues);
        for (const QString& key : std::as_const(mChanged)) {
            if (mValues.contains(key))
                stored.insert(key, mValues.value(key));
            else
                stored.remove(key);
        }
        return stored;
    };
    // After a failure the keys stay marked, and the next save tries them again.
    if (!UserFile::Update(mFile, withChanges, error))
        return false;
    mChanged.clear();
    return true;
}

void Defaults::SetFileOfAnotherVersionAside()
{
    if (QFile::exists(mFile))
        UserFile::SetAside(mFile, UserFile::Unusable::ofAnotherVersion);
}

TemporaryDefault::TemporaryDefault(const QString& key, const QVariant& value, Defaults& defaults)
    : mDefaults(defaults)
{
    mDefaults.Announcing(key, [&] {
        // List iterators stay valid while other layers come and go, so overrides may end in any
        // order.
        mLayer = mDefaults.mLayers.insert(mDefaults.mLayers.begin(), {key, value});
    });
}

TemporaryDefault::~TemporaryDefault()
{
    // A copy, because erasing the layer destroys its key, which is still needed for the comparison
    // and the notification.
    const QString key = mLayer->key;
    mDefaults.Announcing(key, [&] { mDefaults.mLayers.erase(mLayer); });
}

} // namespace Platform
