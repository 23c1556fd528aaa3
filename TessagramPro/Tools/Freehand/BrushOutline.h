#pragma once

#include "QuorCommon/TGPoint.h"

#include <optional>
#include <vector>

class TGObject;

/// Where the middle of the nib was, how large it was there, and how it was held: a plane angle.
struct BrushSample
{
    TGPoint point;
    double radius;
    double angle = 0;
};

struct BrushNib
{
    enum Shape {
        flat,    ///< a line in the nib's angle
        ellipse, ///< whose long axis stands upright at the nib's angle 0; also a circle
        band,    ///< a line across the stroke
    };

    Shape shape = ellipse;
    double minorFactor = 1; ///< the short axis of the ellipse in long ones
};

/// The areas that the nib sweeps on its way from each sample to the next. They are convex, and together they
/// are the stroke. One that goes nowhere leaves a dab.
std::vector<std::vector<TGPoint>> BrushPieces(const std::vector<BrushSample>& samples, const BrushNib& nib);
/// Their outline as one closed polygon or, with the error by which it may miss, as a smooth path. Holes are
/// joined to it by a cut, so a stroke may cross itself.
TGObject BrushOutline(const std::vector<std::vector<TGPoint>>& pieces, std::optional<double> curveError);
