/*
 * Builds silhouettes from convex hulls: chains and arcs are split into overlapping pairs of discs,
 * because one hull would fill their bends.
 */
#include "Sketch.h"

#include <QtMath>

#include <algorithm>
#include <limits>

namespace People {

void Sketch::AddChain(const std::vector<Disc>& discs)
{
    // Neighboring hulls share a disc, which rounds the joint. Fewer than two discs add nothing.
    for (size_t i = 1; i < discs.size(); ++i)
        AddHull({discs[i - 1], discs[i]});
}

void Sketch::AddArc(Disc circle, double thickness, double from, double to)
{
    constexpr double kDegreesInStep = 7.5;
    const int steps = qCeil((to - from) / kDegreesInStep);
    // Centers the discs within the band: radius 10 and thickness 2 put them at 9, covering 8 to
    // 10.
    const double middle = circle.radius - thickness / 2;
    std::vector<Disc> discs;
    for (int step = 0; step <= steps; ++step) {
        const double angle = qDegreesToRadians(from + (to - from) * step / steps);
        discs.push_back(
            {circle.x + middle * std::cos(angle), circle.y + middle * std::sin(angle), thickness / 2});
    }
    AddChain(discs);
}

void Sketch::Add(const Sketch& other, const QTransform& transform)
{
    // The determinant is the factor for areas, so its root is the one for lengths. It is negative
    // after a flip.
    const double scale = std::sqrt(std::abs(transform.determinant()));
    for (Hull hull : other.mHulls) {
        for (Disc& disc : hull) {
            const QPointF centre = transform.map(QPointF(disc.x, disc.y));
            disc = {centre.x(), centre.y(), disc.radius * scale};
        }
        AddHull(std::move(hull));
    }
}

QRectF Sketch::Bounds() const
{
    // Starts inside out, so that the first disc replaces both corners.
    constexpr double kFar = std::numeric_limits<double>::max();
    QPointF least(kFar, kFar);
    QPointF most(-kFar, -kFar);
    for (const Hull& hull : mHulls) {
        for (const Disc& disc : hull) {
            least = {std::min(least.x(), disc.x - disc.radius), std::min(least.y(), disc.y - disc.radius)};
            most = {std::max(most.x(), disc.x + disc.radius), std::max(most.y(), disc.y + disc.radius)};
        }
    }
    return {least, most};
}

} // namespace People
