#pragma once

#include <vector>

class TGObject;
class TGPath;

std::vector<TGPath> Subpaths(const TGPath& path);
/// Appends the subpaths of `more` to `path`. They stay separate, and open or closed as they are.
void AddSubpaths(const TGPath& more, TGPath& path);

/// The outline of a rounded rectangle, an oval or an arc as curves, including its rotation. The outline of an
/// arc has no radii.
TGPath RoundOutline(const TGObject& object);

/// Appends the object's outline to path, as exactly as a path allows. Returns false if the object has none.
bool ObjToPath(const TGObject& object, TGPath& path);

/// Converts the path to a Bezier object, with straight lines between its subpaths. If it has fewer than two
/// nodes, returns false and an empty object.
bool PathToObj(const TGPath& path, TGObject& object);

/// Converts a Bezier object to a polygon or a line if all its segments are straight (all handles are on their
/// nodes).
void OptimizeBez(TGObject& object);

/// Returns a selected line, polygon or Bezier object for each subpath of a path object.
std::vector<TGObject> PlainObjectsOf(const TGObject& path);
