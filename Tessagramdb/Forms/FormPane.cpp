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

// The keys that a control has not used up. A field has stored its value by the time its Return comes here.
void FormPane::keyPressEvent(QKeyEvent* event)
{
    const bool isInDialog = qobject_cast<QDialog*>(window());
    const bool closesAtEscape = isInDialog || window()->windowType() == Qt::Popup;
    const bool isInField = qobject_cast<QLineEdit*>(focusWidget());
    const bool isReturn = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    const bool isEscape = event->key() == Qt::Key_Escape;

    // A dialog's own button answers the Return. Outside one it would be a command to the tool.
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
    // Another window keeps the keyboard for a moment, and what is typed there counts from now on.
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
    typedIn->clearFocus(); // which every field takes for the end of its edit
    if ((AppInTool() || isInDialog) && typedIn)
        typedIn->setFocus(Qt::TabFocusReason);
    else
        ReturnKeyboardToCanvas();
}
