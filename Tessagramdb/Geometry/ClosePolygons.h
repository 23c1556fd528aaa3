#pragma once

class TGObject;

/// Marks a polygon object closed; an open one whose ends lie apart gets its first point once more.
void MakeClosedPoly(TGObject& polygon);
