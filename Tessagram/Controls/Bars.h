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
/// Flat, and never takes the keyboard.
QToolButton* NewBarButton(const QString& outlet);
/// Such a button with a text, and a menu that is filled each time it opens. It has room for `widest`.
QToolButton* NewBarPopup(const QString& outlet, const QString& widest, std::function<void(QMenu&)> fill);
QLabel* NewBarTitle(const QString& outlet);
/// For a field that only shows its value.
void MakeInformative(QLineEdit& field);
/// Tip and accessible name of a control that has no label.
void Describe(QWidget& control, const QString& text);

/// Along the top or the bottom.
void DrawDividingLine(QPainter& painter, const QWidget& widget, Qt::Edge edge);

/// Its first field or, when it has none, its first control; null when nothing in it takes the keyboard.
QWidget* FirstKeyView(const QWidget& view);
/// Before a part of a window is hidden: if the keyboard is in it, it goes to the canvas, and not to whichever
/// field is next.
void TakeKeyboardOutOf(const QWidget& part);
