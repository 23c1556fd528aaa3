#include "Tessagram/Documents/RecentFiles.h"

#include "Platform/Defaults.h"

#include <QFileInfo>

#include <future>
#include <thread>

namespace {

constexpr QLatin1String kKey("TX10_RecentFiles");
constexpr qsizetype kMostFiles = 12;
constexpr std::chrono::milliseconds kLongestWait(300);

QStringList StoredFiles()
{
    return Platform::Defaults::Standard().Value(kKey).toStringList();
}

} // namespace

QStringList RecentFiles()
{
    // A share that doesn't answer blocks each look at a file for seconds, so another thread looks.
    std::promise<QStringList> found;
    std::future<QStringList> existing = found.get_future();
    std::thread([found = std::move(found), files = StoredFiles()]() mutable {
        files.removeIf([](const QString& path) { return !QFileInfo::exists(path); });
        found.set_value(files);
    }).detach();
    return existing.wait_for(kLongestWait) == std::future_status::ready ? existing.get() : StoredFiles();
}

void NoteRecentFile(const QString& path)
{
    QStringList files = StoredFiles();
    files.removeAll(path);
    files.prepend(path);
    Platform::Defaults::Standard().Set(kKey, QVariant(files.mid(0, kMostFiles)).toList());
}

void ClearRecentFiles()
{
    Platform::Defaults::Standard().Remove(kKey);
}
