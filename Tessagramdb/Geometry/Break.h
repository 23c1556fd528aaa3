#pragma once

#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <list>

// A break takes the stretch between two points out of an object; two equal points only part it there. What
// remains is returned as new objects, and the drawing does not change. Of a closed outline the shorter
// stretch goes. With `otherStretch`, what would go remains and the rest goes; lines and arcs pay no heed to
// it.

/// Empty when nothing remains, and for kinds that cannot be broken.
TGObjectList BreakObject(TGPtr<TGDB> db, TGObjectSpec object, TGPoint p1, TGPoint p2, bool otherStretch);

TGObjectList BreakLine(TGPtr<TGDB> db, TGObjectSpec line, TGPoint p1, TGPoint p2);
TGObjectList BreakArc(TGPtr<TGDB> db, TGObjectSpec arc, TGPoint p1, TGPoint p2);
TGObjectList BreakOval(TGPtr<TGDB> db, TGObjectSpec oval, TGPoint p1, TGPoint p2, bool otherStretch);
/// Rectangles, polygons, curves. Of several subpaths the one that is nearest to p1 is broken.
TGObjectList BreakPathObj(TGPtr<TGDB> db, TGObjectSpec object, TGPoint p1, TGPoint p2, bool otherStretch);

/// The two paths of TGPath::RemoveTRange, even empty ones.
std::list<TGPath> BreakPath(const TGPath& path, double from, double to);
void BreakPath(const TGPath& path, double from, double to, std::list<TGPath>& paths);

/// Moves the point to its foot on the ellipse, turned as the object is, and gives the arc angle there.
void NewAngleBreak(const TGObject& arc, double& angle, TGRect ellipse, TGPoint& point);
/// The end of an arc follows an angle that has changed, the short way round. The start is made positive, and
/// the arc takes both.
void SetAngleRadians(double oldAngle, double newAngle, double& end, double& start, TGObject& arc);
