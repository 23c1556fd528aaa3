#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObjectType.h"

class TGDB;
class TGObject;

// How what a tool or an operation has made comes into the drawing: as a selected copy, in the undo step that
// the caller has opened.

/// All attributes of the current tool; without one the object keeps its own.
void ApplyToolAttributesToObject(TGObject& object);
/// A new object of the kind, with those attributes.
TGObject NewToolObject(TGObjectType kind);
TGObject NewToolLine(TGPoint from, TGPoint to);
/// For a part that never ends in an arrow, such as an extension line.
TGObject NewObjectWithoutArrows(TGObjectType kind);

/// Whether a rectangle or an oval of any kind has no width or no height, as when both corners snap to one
/// line. It would look like that line, so it is not to be stored, and the strip says so.
bool SayIfFlat(const TGObject& shape);

/// In front of all others in the list. Without a drawing it is stored, but neither selected nor announced. A
/// new guide line is not to stay unseen: if they are hidden, they show again.
void SetObject(TGPtr<TGDB> db, TGObjectList list, const TGObject& object);
/// In the drawing's current list. Without a drawing nothing happens.
void SetObject(TGPtr<TGDB> db, const TGObject& object);

/// Selects the object and, with a drawing, has it drawn again.
void ShowItem(TGPtr<TGDB> db, const TGObjectSpec& object);

/// With the attributes of the object at `model`: at the end of its list, or else in its place. The model then
/// moves up by one, and the spec names the new object.
void AddObjectAdoptingAttributesOfSpec(TGObject object, TGObjectSpec model, bool after);
