#pragma once

#include "QuorCommon/PolygonClip.h"
#include "QuorCommon/TGBezier.h"

class TGObject;
class TGPath;

/// Areas are combined in straight sides. This knows the curves of the outlines that went in, and puts them
/// back into those that come out.
class OutlineCurves
{
public:
    /// The area within an object's outline, in sides so short that they lead back to its curves. An object
    /// without an outline has none.
    T_clip_polygon AreaWithin(const TGObject& shape);

    /// Where the contour runs along curves of these shapes, it follows them: a closed Bezier. Where it meets
    /// none of them, a closed polygon.
    TGObject ShapeOf(const T_contour& contour) const;

private:
    struct Curve
    {
        TGBezier whole;
        TGRect reach;
    };
    /// Of a contour: straight, or a stretch of a curve.
    struct Side
    {
        TGPoint start, end;
        const Curve* curve = nullptr;
        double from = 0, to = 0;

        bool GoesOnIn(const Side& next) const;
        /// Up to the node in place of its own end.
        void AddTo(TGPath& path, const TGPoint& node) const;
    };

    Side SideBetween(const TGPoint& a, const TGPoint& b, const Side& before) const;
    std::vector<Side> SidesOf(const std::vector<TGPoint>& corners) const;

    std::vector<Curve> mCurves;
};
