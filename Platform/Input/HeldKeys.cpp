#include "Platform/Input/HeldKeys.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QTimer>
#include <QWindow>

#include <deque>
#include <memory>

// The way in for keys that did not come from the keyboard, which the toolkit exports for tests.
extern Q_GUI_EXPORT void qt_handleKeyEvent(QWindow* window, QEvent::Type type, int key,
                                           Qt::KeyboardModifiers modifiers, const QString& text, bool repeat,
                                           ushort count);

namespace Platform {

namespace {

/// Stands in the way of the keyboard until the last key has come again.
class KeyQueue : public QObject
{
public:
    explicit KeyQueue(QObject* application) : QObject(application) { application->installEventFilter(this); }

    /// Each key waits until what the one before it has begun asks for input: that may be a loop of its own,
    /// or another field.
    void PlayNext()
    {
        if (mKeys.empty()) {
            qApp->removeEventFilter(this); // at once: the last key may have begun a loop that goes on
            return deleteLater();
        }
        auto* const whenIdle = new QTimer(this); // a timer that is at work would not fire in such a loop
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
        event->accept(); // no shortcut may have it, and the press itself follows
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
