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

/// Controls that would use a letter themselves, to find an item, though it is a key command.
bool IsPlainControl(const QWidget* widget)
{
    return (qobject_cast<const QComboBox*>(widget) && !IsTextField(widget)) ||
           qobject_cast<const QAbstractItemView*>(widget) || qobject_cast<const QAbstractButton*>(widget) ||
           qobject_cast<const QAbstractSlider*>(widget);
}

/// On some desktops, Return presses the focused control, and even group boxes accept it. In a dialog, it must
/// reach the default button.
bool LeavesToDialog(const QWidget* widget, const QEvent& event)
{
    const int key = static_cast<const QKeyEvent&>(event).key();
    return (key == Qt::Key_Return || key == Qt::Key_Enter) &&
           qobject_cast<const QDialog*>(widget->window()) &&
           (IsPlainControl(widget) || qobject_cast<const QGroupBox*>(widget)) &&
           !qobject_cast<const QPushButton*>(widget) && !qobject_cast<const QAbstractItemView*>(widget);
}

/// A text field accepts Undo and Redo even when it has nothing to undo or redo.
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
    // Changes of modifiers are excluded, since several commands have Alt alone as their shortcut.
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

/// Only the left button moves the keyboard focus to the canvas, so panning with another button does not
/// interrupt typing.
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
        // Must run before Qt moves the keyboard focus to the pressed widget.
        if (event->type() == QEvent::MouseButtonPress && watched->isWindowType())
            KeepTyping(static_cast<QMouseEvent&>(*event));
        const bool isPress = event->type() == QEvent::KeyPress;
        if (!isPress && event->type() != QEvent::ShortcutOverride)
            return false;
        // Events that the controls ignore arrive at their window.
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
        // Accepting the ShortcutOverride gives key commands priority over menu mnemonics. The key then
        // arrives again as a KeyPress.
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
