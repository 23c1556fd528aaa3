#pragma once

class QWidget;

/// Starts handling key commands. The widget with the keyboard focus gets each key first: the canvas passes it
/// to its own commands and the tool, and a text field uses it for typing and editing. Keys that are left go
/// to performKeyEquivalent, first of the main drawing window, then of the application.
///
/// From a text field, or a window without a document, only function keys and keys with Ctrl, Alt or Meta are
/// passed on. Nothing is passed on while the program is modal.
void StartKeyDispatch();

/// Whether the widget is one to type in.
bool IsTextField(const QWidget* widget);
