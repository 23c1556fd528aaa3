#pragma once

#include <QLocale>

#include <optional>

class QMenu;
class TGDrawingDocument;

// The menus for text that the menu bar and the text bar share. Their items act as TextCommands.h says, and
// what is in use is checked.

/// Each family in its own letters; one with several faces has them in a submenu.
void populateFontMenu(TGDrawingDocument& document, QMenu& menu);
/// The families alone.
void FillFamilyMenu(TGDrawingDocument& document, QMenu& menu);
/// The faces of the family that is in use.
void FillFaceMenu(TGDrawingDocument& document, QMenu& menu);
/// A size in use that is none of the usual ones stands at the top.
void FillSizeMenu(TGDrawingDocument& document, QMenu& menu);
void FillSpacingMenu(TGDrawingDocument& document, QMenu& menu);

/// Nothing but a finite number above 0, with white space around it.
std::optional<double> ParseFontSize(const QString& text, const QLocale& locale);
/// Asks until the user gives a size or cancels.
std::optional<double> RequestFontSize(double proposal);
