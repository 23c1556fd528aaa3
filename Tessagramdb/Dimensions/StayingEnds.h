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

/// An area may hold the end of a dimension, and of the long wall that it measures no point. That end stays
/// with the wall. Where nothing but dimensions would move, they were meant, and their ends go.
class StayingEnds
{
public:
    struct Move
    {
        std::function<bool(const TGObjectSpec&)> mayChange;
        std::function<bool(const TGObject&)> takes; ///< something of the object
        std::function<bool(const TGPoint&)> takesPoint;
    };

    /// Before anything moves.
    void Note(const TGPtr<TGDB>& db, TGRect area, const Move& move);
    /// Whether the dimension stays with this point: a measured one, or where its witness line begins.
    bool Hold(const TGPoint& point) const;

private:
    std::vector<TGPoint> mPoints;
    EndPointIndex mPlaces{kCoincidence};
};
