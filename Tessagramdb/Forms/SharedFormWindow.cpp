/*
 * Runs form windows that are hidden when closed and used again. showWindow places a hidden window
 * before it appears, and hideEvent ends the edit and remembers the place under the same object
 * name.
 */
#include "Tessagramdb/Forms/SharedFormWindow.h"

#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Forms/WindowPlace.h"

#include <QCoreApplication>
#include <QDialogButtonBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPushButton>

SharedFormWindow::SharedFormWindow(const QString& windowName, const QString& title, Arrangement arrangement)
    : Form(static_cast<QWidget&>(*this), windowName, arrangement)
{
    setObjectName(windowName);
    setWindowTitle(Text(title));
    // Qt then ignores this window when it checks whether the last one was closed, so an open form
    // does not keep the program running.
    setAttribute(Qt::WA_QuitOnClose, false);
}

void SharedFormWindow::KeepUntilTheEnd(SharedFormWindow* window)
{
    // Widgets must be destroyed before the application object.
    static QList<QPointer<SharedFormWindow>> sWindows;
    // An empty list means that no routine is waiting, so one routine serves all windows.
    if (sWindows.isEmpty())
        qAddPostRoutine([] {
            // A window that is already gone has left a null pointer, which delete ignores.
            for (const auto& each : std::exchange(sWindows, {}))
                delete each.data();
        });
    sWindows.append(window);
}

void SharedFormWindow::showWindow()
{
    // Must be read before show(). A window that is already open keeps its place, focus and
    // selection.
    const bool isOpened = !isVisible();
    if (isOpened)
        PlaceWindow(*this, objectName());
    show();
    raise();
    activateWindow();
    if (QLineEdit* const field = isOpened ? FirstFieldOf(*this) : nullptr) {
        field->setFocus();
        field->selectAll(); // so that the first key replaces the value
    }
}

void SharedFormWindow::AddCloseButton()
{
    auto* const buttons = new QDialogButtonBox;
    QPushButton* const button = buttons->addButton(QDialogButtonBox::Ok);
    button->setObjectName(u"ok"_qs);
    connect(button, &QPushButton::clicked, this, &QWidget::close);
    custom("buttons", buttons);
}

void SharedFormWindow::keyPressEvent(QKeyEvent* event)
{
    // The first Escape discards what the user is typing, the second closes the window.
    if (event->key() != Qt::Key_Escape || !DiscardEdits())
        QDialog::keyPressEvent(event);
}

void SharedFormWindow::hideEvent(QHideEvent* event)
{
    // Reached by the button and by Escape alike, since both hide the window.
    EndEdits();
    RememberWindowPlace(*this, objectName());
    QDialog::hideEvent(event);
}
