#include "Harness/EventPlayer.h"

#include "Platform/Clock.h"

#include <QAbstractEventDispatcher>
#include <QCoreApplication>
#include <QEventLoop>
#include <QKeyEvent>
#include <QThread>
#include <QWheelEvent>
#include <QWidget>
#include <QWindow>

#include <chrono>
#include <cmath>
#include <optional>

// Qt exports these functions for tests. They deliver events like real input.
extern Q_GUI_EXPORT void qt_handleMouseEvent(QWindow* window, const QPointF& local, const QPointF& global,
                                             Qt::MouseButtons state, Qt::MouseButton button,
                                             QEvent::Type type, Qt::KeyboardModifiers modifiers,
                                             int timestamp);
extern Q_GUI_EXPORT void qt_handleKeyEvent(QWindow* window, QEvent::Type type, int key,
                                           Qt::KeyboardModifiers modifiers, const QString& text, bool repeat,
                                           ushort count);
/// Qt declares this function as a friend. Only spontaneous wheel events are passed on to the parent of a
/// widget that ignores them.
bool qt_sendSpontaneousEvent(QObject* receiver, QEvent* event)
{
    return QCoreApplication::sendSpontaneousEvent(receiver, event);
}

namespace {

constexpr double kBetweenEvents = 0.5;
constexpr int kPatience = 10000; // milliseconds

// How many seconds the program's clock is ahead of the real one. Never decreases, otherwise the first click
// of a player could form a double click with the last click of the player before.
double gSkipped = 0;

double RealSeconds()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// The latest time that the program's clock may show before the next event is sent. Keeps quick events close
// together on slow machines, too.
std::optional<double> gNextIsDue;

// Whether the clock stands still until an event is delivered, so that a quick click stays quick.
bool gStandsStill = false;

void LetClockRun()
{
    if (std::exchange(gStandsStill, false))
        gNextIsDue.reset();
}

double PlayedSeconds()
{
    return std::min(RealSeconds() + gSkipped, gNextIsDue.value_or(INFINITY));
}

Qt::KeyboardModifier ModifierOf(int key)
{
    switch (key) {
    case Qt::Key_Shift:
        return Qt::ShiftModifier;
    case Qt::Key_Control:
        return Qt::ControlModifier;
    case Qt::Key_Alt:
        return Qt::AltModifier;
    case Qt::Key_Meta:
        return Qt::MetaModifier;
    default:
        return Qt::NoModifier;
    }
}

} // namespace

EventPlayer::EventPlayer(QWidget& widget) : mWidget(&widget)
{
    connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock, this,
            &EventPlayer::PlayWhenIdle);
    mPatience.setSingleShot(true);
    connect(&mPatience, &QTimer::timeout, this,
            [] { qFatal("Everything is played, and a loop of the program's own still waits for input."); });
    const double start = Platform::Time() - RealSeconds();
    Platform::SetClock([start] { return start + PlayedSeconds(); });
}

EventPlayer::~EventPlayer()
{
    gNextIsDue.reset();
    Platform::SetClock({});
}

EventPlayer& EventPlayer::Add(std::function<void()> play)
{
    mSteps.push_back({mPause, std::move(play)});
    mPause = kBetweenEvents;
    return *this;
}

EventPlayer& EventPlayer::Move(QPointF point)
{
    return Add([=, this] { SendMouse(QEvent::MouseMove, point, Qt::NoButton); });
}

EventPlayer& EventPlayer::Press(QPointF point, Qt::MouseButton button)
{
    return Add([=, this] { SendMouse(QEvent::MouseButtonPress, point, button); });
}

EventPlayer& EventPlayer::Release(QPointF point, Qt::MouseButton button)
{
    return Add([=, this] { SendMouse(QEvent::MouseButtonRelease, point, button); });
}

EventPlayer& EventPlayer::Click(QPointF point, Qt::MouseButton button)
{
    return Press(point, button).Release(point, button);
}

