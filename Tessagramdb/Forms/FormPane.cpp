#include "Tessagramdb/Forms/FormPane.h"

#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"

#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPointer>

FormPane::FormPane(const QString& table, Arrangement arrangement)
    : Form(static_cast<QWidget&>(*this), table, arrangement)
{
    setObjectName(table);
}

// Handles the keys that a control has not used. When Return arrives here, a field has already stored its
// value.
void FormPane::keyPressEvent(QKeyEvent* event)
{
    const bool isInDialog = qobject_cast<QDialog*>(window());
    const bool closesAtEscape = isInDialog || window()->windowType() == Qt::Popup;
    const bool isInField = qobject_cast<QLineEdit*>(focusWidget());
    const bool isReturn = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    const bool isEscape = event->key() == Qt::Key_Escape;

    // In a dialog, Return is for its default button. Elsewhere it would reach the current tool as a command.
    const bool isUsed =
        (isReturn && (isInField || !isInDialog)) || (isEscape && (DiscardEdits() || !closesAtEscape));
    event->setAccepted(isUsed);
    if (isUsed && !isInDialog)
        ReturnKeyboardToCanvas();
}

void ReturnKeyboardToCanvas()
{
    const TGPtr<TGDBDocument> document = ActiveDrawingDocument();
    auto* const canvas = document ? dynamic_cast<QWidget*>(document->DrawingCanvas().Get()) : nullptr;
    if (!canvas)
        return;
    // The other window keeps the keyboard focus for a moment, and what is typed there must be stored now.
    if (QWidget* const typedIn = QApplication::focusWidget();
        typedIn && typedIn->window() != canvas->window())
        typedIn->clearFocus();
    canvas->activateWindow();
    canvas->setFocus();
}

void FinishTyping()
{
    const QPointer<QWidget> typedIn = QApplication::focusWidget();
    const auto* const menu = qobject_cast<QComboBox*>(typedIn);
    const bool isField = qobject_cast<QLineEdit*>(typedIn) || (menu && menu->isEditable());
    if (!isField || QApplication::activeModalWidget())
        return;

    const bool isInDialog = qobject_cast<QDialog*>(typedIn->window());
    typedIn->clearFocus(); // every field treats this as the end of its edit
    if ((AppInTool() || isInDialog) && typedIn)
        typedIn->setFocus(Qt::TabFocusReason);
    else
        ReturnKeyboardToCanvas();
}
