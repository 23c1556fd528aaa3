#pragma once

#include <QShortcut>
#include <QWidget>

/// A window that the keypad's Enter closes, whichever of its controls has the keyboard.
class WindowCloseOnEnter : public QWidget
{
public:
    explicit WindowCloseOnEnter(Qt::WindowFlags flags = {}) : QWidget(nullptr, flags | Qt::Window)
    {
        connect(new QShortcut(Qt::Key_Enter, this), &QShortcut::activated, this, &QWidget::close);
    }
};

/// The same without a border. It takes the keyboard all the same.
class WindowCloseOnEnterEditText : public WindowCloseOnEnter
{
public:
    WindowCloseOnEnterEditText() : WindowCloseOnEnter(Qt::FramelessWindowHint) {}
};
