#pragma once

#include <QPointF>
#include <QString>

#include <bitset>

class QDateTime;
class QScreen;

/// Required for Aborted(). Called once when the drawing database starts.
void InitSystemExtensions();
void RemoveSystemExtensions();

/// Whether the user wants to cancel. Long loops should call this in each iteration; see TGAbortThread.
bool Aborted();
void SetAbort();
void ClearAbort();

/// Points are on the desktop, in logical pixels. These return null if there is no screen.
QScreen* ScreenWithPoint(const QPointF& point);
QScreen* ScreenWithMenuBar();
double MenuScreenHeight();

/// How detailed a date or a time is.
enum class TimeDateStyle { None, Short, Medium, Long, Full };

QString CreateTimeDateString(const QDateTime& time, TimeDateStyle dateStyle, TimeDateStyle timeStyle);
/// `time` is in seconds since 1 January 2001.
QString CreateTimeDateString(double time, TimeDateStyle dateStyle, TimeDateStyle timeStyle);
QString GetCurrentTimeDateString(TimeDateStyle dateStyle, TimeDateStyle timeStyle);

bool ApplicationIsInForeground();

/// Whether the main mouse button is down, according to the events received between BMU::Install and
/// BMU::Remove.
extern bool gStillDown;

/// Keyboard, mouse and sounds. Keys are identified by virtual key codes, see Platform::InputState.
namespace BMU {

using KeyState = std::bitset<256>;

inline constexpr unsigned short kCommandKey = 55; ///< Ctrl
inline constexpr unsigned short kShiftKey = 56;
inline constexpr unsigned short kOptionKey = 58;  ///< Alt
inline constexpr unsigned short kControlKey = 59; ///< also Ctrl

bool KeyIsDown(unsigned short keyCode);
bool IsCommandPeriodPressed();
KeyState GetKeys();
/// The result of the last call of GetKeys.
const KeyState& CurrentKeyState();

/// Whether the pressed keys make a click open the context menu. Always false, since only the right mouse
/// button does.
bool IsContextKeyState();

/// These don't wait for the button to be released. To wait in a loop, call Platform::NextEvent.
bool StillDown();
bool Button();

bool IsDarkMode();

void TGSysBeep(long = 1);
void SoftNotify(const QString& text);
/// Plays the alert sound for every name, since the program has no sound files.
void SoundPlay(const QString& name);

/// Blocks the program for this many seconds.
void Delay(double seconds);

void Install();
void Remove();

} // namespace BMU
