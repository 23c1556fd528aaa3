#pragma once

#include "TessagramPro/Bitmaps/ObjectBitsCut.h"

// A knife that is no straight line: it cuts lines, dimension lines and bitmaps.

/// One undo step. Gives how many objects were cut; their pieces are selected. The places where lines were cut
/// are left in the record.
long CutAlongShape(TGPtr<TGDB> db, PolyCutInfoRec& cut, bool bitmapsOnly);

/// The two parts of a bitmap, which together show every pixel: those on both sides of an open knife that
/// crosses it from one side to another, else the inside and the outside. None when one would be empty.
std::vector<TGObject> BitmapCutAlong(const TGObject& bitmap, const TGObject& knifePolygon);
