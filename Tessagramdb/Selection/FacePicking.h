#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// A face is the straight edge of an object under the pointer. A circle counts as a face, too, without a
/// line.
struct FacePickRec
{
    bool found = false;
    TGLine face;
    /// A copy of the object. For groups and symbols, the member that was hit, in its visible position. Empty
    /// if its kind has no faces.
    TGObject object;
};

FacePickRec PickFace(TGPtr<TGDB> db, const TGPoint& point);
/// Also searches layers that can only be snapped to.
FacePickRec GetFaceDimensionPts(TGPtr<TGDB> db, TGPoint point);
/// Returns the face of an object that has just been picked at the point.
FacePickRec GetFacePicked(TGPtr<TGDB> db, const TGPoint& point, const TGObject& object);

/// Whether the distance of the points along one of the axes is at least the tolerance. `axes`: 1 h, 2 v, 3
/// either.
bool BreakHysteresis(TGPoint p, TGPoint q, double tolerance, short axes);
