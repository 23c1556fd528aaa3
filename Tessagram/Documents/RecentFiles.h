#pragma once

#include <QStringList>

/// The files that were last opened or saved and still exist, most recent first. If a disk takes too long to
/// answer, returns them all.
QStringList RecentFiles();
void NoteRecentFile(const QString& path);
void ClearRecentFiles();
