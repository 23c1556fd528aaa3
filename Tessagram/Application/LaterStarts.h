#pragma once

#include <QStringList>

/// A later start of the program hands its files to the running one. So there is one palette and one clipboard
/// for all drawings, and symbols can be dragged from one window to another.

/// Lets later starts find this program. They wait until its event loop runs. Call this before
/// OpenInRunningProgram, or two programs that start at the same moment wouldn't find each other.
void ListenToLaterStarts();

/// Returns whether a running program has opened these files, or a new drawing if there are none. It has also
/// told the user about files that can't be opened.
bool OpenInRunningProgram(const QStringList& files);

/// Opens the files, or a new drawing if there are none, and brings the last one to the front.
void OpenForStart(const QStringList& files);
