#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <optional>
#include <vector>

// Cleans up joints of walls. A wall is a pair of parallel lines; the fence is an outline that the user drags
// around the joint. The kind of joint follows from the number of lines, how many of them pass through the
// fence, and how many are entirely inside: a corner, a T, a crossing, the end of a wall, a gap, or many lines
// that end at one. Order and direction of the lines don't matter.

struct WallLine
{
    /// What replaces the line: no value if it stays, no pieces if it is deleted.
    std::optional<std::vector<TGLine>> pieces;
    /// Other lines that its piece also replaces.
    std::vector<size_t> joined;
};

struct WallArc
{
    size_t model; ///< the line whose attributes it gets
    TGPoint centre;
    double radius;
    double start, sweep; ///< plane angles
};

struct WallJoint
{
    enum class Outcome { none, trimmed, extended, closed };

    Outcome outcome = Outcome::none;
    std::vector<WallLine> lines; ///< one for each line that was passed
    std::vector<WallArc> arcs;
    std::vector<TGPoint> marks; ///< where something was changed
};

/// More lines than this are not treated as a joint.
inline constexpr size_t kMostWallLines = 2000;

/// Whether any part of the line is inside the fence.
bool ReachesInto(const TGPolygonRef& fence, const TGLine& line);
/// The radius is for the corners where a wall meets a line or a wall. With 0 they are square.
WallJoint TrimWalls(const std::vector<TGLine>& lines, const TGPolygonRef& fence, double radius);
