#pragma once

// How an opening comes into the drawing, in the undo step that the tool has opened. Its list holds, in this
// order: its own group; where the wall is trimmed, a group of the lines that close the wall's ends; perhaps a
// reference point; and where the wall is trimmed, the two cut lines.

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

class PickInfoRec;
class TGDB;
class TGObject;
class TGObjectList;
class TGObjectSpec;
struct aSmartLayer;

/// The last two objects of the list.
void GetCutPts(const TGObjectList& objects, TGLine& firstCut, TGLine& secondCut);
/// What remains of the wall at its start, when the piece between two points of its line is taken out.
bool HasLineStub(const TGLine& wall, TGPoint firstCut, TGPoint secondCut, TGLine& stub);
/// Puts the stubs in the line's place, and appends their inner ends. A line that leaves none stays as it is.
void CutOneLine(TGPtr<TGDB> db, const TGObjectSpec& wall, const TGLine& firstCut, const TGLine& secondCut,
                TGPolygonRef ends);
/// For a wall that can be cut (WallFace.h). Gives the new ends. The picks name other objects afterwards, but
/// still the same lists.
TGPolygonRef CutTheWall(TGPtr<TGDB> db, const PickInfoRec& first, const PickInfoRec& second,
                        const TGObjectList& objects);

/// The members of the group, one by one, beside the wall's line.
void PlaceEndLines(TGPtr<TGDB> db, const PickInfoRec& wall, const TGObject& group);
/// Stores the groups of the list.
void PlaceOurDoorObjs(TGPtr<TGDB> db, const PickInfoRec& wall, bool trimmed, const aSmartLayer& layer,
                      const TGObjectList& objects);
