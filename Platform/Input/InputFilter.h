#pragma once

#include "Platform/Input/EventMonitor.h"
#include "Platform/Input/InputState.h"

#include <QObject>
#include <QPointer>

#include <memory>
#include <vector>

class QInputEvent;
class QKeyEvent;
class QWidget;

namespace Platform {

/// The application's event filter for input. It maintains the input state, and offers each event first to the
/// tool that waits in NextEvent, then to the monitors, and then to the widget. Internal to this library.
class InputFilter : public QObject
{
public:
    /// Gets each event before anybody else. Returns true to take it.
    using Taker = std::function<bool(QWidget& receiver, const QEvent& event, const Event& record)>;

    static InputFilter& Instance();

    void SetTaker(Taker taker) { mTaker = std::move(taker); }
    void AddMonitor(std::shared_ptr<EventMonitor::Record> monitor)
    {
        mMonitors.push_back(std::move(monitor));
    }
    void RemoveMonitor(const std::shared_ptr<EventMonitor::Record>& monitor);

    const InputState::KeySet& DeliveredKeys() const { return mKeys; }
    Qt::MouseButtons DeliveredButtons() const { return mButtons; }
    QPointF DeliveredPoint() const { return mPoint; }
    QWidget* LastMouseReceiver() const { return mMouseReceiver; }
    const Event& Current() const { return mCurrent; }
    quint64 Count() const { return mCount; }

    Event Record(const QEvent& event) const;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool IsPassedUp(QWidget& receiver, const QInputEvent& event);
    void Note(QWidget& receiver, const QInputEvent& event);
    void NoteKey(const QKeyEvent& event, bool down);
    bool IsOfLastRelease(const QKeyEvent& event) const;
    bool ShiftWasHeldUntil(double release) const;
    void CountClick(const QEvent& event);
    bool AskMonitors(const Event& record);
    bool Keeps(QWidget& receiver, QEvent& event);

    Taker mTaker;
    std::vector<std::shared_ptr<EventMonitor::Record>> mMonitors;

    InputState::KeySet mKeys;
    struct
    {
        int key = 0;
        quint64 time = 0;
        bool isHeldOn = false;
    } mReleased; ///< the key that was released last
    struct
    {
        double pressed = 0, released = 0;
    } mShift;
    Qt::MouseButtons mButtons;
    QPointF mPoint;
    QPointer<QWidget> mMouseReceiver;
    Event mCurrent;
    quint64 mCount = 0;

    struct Sameness
    {
        int type = 0;
        quint64 timestamp = 0;
        int detail = 0;
        QPointF point;
        bool operator==(const Sameness&) const = default;
    };
    Sameness mLast;
    QPointer<QWidget> mLastReceiver;

    int mClickCount = 0;
    double mClickTime = 0;
    QPointF mClickPoint;
    Qt::MouseButton mClickButton = Qt::NoButton;

    // For a key press, Qt first sends a ShortcutOverride. Monitors get the key then, and these keep the
    // answer for the key press that follows.
    int mAskedKey = 0;
    bool mAskedKeyIsKept = false;

    struct Stylus
    {
        const void* device = nullptr;
        double pressure = 1;
        bool tellsTilt = false;
        QPointF tilt;
        Event::Pointer pointer = Event::Pointer::Mouse;
    };
    Stylus mStylus;
};

} // namespace Platform
