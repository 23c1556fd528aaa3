/*
 * Builds the table of brick and tile patterns, each a cell that repeats in both directions, in
 * millimeters. Courses stacks rows of bricks, while Modules places stones on a square grid;
 * Herringbone and BasketWeave work out or list their stones and pass them to Modules. MakePatterns
 * calls these with the measurements, and BrickPatterns keeps the result for the whole run.
 */
#include "TessagramProTools/PatternTool/BrickPatterns.h"

#include <cmath>

namespace {

// One row of bricks: their lengths without joints, how far the row is shifted to the right, and
// the height of the bricks.
struct Course
{
    std::vector<double> lengths;
    double offset = 0;
    double height = 71;
};

/// Returns rows of bricks below each other. Each row repeats its own bricks.
aFernPattern Courses(const char* name, double joint, const std::vector<Course>& courses)
{
    aFernPattern pattern{.name = name, .width = 0, .height = 0, .bricks = {}};
    // The first course alone sets the width of the cell. The lengths of the others, with their
    // joints, must fit into it a whole number of times, or bricks would overlap at the cell's
    // edge.
    for (const double length : courses.front().lengths)
        pattern.width += length + joint;
    for (const Course& course : courses) {
        // A row of shorter bricks repeats them until the cell is full.
        for (double x = 0; x < pattern.width - joint;)
            for (const double length : course.lengths) {
                // For headers in a 250 wide cell, x is 0 and 125, and the shift of 62.5 puts them
                // at 62.5 and 187.5. The second one ends at 302.5 and so fills the start of the
                // next cell. The remainder keeps each start within the cell.
                pattern.bricks.push_back(
                    {std::fmod(x + course.offset, pattern.width), pattern.height, length, course.height});
                x += length + joint;
            }
        pattern.height += course.height + joint;
    }
    return pattern;
}

/// The stones are given in multiples of the module, which includes a joint.
aFernPattern Modules(const char* name, double module, double joint, double size,
                     const std::vector<aBrick>& stones, bool isAslant = false)
{
    aFernPattern pattern{
        .name = name, .width = size * module, .height = size * module, .bricks = {}, .isAslant = isAslant};
    // The joint is taken off at the right and bottom only. With a module of 125 and a joint of 10,
    // a stone of 2 by 1 becomes 240 by 115.
    for (const aBrick& stone : stones)
        pattern.bricks.push_back({stone.x * module, stone.y * module, stone.width * module - joint,
                                  stone.height * module - joint});
    return pattern;
}

/// Each pair of bricks is one module farther along the diagonal.
aFernPattern Herringbone(const char* name, double module, double joint, bool isAslant)
{
    constexpr int kPairs = 4;
    std::vector<aBrick> stones;
    // Each pair is one lying and one standing brick, four units of area, so four pairs fill the 4
    // by 4 cell exactly. The remainder brings the last standing brick back to the top row; the
    // last lying one reaches into the next cell.
    for (int pair = 0; pair < kPairs; ++pair) {
        stones.push_back({double(pair), double(pair), 2, 1});
        stones.push_back({double(pair), double((pair + 1) % kPairs), 1, 2});
    }
    return Modules(name, module, joint, kPairs, stones, isAslant);
}

aFernPattern BasketWeave(const char* name, double module, double joint, bool isAslant)
{
    return Modules(name, module, joint, 4,
                   {{0, 0, 2, 1},
                    {0, 1, 2, 1},
                    {2, 0, 1, 2},
                    {3, 0, 1, 2},
                    {0, 2, 1, 2},
                    {1, 2, 1, 2},
                    {2, 2, 2, 1},
                    {2, 3, 2, 1}},
                   isAslant);
}

constexpr double kJoint = 10;
// Two short faces and the joint between them are as long as one long face: 115 + 10 + 115 = 240.
// This lets headers and stretchers share a cell.
constexpr double kLong = 240, kShort = 115; ///< lengths of the two faces of a brick

std::vector<aFernPattern> MakePatterns()
{
    // A stretcher with its joint takes 250, so 125 shifts a row by half a brick and 62.5 by a
    // quarter.
    const Course stretchers{{kLong}}, shifted{{kLong}, 125}, headers{{kShort, kShort}, 62.5};
    // The settings keep the pattern style between 0 and kBrickPatterns - 1, so that constant must
    // equal the number of entries here, and moving an entry changes the number of those after it.
    return {
        Courses("Running Bond", kJoint, {stretchers, shifted}),
        Courses("Third Bond", kJoint, {stretchers, {{kLong}, 250 / 3.0}, {{kLong}, 500 / 3.0}}),
        Courses("Stack Bond", kJoint, {stretchers}),
        Courses("Header Bond", kJoint, {{{kShort}}, {{kShort}, 62.5}}),
        Courses("English Bond", kJoint, {stretchers, headers}),
        Courses("English Cross Bond", kJoint, {stretchers, headers, shifted, headers}),
        Courses("Flemish Bond", kJoint, {{{kLong, kShort}}, {{kLong, kShort}, 187.5}}),
        Courses("Flemish Garden Bond", kJoint,
                {{{kLong, kLong, kLong, kShort}}, {{kLong, kLong, kLong, kShort}, 437.5}}),
        Courses("Common Bond", kJoint, {headers, stretchers, shifted, stretchers, shifted, stretchers}),
        Courses("Long Flat Brick", kJoint, {{{490}, 0, 40}, {{490}, 250, 40}}),
        Courses("Concrete Block", kJoint, {{{390}, 0, 190}, {{390}, 200, 190}}),
        Courses("Concrete Block, Stacked", kJoint, {{{390}, 0, 190}}),
        Courses("Half-High Block", kJoint, {{{390}, 0, 90}, {{390}, 200, 90}}),
        Courses("Coursed Ashlar", kJoint, {{{590, 390, 490}, 0, 290}, {{490, 590, 390}, 250, 190}}),
        Modules("Random Ashlar", 150, kJoint, 6,
                {{0, 0, 3, 2},
                 {3, 0, 2, 1},
                 {5, 0, 1, 2},
                 {3, 1, 2, 1},
                 {0, 2, 2, 1},
                 {2, 2, 2, 2},
                 {4, 2, 2, 1},
                 {0, 3, 2, 2},
                 {4, 3, 2, 2},
                 {2, 4, 2, 1},
                 {0, 5, 3, 1},
                 {3, 5, 3, 1}}),
        Courses("Facing Panels", 5, {{{1195}, 0, 595}, {{1195}, 600, 595}}),
        Courses("Square Tile, Small", 3, {{{147}, 0, 147}}),
        Courses("Square Tile, Large", 5, {{{295}, 0, 295}}),
        Courses("Wall Tile", 2, {{{198}, 0, 98}, {{198}, 100, 98}}),
        BasketWeave("Basket Weave", 125, kJoint, false),
        Herringbone("Herringbone", 125, kJoint, true),
        Modules("Diagonal Tile", 300, 5, 1, {{0, 0, 1, 1}}, true),
        BasketWeave("Diagonal Basket Weave", 125, kJoint, true),
        Herringbone("Herringbone, Upright", 125, kJoint, false),
        Courses("Roof Tile", 4, {{{176}, 0, 146}, {{176}, 90, 146}}),
    };
}

} // namespace

// Built on the first call. The reference stays valid until the program ends, so callers may keep
// pointers to its patterns.
const std::vector<aFernPattern>& BrickPatterns()
{
    static const std::vector<aFernPattern> patterns = MakePatterns();
    return patterns;
}
