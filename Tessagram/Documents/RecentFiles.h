#pragma once

#include <QStringList>

/// The files that were last opened or saved and still exist, most recent first.
QStringList RecentFiles();
void NoteRecentFile(const QString& path);
void ClearRecentFiles();
