#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGRect.h"

#include <array>
#include <optional>
#include <vector>

class TGObject;

struct Circle
{
    TGPoint centre;
    double radius = 0;

    TGRect Box() const { return TGRect(centre - TGPoint(radius, radius), centre + TGPoint(radius, radius)); }
};

/// Returns the circle of an oval or arc, rotated or not; nothing if it is not circular.
std::optional<Circle> CircleOf(const TGObject& object);

/// Returns the circles that touch three infinite lines: four for a triangle, the inscribed one first; two if
/// two lines are parallel; none if all lines are parallel or meet in one point.
std::vector<Circle> CreatePossCircles(const std::array<TGLine, 3>& lines);
/// Returns the one whose center is nearest to the point.
std::optional<Circle> ThreeLineArc(const std::array<TGLine, 3>& lines, const TGPoint& point);

/// Returns the circle that touches all three from outside. The search starts at the average of their centers,
/// and only finds a circle whose center has positive coordinates.
std::optional<Circle> ThreeArcArc(const std::array<Circle, 3>& circles);
