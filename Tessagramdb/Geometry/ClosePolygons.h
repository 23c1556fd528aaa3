#pragma once

class TGObject;
class TGObjectSpec;

/// Marks a polygon object closed; an open one whose ends lie apart gets its first point once more.
void MakeClosedPoly(TGObject& polygon);
/// Leads an open Bezier object from its last node back to its first, as their handles say.
void MakeClosedBez(const TGObjectSpec& bezier);
