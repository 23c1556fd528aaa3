#pragma once

class TGObject;
class TGUnitRecord;

/// Moves the points that define the object to the nearest grid points, in place. Texts, and objects smaller
/// than the grid, are moved without changing their size. Groups, symbols, Beziers, paths and hatch lines
/// don't move. Nothing happens while grid snapping is off.
void AlignObj(TGObject* object, const TGUnitRecord& units);
