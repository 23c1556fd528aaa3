#pragma once

class TGObject;
class TGObjectSpec;

/// Marks a polygon object as closed. If it was open and its ends lie apart, its first point is repeated at
/// the end.
void MakeClosedPoly(TGObject& polygon);
/// Closes an open Bezier object with a segment from its last node to its first, shaped by their handles.
void MakeClosedBez(const TGObjectSpec& bezier);
