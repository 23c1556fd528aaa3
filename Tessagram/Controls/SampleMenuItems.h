#pragma once

// Items of the arrow and dash menus, which show a line instead of their title. UpdateArrowMenu and
// UpdateDashMenu create them by name.

#include <QtGlobal>

class TGObject;

/// The line that the item of a command shows; a plain line if the table has no such entry.
TGObject GetConfiguredObjectWithArrows(qint64 command);
TGObject GetConfiguredObjectWithDashes(qint64 command);

/// Whether the item shows the value that CheckedMenuAttributes has.
bool SampleItemIsChecked(qint64 command);
