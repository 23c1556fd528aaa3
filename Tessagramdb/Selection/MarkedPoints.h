#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGDB;
class TGSimplePixMap;
class TGStrokeworks;

// Selecting points instead of objects. Objects that are partly inside a polygon are marked; a group is marked
// as soon as its bounds meet those of the polygon. The points of marked objects are highlighted.

void Mark(TGObjectSpec object, TGPolygonRef polygon);
void UnMark(TGObjectSpec object);
void UnMark(unsigned long index, TGObjectList list);
/// Marks a copy that replaces the object in the current undo step. Members of a group are marked in place.
/// Adds the number of objects whose bounds meet those of the polygon to `count`.
void MarkSelected(TGPtr<TGDB> db, TGObjectSpec object, TGPolygonRef polygon, bool inGroup,
                  unsigned long& count);
void MarkSelected(TGPtr<TGDB> db, unsigned long index, TGObjectList list, TGPolygonRef polygon, bool inGroup,
                  unsigned long& count);

/// Returns the points inside the polygon; for objects that only move as a whole, all points.
std::vector<TGPoint> HighlightedPoints(const TGObject& object, const TGPolygonRef& polygon);
/// Appends the highlighted points of a marked object.
void FindHighlightedPts(TGObjectSpec object, TGPolygonRef polygon, std::vector<TGPoint>& points);
/// Clears and renews the marks on the layers that commands work on, and appends all highlighted points.
void FindLassoPoints(TGPtr<TGDB> db, TGPolygonRef polygon, std::vector<TGPoint>& points);
/// Like FindLassoPoints, but clears `points` first.
void FindMarqueePoints(TGPtr<TGDB> db, TGRect marquee, std::vector<TGPoint>& points);

/// Sets `included` if a locked object is partly inside. Never clears it.
void LockedObjIncluded(TGObjectSpec object, TGPolygonRef polygon, bool& included);

/// Whether the object is visible and its bounds meet those of the polygon.
bool MeetsPolygon(const TGObject& object, const TGPolygonRef& polygon);

/// Returns the picture that marks a highlighted point.
TGSimplePixMap* GetHighlightedPts();
/// Draws the outline of the lasso or the marquee, moved by the offset.
void DrawSelector(TGPtr<TGDB> db, TGStrokeworks* env, bool isLasso, const TGRect& marquee, TGPolygonRef lasso,
                  const TGPoint& offset);
