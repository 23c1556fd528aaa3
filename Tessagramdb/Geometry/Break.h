#pragma once

#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <list>

// A break removes the part between two points from an object; two equal points only split it there. The
// remaining parts are returned as new objects, and the drawing does not change. A closed outline loses the
// shorter part. With `otherStretch`, the part that would be removed is kept, and the rest is removed; lines
// and arcs ignore `otherStretch`.

/// Returns an empty list if nothing remains, and for kinds that cannot be broken.
TGObjectList BreakObject(TGPtr<TGDB> db, TGObjectSpec object, TGPoint p1, TGPoint p2, bool otherStretch);

TGObjectList BreakLine(TGPtr<TGDB> db, TGObjectSpec line, TGPoint p1, TGPoint p2);
TGObjectList BreakArc(TGPtr<TGDB> db, TGObjectSpec arc, TGPoint p1, TGPoint p2);
TGObjectList BreakOval(TGPtr<TGDB> db, TGObjectSpec oval, TGPoint p1, TGPoint p2, bool otherStretch);
/// For rectangles, polygons and curves. If there are several subpaths, the one nearest to p1 is broken.
TGObjectList BreakPathObj(TGPtr<TGDB> db, TGObjectSpec object, TGPoint p1, TGPoint p2, bool otherStretch);

/// Returns the two paths of TGPath::RemoveTRange, even if they are empty.
std::list<TGPath> BreakPath(const TGPath& path, double from, double to);
void BreakPath(const TGPath& path, double from, double to, std::list<TGPath>& paths);

/// Moves the point to the nearest point of the ellipse, which is rotated like the object, and sets `angle` to
/// the arc angle there.
void NewAngleBreak(const TGObject& arc, double& angle, TGRect ellipse, TGPoint& point);
/// Moves the end of an arc by the change from oldAngle to newAngle, the short way around. Makes the start
/// positive, and applies both to the arc.
void SetAngleRadians(double oldAngle, double newAngle, double& end, double& start, TGObject& arc);
