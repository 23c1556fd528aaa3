#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// A face is the straight edge of an object that lies under the pointer. A circle counts as one, without a
/// line.
struct FacePickRec
{
    bool found = false;
    TGLine face;
    /// A copy; of groups and symbols the member that was hit, where it is seen. Empty when its kind has no
    /// faces.
    TGObject object;
};

FacePickRec PickFace(TGPtr<TGDB> db, const TGPoint& point);
/// Also on the layers that only snaps reach.
FacePickRec GetFaceDimensionPts(TGPtr<TGDB> db, TGPoint point);
/// Of an object that has just been picked at the point.
FacePickRec GetFacePicked(TGPtr<TGDB> db, const TGPoint& point, const TGObject& object);

/// Whether the points are at least so far apart along one of the axes: 1 h, 2 v, 3 either.
bool BreakHysteresis(TGPoint p, TGPoint q, double tolerance, short axes);
