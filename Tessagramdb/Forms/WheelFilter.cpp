// The wheel scrolls the area under the pointer. It changes the value of a control that moves under the
// pointer only if that control has the keyboard focus.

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
            control->setFocusPolicy(Qt::StrongFocus); // otherwise the wheel would give it the keyboard focus
        if (!isTurn || control->hasFocus())
            return false;
        event->ignore(); // so that the parent widget receives it
        return true;
    }
};

void InstallWheelFilter()
{
    qApp->installEventFilter(new WheelFilter(qApp));
}

} // namespace

Q_COREAPP_STARTUP_FUNCTION(InstallWheelFilter)
