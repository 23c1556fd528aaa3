#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Flips objects at the line through two points. Beeps and does nothing if the points are less than 1 apart.
// Rectangles, ovals and elliptical arcs change to the rotated kinds. Texts stay readable, unless they are set
// to be flipped.

/// If `copy` is set, inserts a flipped copy at the index, and the object moves up by one. The caller opens
/// the undo step and repaints.
void MirrorObject(TGPtr<TGDB> db, long index, TGObjectList list, TGPoint p1, TGPoint p2, bool copy);

/// Flips the selection in one undo step, and selects the results.
void MirrorSelection(TGPtr<TGDB> db, TGPoint p1, TGPoint p2, bool keepSources);

/// Flips the content of a bitmap or a placed page vertically, within its own frame, even if that is rotated.
/// Returns false if the content can't be flipped.
bool TurnContentOver(TGObject& placed);
/// Must be called before Map() if that could flip the object. Flips its bitmaps and placed pages, since Map()
/// only moves their frames, and the angles of its texts, so that they stay along their lines.
void FlipContentBeforeMap(TGPtr<TGDB> db, TGObject& object, const TGRect& from, const TGRect& to);

/// Sets the angle of a text after it was flipped with Map(), which doesn't change that angle. Does nothing
/// for other kinds.
void AdjustAdvancedTextReadingAngle(TGObject* object, const TGRect& from, const TGRect& to, double axisAngle);
