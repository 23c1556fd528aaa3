#pragma once

#include "QuorCommon/TGPoint.h"

#include <optional>
#include <vector>

class TGObject;

/// The center, the radius and the plane angle of the nib at one point of a stroke.
struct BrushSample
{
    TGPoint point;
    double radius;
    double angle = 0;
};

struct BrushNib
{
    enum Shape {
        flat,    ///< a line at the nib's angle
        ellipse, ///< with a vertical long axis at angle 0; also a circle
        band,    ///< a line across the stroke
    };

    bool operator==(const BrushNib&) const = default;

    Shape shape = ellipse;
    double minorFactor = 1; ///< the short axis relative to the long one
};

/// Collects the areas that the nib covers between samples. They are convex, and together form the stroke.
class BrushSweep
{
public:
    BrushSweep(const BrushNib& nib) : mNib(nib) {}

    const BrushNib& Nib() const { return mNib; }
    bool HasMoved() const { return !mBefore.empty(); }
    void Add(const BrushSample& sample, std::vector<std::vector<TGPoint>>& pieces);

private:
    BrushNib mNib;
    std::optional<BrushSample> mLast;
    std::vector<TGPoint> mBefore; ///< the nib at the end of the last piece
};

/// Returns the areas of a whole stroke, or of the rest after those in `sweep`. A stroke without length gives
/// a dab.
std::vector<std::vector<TGPoint>> BrushPieces(const std::vector<BrushSample>& samples, BrushSweep sweep);
/// Returns the outline of the areas as one closed polygon, or as a smooth path that looks the same. Cuts
/// connect the holes to the outline, so a stroke may cross itself.
TGObject BrushOutline(const std::vector<std::vector<TGPoint>>& pieces, bool smooth);
