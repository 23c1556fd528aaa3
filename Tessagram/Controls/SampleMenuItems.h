#pragma once

// The items of the arrow and dash menus show a line instead of their title. UpdateArrowMenu and
// UpdateDashMenu make them by name.

#include <QtGlobal>

class TGObject;

/// The line that the item with that command shows; a plain one for an entry that the table lacks.
TGObject GetConfiguredObjectWithArrows(qint64 command);
TGObject GetConfiguredObjectWithDashes(qint64 command);

/// Whether the item stands for what CheckedMenuAttributes has.
bool SampleItemIsChecked(qint64 command);
