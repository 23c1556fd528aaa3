#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <optional>
#include <vector>

// Walls are pairs of parallel lines. What the lines in and across a fence form, whatever their order and
// directions, is told from how many there are, how many pass through the fence and how many lie within it: a
// corner, a T, a crossing, a wall's end, a gap, or many lines that end at one.

struct WallLine
{
    /// What takes its place: nothing stands for a line that stays, no pieces for one that goes.
    std::optional<std::vector<TGLine>> pieces;
    /// The lines that its piece covers too.
    std::vector<size_t> joined;
};

struct WallArc
{
    size_t model; ///< the line that it looks like
    TGPoint centre;
    double radius;
    double start, sweep; ///< plane angles
};

struct WallJoint
{
    enum class Outcome { none, trimmed, extended, closed };

    Outcome outcome = Outcome::none;
    std::vector<WallLine> lines; ///< one for each that was given
    std::vector<WallArc> arcs;
    std::vector<TGPoint> marks; ///< where something was done
};

/// More lines than this form no joint.
inline constexpr size_t kMostWallLines = 2000;

/// Whether the line takes part.
bool ReachesInto(const TGPolygonRef& fence, const TGLine& line);
/// Corners of the radius where a wall meets a line or a wall, square ones without it.
WallJoint TrimWalls(const std::vector<TGLine>& lines, const TGPolygonRef& fence, double radius);
