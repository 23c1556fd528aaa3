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

/// The one event filter of the application: it keeps the input state, and asks the tool that waits for an
/// event, then the monitors, before a widget gets anything. Internal to this library.
class InputFilter : public QObject
{
public:
    /// Whoever takes an event out of the stream before anybody else. Answers true when it took it.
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
    } mReleased; ///< the last key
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

    // A key press comes first as a question to override shortcuts; the monitors are asked then.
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
