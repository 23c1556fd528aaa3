// A user who clicks on a disabled field and types means that field. Qt leaves the keyboard focus where it
// was, mostly on the canvas, where the keys could delete the selection unnoticed. So an invisible field
// beside the disabled one takes the focus, and what is typed is discarded.

#include "Tessagramdb/Forms/FormPane.h"

#include <QApplication>
#include <QDialog>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPointer>

namespace {

/// False for dialogs and pop-ups, which keep the keyboard focus.
bool MayLeaveKeyboardToCanvas(const QWidget& window)
{
    return !qobject_cast<const QDialog*>(&window) && window.windowType() != Qt::Popup;
}

class UnseenField : public QLineEdit
{
public:
    UnseenField()
    {
        setFocusPolicy(Qt::ClickFocus); // Tab skips it
        setFixedSize(0, 0);
    }

protected:
    void keyPressEvent(QKeyEvent* event) override
    {
        const int key = event->key();
        if (key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Escape)
            ReturnKeyboardToCanvas();
        else
            QLineEdit::keyPressEvent(event);
    }
};

class GreyedFields : public QObject
{
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (event->type() != QEvent::MouseButtonPress || !watched->isWidgetType())
            return false;
        auto& field = static_cast<QWidget&>(*watched);
        const bool wouldTakeKeyboard = field.focusPolicy() & Qt::ClickFocus;
        if (wouldTakeKeyboard && !field.isEnabled() && MayLeaveKeyboardToCanvas(*field.window()))
            takeKeyboardFor(field);
        return false;
    }

private:
    void takeKeyboardFor(QWidget& field)
    {
        QWidget* place = &field;
        while (place && !place->isEnabled())
            place = place->parentWidget();
        if (!place)
            return;
        if (!mUnseen)
            mUnseen = new UnseenField;
        mUnseen->clear();
        mUnseen->setParent(place);
        mUnseen->show();
        QWidget::setTabOrder(&field, mUnseen);
        mUnseen->setFocus(Qt::MouseFocusReason);
    }

    QPointer<UnseenField> mUnseen;
};

void InstallGreyedFields()
{
    qApp->installEventFilter(new GreyedFields(qApp));
}

} // namespace

Q_COREAPP_STARTUP_FUNCTION(InstallGreyedFields)
