#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGRect.h"

#include <functional>
#include <optional>
#include <vector>

// Walls are pairs of parallel lines. What the lines in and across a marquee form is told from their number,
// their directions and which of their ends lie inside: a line in two pieces, a corner, an open or a capped
// wall end, a T, an L or a crossing.

/// More lines than this form no joint.
inline constexpr size_t kMostLinesOfAJoint = 8;

/// What takes the place of one line: nothing stands for a line that stays, no pieces for one that goes.
using HealedLine = std::optional<std::vector<TGLine>>;

/// Whether the line lies inside and joins the ends of two others that lead out: it closes the end of a wall.
bool ClosesWall(const TGLine& line, const std::vector<TGLine>& lines,
                const std::function<bool(const TGPoint&)>& isInside);

/// Whether the line takes part.
bool InOrAcross(const TGLine& line, const TGRect& marquee);
/// One answer for each line. Where they form no joint, all stay.
std::vector<HealedLine> CleanUpWalls(const std::vector<TGLine>& lines, const TGRect& marquee);
