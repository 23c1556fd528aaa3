#pragma once

#include "QuorCommon/TGLine.h"

#include <vector>

/// Finds intersections between the legs of a long path without testing each pair of legs.
class LegBoxes
{
public:
    explicit LegBoxes(const std::vector<TGPoint>& path);

    /// Returns the last leg from `first` to `last` that the segment crosses, or -1.
    long LastCrossed(const TGLine& segment, long first, long last, TGPoint& crossing) const;
    /// Whether legs cross or touch that aren't neighbors, as the first and the last leg of a closed path are.
    bool CrossesItself(bool closed) const;

private:
    TGLine Leg(long leg) const { return {mPath[leg], mPath[leg + 1]}; }

    const std::vector<TGPoint>& mPath;
    std::vector<TGRect> mRuns; ///< bounding boxes, each for a fixed number of legs
};
