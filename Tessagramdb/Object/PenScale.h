#pragma once

class TGObject;

// Symbols and references show what lies in a definition or in another file. Their own scales leave pens as
// they are there; whoever scales line weights too scales the pens of what is shown.

/// How many times as wide as it is there a symbol or a reference shows each pen.
double PenScale(const TGObject& placed);
void SetPenScale(TGObject& placed, double scale);

/// Makes the pens of the object so many times as wide, and those of all that it holds or shows.
void ScalePens(TGObject& object, double factor);