EventPlayer& EventPlayer::DoubleClick(QPointF point)
{
    constexpr double kQuick = 0.05;
    Press(point).After(kQuick).Release(point);
    return After(kQuick).Press(point).After(kQuick).Release(point);
}

EventPlayer& EventPlayer::Wheel(QPointF point, double notches)
{
    return Add([=, this] {
        const QPoint angle(0, qRound(120 * notches));
        QWheelEvent event(mWidget->mapTo(mWidget->window(), point), mWidget->mapToGlobal(point), {}, angle,
                          mButtons, mModifiers, Qt::NoScrollPhase, false);
        qt_sendSpontaneousEvent(mWidget->window()->windowHandle(), &event);
    });
}

EventPlayer& EventPlayer::KeyDown(int key, const QString& text)
{
    return Add([=, this] { SendKey(true, key, text); });
}

EventPlayer& EventPlayer::KeyUp(int key)
{
    return Add([=, this] { SendKey(false, key, {}); });
}

EventPlayer& EventPlayer::Type(const QString& text)
{
    for (const QChar character : text) {
        const int key = character.toUpper().unicode();
        KeyDown(key, character).KeyUp(key);
    }
    return *this;
}

EventPlayer& EventPlayer::After(double seconds)
{
    mPause = seconds;
    return *this;
}

EventPlayer& EventPlayer::Do(std::function<void()> step)
{
    return Add(std::move(step));
}

void EventPlayer::Run()
{
    QEventLoop loop;
    mMainLoop = &loop;
    mMainLevel = QThread::currentThread()->loopLevel() + 1;
    loop.exec();
    mMainLoop = nullptr;
}

void EventPlayer::SendMouse(int type, QPointF point, Qt::MouseButton button)
{
    mButtons.setFlag(button, type == QEvent::MouseButtonPress);
    point = point.toPoint(); // a mouse clicks on whole pixels
    const auto milliseconds = static_cast<qint64>(PlayedSeconds() * 1000);
    qt_handleMouseEvent(mWidget->window()->windowHandle(), mWidget->mapTo(mWidget->window(), point),
                        mWidget->mapToGlobal(point), mButtons, button, static_cast<QEvent::Type>(type),
                        mModifiers, static_cast<int>(milliseconds));
}

void EventPlayer::SendKey(bool down, int key, const QString& text)
{
    qt_handleKeyEvent(mWidget->window()->windowHandle(), down ? QEvent::KeyPress : QEvent::KeyRelease, key,
                      mModifiers, text, false, 1);
    mModifiers.setFlag(ModifierOf(key), down);
}

void EventPlayer::PlayWhenIdle()
{
    LetClockRun();
    if (!mMainLoop || mIsScheduled)
        return;
    const bool isMainLoop = QThread::currentThread()->loopLevel() == mMainLevel;
    if (mSteps.empty() && !isMainLoop) {
        if (!mPatience.isActive())
            mPatience.start(kPatience);
        return;
    }
    mPatience.stop();
    mIsScheduled = true;
    // Low priority, so that all waiting events, including repaints, are processed first.
    QCoreApplication::postEvent(this, new QEvent(QEvent::User), Qt::LowEventPriority - 1);
}

void EventPlayer::customEvent(QEvent*)
{
    mIsScheduled = false;
    if (mSteps.empty()) {
        mMainLoop->quit();
        return;
    }
    const Step step = std::move(mSteps.front());
    mSteps.pop_front();
    gSkipped = gNextIsDue ? *gNextIsDue - RealSeconds() : gSkipped + step.seconds;
    if (!mSteps.empty() && mSteps.front().seconds < kBetweenEvents)
        gNextIsDue = PlayedSeconds() + mSteps.front().seconds;
    else
        gStandsStill = gNextIsDue.has_value();
    step.play();
    LetClockRun();
}
