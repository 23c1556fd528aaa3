/*
 * Stores the paths of recent files and the folder for file dialogs in the user's defaults, and
 * checks them when they are asked for. Whether a file or folder can be reached is found out in a
 * separate thread with a time limit, so a slow disk holds up the caller only briefly. Noting a
 * file also notes its folder, unless the file is a temporary one.
 */
#include "Tessagram/Documents/RecentFiles.h"

#include "Platform/Defaults.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"

#include <QDir>
#include <QFileInfo>

#include <future>
#include <thread>

namespace {

constexpr QLatin1String kKey("TX10_RecentFiles");
constexpr QLatin1String kFolder("TX10_FolderForDialogs");
constexpr qsizetype kMostFiles = 12;

QStringList StoredFiles()
{
    return Platform::Defaults::Standard().Value(kKey).toStringList();
}

} // namespace

QStringList LookInTime(std::function<QStringList()> look, const QStringList& otherwise,
                       std::chrono::milliseconds wait)
{
    std::promise<void> begun;
    std::promise<QStringList> found;
    std::future<void> begin = begun.get_future();
    std::future<QStringList> answer = found.get_future();
    // The thread owns the promises and may outlive this call. Their futures don't wait when they
    // are destroyed, unlike one from std::async, which would defeat the time limit.
    std::thread([begun = std::move(begun), found = std::move(found), look = std::move(look)]() mutable {
        begun.set_value();
        found.set_value(look());
    }).detach();
    begin.wait(); // a busy computer may start the thread late, which says nothing about the disk
    return answer.wait_for(wait) == std::future_status::ready ? answer.get() : otherwise;
}

QStringList RecentFiles()
{
    const auto look = [files = StoredFiles()]() mutable {
        files.removeIf([](const QString& path) { return !QFileInfo::exists(path); });
        return files;
    };
    return LookInTime(look, StoredFiles());
}

void NoteRecentFile(const QString& path)
{
    if (!IsTemporary(path))
        NoteFolderOfDialog(QFileInfo(path).path());
    QStringList files = StoredFiles();
    // A file that is already listed moves to the front instead of appearing twice. If 12 others
    // are listed, the oldest drops out.
    files.removeAll(path);
    files.prepend(path);
    Platform::Defaults::Standard().Set(kKey, QVariant(files.mid(0, kMostFiles)).toList());
}

void ClearRecentFiles()
{
    Platform::Defaults::Standard().Remove(kKey);
}

QString FolderForDialogs()
{
    return FolderOrHome(Platform::Defaults::Standard().Text(kFolder), QFile::ReadUser);
}

void NoteFolderOfDialog(const QString& folder)
{
    if (QDir(folder) != QDir(StationeryFolder()))
        Platform::Defaults::Standard().Set(kFolder, folder);
}

QString FolderOrHome(const QString& folder, QFile::Permission needed, std::chrono::milliseconds wait)
{
    const auto look = [=] {
        return QFileInfo(folder).permission(needed) ? QStringList(folder) : QStringList();
    };
    // A missing permission and a timeout both give an empty list, and so the home folder.
    return LookInTime(look, {}, wait).value(0, QDir::homePath());
}

bool IsTemporary(const QString& path)
{
    // The folder is empty if TMPDIR is invalid.
    return !QDir::tempPath().isEmpty() && path.startsWith(QDir::tempPath() + u'/');
}
