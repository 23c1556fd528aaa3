/*
 * Wraps services of the system: cancelling, screens, dates, keys, the mouse button and sounds.
 * Some of them depend on state in this file that has to be set up first. The abort functions need
 * the thread that InitSystemExtensions creates, and gStillDown only follows the button while the
 * monitor from BMU::Install exists. CurrentKeyState returns a copy that GetKeys refreshes, whereas
 * KeyIsDown and StillDown ask InputState directly.
 */
#include "BMUtilities/SystemExtensions.h"

#include "BMUtilities/AbortThread.h"
#include "Platform/Appearance.h"
#include "Platform/Input/EventMonitor.h"
#include "Platform/Input/InputState.h"
#include "QuorCommon/TGLog.h"

#include <QApplication>
#include <QDateTime>
#include <QLocale>
#include <QScreen>

#include <unicode/udat.h>

#include <chrono>
#include <memory>
#include <thread>

using Platform::Event;
namespace InputState = Platform::InputState;

namespace {

constexpr double kAbortPeriod = 0.25;
constexpr double kMousePeriod = 0.05;

// Null before InitSystemExtensions and after RemoveSystemExtensions. Aborted() is then false, and
// SetAbort and ClearAbort do nothing.
std::unique_ptr<TGAbortThread> gAbortThread;
BMU::KeyState gKeyState;
std::unique_ptr<Platform::EventMonitor> gButtonMonitor;

UDateFormatStyle FormatStyle(TimeDateStyle style)
{
    // The style is the index, so the order must match TimeDateStyle. A cast wouldn't work, since
    // ICU numbers its styles differently.
    constexpr UDateFormatStyle kStyles[] = {UDAT_NONE, UDAT_SHORT, UDAT_MEDIUM, UDAT_LONG, UDAT_FULL};
    return kStyles[static_cast<int>(style)];
}

} // namespace

void InitSystemExtensions()
{
    gAbortThread = std::make_unique<TGAbortThread>(kAbortPeriod);
    TGStartMouseTrackingThread(kMousePeriod);
}

void RemoveSystemExtensions()
{
    TGStopMouseTrackingThread();
    gAbortThread.reset();
}

bool Aborted()
{
    return gAbortThread && gAbortThread->aborted();
}

void SetAbort()
{
    if (gAbortThread)
        gAbortThread->abort();
}

void ClearAbort()
{
    if (gAbortThread)
        gAbortThread->clearAbort();
}

QScreen* ScreenWithPoint(const QPointF& point)
{
    // The point is rounded to whole pixels before the search. Outside of the screens, the result
    // is null.
    return QGuiApplication::screenAt(point.toPoint());
}

QScreen* ScreenWithMenuBar()
{
    // The menu bar is taken to be on the screen that contains the origin of the desktop.
    return ScreenWithPoint({0, 0});
}

double MenuScreenHeight()
{
    const QScreen* const screen = ScreenWithMenuBar();
    return screen ? screen->geometry().height() : 0;
}

QString CreateTimeDateString(const QDateTime& time, TimeDateStyle dateStyle, TimeDateStyle timeStyle)
{
    UErrorCode status = U_ZERO_ERROR;
    const QByteArray locale = QLocale().name().toLatin1();
    UDateFormat* const format =
        udat_open(FormatStyle(timeStyle), FormatStyle(dateStyle), locale, nullptr, -1, nullptr, 0, &status);
    if (U_FAILURE(status))
        return QLocale().toString(time, QLocale::ShortFormat);
    char16_t text[256];
    // A text longer than the buffer sets an error, which gives a null string below. Exactly 256
    // characters are fine: ICU only warns that the terminator is missing, and `length` makes it
    // unnecessary.
    const int length = udat_format(format, static_cast<UDate>(time.toMSecsSinceEpoch()), text,
                                   std::size(text), nullptr, &status);
    udat_close(format);
    return U_SUCCESS(status) ? QString::fromUtf16(text, length) : QString();
}

QString CreateTimeDateString(double time, TimeDateStyle dateStyle, TimeDateStyle timeStyle)
{
    static const QDateTime start(QDate(2001, 1, 1), QTime(0, 0), Qt::UTC);
    // Rounds to milliseconds: 1.5 becomes 1500 ms after the start.
    return CreateTimeDateString(start.addMSecs(qRound64(time * 1000)), dateStyle, timeStyle);
}

QString GetCurrentTimeDateString(TimeDateStyle dateStyle, TimeDateStyle timeStyle)
{
    return CreateTimeDateString(QDateTime::currentDateTime(), dateStyle, timeStyle);
}

bool ApplicationIsInForeground()
{
    return QGuiApplication::applicationState() == Qt::ApplicationActive;
}

bool gStillDown = false;

namespace BMU {

bool KeyIsDown(unsigned short keyCode)
{
    return InputState::KeyIsDown(keyCode);
}

bool IsCommandPeriodPressed()
{
    constexpr int kCommand = 55, kPeriod = 47;
    return KeyIsDown(kCommand) && KeyIsDown(kPeriod);
}

KeyState GetKeys()
{
    const InputState::KeySet held = InputState::HeldKeys();
    for (size_t keyCode = 0; keyCode < held.size(); ++keyCode)
        gKeyState[keyCode] = held[keyCode];
    return gKeyState;
}

const KeyState& CurrentKeyState()
{
    return gKeyState;
}

bool IsContextKeyState()
{
    return false;
}

bool StillDown()
{
    return InputState::HeldButtons() & Qt::LeftButton;
}

bool Button()
{
    return StillDown();
}

bool IsDarkMode()
{
    return Platform::IsDarkMode();
}

void TGSysBeep(long)
{
    QApplication::beep();
}

void SoftNotify(const QString& text)
{
    TGSysBeep();
    // The text is passed as an argument, so percent signs in it aren't taken as a format.
    TGLog("%s", qUtf8Printable(text));
}

void SoundPlay(const QString&)
{
    TGSysBeep();
}

void Delay(double seconds)
{
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

void Install()
{
    constexpr Platform::EventMask kButton =
        Platform::MaskOf(Event::Type::LeftMouseDown, Event::Type::LeftMouseUp);
    gButtonMonitor = std::make_unique<Platform::EventMonitor>(kButton, [](const Event& event) {
        // The mask admits only presses and releases, so whatever isn't a press is a release.
        gStillDown = event.type == Event::Type::LeftMouseDown;
        return false;
    });
}

void Remove()
{
    // gStillDown keeps its last value from here on.
    gButtonMonitor.reset();
}

} // namespace BMU
