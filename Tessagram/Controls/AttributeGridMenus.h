#pragma once

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"

// Fill menus that show an attribute table as a GridView. `base` is the command of the grid, such as
// cmdPenColorView; the commands of the entries follow it. Each entry also has a hidden menu item, for
// keyboard shortcuts.

void UpdateColorMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose);
void UpdatePatternMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose);
void UpdateHatchMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose);

/// Fills the menu with the choices of any attribute, with the commands that they have in the main menu. Call
/// SetCheckedMenuAttributes first.
void UpdateAttributeMenu(QMenu* menu, TGAttributeType type, const TGMenuChoice& choose);
