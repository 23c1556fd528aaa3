/*
 * Finds circles that touch three lines or three other circles. For lines the conditions are
 * linear, so each choice of sides is solved directly; for circles they are quadratic, and a first
 * guess is improved in steps. Both ways use the same small solver for three equations.
 * ThreeLineArc() then selects one of the possible circles by the nearest center, while
 * ThreeArcArc() takes the first guess that succeeds.
 */
#include "Tessagramdb/Geometry/TangentCircles.h"

#include "QuorCommon/ArcFunctions.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <cmath>

namespace {

/// The coordinates of a center and a radius, or their factors in an equation.
using Triple = std::array<double, 3>;

double Determinant(const std::array<Triple, 3>& m)
{
    return m[0][0] * (m[1][1] * m[2][2] - m[1][2] * m[2][1]) -
           m[0][1] * (m[1][0] * m[2][2] - m[1][2] * m[2][0]) +
           m[0][2] * (m[1][0] * m[2][1] - m[1][1] * m[2][0]);
}

Triple Solve(const std::array<Triple, 3>& rows, const Triple& right)
{
    Triple solution;
    for (size_t column = 0; column < 3; ++column) {
        std::array<Triple, 3> replaced = rows;
        for (size_t row = 0; row < 3; ++row)
            replaced[row][column] = right[row];
        // Cramer's rule. A determinant of 0 gives infinite values or no numbers at all, so callers
        // must test for it before or check the solution.
        solution[column] = Determinant(replaced) / Determinant(rows);
    }
    return solution;
}

} // namespace

std::optional<Circle> CircleOf(const TGObject& object)
{
    using T = TGObjectType;
    if (!object.WhatObjInSet(T::oval, T::rOval, T::arc, T::rtArc))
        return std::nullopt;
    const TGRect box = object.UnRtRect();
    // An ellipse has no single radius and gives nothing. An arc gives the full circle on which it
    // lies.
    if (!IsTrueCircle(box))
        return std::nullopt;
    return Circle{box.MidPt(), box.Width() / 2};
}

std::vector<Circle> CreatePossCircles(const std::array<TGLine, 3>& lines)
{
    constexpr double kParallel = 1e-9;
    constexpr double kSmallestRadius = 0.001;
    // Such a line has no direction to normalize.
    if (std::ranges::any_of(lines, [](const TGLine& line) { return line.p1 == line.p2; }))
        return {};

    // The center has the same distance from all lines. `sides` tells on which side of each line it lies.
    const TGPoint origin = lines[0].p1;
    std::vector<Circle> circles;
    // Four choices are enough. The opposite signs give the same circles with a negative radius,
    // which is why the radius is used without its sign below.
    for (const Triple& sides : {Triple{1, 1, 1}, Triple{-1, 1, 1}, Triple{1, -1, 1}, Triple{1, 1, -1}}) {
        std::array<Triple, 3> rows;
        Triple right;
        for (size_t index = 0; index < 3; ++index) {
            const TGPoint along = lines[index].Delta().Normalized();
            rows[index] = {-along.v, along.h, sides[index]};
            // Each row says that the distance of the center from the line, with its sign, equals
            // the radius on the chosen side. Positions are relative to `origin`, which is added
            // again to the result.
            right[index] = along.Cross(lines[index].p1 - origin);
        }
        // If two of the lines are parallel, two of the choices have no solution and are skipped;
        // the other two still give a circle each.
        if (std::abs(Determinant(rows)) < kParallel)
            continue;
        const auto [h, v, radius] = Solve(rows, right);
        // Lines that meet in one point would give circles without a size.
        if (std::abs(radius) > kSmallestRadius)
            circles.push_back({origin + TGPoint(h, v), std::abs(radius)});
    }
    // A triangle with sides of 3, 4 and 5 gives the radii 1, 2, 3 and 6, the inscribed circle
    // first.
    std::ranges::stable_sort(circles, {}, &Circle::radius);
    return circles;
}

std::optional<Circle> ThreeLineArc(const std::array<TGLine, 3>& lines, const TGPoint& point)
{
    const std::vector<Circle> circles = CreatePossCircles(lines);
    if (circles.empty())
        return std::nullopt;
    // If two centers are equally near, the smaller circle wins, because the list is sorted by
    // radius.
    return std::ranges::min(circles, {},
                            [&](const Circle& circle) { return LineLength(circle.centre, point); });
}

namespace {

/// Improves a circle step by step until it touches all three from outside.
std::optional<Circle> TouchingCircle(const std::array<Circle, 3>& circles, Circle found)
{
    constexpr int kNewtonSteps = 10;
    constexpr double kLargestGap = 1e-6;
    for (int step = 0; step < kNewtonSteps; ++step) {
        // A step of Newton's method: each row holds the derivatives of one error by the center and
        // the radius. The error is the squared distance of the centers minus the square of the
        // wanted one.
        std::array<Triple, 3> slopes;
        Triple errors;
        for (size_t index = 0; index < 3; ++index) {
            const TGPoint apart = found.centre - circles[index].centre;
            const double wanted = found.radius + circles[index].radius;
            slopes[index] = {2 * apart.h, 2 * apart.v, -2 * wanted};
            errors[index] = apart.LengthSquared() - wanted * wanted;
        }
        const auto [h, v, radius] = Solve(slopes, errors);
        found = {found.centre - TGPoint(h, v), found.radius - radius};
        // Gives up when the center leaves the positive coordinates or the radius is no longer
        // positive. The negated condition also catches the invalid numbers that Solve() returns
        // for a determinant of 0.
        if (!(found.centre.h > 0 && found.centre.v > 0 && found.radius > 0))
            return std::nullopt;
    }
    // The steps may end without having reached a solution, so the gaps are measured as real
    // lengths, not as the squares used above.
    const bool touches = std::ranges::all_of(circles, [&](const Circle& circle) {
        return std::abs(LineLength(found.centre, circle.centre) - found.radius - circle.radius) < kLargestGap;
    });
    return touches ? std::optional(found) : std::nullopt;
}

} // namespace

std::optional<Circle> ThreeArcArc(const std::array<Circle, 3>& circles)
{
    Circle between;
    // The first guess has the average center and the average radius of the three.
    for (const Circle& circle : circles)
        between = {between.centre + circle.centre / 3, between.radius + circle.radius / 3};
    const TGPoint along = circles[1].centre - circles[0].centre, across(-along.v, along.h);
    // From between circles in a row, no direction leads to the solution. It can lie on either side.
    for (const double aside : {0, 8, -8}) {
        // `across` is as long as the first two centers are apart, and the radius grows by the
        // distance moved, so the edge of the guess stays near the circles. For centers 100 apart
        // and an average radius of 10, the center moves 800 aside and the radius becomes 810.
        const Circle start{between.centre + across * aside,
                           between.radius + std::abs(aside) * across.Length()};
        if (const std::optional<Circle> found = TouchingCircle(circles, start))
            return found;
    }
    return std::nullopt;
}
