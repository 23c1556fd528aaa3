#pragma once

#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QPointF>
#include <QRect>

#include <functional>

class QScreen;
class QWidget;
class TGPickboardController;
class TGToolID;

/// Of a cell, before the user's scale.
inline constexpr QPointF kPaletteToolSize(44, 32);

/// Loads the application's palette, binds the built-in tools and opens its window, once, before plug-ins bind
/// theirs. Throws std::invalid_argument when the description names a tool that there is not.
void OpenPickboard();

/// The application's own; null before it is opened.
TGPickboardController* TGToolWindow();
/// Null when no palette that has a window holds the tool.
TGPickboardController* GetPaletteControllerFromToolID(const TGToolID& tool);
/// Beside its cell in the palette, or in a dialog of its own.
void OpenToolOptions(const TGToolID& tool);
/// By a key or from a menu, as by a click in the palette: whoever takes the tool in hand again begins anew.
void TakeTool(const TGPickboardItemRef& tool, bool wantsOptions);

/// After tools were bound or added, or the user chose another size.
void ResizePalettes();
/// The same after palettes were opened or closed, which all have one size.
void ChangePalettes(const std::function<void()>& change);
void SavePaletteFrames();
/// Each row shows the tool that it showed when the program last ended.
void SaveToolsInRows();
void RestoreToolsInRows();
/// From upright to level or back. Level it lies along the lower edge of the screen, and the drawings make
/// room above it; upright again, all is where it was.
void TurnPalette();

/// All that the window of the drawing in front shows above its canvas, on the desktop.
QRect BarsInFront();
/// The application's palette, with those that stand beside it; null while it is hidden.
QRect PaletteStrip();
/// The usable part of the screen on the roomier long side of that strip: where new windows go.
QRect RoomBesidePalette(const QScreen& screen);
/// Draws in the left side of a window that stands beside the application's palette and is covered by others.
void MakeRoomBesidePalette(QWidget& window);
