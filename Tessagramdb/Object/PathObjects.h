#pragma once

#include <vector>

class TGObject;
class TGPath;

std::vector<TGPath> Subpaths(const TGPath& path);
/// They stay subpaths of their own, closed or open as they are.
void AddSubpaths(const TGPath& more, TGPath& path);

/// Of a round rectangle, an oval or an arc, turned or not, in curves. An arc has no wedge.
TGPath RoundOutline(const TGObject& object);

/// Goes on with the path by the object's outline, as exactly as a path can hold it. False when the object has
/// none.
bool ObjToPath(const TGObject& object, TGPath& path);

/// The path as a Bezier object, subpaths joined by straight lines. With fewer than two nodes the object is
/// empty and the answer false.
bool PathToObj(const TGPath& path, TGObject& object);

/// A Bezier whose handles all rest on their nodes becomes a polygon, or a line.
void OptimizeBez(TGObject& object);

/// One selected line, polygon or Bezier for each subpath of a path object.
std::vector<TGObject> PlainObjectsOf(const TGObject& path);
