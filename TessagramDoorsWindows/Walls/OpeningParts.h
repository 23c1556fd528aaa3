#pragma once

// What doors and windows are both built of, in the opening's own frame: h runs along the wall, with the
// opening's middle at 0; v runs across it, from 0 at the face where the opening stands to the wall's
// thickness. What stands out of that face has a negative v.

#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

/// A new object with the attributes of one of the named line styles: `Styled(line, GetNormalStyle)`.
TGObject Styled(TGObjectType kind, void (*style)(TGObject*));
/// A hairline in the tool's colour, without fill.
void SetSillAttr(TGObject* object);

/// A line from a to b, or a rectangle with these corners.
TGObject Spanning(TGObject object, TGPoint a, TGPoint b);
/// A polygon through the points; closed when the last is the first.
TGObject Through(TGObject polygon, const std::vector<TGPoint>& points);

/// A copy on the other side of the opening's middle.
TGObject MirroredAlongWall(const TGObject& object);
/// The object, then that copy.
void AppendAtBothEnds(const TGObject& left, TGObjectList& list);

/// The white rectangle that hides the lines of a wall that is not cut.
void AppendCoverUp(TGPoint corner, TGPoint opposite, TGObjectList& list);
/// The two lines across the wall by which CutTheWall cuts it. They have to be the last of the list.
void AppendCutLines(double halfWidth, double wallThickness, TGObjectList& list);
/// The cross that shows the opening's origin while it is placed.
void AppendReferencePoint(TGObjectList& list);
