#include "TessagramPro/Settings/SettingsFile.h"

#include "BMUtilities/Alerts.h"
#include "Platform/PropertyList.h"
#include "Platform/UserFile.h"
#include "QuorCommon/TGLog.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "Tessagramdb/DB/ApplicationState.h"

#include <QFile>
#include <QHash>
#include <QSet>

namespace {

/// Reports each problem with a file only once, until the program ends.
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
        Report(
            u"Tool settings could not be read. The file has been kept, and the standard settings are used."_qs,
            QFile::exists(path) ? path : path + u".damaged"_qs);
    }
    return content.value_or(Content());
}

/// The content of the file when this program last read or wrote it. Another program may have changed the file
/// since, so only values that differ from this content are written.
template <typename Content>
Content& Known(const QString& name)
{
    static QHash<QString, Content> contents;
    return contents[name];
}

/// Whether the value is merged key by key. A point (x, y) and a color (r, g, b) are merged as one value.
bool IsRecord(const QVariant& value)
{
    const QVariantMap dictionary = value.toMap();
    return !dictionary.isEmpty() && dictionary.firstKey().size() > 1;
}

QVariantMap Merged(const QVariantMap& known, const QVariantMap& own, QVariantMap stored)
{
    for (const auto& [key, value] : own.asKeyValueRange()) {
        QVariant& there = stored[key];
        if (IsRecord(value) && IsRecord(there))
            there = Merged(known.value(key).toMap(), value.toMap(), there.toMap());
        else if (!there.isValid() || value != known.value(key))
            there = value;
    }
    return stored;
}

QVariantList Merged(const QVariantList& known, const QVariantList& own, QVariantList stored)
{
    if (stored == known)
        return own;
    stored.removeIf([&](const QVariant& entry) { return known.contains(entry) && !own.contains(entry); });
    for (const QVariant& entry : own) {
        if (!known.contains(entry) && !stored.contains(entry))
            stored.append(entry);
    }
    return stored;
}

/// Returns the content as it will be when the file is read again. Invalid if the content cannot be written.
QVariant AsInFiles(const auto& content)
{
    return Platform::PropertyList::Read(Platform::PropertyList::Write(content));
}

template <typename Content>
bool Store(auto update, const QString& name, const Content& content)
{
    Content& known = Known<Content>(name);
    const QVariant asInFiles = AsInFiles(content);
    const Content own = asInFiles.isValid() ? asInFiles.value<Content>() : content; // invalid content is
                                                                                    // refused below
    const auto merge = [&](const std::optional<Content>& stored) {
        return stored ? Merged(known, own, *stored) : own;
    };
    Platform::Error error;
    if (!update(UserLibraryPreferencesPath(name), merge, &error)) {
        if (own == known)
            return false; // nothing is lost
        TGLogError("The settings %s were not saved: %s", qUtf8Printable(name), qUtf8Printable(error.text));
        const QString path = UserLibraryPreferencesPath(name); // empty if there is no folder for it
        Report(u"Tool settings could not be saved."_qs,
               path.isEmpty() ? GetTessagramProLocalizedNSString(u"Your home folder is read-only or full."_qs)
                              : path + u": "_qs + error.text);
        return false;
    }
    known = own;
    return true;
}

} // namespace

QString UserLibraryPreferencesPath(const QString& name)
{
    return GetDefaultsURL(name, u"10"_qs).toLocalFile();
}

QVariantMap ReadSettingsFile(const QString& name)
{
    return Known<QVariantMap>(name) = ReadWith(Platform::UserFile::Read, name);
}

void NoteUnchangedSettings(const QString& name, const QVariantMap& content)
{
    Known<QVariantMap>(name) = AsInFiles(content).toMap();
}

bool WriteSettingsFile(const QString& name, const QVariantMap& content)
{
    return Store(Platform::UserFile::Update, name, content);
}

QVariantList ReadListFile(const QString& name)
{
    return Known<QVariantList>(name) = ReadWith(Platform::UserFile::ReadList, name);
}

bool WriteListFile(const QString& name, const QVariantList& content)
{
    return Store(Platform::UserFile::UpdateList, name, content);
}
