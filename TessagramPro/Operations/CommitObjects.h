#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGDB;
class TGObject;

// How a tool's finished objects come into the drawing, in the undo step that the tool has opened. What is
// stored shares its points and members with the caller's object: who goes on changing them passes a Copy().

/// Selected, in the current layer. Without a drawing nothing is stored.
void SetTheObject(TGPtr<TGDB> db, TGObject object);
/// What a tool has drawn, as a step of its own. The selection goes, unless the tool has dropped it already.
/// False for an empty object.
bool PlaceDrawnObject(TGPtr<TGDB> db, const TGObject& object, bool selectionIsCleared);
/// The same for several; empty ones are left out.
bool PlaceDrawnObjects(TGPtr<TGDB> db, const std::vector<TGObject>& objects, bool selectionIsCleared);
/// Selected, at the end of that list.
void SetObjectInList(TGObject object, TGPtr<TGDB> db, TGObjectList list);
/// Selected, at that place in the list of the source that it was made of. Where that is the member of a group
/// that is open, it is one too, and else none.
void InsertBeside(const TGObject& source, const TGObject& object, TGPtr<TGDB> db, TGObjectList list,
                  unsigned long place);
/// What ends at the outline that it fills, selected: directly behind the object with that outline, whose line
/// then stays whole, as does all that crosses it. One that is filled would cover it: there it lies directly
/// in front. At the end of the list when the outline lies elsewhere.
void SetObjectsInOutline(const std::vector<TGObject>& objects, TGPtr<TGDB> db, TGObjectList list,
                         const TGObjectSpec& outline);
/// As it is, behind the object at that place; nothing is drawn again.
void InsertBeforeObjS(const TGObject& object, const TGObjectSpec& place);

/// Bounds and extents are computed anew, those of members at any depth too.
void CheckObjectBounds(const TGObjectSpec& object);
/// These also select a group's own members.
void CheckObjectBounds(TGObject& object);
void CheckObjectBounds(TGObject* object);

// After a change: new bounds, and the object's area is drawn again.
void SelectCheckInval(TGPtr<TGDB> db, TGObject* object);
void CheckInvalNoSelect(TGPtr<TGDB> db, TGObject* object);
void ForceRedraw(TGPtr<TGDB> db);
