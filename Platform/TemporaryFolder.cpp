/*
 * Finds or creates a folder that belongs to the effective user and that only this user can access.
 * The session's folder comes first, then a name with the user's number in the shared temporary
 * folder, and last a new folder with a random ending.
 */
#include "Platform/TemporaryFolder.h"

#include <QDir>
#include <QFile>

#include <cerrno>
#include <cstdlib>
#include <sys/stat.h>
#include <unistd.h>

namespace Platform {

namespace {

/// Another user may have created a folder or link of this name, so this returns false unless we own the
/// folder.
bool MakePrivate(const QString& path)
{
    const QByteArray name = QFile::encodeName(path);
    struct stat found = {};
    const bool stands = mkdir(name, 0700) == 0 || errno == EEXIST;
    // Unlike stat, lstat doesn't follow a link, so a link is refused even if it leads to a folder
    // of ours.
    if (!stands || lstat(name, &found) != 0 || !S_ISDIR(found.st_mode) || found.st_uid != geteuid())
        return false;
    return (found.st_mode & 07777) == 0700 || chmod(name, 0700) == 0;
}

bool IsOwnFolder(const QString& path)
{
    struct stat found = {};
    return QDir::isAbsolutePath(path) && stat(QFile::encodeName(path), &found) == 0 &&
           S_ISDIR(found.st_mode) && found.st_uid == geteuid();
}

} // namespace

QString TemporaryFolder(const QString& name, Error* error)
{
    const QString session = qEnvironmentVariable("XDG_RUNTIME_DIR");
    // Without the variable, the session's path is empty and thus not absolute, so the shared
    // folder is next.
    if (const QString path = session + u'/' + name; IsOwnFolder(session) && MakePrivate(path))
        return path;
    const QString shared =
        QDir::tempPath().isEmpty() ? u"/tmp"_qs : QDir::tempPath(); // empty if TMPDIR is invalid
    const QString path = shared + u'/' + name + u'-' + QString::number(geteuid());
    if (MakePrivate(path))
        return path;
    QByteArray unique = QFile::encodeName(path + u"-XXXXXX"_qs);
    if (mkdtemp(unique.data()))
        return QFile::decodeName(unique);
    if (error)
        *error = {u"TemporaryFolder"_qs, errno, path + u": "_qs + qt_error_string(errno)};
    return {};
}

} // namespace Platform
