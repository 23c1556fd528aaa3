#pragma once

#include "Tessagramdb/StringTable.h"

#include <QBoxLayout>

#include <functional>

class QLabel;
class QLineEdit;
class QMenu;
class QPainter;
class QToolButton;

// What the bars and headers around the canvas have in common.

/// From the string table of the drawing window.
inline constexpr StringTable WindowText{"TGDrawingWindowController"};

/// Without margins and spacing.
QBoxLayout* NewTightLayout(QBoxLayout::Direction direction, QWidget* parent);
/// A flat button that never takes the keyboard focus. `outlet` is its object name.
QToolButton* NewBarButton(const QString& outlet);
/// A flat button with a text and a menu, which opens at the item that is checked or has the button's text.
/// `fill` fills the menu each time it opens; `widest` is the longest text that the button must have room for.
QToolButton* NewBarPopup(const QString& outlet, const QString& widest, std::function<void(QMenu&)> fill);
QLabel* NewBarTitle(const QString& outlet);
/// Makes the field read-only, and look like a label.
void MakeInformative(QLineEdit& field);
/// Sets the tool tip and the accessible name of a control without a label.
void Describe(QWidget& control, const QString& text);

/// Draws a line along the top or the bottom edge of the widget.
void DrawDividingLine(QPainter& painter, const QWidget& widget, Qt::Edge edge);

/// The first text field in the view or, without one, the first control. Null if nothing in the view accepts
/// the keyboard focus.
QWidget* FirstKeyView(const QWidget& view);
/// Call this before hiding a part of a window. If the part contains the keyboard focus, moves it to the
/// canvas; Qt would move it to the next field.
void TakeKeyboardOutOf(const QWidget& part);
