/*
 * Defines the table-driven preferences and manages their whole life: reading, caching, change
 * notifications, resetting and the check of the version at startup. Value() fills a cache on first
 * use; a change in the stored defaults reaches the observer, which clears that cache and posts the
 * preference's own notification. Set() therefore only writes and leaves the cache to the observer.
 * InitPreference() has to run before other code relies on stored values, since it may remove them
 * all.
 */
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include "BMUtilities/ApplicationFiles.h"
#include "BMUtilities/PreferenceManager.h"
#include "Platform/Defaults.h"
#include "Platform/NotificationCenter.h"
#include "Strokeworks/StandardColors.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"

#include <QHash>
#include <QLocale>
#include <QUrl>

#include <numbers>

using Platform::Defaults;
using Platform::NotificationCenter;

namespace {

const QString kPrefix = u"TX10_"_qs;
const QString kAttributeTablesFile = u"Default Tables.plist"_qs;

} // namespace

// The default is kept as a function, not a value, so the objects can be initialized at compile
// time and are ready before other static objects.
#define PREFERENCE(TYPE, NAME, DEFAULT)                                                                      \
    constinit Preference<TYPE> TGUserDefaults::s##NAME(#NAME, []() -> TYPE { return DEFAULT; });
#define FIRST_LENGTH(NAME, POINTS, MILLIMETRES)                                                              \
    constinit Preference<double> TGUserDefaults::s##NAME(                                                    \
        #NAME, [] { return FirstLength(POINTS, MILLIMETRES); }, Preference<double>::changes);
#include "Tessagramdb/Preferences/PreferenceTable.inc"
#undef PREFERENCE

#define PREFERENCE(TYPE, NAME, DEFAULT) &s##NAME,
// The table is included a second time to list the addresses, so a new entry takes part in watching
// and resetting without further code.
PreferenceBase* const TGUserDefaults::sAll[] = {
#include "Tessagramdb/Preferences/PreferenceTable.inc"
};
#undef PREFERENCE

double TGUserDefaults::FirstLength(double points, double millimetres)
{
    constexpr double kMillimetre = 72 / 25.4;
    const TGPtr<TGDB> drawing = ActiveDrawingWindow();
    // Without an active drawing the locale decides, and only the US system counts as inches.
    const bool isInches = drawing ? drawing->EffectiveUnits().IsInches()
                                  : QLocale().measurementSystem() == QLocale::ImperialUSSystem;
    return isInches ? points : millimetres * kMillimetre;
}

QString PreferenceBase::Key() const
{
    return kPrefix + QString::fromLatin1(mName);
}

void PreferenceBase::Reset()
{
    WatchStoredValues();
    // Removing a stored value makes the observer call Changed(). If nothing is stored, no such
    // notification comes, so it is called directly.
    if (Defaults::Standard().Contains(Key()))
        CPreferenceManager::Remove(Key());
    else
        Changed();
}

void PreferenceBase::Changed()
{
    // The cache must be cleared first, or receivers of the notification would read the old value.
    Forget();
    NotificationCenter::Default().Post(u'_' + QString::fromLatin1(mName) + u"_ChangeNotification"_qs);
}

void PreferenceBase::WatchStoredValues()
{
    static const QHash<QString, PreferenceBase*> byKey = [] {
        QHash<QString, PreferenceBase*> result;
        for (PreferenceBase* preference : TGUserDefaults::sAll)
            result.insert(preference->Key(), preference);
        return result;
    }();
    static const Platform::NotificationObserver observer = NotificationCenter::Default().Observe(
        Platform::kDefaultsChangedNotification, &Defaults::Standard(),
        [](const Platform::Notification& notification) {
            // Keys outside the table, such as those of the hand-written preferences, find no entry
            // and are ignored.
            if (PreferenceBase* preference = byKey.value(notification.info.value(u"key"_qs).toString()))
                preference->Changed();
        });
}

template <typename T>
T Preference<T>::Read()
{
    WatchStoredValues();
    T value{};
    const bool isStored = CPreferenceManager::Get(Key(), value);
    if (!isStored)
        value = mMakeDefault();
    // A default that depends on the active drawing isn't cached, so the next Value() computes it
    // anew; a stored value is cached in either case.
    if (isStored || mDefault == isFixed)
        mValue = value;
    return value;
}

template <typename T>
T Preference<T>::Set(const T& value)
{
    const T before = Value();
    // After Value(), an empty cache means a changing default. It is stored even if equal: setting
    // 36 while the default is 36 keeps 36 when a metric drawing becomes active.
    if (!mValue || !(before == value))
        CPreferenceManager::Set(Key(), value);
    return before;
}

// Read() and Set() are defined in this file, so a preference of a new type needs a line here to
// link.
template class Preference<bool>;
template class Preference<int>;
template class Preference<double>;
template class Preference<QString>;
template class Preference<QVariantList>;
template class Preference<QVariantMap>;
template class Preference<TGPoint>;
template class Preference<Platform::Color>;

void TGUserDefaults::RemoveEverything()
{
    for (const QString& key : Defaults::Standard().Keys())
        CPreferenceManager::Remove(key);
}

void TGUserDefaults::InitPreference()
{
    if (CPreferenceManager::GetInt(preferencesVersionKey) != kPreferencesVersion) {
        // This has to precede the removal, which would otherwise empty the file that is to be
        // kept.
        Defaults::Standard().SetFileOfAnotherVersionAside();
        RemoveEverything();
        InitDefaults();
    }
    TGStrokeworks::SetGreekingSize(GreekSize());
    AttributeTables().LoadGlobalTables(FindPrefsFile(kAttributeTablesFile));
}

void TGUserDefaults::WritePreferences()
{
    if (const QUrl file = FindPrefsFile(kAttributeTablesFile); !file.isEmpty())
        AttributeTables().SaveGlobalTables(file);
}

void TGUserDefaults::Reset()
{
    for (PreferenceBase* preference : sAll) {
        // Those not read have no cached value to clear; what they have stored goes with
        // RemoveEverything().
        if (preference->IsRead())
            preference->Reset();
    }
    RemoveEverything();
    // This also stores the version again, so the next start doesn't take the emptied preferences
    // for those of another version.
    InitDefaults();
}
