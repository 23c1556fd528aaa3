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

/// A convex piece: all that a band stretched round its discs encloses.
using Hull = std::vector<Disc>;

/// A silhouette as overlapping convex pieces. Inches, y upwards, the ground at 0.
class Sketch
{
public:
    void AddHull(Hull hull) { mHulls.push_back(std::move(hull)); }
    /// A limb, a tail, a tube: the hull of each disc with the next.
    void AddChain(const std::vector<Disc>& discs);
    /// A band along the rim of the circle, inside it, between two angles in degrees.
    void AddArc(Disc circle, double thickness, double from = 0, double to = 360);
    /// The transform may move, turn, mirror and scale, but not distort.
    void Add(const Sketch& other, const QTransform& transform = {});

    /// Since y runs upwards, `top()` is the lowest point.
    QRectF Bounds() const;
    const std::vector<Hull>& Hulls() const { return mHulls; }

private:
    std::vector<Hull> mHulls;
};

} // namespace People
