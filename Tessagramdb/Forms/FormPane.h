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

/// Whatever comes next ends the typing in a field, as a click beside it does: what can be read is taken, and
/// what can't is refused with a word. The canvas has the keyboard afterwards; only in a dialog and during a
/// tool's entry it stays in the field.
void FinishTyping();
