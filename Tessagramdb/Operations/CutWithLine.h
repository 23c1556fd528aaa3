#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// What a segment makes of one object.
struct CutPieces
{
    std::vector<TGObject> pieces; ///< selected, with the object's attributes; none when it stays whole
    std::vector<TGPoint> points;  ///< where it is cut
};

/// Changes nothing. Lines and dimension lines fall into lines, arcs and ovals into arcs, rectangles and
/// polygons into open polygons, curves into Beziers; a closed shape that is crossed once is opened there.
/// A region with holes that is cut right across falls into closed ones.
/// Other kinds stay whole, and bitmaps, which are costly to cut, are left to MakeBitsHalfSpaceMasked.
CutPieces PiecesOfCut(const TGObject& object, const TGLine& cut);

/// A bitmap that shows the same, but nothing on one side of the endless line: with `clearFarSide` the side
/// away from its top left corner. False when the line does not pass through it.
bool MakeBitsHalfSpaceMasked(const TGObject& bitmap, const TGLine& line, bool clearFarSide, TGObject& out);

/// The same objects as PiecesOfCut, and the halves of a bitmap.
std::vector<TGObject> ObjectsOfCut(const TGObject& object, const TGLine& cut);

/// Every visible, unlocked object of the requested layers that the segment crosses gives way to its pieces,
/// in the caller's undo step. False when there is none.
bool CutWithLine(TGPtr<TGDB> db, TGLine cut);
/// With every selected line, dimension line and guide line in turn, in one undo step of its own.
void CutWithLine(TGPtr<TGDB> db);
