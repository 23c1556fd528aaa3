/*
 * Finds the program's folders and reads or changes the attributes of files given as URLs.
 * FindOrCreateDirectory reports failure by a null path, which the application support functions
 * pass on. The file functions work on local paths, and several of them get their data through
 * InfoOf, which logs a missing file but still returns its empty information.
 */
#include "Kitextras/Files.h"

#include "QuorCommon/TGLog.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileIconProvider>
#include <QFileInfo>

#include <cstdio>

namespace {

QFileInfo InfoOf(const QUrl& url)
{
    // A URL that isn't local gives an empty path and is reported as missing. So is a link whose
    // target is missing.
    const QFileInfo info(url.toLocalFile());
    if (!info.exists())
        TGLog("error: %s does not exist", qUtf8Printable(url.toDisplayString()));
    return info;
}

} // namespace

QString FindOrCreateDirectory(QStandardPaths::StandardLocation location, const QString& component,
                              Platform::Error* error)
{
    const auto fail = [&](const QString& text) {
        if (error)
            *error = {u"DirectoryLocationDomain"_qs, 0, text};
        return QString();
    };
    const QString standard = QStandardPaths::writableLocation(location);
    if (standard.isEmpty())
        return fail(u"No path found for directory in domain."_qs);
    // Without a component, the path gets no trailing slash.
    const QString path = component.isEmpty() ? standard : standard + u'/' + component;
    if (!QDir().mkpath(path))
        return fail(u"The folder %1 cannot be created."_qs.arg(path));
    // Clears an error that the caller's object may hold from before.
    if (error)
        *error = {};
    return path;
}

QString ApplicationSupportPath()
{
    // Version "10.2.1" gives "10". Without a version, trimming removes the space after the name.
    const QString major = QCoreApplication::applicationVersion().section(u'.', 0, 0);
    const QString name = (QCoreApplication::applicationName() + u' ' + major).trimmed();
    Platform::Error error;
    const QString path = FindOrCreateDirectory(QStandardPaths::GenericDataLocation, name, &error);
    if (path.isNull())
        TGLog("Unable to find or create application support directory:\n%s", qUtf8Printable(error.text));
    return path;
}

QUrl ApplicationSupportURL()
{
    const QString path = ApplicationSupportPath();
    return path.isNull() ? QUrl() : QUrl::fromLocalFile(path);
}

qint64 FileSize(const QUrl& url)
{
    return InfoOf(url).size();
}

QDateTime ModificationDate(const QUrl& url)
{
    return InfoOf(url).lastModified();
}

QIcon FileIcon(const QUrl& url)
{
    const QFileInfo info = InfoOf(url);
    return info.exists() ? QFileIconProvider().icon(info) : QIcon();
}

QUrl URLByResolvingAlias(const QUrl& url)
{
    const QFileInfo info(url.toLocalFile());
    if (!info.isSymbolicLink())
        return url;
    // Follows a chain of links to its end, and also resolves links among the parent folders. The
    // path is empty if the target is missing.
    const QString target = info.canonicalFilePath();
    return target.isEmpty() ? QUrl() : QUrl::fromLocalFile(target);
}

bool ImbueWithAttributesOfFile(const QUrl& url, const QUrl& model)
{
    // The permissions of the current user only apply to the model. If set here, they would become those of
    // the owner.
    constexpr QFile::Permissions kUser = QFile::ReadUser | QFile::WriteUser | QFile::ExeUser;
    const QFileInfo info(model.toLocalFile());
    return info.exists() && QFile::setPermissions(url.toLocalFile(), info.permissions() & ~kUser);
}

bool IsLocked(const QUrl& url)
{
    const QFileInfo info(url.toLocalFile());
    // The owner's permission is tested as well, because a superuser can write to a file in spite
    // of its permissions.
    return info.exists() && !(info.isWritable() && info.permission(QFile::WriteOwner));
}

bool SetModificationDate(const QUrl& url, const QDateTime& date)
{
    QFile file(url.toLocalFile());
    // The time can be set on an open file only. Opening it for reading doesn't create a missing
    // file or empty an existing one.
    if (file.open(QFile::ReadOnly) && file.setFileTime(date, QFile::FileModificationTime))
        return true;
    TGLogError("error: %s", qUtf8Printable(file.errorString()));
    return false;
}

bool SetIsAlias(const QUrl& url, bool isAlias)
{
    const QFileInfo info = InfoOf(url);
    if (info.exists() && info.isSymbolicLink() == isAlias)
        return true;
    // The copy lies in the same folder, since a rename can't replace a file on another volume.
    const QString path = info.filePath(), copy = path + u".copy"_qs;
    // QFile::copy reads through the link to its target, and fails if the copy's name is already
    // taken, so no other file is overwritten.
    if (!isAlias && QFile::copy(path, copy)) {
        // Unlike QFile::rename, this replaces the link in one step.
        if (std::rename(QFile::encodeName(copy), QFile::encodeName(path)) == 0)
            return true;
        QFile::remove(copy);
    }
    TGLogError("error: %s stays what it is", qUtf8Printable(path));
    return false;
}
