#include "Tessagram/Documents/RecentFiles.h"

#include "Platform/Defaults.h"

#include <QFileInfo>

namespace {

constexpr QLatin1String kKey("TX10_RecentFiles");
constexpr qsizetype kMostFiles = 12;

QStringList StoredFiles()
{
    return Platform::Defaults::Standard().Value(kKey).toStringList();
}

} // namespace

QStringList RecentFiles()
{
    QStringList files = StoredFiles();
    files.removeIf([](const QString& path) { return !QFileInfo::exists(path); });
    return files;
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
