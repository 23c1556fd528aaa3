#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// The result of cutting one object with a line segment.
struct CutPieces
{
    std::vector<TGObject> pieces; ///< selected, with the object's attributes; empty if it was not cut
    std::vector<TGPoint> points;  ///< the points where it was cut
};

/// Calculates the pieces without changing the drawing. Lines and dimension lines are cut into lines, arcs and
/// ovals into arcs, rectangles and polygons into open polygons, curves into Beziers. A closed shape that is
/// crossed only once is opened at that point. A region with holes that is cut all the way through gives
/// closed regions.
///
/// With `fillCounts`, what is filled stays filled, and nothing else is: a shape is cut AsFilled(), and the
/// pieces of one part are joined. If its filled area stays in one, only its outline is cut. Circles and
/// sectors that are cut through their center become sectors.
///
/// Other kinds are not cut. Bitmaps are expensive to cut, so use MakeBitsHalfSpaceMasked() for them.
CutPieces PiecesOfCut(const TGObject& object, const TGLine& cut, bool fillCounts = true);
/// Returns a colored shape as a closed outline around its fill: open shapes are closed, and circles and
/// sectors become curves, since the pieces of a circle would be sectors. Returns all others as they are.
TGObject AsFilled(const TGObject& object);

/// Makes a bitmap that is cleared on one side of the infinite line: if `clearFarSide` is set, on the side
/// away from its top left corner. Returns false if the line doesn't cross the bitmap.
bool MakeBitsHalfSpaceMasked(const TGObject& bitmap, const TGLine& line, bool clearFarSide, TGObject& out);

/// The same pieces as PiecesOfCut(), and also the halves of a bitmap.
std::vector<TGObject> ObjectsOfCut(const TGObject& object, const TGLine& cut, bool fillCounts = true);

/// Replaces every visible, unlocked object of the requested layers that the segment crosses with its pieces,
/// in the caller's undo step. Returns false if there is none.
bool CutWithLine(TGPtr<TGDB> db, TGLine cut);
/// Cuts with each selected line, dimension line and guide line, in an undo step of its own.
void CutWithLine(TGPtr<TGDB> db);
