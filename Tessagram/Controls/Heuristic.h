/*
 * Compile-time constants for laying out menu items and grid cells, used without an instance and
 * without any state.
 */
#pragma once

/// The measurements of the menus that draw their own items, in logical pixels.
struct Heuristic
{
    // An item's sample begins at 15 + 10 = 25 and ends 15 before the right edge, so an arrow item
    // 150 wide has 110 left for its line.
    static constexpr double MenuInsetFromEdge() { return 15; }
    static constexpr double MenuIndentForCheckmark() { return 10; }

    static constexpr double ArrowMenuItemWidth() { return 150; }
    static constexpr double ArrowMenuItemHeight() { return 18; }
    static constexpr double DashMenuItemWidth() { return 200; }
    static constexpr double DashMenuItemHeight() { return 18; }

    static constexpr double ColorMenuItemWidth() { return 40; }
    static constexpr double ColorMenuItemHeight() { return 15; }
    // With these values, a full column takes 16 * 15 + 15 * 2 = 270 pixels in height, without the
    // border of the grid.
    static constexpr unsigned ColorMenuRowsPerColumn() { return 16; }
    static constexpr double ColorMenuCellPadding() { return 2; }

    static constexpr double PatternMenuItemWidth() { return 30; }
    static constexpr double PatternMenuItemHeight() { return 30; }
    static constexpr unsigned PatternMenuRowsPerColumn() { return 16; }
    static constexpr double PatternMenuCellPadding() { return 2; }

    static constexpr double HatchMenuItemWidth() { return 30; }
    static constexpr double HatchMenuItemHeight() { return 30; }
    static constexpr unsigned HatchMenuRowsPerColumn() { return 16; }
    static constexpr double HatchMenuCellPadding() { return 2; }
};
