#pragma once

#include <QObject>
#include <QPointF>
#include <QPointer>
#include <QTimer>

#include <deque>
#include <functional>

class QEventLoop;
class QWidget;

/// Plays what a person does to a widget: one event each time the program waits for input, so that a tool that
/// runs a loop of its own gets its events inside that loop. Everything takes the way of real input: through
/// the window, to the widget under the point or with the focus.
///
///     EventPlayer player(canvas);
///     player.Press({10, 10}).Move({50, 40}).Release({50, 40});
///     player.Run();
///
/// Half a second passes between two events, so that clicks are neither quick nor double by accident.
class EventPlayer : public QObject
{
public:
    /// The widget must be shown. Points are its own.
    explicit EventPlayer(QWidget& widget);
    ~EventPlayer() override;

    EventPlayer& Move(QPointF point);
    EventPlayer& Press(QPointF point, Qt::MouseButton button = Qt::LeftButton);
    EventPlayer& Release(QPointF point, Qt::MouseButton button = Qt::LeftButton);
    EventPlayer& Click(QPointF point, Qt::MouseButton button = Qt::LeftButton);
    EventPlayer& DoubleClick(QPointF point);
    EventPlayer& Wheel(QPointF point, double notches);

    /// Keys that change the others, such as Qt::Key_Shift, stay held until KeyUp.
    EventPlayer& KeyDown(int key, const QString& text = {});
    EventPlayer& KeyUp(int key);
    EventPlayer& Type(const QString& text);

    /// The time that passes before the next event.
    EventPlayer& After(double seconds);

    /// Anything else at that moment: a look at what the tool shows, or an event of the test's own.
    EventPlayer& Do(std::function<void()> step);

    /// Plays everything and returns when the program waits in its main loop again. When a loop of the
    /// program's own still waits although nothing is left to play, the test ends with a message.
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
    int mMainLevel = -1; // of the loop that Run waits in
    bool mIsScheduled = false;
    QEventLoop* mMainLoop = nullptr;
    QTimer mPatience;
};
