#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <vector>

class TGDB;
class TGObject;

// Center lines are plain lines with the attributes of the current tool. They are added to the current list,
// selected, in the undo step that the caller has opened.

/// Adds two center lines to the rectangle, oval or arc at the point or, while Alt is held, a center mark.
/// Returns false if there is no such object.
bool MakeCenterLine(TGPtr<TGDB> db, TGPoint point);
/// Returns that object, even if it is in a group or symbol, and its rectangle; or an empty object.
TGObject PickForCenterline(TGPtr<TGDB> db, TGPoint point, TGRect& box);

/// Explains in Tool Settings why a click at the point found no object for center lines.
void SayWhyNoCenterLines(TGPtr<TGDB> db, TGPoint point);

/// Changes a dashed line so that a dash, and not a gap, is at its center, where another line crosses it. If
/// the line is shorter than its dash pattern, it becomes solid; if longer, two lines that meet at the center.
std::vector<TGObject> CrossedInDash(TGObject line);

/// Adds two lines across the whole rectangle, which may be rotated about its center. The point is not used.
void DashedCenterLines(TGPtr<TGDB> db, TGPoint point, TGRect box, double rotation = 0);
/// Adds a cross and four lines around it, as one group.
void CenterLineSegs(TGPtr<TGDB> db, TGPoint point, TGRect box, double rotation = 0);
void AddLineCtrLine(TGPtr<TGDB> db, double startH, double startV, double endH, double endV, TGObject& line,
                    TGObjectList list);
