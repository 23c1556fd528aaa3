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

/// A frame may hold the end of a dimension, and of the long wall that it measures no point. An end in the
/// frame stays where it lies on something that stays, or in its middle, and on nothing that moves. One
/// outside, which would go along with a rectangle that moves whole, stays wherever something does. Where
/// nothing but dimensions moves, they were meant, and their ends go.
class StayingEnds
{
public:
    /// Whether anything of this part of the object moves. The whole object is a part, too.
    using Moving = std::function<bool(const TGObjectSpec& object, const TGObject& part)>;

    /// Before anything moves.
    void Note(const TGPtr<TGDB>& db, const TGRect& frame, const Moving& moving);
    /// Whether the dimension stays with this point: a measured one, or where its witness line begins.
    bool Hold(const TGPoint& point) const;

private:
    std::vector<TGPoint> mPoints;
    EndPointIndex mPlaces{kCoincidence};
};
