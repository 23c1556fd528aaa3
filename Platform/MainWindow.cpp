#include "Platform/MainWindow.h"

#include "Platform/NotificationCenter.h"

#include <QEvent>
#include <QWidget>

namespace Platform::MainWindow {

const QString kDidBecomeMainNotification = QStringLiteral("PlatformWindowDidBecomeMainNotification");
const QString kDidResignMainNotification = QStringLiteral("PlatformWindowDidResignMainNotification");

namespace {

class WindowRegister : public QObject
{
public:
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
        return false;
    }

private:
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

    std::vector<QWidget*> mWindows; // the open ones, the main one first
};

} // namespace

void Register(QWidget& window)
{
    WindowRegister::Instance().Add(window);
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
