#pragma once

#include "QuorCommon/TGLine.h"

#include <vector>

/// Finds crossings among the legs of a long path without trying each leg against each.
class LegBoxes
{
public:
    explicit LegBoxes(const std::vector<TGPoint>& path);

    /// The last leg from `first` to `last` that the segment crosses, or -1.
    long LastCrossed(const TGLine& segment, long first, long last, TGPoint& crossing) const;
    /// Whether legs cross or touch that do not follow each other. The ends of a closed path do.
    bool CrossesItself(bool closed) const;

private:
    TGLine Leg(long leg) const { return {mPath[leg], mPath[leg + 1]}; }

    const std::vector<TGPoint>& mPath;
    std::vector<TGRect> mRuns; ///< the boxes of so many legs each
};
