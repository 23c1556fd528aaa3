#pragma once

#include "TessagramPro/Bitmaps/ObjectBitsCut.h"

// Cuts with a knife that isn't a straight line. It cuts lines, dimension lines and bitmaps.

/// Cuts in one undo step, and selects the pieces. Returns the number of objects that were cut, and stores the
/// points where lines were cut in `cut`.
long CutAlongShape(TGPtr<TGDB> db, PolyCutInfoRec& cut, bool bitmapsOnly);

/// Returns the two parts of a bitmap, which together show every pixel: both sides of an open knife that
/// crosses it from side to side, or else the inside and the outside of the knife. Returns none if one part
/// would be empty.
std::vector<TGObject> BitmapCutAlong(const TGObject& bitmap, const TGObject& knifePolygon);
