#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGRect.h"

#include <functional>
#include <optional>
#include <vector>

// Walls are pairs of parallel lines. The number of lines in and across a marquee, their directions, and which
// of their ends lie inside tell what they form: a line in two pieces, a corner, an open or a capped wall end,
// a T, an L or a crossing.

/// More lines than this are never a joint.
inline constexpr size_t kMostLinesOfAJoint = 8;

/// The lines that replace one line: no value if the line stays, an empty list if it is removed.
using HealedLine = std::optional<std::vector<TGLine>>;

/// Whether the line lies inside and joins the ends of two others that lead out, and so closes the end of a
/// wall.
bool ClosesWall(const TGLine& line, const std::vector<TGLine>& lines,
                const std::function<bool(const TGPoint&)>& isInside);

/// Whether the line is part of the cleanup.
bool InOrAcross(const TGLine& line, const TGRect& marquee);
/// Returns one result for each line. If the lines do not form a joint, all of them stay.
std::vector<HealedLine> CleanUpWalls(const std::vector<TGLine>& lines, const TGRect& marquee);
