#pragma once

class QWidget;

/// From now on keys give their key commands. A key goes to the widget with the keyboard first: the canvas
/// asks its own commands and the tool, a field keeps what it types and edits with. What is left comes up to
/// the window, and goes to the main drawing window's performKeyEquivalent and then to the application's.
///
/// Out of a field, or of a window that is no document's, only keys with Ctrl, Alt or Meta and function keys
/// go on. None do while the program is modal.
void StartKeyDispatch();

/// Whether somebody who has given it the keyboard is typing there.
bool IsTextField(const QWidget* widget);
