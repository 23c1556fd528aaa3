#pragma once

#include <QFile>
#include <QStringList>

#include <chrono>
#include <functional>

/// The files that were last opened or saved and still exist, most recent first. If a disk takes too long to
/// answer, returns them all.
QStringList RecentFiles();
void NoteRecentFile(const QString& path);
void ClearRecentFiles();

/// The folder in which file dialogs begin: that of the drawing last opened or saved, unless the user has
/// chosen another one in a dialog since. The home folder if there is none, or if it can't be reached. Never
/// that of the stationery, where the next drawing would become a template.
QString FolderForDialogs();
void NoteFolderOfDialog(const QString& folder);

/// Whether the file is in the system's temporary folder, where mail programs put attachments.
bool IsTemporary(const QString& path);

/// Calls `look` in another thread, since a share that doesn't answer blocks each look at a file for seconds
/// or forever. If it takes too long, returns `otherwise`. Since `look` may then run until the program ends,
/// it must only use copies.
QStringList LookInTime(std::function<QStringList()> look, const QStringList& otherwise = {},
                       std::chrono::milliseconds wait = std::chrono::milliseconds(300));
/// The folder if the user has the permission there, otherwise the home folder. Looks in the same way.
QString FolderOrHome(const QString& folder, QFile::Permission needed,
                     std::chrono::milliseconds wait = std::chrono::milliseconds(300));
