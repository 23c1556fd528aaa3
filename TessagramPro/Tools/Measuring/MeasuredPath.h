#pragma once

#include "QuorCommon/TGRect.h"

#include <functional>
#include <span>
#include <vector>

/// The path of a ruler. Only its visible part gets marks, but these are counted from the start of the path.
class MeasuredPath
{
public:
    MeasuredPath(std::span<const TGPoint> points, const TGRect& view);

    /// Whether the path starts toward the left.
    bool IsToLeft() const { return mIsToLeft; }
    /// Returns the whole path, moved to its right by this distance.
    std::vector<TGPoint> Beside(double distance) const;

    /// `across` is a unit vector to the right of the path.
    using Mark = std::function<void(double distance, TGPoint place, TGPoint across)>;
    void ForEachMark(double first, double step, const Mark& mark) const;

private:
    struct Leg
    {
        TGPoint from, along;
        double begins, length;
        /// The visible part, as distances on the leg. There is none if lastSeen is smaller.
        double firstSeen, lastSeen;

        TGPoint Across() const { return {-along.v, along.h}; }
    };

    std::vector<Leg> mLegs;
    bool mIsToLeft = false;
};
