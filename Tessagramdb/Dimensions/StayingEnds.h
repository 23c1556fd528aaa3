#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <functional>
#include <vector>

class TGDB;
class TGObject;

/// Finds the ends of dimensions that stay in place when the objects in a frame are moved. A frame can contain
/// the end of a dimension, but none of the points of the long wall that it measures.
/// An end in the frame stays if it is on the outline or at the center of an object that stays, and not on one
/// that moves. An end outside the frame stays if it is on any object that stays. If only dimensions are
/// moved, all their ends in the frame move.
class StayingEnds
{
public:
    /// Whether any point of this part of the object moves. The part can also be the whole object.
    using Moving = std::function<bool(const TGObjectSpec& object, const TGObject& part)>;

    /// Must be called before anything moves.
    void Note(const TGPtr<TGDB>& db, const TGRect& frame, const Moving& moving);
    /// Whether this end of a dimension stays. The point is a measured point or the start of a witness line.
    bool Hold(const TGPoint& point) const;

private:
    std::vector<TGPoint> mPoints;
    EndPointIndex mPlaces{kCoincidence};
};
