#pragma once

#include <QPointF>
#include <QString>

#include <bitset>

class QDateTime;
class QScreen;

/// Makes Aborted() work. Called once when the drawing database starts.
void InitSystemExtensions();
void RemoveSystemExtensions();

/// The user wants to cancel. Long loops ask it at every step; see TGAbortThread.
bool Aborted();
void SetAbort();
void ClearAbort();

/// Points are on the desktop, in logical pixels. Null where there is no screen.
QScreen* ScreenWithPoint(const QPointF& point);
QScreen* ScreenWithMenuBar();
double MenuScreenHeight();

/// How much of a date or a time is written out.
enum class TimeDateStyle { None, Short, Medium, Long, Full };

QString CreateTimeDateString(const QDateTime& time, TimeDateStyle dateStyle, TimeDateStyle timeStyle);
/// The time in seconds since 1 January 2001.
QString CreateTimeDateString(double time, TimeDateStyle dateStyle, TimeDateStyle timeStyle);
QString GetCurrentTimeDateString(TimeDateStyle dateStyle, TimeDateStyle timeStyle);

bool ApplicationIsInForeground();

/// The main mouse button is down, as events told it between BMU::Install and BMU::Remove.
extern bool gStillDown;

/// Keyboard, mouse and sounds. Keys are named by virtual key codes, see Platform::InputState.
namespace BMU {

using KeyState = std::bitset<256>;

inline constexpr unsigned short kCommandKey = 55; ///< Ctrl
inline constexpr unsigned short kShiftKey = 56;
inline constexpr unsigned short kOptionKey = 58;  ///< Alt
inline constexpr unsigned short kControlKey = 59; ///< Ctrl too

bool KeyIsDown(unsigned short keyCode);
bool IsCommandPeriodPressed();
KeyState GetKeys();
/// As GetKeys found it last.
const KeyState& CurrentKeyState();

/// Whether the keys held turn a click into one for the context menu. None do: the right button alone opens
/// it.
bool IsContextKeyState();

/// These do not wait for the release; a loop that does must call Platform::NextEvent.
bool StillDown();
bool Button();

bool IsDarkMode();

void TGSysBeep(long = 1);
void SoftNotify(const QString& text);
/// The program has no sound files yet: every name gives the alert sound.
void SoundPlay(const QString& name);

/// Blocks the program for so many seconds.
void Delay(double seconds);

void Install();
void Remove();

} // namespace BMU
