#pragma once

#include <QLocale>

#include <optional>

class QMenu;
class TGDrawingDocument;

// The text menus that the menu bar and the text bar share. TextCommands.h describes what their items apply
// to. Current values have a check mark.

/// Shows each family in its own font. A family with several faces has a submenu.
void populateFontMenu(TGDrawingDocument& document, QMenu& menu);
/// Only lists the families.
void FillFamilyMenu(TGDrawingDocument& document, QMenu& menu);
/// Lists the faces of the current family.
void FillFaceMenu(TGDrawingDocument& document, QMenu& menu);
/// If the current size is not in the list, adds it at the top.
void FillSizeMenu(TGDrawingDocument& document, QMenu& menu);
void FillSpacingMenu(TGDrawingDocument& document, QMenu& menu);

/// Accepts only a finite number above 0. White space around it is ignored.
std::optional<double> ParseFontSize(const QString& text, const QLocale& locale);
/// Asks until the user enters a size or cancels.
std::optional<double> RequestFontSize(double proposal);
