#pragma once

#include "QuorCommon/TGBezier.h"

#include <optional>

/// A cubic segment for measuring. Paths have no arcs, so a circle that was converted to a path consists of
/// cubics, which are only accurate to four digits. Such a cubic is measured as the arc that it represents.
class MeasuredCurve
{
public:
    explicit MeasuredCurve(const TGBezier& cubic);

    MeasuredCurve Reversed() const;
    bool IsStraight() const { return mCubic.Straight(); }
    TGPoint At(double t) const;
    double Length() const;
    /// The area between the curve and its chord. The sign tells the side.
    double AreaBesideChord() const;

private:
    /// center + across · cos φ + along · sin φ, for φ from -half to half
    struct Arc
    {
        TGPoint centre, across, along;
        double half;

        bool IsOfCircle() const;
    };
    static std::optional<Arc> ArcFollowedBy(const TGBezier& cubic);

    TGPoint Velocity(double t) const;
    double LengthByGauss(double from, double to) const;
    double LengthBetween(double from, double to, int depth) const;

    TGBezier mCubic;
    std::optional<Arc> mArc;
};
