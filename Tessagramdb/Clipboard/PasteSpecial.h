// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;

// What placing the clipboard's contents at a chosen point and scale asks beforehand.

/// Around all objects of the drawing.
void GetClipRect(TGRect& bounds, TGPtr<TGDB> db);
/// Asks the user when pasting through layers would add some; true when pasting may go on.
bool ConfirmAddNewLayers(TGPtr<TGDB> destination, TGPtr<TGDB> source);
/// Around the contents of the clipboard drawing, at the scale of the destination.
void GhostRect(TGPtr<TGDB> destination, TGRect& bounds);
/// Whether it is in order and more than a point.
bool GoodClipRect(const TGRect& rect);
