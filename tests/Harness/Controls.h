#pragma once

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QLineEdit>

// Operates the controls of a dialog or a pane, found by object name; without a name, the first control of the
// type. A missing control ends the test with a message.

template <typename Control>
Control& Find(const QWidget& window, const QString& name = {})
{
    auto* const control = window.findChild<Control*>(name);
    if (!control)
        qFatal("%s has no control %s", qPrintable(window.windowTitle()), qPrintable(name));
    return *control;
}

/// The active modal dialog.
template <typename Dialog = QDialog>
Dialog& OpenDialog()
{
    auto* const dialog = dynamic_cast<Dialog*>(QApplication::activeModalWidget());
    if (!dialog)
        qFatal("No such dialog is open.");
    return *dialog;
}

inline void Push(const QWidget& window, const QString& button)
{
    Find<QAbstractButton>(window, button).click();
}

inline void Enter(const QWidget& window, const QString& field, const QString& text)
{
    auto& found = Find<QLineEdit>(window, field);
    found.selectAll();
    found.insert(text);
    emit found.editingFinished();
}

inline void Pick(const QWidget& window, const QString& popUp, int index)
{
    auto& found = Find<QComboBox>(window, popUp);
    found.setCurrentIndex(index);
    emit found.activated(index);
}

/// Chooses the first item that starts with this text.
inline void Pick(const QWidget& window, const QString& popUp, const QString& item)
{
    const int index = Find<QComboBox>(window, popUp).findText(item, Qt::MatchStartsWith);
    if (index < 0)
        qFatal("%s has no item %s", qPrintable(popUp), qPrintable(item));
    Pick(window, popUp, index);
}
