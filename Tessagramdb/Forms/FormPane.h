#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QWidget>

/// A form that stores every change immediately: a pane of the inspector, a page of settings, or the options
/// of a tool. See Form.h.
///
/// In a field, Return stores the value without pressing a button, and Escape discards what was typed. Outside
/// dialogs, both return the keyboard focus to the canvas.
class FormPane : public QWidget, public Form
{
public:
    explicit FormPane(const QString& table, Arrangement arrangement = Rows);

protected:
    void keyPressEvent(QKeyEvent* event) override;
};

/// Moves the keyboard focus to the canvas of the active drawing, if there is one.
void ReturnKeyboardToCanvas();

/// Ends typing in a field, as a click beside it does: a readable value is stored, and any other text is
/// refused with a message. Call this before any other action. Afterwards the canvas has the keyboard focus;
/// in a dialog and during a tool's entry, it stays in the field.
void FinishTyping();
