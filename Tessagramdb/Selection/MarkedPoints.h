#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGDB;
class TGSimplePixMap;
class TGStrokeworks;

// Selecting points instead of objects. What has a part inside a polygon is marked, a group as soon as its
// bounds meet those of the polygon; the points of marked objects are highlighted.

void Mark(TGObjectSpec object, TGPolygonRef polygon);
void UnMark(TGObjectSpec object);
void UnMark(unsigned long index, TGObjectList list);
/// Marks a copy that takes the object's place in the present undo step; members of a group are marked as they
/// are. Counts the objects whose bounds meet those of the polygon.
void MarkSelected(TGPtr<TGDB> db, TGObjectSpec object, TGPolygonRef polygon, bool inGroup,
                  unsigned long& count);
void MarkSelected(TGPtr<TGDB> db, unsigned long index, TGObjectList list, TGPolygonRef polygon, bool inGroup,
                  unsigned long& count);

/// Of what only moves as a whole all of its points; of all else those that lie inside.
std::vector<TGPoint> HighlightedPoints(const TGObject& object, const TGPolygonRef& polygon);
/// Appends those of a marked object.
void FindHighlightedPts(TGObjectSpec object, TGPolygonRef polygon, std::vector<TGPoint>& points);
/// Marks the layers that commands reach anew, and appends all highlighted points.
void FindLassoPoints(TGPtr<TGDB> db, TGPolygonRef polygon, std::vector<TGPoint>& points);
/// This one empties the vector first.
void FindMarqueePoints(TGPtr<TGDB> db, TGRect marquee, std::vector<TGPoint>& points);

/// Sets the flag when something locked has a part inside; never clears it.
void LockedObjIncluded(TGObjectSpec object, TGPolygonRef polygon, bool& included);

/// Whether the object is there to be seen, and its bounds meet those of the polygon.
bool MeetsPolygon(const TGObject& object, const TGPolygonRef& polygon);

/// The picture of a highlighted point.
TGSimplePixMap* GetHighlightedPts();
/// The outline of the lasso, or else of the marquee, moved by the offset.
void DrawSelector(TGPtr<TGDB> db, TGStrokeworks* env, bool isLasso, const TGRect& marquee, TGPolygonRef lasso,
                  const TGPoint& offset);
