#include "Platform/Input/HeldKeys.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QTimer>
#include <QWindow>

#include <deque>
#include <memory>

// Qt's entry point for synthetic key events, exported for tests.
extern Q_GUI_EXPORT void qt_handleKeyEvent(QWindow* window, QEvent::Type type, int key,
                                           Qt::KeyboardModifiers modifiers, const QString& text, bool repeat,
                                           ushort count);

namespace Platform {

namespace {

/// Intercepts all keys until the last one has been delivered again.
class KeyQueue : public QObject
{
public:
    explicit KeyQueue(QObject* application) : QObject(application) { application->installEventFilter(this); }

    /// Delivers each key when the event loop is idle, so that whatever the previous key opened, such as a
    /// field or a dialog with its own event loop, is ready for input.
    void PlayNext()
    {
        if (mKeys.empty()) {
            qApp->removeEventFilter(this); // at once, since the last key may have started a nested event loop
            return deleteLater();
        }
        auto* const whenIdle = new QTimer(this); // a running timer would not fire in a nested event loop
        whenIdle->setSingleShot(true);
        whenIdle->callOnTimeout(this, [this, whenIdle] {
            whenIdle->deleteLater();
            const Key key = std::move(mKeys.front());
            mKeys.pop_front();
            PlayNext();
            mLetsPass = true;
            if (key.window)
                qt_handleKeyEvent(key.window, key.event->type(), key.event->key(), key.event->modifiers(),
                                  key.event->text(), key.event->isAutoRepeat(), ushort(key.event->count()));
        });
        whenIdle->start(0);
    }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        const bool isKey = event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
        auto* const window = qobject_cast<QWindow*>(watched);
        if (isKey && window && !std::exchange(mLetsPass, false)) {
            mKeys.push_back({window, std::unique_ptr<QKeyEvent>(static_cast<QKeyEvent*>(event->clone()))});
            return true;
        }
        if (event->type() != QEvent::ShortcutOverride || mLetsPass)
            return false;
        event->accept(); // blocks shortcuts; the key press itself follows
        return true;
    }

private:
    struct Key
    {
        QPointer<QWindow> window;
        std::unique_ptr<QKeyEvent> event;
    };

    std::deque<Key> mKeys;
    bool mLetsPass = false;
};

} // namespace

HeldKeys::HeldKeys() : mQueue(new KeyQueue(qApp)) {}

HeldKeys::~HeldKeys()
{
    if (mQueue)
        static_cast<KeyQueue*>(mQueue.get())->PlayNext();
}

} // namespace Platform
