#include "Tessagram/Application/KeyDispatch.h"

#include "Platform/MainWindow.h"
#include "Tessagram/Application/TGApplication.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGKeyStep.h"

#include <QAbstractSpinBox>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTextEdit>

namespace {

using Event = Platform::Event;

bool IsTextField(const QWidget* widget)
{
    return qobject_cast<const QLineEdit*>(widget) || qobject_cast<const QAbstractSpinBox*>(widget) ||
           qobject_cast<const QTextEdit*>(widget) || qobject_cast<const QPlainTextEdit*>(widget);
}

bool CannotBeTyping(const Event& event)
{
    const char16_t character = ShortcutFromEvent(event).Character();
    return event.modifiers & (Event::Ctrl | Event::Alt | Event::Meta) ||
           (character >= kF1Character && character <= kF35Character);
}

bool MayGiveCommands(const Event& event, const QWidget& window)
{
    // Never a change of modifiers: several commands have Alt alone as their shortcut.
    if (event.type != Event::Type::KeyDown || AppIsModal() || QApplication::activePopupWidget())
        return false;
    return CannotBeTyping(event) ||
           (dynamic_cast<const DocumentWindow*>(&window) && !IsTextField(window.focusWidget()));
}

bool Dispatch(const Event& event)
{
    const TGKeyStep step(ActiveDrawingWindow(), event.repeat);
    auto* const drawing = qobject_cast<TGDrawingWindowController*>(Platform::MainWindow::Current());
    return (drawing && drawing->performKeyEquivalent(event)) || TGApplication::performKeyEquivalent(event);
}

class KeyDispatch : public QObject
{
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        const bool isPress = event->type() == QEvent::KeyPress;
        if (!isPress && event->type() != QEvent::ShortcutOverride)
            return false;
        const auto* const window = qobject_cast<QWidget*>(watched);
        if (!window || !window->isWindow())
            return false;
        const Event key = Platform::EventFrom(*event);
        if (!MayGiveCommands(key, *window))
            return false;
        // A key command goes before the letter of a menu; it then comes again as a press.
        const bool isTaken = isPress ? Dispatch(key) : !TGKeyCommand::CommandsMatchingEvent(key).empty();
        if (isTaken)
            event->accept();
        return isTaken;
    }
};

} // namespace

void StartKeyDispatch()
{
    qApp->installEventFilter(new KeyDispatch(qApp));
}
