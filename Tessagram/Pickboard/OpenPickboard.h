#pragma once

#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QPointF>
#include <QRect>

#include <functional>

class TGPickboardController;
class TGToolID;

/// The size of a cell in logical pixels, without the user's scale.
inline constexpr QPointF kPaletteToolSize(44, 32);

/// Loads the application's palette, binds the built-in tools and opens the palette's window. Call it once,
/// before plug-ins bind their tools. Throws std::invalid_argument if the palette's description names an
/// unknown tool.
void OpenPickboard();

/// The application's own palette; null until it is opened.
TGPickboardController* TGToolWindow();
/// The palette that contains the tool; null if there is none with a window.
TGPickboardController* GetPaletteControllerFromToolID(const TGToolID& tool);
/// Opens the tool's options beside its cell in the palette, or in their own dialog.
void OpenToolOptions(const TGToolID& tool);
/// Chooses a tool by a key or from a menu, with the same effect as a click in the palette: choosing the
/// current tool again starts it from the beginning.
void TakeTool(const TGPickboardItemRef& tool, bool wantsOptions);

/// Call this after tools were bound or added, or when the user changes the size.
void ResizePalettes();
/// The same, after a change that opens or closes palettes. All palettes have the same size.
void ChangePalettes(const std::function<void()>& change);
void SavePaletteFrames();
/// SaveToolsInRows stores which tool each row of a palette shows, and RestoreToolsInRows shows these again.
void SaveToolsInRows();
void RestoreToolsInRows();
/// Switches the palette between vertical and horizontal. A horizontal palette is placed at the bottom of the
/// screen. Switching back restores its position.
void TurnPalette();

/// The area of the front drawing window above its canvas, in screen coordinates.
QRect BarsInFront();
/// The bounds of the application's palette and the palettes next to it; null while it is hidden.
QRect PaletteStrip();
/// The part of a screen or a window on the larger side of PaletteStrip(). New windows go there.
QRect RoomBesidePalette(const QRect& room);
