#pragma once

#include <QStringList>

class QWidget;

/// What the program tells and asks the X server and the window manager because Qt can't. Without X11, these
/// functions do nothing, and no file counts as open.
namespace Platform {

struct FileState;

/// On Wayland, GNOME starts its X server for the first program that needs one, and tells it the scale of the
/// screen a moment later. Waits for that. Call it before the application is created, which reads the scale.
void WaitForScaleOfScreen();

/// Whether the program is told where its windows are. On Wayland, it isn't.
bool KnowsPlacesOfWindows();

/// Tells the X server which file a window shows. `state` describes what the program last read from the file
/// or wrote to it. The path must be canonical, or empty if the window shows no file. Call it after showing
/// the window, and whenever one of them has changed.
void TellFileOfWindow(const QWidget& window, const QString& path, const FileState& state);

/// Brings the windows that show these files to the front, in whichever program they are. The X server answers
/// for these programs, so they can be busy or hang. Returns the other files: those that no window shows, and
/// those that somebody else has written since.
QStringList BringOpenFilesToFront(QStringList files);

/// Brings a window to the front in the user's name, so that the window manager obeys even while another
/// program has the keyboard focus. Also restores a minimized window, unless activateWindow() was called just
/// before.
void BringToFrontForUser(const QWidget& window);

/// Tells the window manager which window a floating window belongs to, and moves it to the workspace of that
/// window. Qt would only tell it when the floating window is shown the next time.
void TellOwnerOfWindow(const QWidget& floating, const QWidget& owner);

/// Restores the window if the window manager has minimized it, which Qt doesn't always notice.
void RestoreMinimized(const QWidget& window);

/// Keeps a window out of the taskbar. Call it each time before the window is shown: window managers delete
/// the property when they hide a window, and ignore a request for one that they don't know yet.
void HideFromTaskbar(const QWidget& window);

/// Keeps the window manager from offering the keyboard focus to a window that doesn't accept it, since no
/// other window would get it then. Call it each time before the window is shown: Qt may have created it anew.
void RefuseFocus(const QWidget& window);

/// X11 gives the window IDs of a closed program's windows to the next program. Skips some, or this run could
/// receive what another program sends late to the last one, such as a large picture to paste.
void SkipWindowIDs();

} // namespace Platform
