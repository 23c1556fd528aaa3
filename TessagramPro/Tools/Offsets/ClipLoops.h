#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Geometry/Direction.h"

#include <vector>

/// The parallel of an open path, on its way through all that belongs to the path's corners.
struct RawParallel
{
    std::vector<TGPoint> points;
    /// For each point, how many legs up to it run against the path, since there was no room for them.
    std::vector<long> backwards;
};

/// Cuts off the loops that narrow corners make, if they are of no more than so many legs. Where a path
/// crosses itself, its parallel may do so too.
std::vector<TGPoint> WithoutLoops(const RawParallel& parallel, aDirection side, long longest);
