#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGDB;
class TGObject;

// Adds a tool's finished objects to the drawing, in the undo step that the tool has opened. The drawing
// shares their points and members with the caller's object, so a caller that changes them afterward must pass
// a Copy().

/// Adds the object to the current layer, and selects it. Does nothing without a drawing.
void SetTheObject(TGPtr<TGDB> db, TGObject object);
/// Adds what a tool has drawn, in an undo step of its own. Deselects all first, unless the tool has done so
/// already. Returns false for an empty object.
bool PlaceDrawnObject(TGPtr<TGDB> db, const TGObject& object, bool selectionIsCleared);
/// The same for several objects. Empty ones are left out.
bool PlaceDrawnObjects(TGPtr<TGDB> db, const std::vector<TGObject>& objects, bool selectionIsCleared);
/// Adds the object at the end of that list, and selects it.
void SetObjectInList(TGObject object, TGPtr<TGDB> db, TGObjectList list);
/// Inserts an object that was made from `source` at that place in the source's list, and selects it. It
/// belongs to the same open group as the source, or to none.
void InsertBeside(const TGObject& source, const TGObject& object, TGPtr<TGDB> db, TGObjectList list,
                  unsigned long place);
/// Adds objects that fill an outline and end there, and selects them. They go directly behind the object with
/// the outline, so that its line and everything that crosses it remain visible. A filled object would cover
/// them, so they go directly in front of it. If the outline is in another list, they go to the end of this
/// one.
void SetObjectsInOutline(const std::vector<TGObject>& objects, TGPtr<TGDB> db, TGObjectList list,
                         const TGObjectSpec& outline);
/// Inserts the object unchanged, behind the object at that place. Does not repaint anything.
void InsertBeforeObjS(const TGObject& object, const TGObjectSpec& place);

/// Recalculates bounds and extents, also those of nested members.
void CheckObjectBounds(const TGObjectSpec& object);
/// These also select the direct members of a group.
void CheckObjectBounds(TGObject& object);
void CheckObjectBounds(TGObject* object);

// To be called after a change. These update the bounds, and repaint the object's area.
void SelectCheckInval(TGPtr<TGDB> db, TGObject* object);
void CheckInvalNoSelect(TGPtr<TGDB> db, TGObject* object);
void ForceRedraw(TGPtr<TGDB> db);
