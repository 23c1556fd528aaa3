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

    bool operator==(const BrushNib&) const = default;

    Shape shape = ellipse;
    double minorFactor = 1; ///< the short axis of the ellipse in long ones
};

/// The areas that the nib sweeps on its way from each sample to the next. They are convex, and together they
/// are the stroke.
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

/// Those of a whole stroke, or of what is left after a sweep. A stroke that goes nowhere leaves a dab.
std::vector<std::vector<TGPoint>> BrushPieces(const std::vector<BrushSample>& samples, BrushSweep sweep);
/// Their outline as one closed polygon, or as the smooth path that looks like it. Holes are joined to it by a
/// cut, so a stroke may cross itself.
TGObject BrushOutline(const std::vector<std::vector<TGPoint>>& pieces, bool smooth);
