#include "Platform/MainWindow.h"

#include "Platform/NotificationCenter.h"

#include <QEvent>
#include <QGuiApplication>
#include <QPointer>
#include <QRandomGenerator>
#include <QWidget>
#include <QWindow>

#include <xcb/xcb.h>

namespace Platform::MainWindow {

const QString kDidBecomeMainNotification = QStringLiteral("PlatformWindowDidBecomeMainNotification");
const QString kDidResignMainNotification = QStringLiteral("PlatformWindowDidResignMainNotification");

namespace {

void SetOwner(QWidget& floating, const QWidget& owner)
{
    if (!floating.windowHandle() || !owner.windowHandle())
        return;
    const bool isOther = floating.windowHandle()->transientParent() != owner.windowHandle();
    floating.windowHandle()->setTransientParent(owner.windowHandle());
    // Qt would only tell the X server when the window is shown the next time.
    if (QGuiApplication::platformName() == u"xcb") {
        const auto* const x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
        const auto id = xcb_window_t(owner.winId());
        xcb_change_property(x11->connection(), XCB_PROP_MODE_REPLACE, xcb_window_t(floating.winId()),
                            XCB_ATOM_WM_TRANSIENT_FOR, XCB_ATOM_WINDOW, 32, 1, &id);
    }
    if (isOther && floating.isVisible())
        floating.raise(); // its new owner may have opened above it
}

class WindowRegister : public QObject
{
public:
    /// X11 gives the numbers of a closed program's windows to the next program. Skips some, or this run could
    /// receive what another program sends late to the last one, such as a large picture to paste.
    WindowRegister()
    {
        constexpr int kMost = 10'000;
        if (QGuiApplication::platformName() != u"xcb")
            return;
        const auto* const x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
        for (int i = QRandomGenerator::global()->bounded(kMost); i > 0; --i)
            xcb_generate_id(x11->connection());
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
        connect(&window, &QObject::destroyed, this, [this, &window] { Remove(window); });
        if (window.isVisible())
            BringToFront(window);
    }

    void AddFloating(QWidget& window)
    {
        std::erase(mFloating, nullptr);
        mFloating.push_back(&window);
        window.winId(); // creates the native window, without which it can't have an owner
        if (Front())
            SetOwner(window, *Front());
    }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        QWidget& window = *static_cast<QWidget*>(watched);
        const bool isShown = event->type() == QEvent::Show && !event->spontaneous();
        const bool isHidden =
            event->type() == QEvent::Hide && !event->spontaneous(); // minimizing is spontaneous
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
    }

    void BringToFront(QWidget& window)
    {
        ChangeFront([&] {
            std::erase(mWindows, &window);
            mWindows.insert(mWindows.begin(), &window);
        });
    }

    void Remove(QWidget& window)
    {
        ChangeFront([&] { std::erase(mWindows, &window); });
    }

    template <typename Change>
    void ChangeFront(Change change)
    {
        const QWidget* const before = Front();
        change();
        const QWidget* const after = Front();
        if (before == after)
            return;
        if (before)
            NotificationCenter::Default().Post(kDidResignMainNotification, before);
        if (after && after == Front())
            NotificationCenter::Default().Post(kDidBecomeMainNotification, after);
    }

    std::vector<QWidget*> mWindows; // open windows, the main window first
    std::vector<QPointer<QWidget>> mFloating;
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
