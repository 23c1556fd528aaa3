#pragma once

#include "TessagramPro/Docks/ToolDock.h"

class FWDialog;

// How Rotate and the radial tools show their common apex, and let the user lock it.

ToolDock::Row ApexLockButton();
bool ApexIsLocked();

/// Adds the rows that all their dialogs have: whether the objects rotate, and the apex.
void AddRotationRows(FWDialog& dialog, bool& rotateItems);

/// Call this while the pointer hovers. Shows the first ray that a press would draw from a locked apex, and
/// the tip, if there is one.
void HoverAboutApex(TGPtr<TGDB> db, bool active, const QString& tip = {});

void SetRotateToolCursor();
