#include "Tessagram/Application/KeyDispatch.h"

#include "Platform/MainWindow.h"
#include "Tessagram/Application/TGApplication.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGKeyStep.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QAbstractSlider>
#include <QAbstractSpinBox>
#include <QComboBox>
#include <QDialog>
#include <QGroupBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTextEdit>

namespace {

using Event = Platform::Event;

bool CannotBeTyping(const Event& event)
{
    const char16_t character = ShortcutFromEvent(event).Character();
    return event.modifiers & (Event::Ctrl | Event::Alt | Event::Meta) ||
           (character >= kF1Character && character <= kF35Character);
}

/// Such a control would keep a command for itself: pop-up menus and lists look for its letter.
bool IsPlainControl(const QWidget* widget)
{
    return (qobject_cast<const QComboBox*>(widget) && !IsTextField(widget)) ||
           qobject_cast<const QAbstractItemView*>(widget) || qobject_cast<const QAbstractButton*>(widget) ||
           qobject_cast<const QAbstractSlider*>(widget);
}

/// On some desktops Return presses controls, and even frames keep it. In a dialog it is the default button's.
bool LeavesToDialog(const QWidget* widget, const QEvent& event)
{
    const int key = static_cast<const QKeyEvent&>(event).key();
    return (key == Qt::Key_Return || key == Qt::Key_Enter) &&
           qobject_cast<const QDialog*>(widget->window()) &&
           (IsPlainControl(widget) || qobject_cast<const QGroupBox*>(widget)) &&
           !qobject_cast<const QPushButton*>(widget) && !qobject_cast<const QAbstractItemView*>(widget);
}

/// A field keeps Undo and Redo for itself, also when it has nothing of its own to take back.
bool LeavesToDrawing(const QWidget* widget, const QEvent& event)
{
    const auto* const field = qobject_cast<const QLineEdit*>(widget);
    const auto& key = static_cast<const QKeyEvent&>(event);
    return field && ((key.matches(QKeySequence::Undo) && !field->isUndoAvailable()) ||
                     (key.matches(QKeySequence::Redo) && !field->isRedoAvailable()));
}

bool ClosesOrQuits(const Event& event)
{
    return std::ranges::any_of(TGKeyCommand::CommandsMatchingEvent(event), [](const TGKeyCommandRef& key) {
        return key->MenuCommand() == cmdClose || key->MenuCommand() == cmdQuit;
    });
}

bool MayGiveCommands(const Event& event, const QWidget& window)
{
    // Never a change of modifiers: several commands have Alt alone as their shortcut.
    if (event.type != Event::Type::KeyDown || AppIsModal() || QApplication::activePopupWidget())
        return false;
    const auto* const form = dynamic_cast<const SharedFormWindow*>(window.window());
    if (form && form->keepsKeys() && !ClosesOrQuits(event))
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

/// Only the left button takes the keyboard to the sheet: whoever pans in the middle of a number types on.
void KeepTyping(const QMouseEvent& press)
{
    const auto* const drawing = qobject_cast<TGDrawingWindowController*>(Platform::MainWindow::Current());
    const bool typesOn = press.button() != Qt::LeftButton && IsTextField(QApplication::focusWidget());
    if (drawing)
        drawing->toolCanvas().setFocusPolicy(typesOn ? Qt::TabFocus : Qt::StrongFocus);
}

class KeyDispatch : public QObject
{
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        // Before the toolkit gives the keyboard to what is pressed.
        if (event->type() == QEvent::MouseButtonPress && watched->isWindowType())
            KeepTyping(static_cast<QMouseEvent&>(*event));
        const bool isPress = event->type() == QEvent::KeyPress;
        if (!isPress && event->type() != QEvent::ShortcutOverride)
            return false;
        // A window hears what its controls leave over.
        const auto* const widget = qobject_cast<QWidget*>(watched);
        if (widget && isPress && LeavesToDialog(widget, *event)) {
            event->ignore();
            return true;
        }
        if (!widget || !(widget->isWindow() || IsPlainControl(widget) || LeavesToDrawing(widget, *event)))
            return false;
        const Event key = Platform::EventFrom(*event);
        if (!MayGiveCommands(key, *widget))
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

bool IsTextField(const QWidget* widget)
{
    if (const auto* const menu = qobject_cast<const QComboBox*>(widget))
        return menu->isEditable();
    return qobject_cast<const QLineEdit*>(widget) || qobject_cast<const QAbstractSpinBox*>(widget) ||
           qobject_cast<const QTextEdit*>(widget) || qobject_cast<const QPlainTextEdit*>(widget);
}
