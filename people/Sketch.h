#pragma once

#include <QRectF>
#include <QTransform>

#include <vector>

namespace People {

struct Disc
{
    double x = 0;
    double y = 0;
    double radius = 0;
};

/// A convex shape: the area inside a band that is stretched around the discs.
using Hull = std::vector<Disc>;

/// A silhouette of overlapping convex shapes. In inches, with y upward and the ground at 0.
class Sketch
{
public:
    void AddHull(Hull hull) { mHulls.push_back(std::move(hull)); }
    /// Adds the hull of each disc and the next, for a limb, a tail or a tube.
    void AddChain(const std::vector<Disc>& discs);
    /// Adds a band inside the edge of the circle, between two angles in degrees.
    void AddArc(Disc circle, double thickness, double from = 0, double to = 360);
    /// The transform may move, rotate, flip and scale uniformly, but not distort.
    void Add(const Sketch& other, const QTransform& transform = {});

    /// Since y grows upward, `top()` is the lowest point.
    QRectF Bounds() const;
    const std::vector<Hull>& Hulls() const { return mHulls; }

private:
    std::vector<Hull> mHulls;
};

} // namespace People
