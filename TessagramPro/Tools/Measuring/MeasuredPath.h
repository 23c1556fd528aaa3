#pragma once

#include "QuorCommon/TGRect.h"

#include <functional>
#include <span>
#include <vector>

/// The way along which a ruler lies. Only what is in view gets marks, however long it is and however close
/// they stand; they are counted from the beginning all the same.
class MeasuredPath
{
public:
    MeasuredPath(std::span<const TGPoint> points, const TGRect& view);

    /// Whether it sets out to the left.
    bool IsToLeft() const { return mIsToLeft; }
    /// The whole way, moved to its right by that much.
    std::vector<TGPoint> Beside(double distance) const;

    /// `across` has the length 1 and points to the right of the way.
    using Mark = std::function<void(double distance, TGPoint place, TGPoint across)>;
    void ForEachMark(double first, double step, const Mark& mark) const;

private:
    struct Leg
    {
        TGPoint from, along;
        double begins, length;
        double firstSeen, lastSeen; ///< distances on the leg; none when the last is smaller

        TGPoint Across() const { return {-along.v, along.h}; }
    };

    std::vector<Leg> mLegs;
    bool mIsToLeft = false;
};
