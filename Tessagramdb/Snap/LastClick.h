#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

// The last click attracts what is drawn next, and a connected line begins there, as long as what an entry has
// left there is in its place.

/// An entry has ended, and the last click is its own. It has changed the drawing, or only looked at it.
void NoteEndOfEntry(const TGPtr<TGDB>& db, bool hasChanged);
/// Whether what lay at that click when its entry ended is undone, deleted or moved away.
bool IsDeserted(const TGPtr<TGDB>& db, const TGPoint& click);
