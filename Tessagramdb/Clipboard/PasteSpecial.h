// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;

// Helpers for pasting the clipboard's contents at a chosen point and scale.

/// Returns the bounds of all objects in the drawing.
void GetClipRect(TGRect& bounds, TGPtr<TGDB> db);
/// If pasting through layers would add layers, asks the user. Returns true if pasting may continue.
bool ConfirmAddNewLayers(TGPtr<TGDB> destination, TGPtr<TGDB> source);
/// Returns the bounds of the clipboard drawing's contents, at the scale of the destination.
void GhostRect(TGPtr<TGDB> destination, TGRect& bounds);
/// Whether the rectangle is valid and larger than a point.
bool GoodClipRect(const TGRect& rect);
