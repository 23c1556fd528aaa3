#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QWidget>

/// A form that stores every change at once: an inspector's pane, a page of settings, a tool's strip of
/// options. See Form.h.
///
/// Return in a field stores and presses no button, Escape forgets what was typed; outside dialogs both give
/// the keyboard back to the canvas.
class FormPane : public QWidget, public Form
{
public:
    explicit FormPane(const QString& table, Arrangement arrangement = Rows);

protected:
    void keyPressEvent(QKeyEvent* event) override;
};

/// Gives the keyboard to the canvas of the active drawing, if there is one.
void ReturnKeyboardToCanvas();

/// Takes what is being typed in a field, before the drawing is saved, printed or closed. The canvas has the
/// keyboard afterwards, as after Return; only in a dialog and during a tool's entry it stays in the field.
/// False when the text was refused: it waits in its field to be corrected, and so must whatever was to come.
[[nodiscard]] bool FinishTyping();
