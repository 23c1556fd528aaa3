#pragma once

#include <QShortcut>
#include <QWidget>

/// A window that Enter on the keypad closes, whichever control has the keyboard focus.
class WindowCloseOnEnter : public QWidget
{
public:
    explicit WindowCloseOnEnter(Qt::WindowFlags flags = {}) : QWidget(nullptr, flags | Qt::Window)
    {
        connect(new QShortcut(Qt::Key_Enter, this), &QShortcut::activated, this, &QWidget::close);
    }
};

/// The same without a border. It still accepts the keyboard focus.
class WindowCloseOnEnterEditText : public WindowCloseOnEnter
{
public:
    WindowCloseOnEnterEditText() : WindowCloseOnEnter(Qt::FramelessWindowHint) {}
};
