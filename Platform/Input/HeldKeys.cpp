#include "Platform/Input/HeldKeys.h"

#include <QCoreApplication>

// The way in for keys that did not come from the keyboard, which the toolkit exports for tests.
extern Q_GUI_EXPORT void qt_handleKeyEvent(QWindow* window, QEvent::Type type, int key,
                                           Qt::KeyboardModifiers modifiers, const QString& text, bool repeat,
                                           ushort count);

namespace Platform {

HeldKeys::HeldKeys()
{
    qApp->installEventFilter(this);
}

HeldKeys::~HeldKeys()
{
    qApp->removeEventFilter(this);
    // One at a time, since a key may begin something with a loop of its own.
    for (auto& [window, key] : mKeys)
        QMetaObject::invokeMethod(
            qApp,
            [window = window, key = std::shared_ptr<QKeyEvent>(std::move(key))] {
                if (window)
                    qt_handleKeyEvent(window, key->type(), key->key(), key->modifiers(), key->text(),
                                      key->isAutoRepeat(), ushort(key->count()));
            },
            Qt::QueuedConnection);
}

bool HeldKeys::eventFilter(QObject* watched, QEvent* event)
{
    const bool isKey = event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
    auto* const window = qobject_cast<QWindow*>(watched);
    if (isKey && window)
        mKeys.emplace_back(window, static_cast<QKeyEvent*>(event->clone()));
    else if (event->type() == QEvent::ShortcutOverride)
        event->accept(); // no shortcut may have it, and the press itself follows
    else
        return false;
    return true;
}

} // namespace Platform
