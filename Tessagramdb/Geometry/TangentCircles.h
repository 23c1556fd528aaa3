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

/// Of an oval or an arc, turned or not, that is circular.
std::optional<Circle> CircleOf(const TGObject& object);

/// The circles that touch three endless lines: four for a triangle, the inscribed one first; two between
/// parallels; none when all are parallel or meet in one point.
std::vector<Circle> CreatePossCircles(const std::array<TGLine, 3>& lines);
/// The one of them whose centre is nearest to the point.
std::optional<Circle> ThreeLineArc(const std::array<TGLine, 3>& lines, const TGPoint& point);

/// The circle that touches three from outside. It is searched for from their middle, and only where both
/// coordinates are positive.
std::optional<Circle> ThreeArcArc(const std::array<Circle, 3>& circles);
