#pragma once

#include "TessagramPro/Docks/ToolDock.h"

class FWDialog;

// How Rotate and the radial tools show the apex that they share, and let the user lock it.

ToolDock::Row ApexLockButton();
bool ApexIsLocked();

/// The rows that all their dialogs have: whether the objects turn, and the apex.
void AddRotationRows(FWDialog& dialog, bool& rotateItems);

/// A hover procedure: the first ray that a press would take from a locked apex, and a balloon with the text,
/// if there is one.
void HoverAboutApex(TGPtr<TGDB> db, bool active, const QString& tip = {});

void SetRotateToolCursor();
