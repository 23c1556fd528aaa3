#pragma once

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"

// The menus that show a table as a GridView. `base` is the command of the grid, such as cmdPenColorView; the
// table's entries follow it. Behind the grid stands a hidden item for each entry, for keys to find.

void UpdateColorMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose);
void UpdatePatternMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose);
void UpdateHatchMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose);

/// The grid or list of any attribute, with the commands of the main menu. SetCheckedMenuAttributes comes
/// first.
void UpdateAttributeMenu(QMenu* menu, TGAttributeType type, const TGMenuChoice& choose);
