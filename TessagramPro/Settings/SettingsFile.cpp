#include "TessagramPro/Settings/SettingsFile.h"

#include "Platform/UserFile.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/ApplicationState.h"

QString UserLibraryPreferencesPath(const QString& name)
{
    return GetDefaultsURL(name, u"10"_qs).toLocalFile();
}

QVariantMap ReadSettingsFile(const QString& name)
{
    return Platform::UserFile::Read(UserLibraryPreferencesPath(name)).value_or(QVariantMap());
}

bool WriteSettingsFile(const QString& name, const QVariantMap& content)
{
    Platform::Error error;
    if (Platform::UserFile::Write(UserLibraryPreferencesPath(name), content, &error))
        return true;
    TGLogError("The settings %s were not saved: %s", qUtf8Printable(name), qUtf8Printable(error.text));
    return false;
}
