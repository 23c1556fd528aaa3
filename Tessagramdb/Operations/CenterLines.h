#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <vector>

class TGDB;
class TGObject;

// Centre lines are plain lines with the current tool's attributes. They come selected into the current list,
// in the undo step that the caller has opened.

/// For the rectangle, oval or arc under the point: two lines or, with Option held, a centre mark. False when
/// there is none.
bool MakeCenterLine(TGPtr<TGDB> db, TGPoint point);
/// That object, in a group or symbol too, and its rectangle; or an empty object.
TGObject PickForCenterline(TGPtr<TGDB> db, TGPoint point, TGRect& box);

/// For a click that found none.
void SayWhyNoCenterLines(TGPtr<TGDB> db, TGPoint point);

/// The line, so that others can cross it in its middle and are seen to: a dash lies there, and no gap. For
/// that one that is shorter than its pattern becomes solid, and a longer one two lines that meet.
std::vector<TGObject> CrossedInDash(TGObject line);

/// Two lines right across the rectangle, which may be rotated about its center. The point is not used.
void DashedCenterLines(TGPtr<TGDB> db, TGPoint point, TGRect box, double rotation = 0);
/// A cross and four arms, as one group.
void CenterLineSegs(TGPtr<TGDB> db, TGPoint point, TGRect box, double rotation = 0);
void AddLineCtrLine(TGPtr<TGDB> db, double startH, double startV, double endH, double endV, TGObject& line,
                    TGObjectList list);
