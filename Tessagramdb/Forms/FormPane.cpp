#include "Tessagramdb/Forms/FormPane.h"

#include "Tessagramdb/DB/TGActiveDrawing.h"

#include <QDialog>
#include <QKeyEvent>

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
