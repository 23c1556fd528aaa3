#include "TessagramPro/Settings/SettingsFile.h"

#include "BMUtilities/Alerts.h"
#include "Platform/UserFile.h"
#include "QuorCommon/TGLog.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "Tessagramdb/DB/ApplicationState.h"

#include <QFile>
#include <QSet>

namespace {

/// The user hears of each file's trouble once in a run.
void Report(const QString& message, const QString& path)
{
    static QSet<QString> told;
    if (told.contains(message + path))
        return;
    told.insert(message + path);
    Error(GetTessagramProLocalizedNSString(message), path);
}

template <typename Content>
Content ReadWith(std::optional<Content> (*read)(const QString&), const QString& name)
{
    const QString path = UserLibraryPreferencesPath(name);
    const bool existed = QFile::exists(path);
    const std::optional<Content> content = read(path);
    if (!content && existed) {
        Platform::UserFile::NoteTold(path);
        Report(u"A file of tool settings cannot be read. It has been kept, and the defaults are used."_qs,
               QFile::exists(path) ? path : path + u".damaged"_qs);
    }
    return content.value_or(Content());
}

bool WriteWith(auto write, const QString& name, const auto& content)
{
    Platform::Error error;
    if (write(UserLibraryPreferencesPath(name), content, &error))
        return true;
    TGLogError("The settings %s were not saved: %s", qUtf8Printable(name), qUtf8Printable(error.text));
    Report(u"Tool settings could not be saved."_qs, UserLibraryPreferencesPath(name));
    return false;
}

} // namespace

QString UserLibraryPreferencesPath(const QString& name)
{
    return GetDefaultsURL(name, u"10"_qs).toLocalFile();
}

QVariantMap ReadSettingsFile(const QString& name)
{
    return ReadWith(Platform::UserFile::Read, name);
}

bool WriteSettingsFile(const QString& name, const QVariantMap& content)
{
    return WriteWith(Platform::UserFile::Write, name, content);
}

QVariantList ReadListFile(const QString& name)
{
    return ReadWith(Platform::UserFile::ReadList, name);
}

bool WriteListFile(const QString& name, const QVariantList& content)
{
    return WriteWith(Platform::UserFile::WriteList, name, content);
}
