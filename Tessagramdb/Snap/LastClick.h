#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

// New objects snap to the last click, and a connected line starts there, as long as the object that an entry
// has left there stays in its place.

/// Call this when an entry has ended and the last click belongs to it. `hasChanged` tells whether it changed
/// the drawing.
void NoteEndOfEntry(const TGPtr<TGDB>& db, bool hasChanged);
/// Whether the object that was at this click when its entry ended has been undone, deleted or moved away.
bool IsDeserted(const TGPtr<TGDB>& db, const TGPoint& click);
/// Whether any object has a vertex there. Searches all layers: a chain of lines can continue after another
/// layer has become current.
bool HasCornerAt(const TGPtr<TGDB>& db, TGPoint place);
