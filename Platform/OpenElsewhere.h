#pragma once

#include <QStringList>

class QWidget;

/// Lets a start of the program find the windows in which programs that already run show a file. The X server
/// answers for them, so they can be busy or hang. Without X11, no file counts as open.
namespace Platform {

struct FileState;

/// Tells the X server which file a window shows. `state` describes what the program last read from the file
/// or wrote to it. The path must be canonical, or empty if the window shows no file. Call it after showing
/// the window, and whenever one of them has changed.
void TellFileOfWindow(const QWidget& window, const QString& path, const FileState& state);

/// Brings the windows that show these files to the front. Returns the other files: those that no window
/// shows, and those that somebody else has written since.
QStringList BringOpenFilesToFront(QStringList files);

} // namespace Platform
