// The wheel scrolls what the pointer rests on. It changes the value of a control that slides under the
// pointer only when that control has the keyboard.

#include <QAbstractSpinBox>
#include <QApplication>
#include <QComboBox>
#include <QEvent>
#include <QSlider>

namespace {

bool HoldsValue(const QObject* object)
{
    return qobject_cast<const QComboBox*>(object) || qobject_cast<const QAbstractSpinBox*>(object) ||
           qobject_cast<const QSlider*>(object);
}

class WheelFilter : public QObject
{
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        const bool isTurn = event->type() == QEvent::Wheel;
        if ((!isTurn && event->type() != QEvent::Polish) || !HoldsValue(watched))
            return false;
        auto* const control = static_cast<QWidget*>(watched);
        if (control->focusPolicy() == Qt::WheelFocus)
            control->setFocusPolicy(Qt::StrongFocus); // or the turn itself would give it the keyboard
        if (!isTurn || control->hasFocus())
            return false;
        event->ignore(); // so that it goes on to what the control lies in
        return true;
    }
};

void InstallWheelFilter()
{
    qApp->installEventFilter(new WheelFilter(qApp));
}

} // namespace

Q_COREAPP_STARTUP_FUNCTION(InstallWheelFilter)
