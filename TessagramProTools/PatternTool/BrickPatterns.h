#pragma once

#include <vector>

/// In millimetres, as large as they are built.
struct aBrick
{
    double x, y; ///< from the upper left corner of the cell
    double width, height;
};

/// A cell that repeats in both directions. Between its bricks are the joints; those at its right and lower
/// edge may reach into the next cell.
struct aFernPattern
{
    const char* name;
    double width, height;
    std::vector<aBrick> bricks;
    bool isAslant = false; ///< laid at 45 degrees
};

inline constexpr int kBrickPatterns = 25;
const std::vector<aFernPattern>& BrickPatterns();
