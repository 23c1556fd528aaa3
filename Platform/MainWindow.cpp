/*
 * Keeps the open registered windows in a list ordered by their last activation, whose front is the
 * main window. An event filter on each window moves it to the front when it is shown or activated
 * and removes it when it is hidden. ChangeFront wraps these changes and posts notifications if the
 * front is another window afterwards. Floating windows are kept in a list of their own, and each
 * activation makes the activated window their owner.
 */
#include "Platform/MainWindow.h"

#include "Platform/NotificationCenter.h"
#include "Platform/X11Windows.h"

#include <QEvent>
#include <QPointer>
#include <QTimer>
#include <QWidget>
#include <QWindow>

#include <algorithm>

namespace Platform::MainWindow {

const QString kDidBecomeMainNotification = QStringLiteral("PlatformWindowDidBecomeMainNotification");
const QString kDidResignMainNotification = QStringLiteral("PlatformWindowDidResignMainNotification");

namespace {

void SetOwner(QWidget& floating, const QWidget& owner)
{
    // An owner is set between native windows, so nothing can be done until both exist. The next
    // activation tries again.
    if (!floating.windowHandle() || !owner.windowHandle())
        return;
    // Compared before the owner is set, since afterwards both would be equal.
    const bool isOther = floating.windowHandle()->transientParent() != owner.windowHandle();
    floating.windowHandle()->setTransientParent(owner.windowHandle());
    TellOwnerOfWindow(floating, owner);
    if (isOther && floating.isVisible())
        floating.raise(); // its new owner may have opened above it
}

class WindowRegister : public QObject
{
public:
    WindowRegister()
    {
        SkipWindowIDs();
        mBringBackTimer.setSingleShot(true);
        connect(&mBringBackTimer, &QTimer::timeout, this, &WindowRegister::BringFloatingWindowsBack);
    }

    static WindowRegister& Instance()
    {
        static WindowRegister* const windows = new WindowRegister;
        return *windows;
    }

    QWidget* Front() const { return mWindows.empty() ? nullptr : mWindows.front(); }
    const std::vector<QWidget*>& Windows() const { return mWindows; }

    void Add(QWidget& window)
    {
        window.installEventFilter(this);
        // The widget is already being destroyed here, so Remove may use only its address.
        connect(&window, &QObject::destroyed, this, [this, &window] { Remove(window); });
        // A window that is already visible sends no Show event that would add it.
        if (window.isVisible())
            BringToFront(window);
    }

    void AddFloating(QWidget& window)
    {
        std::erase(mFloating, nullptr);
        mFloating.push_back(&window);
        window.installEventFilter(this);
        window.winId(); // creates the native window, without which it can't have an owner
        if (Front())
            SetOwner(window, *Front());
    }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        // The cast holds because the filter is installed on widgets only.
        QWidget& window = *static_cast<QWidget*>(watched);
        const bool isShown = event->type() == QEvent::Show && !event->spontaneous();
        const bool isHidden =
            event->type() == QEvent::Hide && !event->spontaneous(); // minimizing is spontaneous
        // Floating windows must never enter the list of windows, or a palette that is clicked
        // would become the main window.
        if (std::ranges::count(mFloating, &window, &QPointer<QWidget>::data)) {
            if (isShown) {
                HideFromTaskbar(window);
                RefuseFocus(window);
            }
            return false;
        }
        // The desktop may say late that a window is active which has closed meanwhile.
        if (event->type() == QEvent::WindowActivate && !window.isVisible())
            return false;
        if (isShown || event->type() == QEvent::WindowActivate)
            BringToFront(window);
        else if (isHidden)
            Remove(window);
        // Not on Show, since the window system does not know the window yet.
        if (event->type() == QEvent::WindowActivate)
            HandFloatingWindowsTo(window);
        return false;
    }

private:
    void HandFloatingWindowsTo(const QWidget& owner)
    {
        for (const QPointer<QWidget>& floating : mFloating) {
            if (floating)
                SetOwner(*floating, owner);
        }
        // Desktops minimize them with their previous owner, often just after another window was activated.
        constexpr std::chrono::milliseconds kDesktopIsDone(100);
        // Starting it again restarts the time, so with several activations in a row the 100 ms
        // count from the last one.
        mBringBackTimer.start(kDesktopIsDone);
    }

    void BringFloatingWindowsBack()
    {
        // If the main window is minimized itself, its floating windows stay down with it.
        if (!Front() || Front()->isMinimized())
            return;
        for (const QPointer<QWidget>& floating : mFloating) {
            // Qt counts a minimized window as visible, so this skips only those that were closed
            // or hidden.
            if (floating && floating->isVisible())
                RestoreMinimized(*floating);
        }
    }

    void BringToFront(QWidget& window)
    {
        ChangeFront([&] {
            // Erased first, so that a known window moves instead of being listed twice. As both
            // steps are one change, the moment in between posts nothing.
            std::erase(mWindows, &window);
            mWindows.insert(mWindows.begin(), &window);
        });
    }

    void Remove(QWidget& window)
    {
        // Removing a window that is not listed changes nothing, so hiding and then destroying one
        // posts only once.
        ChangeFront([&] { std::erase(mWindows, &window); });
    }

    template <typename Change>
    void ChangeFront(Change change)
    {
        // Used only as an address from here on, as the window may be in destruction. If B is
        // activated while A is in front, A resigns first and then B becomes main.
        const QWidget* const before = Front();
        change();
        const QWidget* const after = Front();
        if (before == after)
            return;
        if (before)
            NotificationCenter::Default().Post(kDidResignMainNotification, before);
        // A handler of the first notification may have changed the front again. That inner change
        // has posted its own notifications, so this outdated one is dropped.
        if (after && after == Front())
            NotificationCenter::Default().Post(kDidBecomeMainNotification, after);
    }

    std::vector<QWidget*> mWindows; // open windows, the main window first
    std::vector<QPointer<QWidget>> mFloating;
    QTimer mBringBackTimer;
};

} // namespace

void Register(QWidget& window)
{
    WindowRegister::Instance().Add(window);
}

void KeepAbove(QWidget& floating)
{
    WindowRegister::Instance().AddFloating(floating);
}

QWidget* Current()
{
    return WindowRegister::Instance().Front();
}

std::vector<QWidget*> FrontToBack()
{
    return WindowRegister::Instance().Windows();
}

} // namespace Platform::MainWindow
