#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Geometry/Direction.h"

#include <vector>

/// The unclipped parallel of an open path, with all points that belong to the path's corners.
struct RawParallel
{
    std::vector<TGPoint> points;
    /// For each point, the number of previous legs that run backward, since there was no room for them.
    std::vector<long> backwards;
};

/// Removes loops at narrow corners if they have at most `longest` legs. Where the path crosses itself, its
/// parallel may, too.
std::vector<TGPoint> WithoutLoops(const RawParallel& parallel, aDirection side, long longest);
