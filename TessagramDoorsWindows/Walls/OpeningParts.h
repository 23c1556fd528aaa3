#pragma once

// The parts of doors and windows, in the opening's own coordinates: h runs along the wall, with 0 in the
// middle of the opening. v runs across the wall, from 0 at the face with the opening to the thickness of the
// wall. Parts that extend beyond that face have a negative v.

#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

/// A new object with the attributes of one of the named line styles: `Styled(line, GetNormalStyle)`.
TGObject Styled(TGObjectType kind, void (*style)(TGObject*));
/// A hairline in the tool's color, without fill.
void SetSillAttr(TGObject* object);

/// Returns the object as a line from a to b, or as a rectangle with these corners.
TGObject Spanning(TGObject object, TGPoint a, TGPoint b);
/// Returns the object as a polygon through the points. It is closed if the last point equals the first.
TGObject Through(TGObject polygon, const std::vector<TGPoint>& points);

/// Returns a copy that is mirrored at the middle of the opening.
TGObject MirroredAlongWall(const TGObject& object);
/// Appends the object and its mirrored copy.
void AppendAtBothEnds(const TGObject& left, TGObjectList& list);

/// Appends the white rectangle that hides the lines of a wall that is not cut.
void AppendCoverUp(TGPoint corner, TGPoint opposite, TGObjectList& list);
/// Appends the two lines across the wall at which CutTheWall cuts it. They must be the last in the list.
void AppendCutLines(double halfWidth, double wallThickness, TGObjectList& list);
/// Appends the cross that shows the origin of the opening while it is placed.
void AppendReferencePoint(TGObjectList& list);
