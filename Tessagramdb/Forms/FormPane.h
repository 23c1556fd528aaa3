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
