#pragma once

#include <QObject>
#include <QPointF>
#include <QPointer>
#include <QTimer>

#include <deque>
#include <functional>

class QEventLoop;
class QWidget;

/// Plays mouse and keyboard input to a widget. Sends one event each time the program waits for input, so that
/// a tool with its own event loop receives its events inside that loop. Events are delivered like real input:
/// through the window, to the widget under the pointer or with the focus.
///
///     EventPlayer player(canvas);
///     player.Press({10, 10}).Move({50, 40}).Release({50, 40});
///     player.Run();
///
/// Half a second passes between two events, so that clicks don't become quick clicks or double clicks by
/// accident.
class EventPlayer : public QObject
{
public:
    /// The widget must be shown. Points are in its coordinates.
    explicit EventPlayer(QWidget& widget);
    ~EventPlayer() override;

    EventPlayer& Move(QPointF point);
    EventPlayer& Press(QPointF point, Qt::MouseButton button = Qt::LeftButton);
    EventPlayer& Release(QPointF point, Qt::MouseButton button = Qt::LeftButton);
    EventPlayer& Click(QPointF point, Qt::MouseButton button = Qt::LeftButton);
    EventPlayer& DoubleClick(QPointF point);
    EventPlayer& Wheel(QPointF point, double notches);

    /// Modifier keys such as Qt::Key_Shift stay pressed until KeyUp.
    EventPlayer& KeyDown(int key, const QString& text = {});
    EventPlayer& KeyUp(int key);
    EventPlayer& Type(const QString& text);

    /// Sets the time before the next event, instead of half a second.
    EventPlayer& After(double seconds);

    /// Runs any other code at this moment, for example to check what the tool shows.
    EventPlayer& Do(std::function<void()> step);

    /// Plays all steps, and returns when the program is back in its main event loop. If another event loop
    /// still waits when all steps are played, the test ends with a message.
    void Run();

protected:
    void customEvent(QEvent* event) override;

private:
    struct Step
    {
        double seconds;
        std::function<void()> play;
    };

    EventPlayer& Add(std::function<void()> play);
    void SendMouse(int type, QPointF point, Qt::MouseButton button);
    void SendKey(bool down, int key, const QString& text);
    void PlayWhenIdle();

    QPointer<QWidget> mWidget;
    std::deque<Step> mSteps;
    double mPause = 0.5;
    Qt::MouseButtons mButtons;
    Qt::KeyboardModifiers mModifiers;
    int mMainLevel = -1; // the nesting level of the event loop in which Run waits
    bool mIsScheduled = false;
    QEventLoop* mMainLoop = nullptr;
    QTimer mPatience;
};
