/*
 * Reads and writes property lists so that content the program can't use isn't overwritten. ReadAs
 * distinguishes a file that can't be accessed, whose path is put into UnreadFiles, from one with
 * the wrong content, which SetAside renames. WriteValue refuses a path in UnreadFiles until a
 * later read no longer fails. UpdateAs combines reading and writing in a loop. Paths are compared
 * as they are spelled, so use the same spelling for reading and writing.
 */
#include "Platform/UserFile.h"

#include "Platform/PropertyList.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QSet>

#include <map>
#include <utility>

namespace Platform::UserFile {

namespace {

/// Files that must not be overwritten. Never destroyed, since preferences are saved while the program ends.
QSet<QString>& UnreadFiles()
{
    static auto* const paths = new QSet<QString>;
    return *paths;
}

QStringList& FilesSetAside(Unusable why)
{
    static auto* const paths = new std::map<Unusable, QStringList>;
    return (*paths)[why];
}

QString AsideOf(const QString& path, Unusable why)
{
    return path + (why == Unusable::damaged ? u".damaged"_qs : u".other-version"_qs);
}

/// Renames an earlier file of this name, so that both are kept if the user switches between two versions.
void KeepEarlier(const QString& aside)
{
    // An earlier "x.damaged" becomes "x.damaged1", or "x.damaged2" if that exists too.
    int number = 1;
    while (QFile::exists(aside + QString::number(number)))
        ++number;
    QFile::rename(aside, aside + QString::number(number));
}

void LeaveAlone(const QString& path, const QString& reason)
{
    qWarning("%s cannot be read and is left as it is: %s", qUtf8Printable(path), qUtf8Printable(reason));
    UnreadFiles().insert(path);
}

template <typename Content>
std::optional<Content> ReadAs(const QString& path)
{
    // Each read decides anew, so a file that was inaccessible for a moment can be written after
    // the next read.
    UnreadFiles().remove(path);
    QFile file(path);
    if (path.isEmpty() || !file.exists())
        return std::nullopt;
    const QByteArray data = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    // Covers a failed open as well as a failed read. Neither tells anything about the content, so
    // the file isn't renamed.
    if (file.error() != QFile::NoError) {
        LeaveAlone(path, file.errorString());
        return std::nullopt;
    }
    file.close();

    Error error;
    const QVariant content = PropertyList::Read(data, &error);
    // For an array instead of a dictionary, value() would return an empty map, and the next write
    // could replace the user's data with it.
    if (content.metaType() == QMetaType::fromType<Content>())
        return content.value<Content>();
    SetAside(path, Unusable::damaged, error ? error.text : u"It contains something else."_qs);
    return std::nullopt;
}

bool WriteValue(const QString& path, const QVariant& content, Error* error, const MayReplace& mayReplace = {})
{
    if (UnreadFiles().contains(path)) {
        if (error)
            *error = {u"UserFile"_qs, 1, u"The file could not be read and will not be replaced."_qs};
        return false;
    }
    QDir().mkpath(QFileInfo(path).path());
    return PropertyList::WriteFile(path, content, error, mayReplace);
}

template <typename Content>
bool UpdateAs(const QString& path, const Change<Content>& change, Error* error)
{
    // Each round calls `change` again with newly read content, so it must not rely on being called
    // only once.
    for (;;) {
        // Taken before reading: if it were taken afterwards, a change made in between would go
        // unnoticed and be overwritten.
        const FileState known = FileState::Of(path);
        bool isOvertaken = false;
        const auto mayReplace = [&](const FileState&) {
            isOvertaken = FileState::Of(path) != known;
            return !isOvertaken;
        };
        const bool isWritten = WriteValue(path, change(ReadAs<Content>(path)), error, mayReplace);
        // Also ends the loop if WriteValue refuses a path in UnreadFiles, since mayReplace isn't
        // called then.
        if (!isOvertaken)
            return isWritten;
    }
}

} // namespace

std::optional<QVariantMap> Read(const QString& path)
{
    return ReadAs<QVariantMap>(path);
}

std::optional<QVariantList> ReadList(const QString& path)
{
    return ReadAs<QVariantList>(path);
}

bool Write(const QString& path, const QVariantMap& content, Error* error)
{
    return WriteValue(path, content, error);
}

bool Update(const QString& path, const Change<QVariantMap>& change, Error* error)
{
    return UpdateAs(path, change, error);
}

bool UpdateList(const QString& path, const Change<QVariantList>& change, Error* error)
{
    return UpdateAs(path, change, error);
}

void SetAside(const QString& path, Unusable why, const QString& details)
{
    const QString aside = AsideOf(path, why);
    if (QFile::exists(aside))
        KeepEarlier(aside);
    // QFile::rename doesn't overwrite, so the name had to be freed first. If the file stays where
    // it is, LeaveAlone protects it from the next write.
    if (!QFile::rename(path, aside))
        return LeaveAlone(path, details);
    qWarning("A file cannot be used and is set aside as %s. %s", qUtf8Printable(aside),
             qUtf8Printable(details));
    FilesSetAside(why).append(aside);
}

QStringList TakeFilesSetAside(Unusable why)
{
    return std::exchange(FilesSetAside(why), {});
}

void NoteTold(const QString& path)
{
    // The lists hold the new names, and the same one twice if the file was set aside repeatedly.
    for (const Unusable why : {Unusable::damaged, Unusable::ofAnotherVersion})
        FilesSetAside(why).removeAll(AsideOf(path, why));
}

} // namespace Platform::UserFile
