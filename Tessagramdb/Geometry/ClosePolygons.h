#pragma once

class TGObject;
class TGObjectSpec;

/// Marks a polygon object closed; an open one whose ends lie apart gets its first point once more.
void MakeClosedPoly(TGObject& polygon);
/// Closes an open Bezier object over a corner at its last point.
void MakeClosedBez(const TGObjectSpec& bezier);
