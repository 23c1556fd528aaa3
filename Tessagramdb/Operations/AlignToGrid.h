#pragma once

class TGObject;
class TGUnitRecord;

/// Moves the points that define the object to the nearest points of the grid, in place. Texts, and what is
/// too small for the grid, are moved as they are. Groups, symbols, Beziers, paths and hatch lines stay where
/// they are; so does everything while the grid does not snap.
void AlignObj(TGObject* object, const TGUnitRecord& units);
