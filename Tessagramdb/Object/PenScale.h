#pragma once

class TGObject;

// Symbols and references show objects of a definition or of another file. Their own scales don't change the
// line widths of these objects. Commands that scale line widths too use the pen scale.

/// The factor by which a symbol or a reference multiplies the line widths of the objects it shows.
double PenScale(const TGObject& placed);
void SetPenScale(TGObject& placed, double scale);

/// Multiplies the line widths of the object, of its members and of the objects it shows.
void ScalePens(TGObject& object, double factor);
