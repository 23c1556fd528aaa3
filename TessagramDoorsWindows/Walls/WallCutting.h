#pragma once

// Places an opening in the drawing, in the undo step that the tool has opened. The list of the opening
// contains, in this order: its own group; if the wall is trimmed, a group of the lines that close the ends of
// the wall; possibly a reference point; and if the wall is trimmed, the two cut lines.

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

class PickInfoRec;
class TGDB;
class TGObject;
class TGObjectList;
class TGObjectSpec;
struct aSmartLayer;

/// Returns the last two objects of the list.
void GetCutPts(const TGObjectList& objects, TGLine& firstCut, TGLine& secondCut);
/// Returns in `stub` what remains at the start of the wall, if the part between two points of its line is
/// removed. Returns false if nothing remains.
bool HasLineStub(const TGLine& wall, TGPoint firstCut, TGPoint secondCut, TGLine& stub);
/// Replaces the line with its stubs, and appends their inner ends to `ends`. A line without stubs stays
/// unchanged.
void CutOneLine(TGPtr<TGDB> db, const TGObjectSpec& wall, const TGLine& firstCut, const TGLine& secondCut,
                TGPolygonRef ends);
/// Only for a wall that can be cut (WallFace.h). Also cuts the lines that continue it, and deletes those that
/// lie within the opening. Returns the new ends. Afterwards, the picks refer to other objects, but still to
/// the same lists.
TGPolygonRef CutTheWall(TGPtr<TGDB> db, const PickInfoRec& first, const PickInfoRec& second,
                        const TGObjectList& objects);

/// Places the members of the group one by one, in the same list as the wall's line.
void PlaceEndLines(TGPtr<TGDB> db, const PickInfoRec& wall, const TGObject& group);
/// Places the groups of the list in the drawing.
void PlaceOurDoorObjs(TGPtr<TGDB> db, const PickInfoRec& wall, bool trimmed, const aSmartLayer& layer,
                      const TGObjectList& objects);
