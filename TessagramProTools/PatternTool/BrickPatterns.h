#pragma once

#include <vector>

/// In millimeters, at true size.
struct aBrick
{
    double x, y; ///< from the upper left corner of the cell
    double width, height;
};

/// A cell that repeats in both directions. The gaps between its bricks are the joints. Bricks at the right
/// and bottom edge may extend into the next cell.
struct aFernPattern
{
    const char* name;
    double width, height;
    std::vector<aBrick> bricks;
    bool isAslant = false; ///< laid at 45 degrees
};

inline constexpr int kBrickPatterns = 25;
const std::vector<aFernPattern>& BrickPatterns();
