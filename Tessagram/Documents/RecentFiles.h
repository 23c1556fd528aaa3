#pragma once

#include <QStringList>

/// The files that were last opened or saved and are still there, the newest first.
QStringList RecentFiles();
void NoteRecentFile(const QString& path);
void ClearRecentFiles();
