#include "Tessagramdb/Forms/FormPane.h"

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Forms/FormWidgets.h"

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
    if (auto* const canvas = document ? dynamic_cast<QWidget*>(document->DrawingCanvas().Get()) : nullptr) {
        canvas->activateWindow();
        canvas->setFocus();
    }
}

bool FinishTyping()
{
    const QPointer<QWidget> typedIn = QApplication::focusWidget();
    const auto* const menu = qobject_cast<QComboBox*>(typedIn);
    const QPointer<QLineEdit> field = menu ? menu->lineEdit() : qobject_cast<QLineEdit*>(typedIn);
    if (!field || QApplication::activeModalWidget())
        return true;

    const bool isInDialog = qobject_cast<QDialog*>(field->window());
    const QString text = field->text();
    bool wasRefused = false;
    const auto refusal = Platform::NotificationCenter::Default().Observe(
        kTextWasRefusedNotification, [&](const auto&) { wasRefused = true; });
    typedIn->clearFocus(); // which every field takes for the end of its edit
    if (wasRefused && field) {
        TypeAgain(*field, text);
        return false;
    }
    if ((AppInTool() || isInDialog) && typedIn)
        typedIn->setFocus(Qt::TabFocusReason);
    else
        ReturnKeyboardToCanvas();
    return true;
}
