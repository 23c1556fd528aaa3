#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Mirroring across the line through two points. Points less than 1 apart give a beep and nothing else.
// Rectangles, and ovals and arcs that are not round, become their turned kinds. Texts that are not meant to
// look mirrored stay readable.

/// With `copy` a mirrored copy takes the index, and the object moves up by one. The undo step and redrawing
/// are the caller's.
void MirrorObject(TGPtr<TGDB> db, long index, TGObjectList list, TGPoint p1, TGPoint p2, bool copy);

/// One undo step; afterwards the mirror images are the selection.
void MirrorSelection(TGPtr<TGDB> db, TGPoint p1, TGPoint p2, bool keepSources);

/// Flips what a bitmap or a placed page shows top for bottom, in its frame as that lies. False when there is
/// nothing in it that can be flipped.
bool TurnContentOver(TGObject& placed);

/// Mapping leaves the angle of a text alone: this gives it the mirrored one. Other kinds stay as they are.
void AdjustAdvancedTextReadingAngle(TGObject* object, const TGRect& from, const TGRect& to, double axisAngle);
