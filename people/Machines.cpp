/*
 * Builds side-view outlines of cycles, chairs, mowers and a bag out of discs written as {x, y,
 * radius}, with y growing upward and the ground at 0. Two local helpers turn corner points into
 * tubes and a ground position into a wheel, while other shapes go straight to the sketch as hulls,
 * chains or arcs. The bicycles build on one another: a common frame is extended into the racing
 * and touring versions, and the slanted one is computed from the racing one, so a change to the
 * frame reaches all three. No state is shared, as each function returns a sketch of its own.
 */
#include "Machines.h"

namespace People {
namespace {

// Gives every corner the same radius, so the tube is twice that thick throughout; corners must be
// listed in order from one end to the other.
void AddTube(Sketch& sketch, double radius, std::initializer_list<QPointF> corners)
{
    std::vector<Disc> discs;
    for (const QPointF corner : corners)
        discs.push_back({corner.x(), corner.y(), radius});
    sketch.AddChain(discs);
}

// The centre height equals the radius, which rests the wheel circle on y = 0. Frame tubes that end
// at an axle must repeat that height, such as 13.5 for the bicycle wheels.
void AddWheel(Sketch& sketch, double x, double radius, double tyre, double hub)
{
    sketch.AddArc({x, radius, radius}, tyre);
    sketch.AddHull({{x, radius, hub}});
}

/// The cranks rotate about (-4, 11), and the saddle is at (-11, 36).
Sketch Bicycle()
{
    Sketch bicycle;
    AddWheel(bicycle, -20.5, 13.5, 1.7, 1.5);
    AddWheel(bicycle, 20.5, 13.5, 1.7, 1);
    AddTube(bicycle, 0.7, {{-11, 35}, {-4, 11}, {15, 29}});
    AddTube(bicycle, 0.65, {{-10, 31.5}, {14, 32}});
    AddTube(bicycle, 0.5, {{-10, 31.5}, {-20.5, 13.5}, {-4, 11}});
    AddTube(bicycle, 0.7, {{13, 35}, {18.5, 17}, {20.5, 13.5}});
    bicycle.AddHull({{-4, 11, 3.6}});
    bicycle.AddHull({{-15, 35.6, 1.1}, {-6.5, 35.4, 0.6}});
    return bicycle;
}

} // namespace

Sketch RacingBicycle()
{
    Sketch bicycle = Bicycle();
    AddTube(bicycle, 0.6, {{13, 35}, {19, 36}});
    // The circle's top is at 33.2 + 3.4 = 36.6, which meets the end of the tube above at (19, 36).
    bicycle.AddArc({19, 33.2, 3.4}, 1.2, -130, 90);
    return bicycle;
}

Sketch TouringBicycle()
{
    Sketch bicycle = Bicycle();
    AddTube(bicycle, 0.6, {{13, 35}, {12, 41}, {14, 43}, {8, 43}});
    // The rack's underside is at 29.5 - 0.5 = 29, above the rear wheel circle, whose top is at 27.
    AddTube(bicycle, 0.5, {{-11, 29.5}, {-33, 29.5}});
    AddTube(bicycle, 0.4, {{-29, 29.5}, {-20.5, 13.5}});
    return bicycle;
}

Sketch SlantedBicycle()
{
    constexpr double kForeshortening = 0.53;
    const Sketch fromSide = RacingBicycle();
    Sketch bicycle;
    // Each hull is copied because the source sketch is const. Only x shrinks, so heights and tube
    // thickness stay: the axles at -20.5 and 20.5 move to -10.865 and 10.865.
    for (Hull hull : fromSide.Hulls()) {
        for (Disc& disc : hull)
            disc.x *= kForeshortening;
        bicycle.AddHull(hull);
    }
    // Added after the squeeze, so these handlebar coordinates are final and must not be
    // foreshortened.
    AddTube(bicycle, 0.6, {{2, 36}, {15, 36}, {17, 33}, {15, 30.5}});
    return bicycle;
}

Sketch Skateboard()
{
    Sketch board;
    AddTube(board, 0.5, {{-14, 4.8}, {-12, 3.6}, {12, 3.6}, {14, 4.8}});
    // The wheel touches the ground, and the upper disc reaches 3.2 + 0.7 = 3.9, which overlaps the
    // deck's underside at 3.1.
    for (const double x : {-8.5, 8.5})
        board.AddChain({{x, 1.3, 1.3}, {x, 3.2, 0.7}});
    return board;
}

Sketch Wheelchair()
{
    Sketch chair;
    AddWheel(chair, -3, 12, 1.8, 1.5);
    chair.AddHull({{14, 2.8, 2.8}});
    AddTube(chair, 0.6, {{-12, 36}, {-7.5, 36}, {-5.5, 19}, {13, 19}, {17, 4}, {24, 3.5}});
    AddTube(chair, 0.6, {{-5.5, 19}, {-3, 12}, {14, 9}, {14, 3}});
    return chair;
}

Sketch Wheelbarrow()
{
    Sketch barrow;
    AddWheel(barrow, 62, 7.5, 3, 1.5);
    AddTube(barrow, 0.8, {{7, 31}, {62, 7.5}});
    // The leg's lowest corner is at 7, so it hangs clear of the ground while the handles are held
    // up.
    AddTube(barrow, 0.6, {{29, 22}, {29, 7}, {42, 16}});
    barrow.AddHull({{28, 33, 0.6}, {70, 25, 0.6}, {54, 15, 2}, {33, 22, 2}});
    barrow.AddHull({{37, 29, 3}, {48, 28, 7}, {60, 25, 3}});
    return barrow;
}

Sketch Pushchair()
{
    Sketch chair;
    AddWheel(chair, 27, 5.5, 1.8, 1.2);
    AddWheel(chair, 47, 4.5, 1.8, 1.2);
    AddTube(chair, 0.6, {{14, 41}, {18, 40}, {47, 4.5}});
    AddTube(chair, 0.6, {{27, 5.5}, {38, 20}});
    chair.AddHull({{24, 29, 0.8}, {51, 29, 0.8}, {46, 23, 4.5}, {29, 23, 4.5}});
    // Starts from the same disc as the seat's rear corner, so the two hulls join without a gap.
    chair.AddHull({{24, 29, 0.8}, {27.5, 34, 3.5}, {32, 37, 3}, {38, 39.6, 0.4}, {37, 29, 0.4}});
    return chair;
}

Sketch WalkBehindMower()
{
    Sketch mower;
    AddTube(mower, 0.65, {{19, 39}, {24, 38}, {60, 9}});
    mower.AddHull({{58, 5, 5}});
    mower.AddHull({{83, 4.5, 4.5}});
    mower.AddHull({{56, 4, 1.5}, {88, 4, 1.5}, {84, 8.5, 2}, {58, 9.5, 2}});
    mower.AddHull({{66, 10, 1}, {79, 10, 1}, {77.5, 16, 2}, {67.5, 16.5, 2}});
    mower.AddHull({{70, 18, 1}, {74, 18.6, 1}});
    mower.AddHull({{39, 8, 2.5}, {38.5, 15, 2.5}, {55, 13, 1.5}, {54, 6, 1.5}});
    return mower;
}

Sketch RideOnMower()
{
    Sketch mower;
    mower.AddHull({{-17, 9.5, 9.5}});
    mower.AddHull({{24, 7, 7}});
    mower.AddHull({{-27, 12, 1}, {-25, 19, 2.5}, {-8, 19, 2}, {-2, 9, 1}});
    mower.AddHull({{-10, 9, 1.5}, {30, 10, 1.5}});
    mower.AddHull({{-5, 4, 1.5}, {13, 4, 1.5}, {11, 8, 1}, {-3, 8, 1}});
    mower.AddHull({{10, 10, 1}, {9, 26, 2}, {29, 22, 4}, {33, 12, 1.5}});
    mower.AddChain({{-9, 21.5, 1.6}, {-20, 21.5, 1.6}, {-23, 32, 1.5}});
    AddTube(mower, 0.7, {{10, 25}, {4, 33}});
    // Its midpoint is (4, 33), the upper end of the tube above, so both must move together.
    AddTube(mower, 0.7, {{-1, 30.5}, {9, 35.5}});
    return mower;
}

Sketch Scooter()
{
    Sketch scooter;
    AddWheel(scooter, -22, 8.5, 3.6, 3);
    AddWheel(scooter, 25, 8.5, 3.6, 3);
    scooter.AddHull({{-33, 13, 1.5}, {-25, 19, 6}, {-8, 22, 3}, {-6, 9, 2}});
    scooter.AddHull({{-28, 26.5, 2}, {-6, 26, 2}});
    scooter.AddChain({{-8, 8, 1.5}, {11, 8, 1.5}, {16, 14, 2}, {18, 24, 2.8}, {14.5, 36, 1.6}});
    scooter.AddHull({{14, 39, 1.6}, {17.5, 39, 2.6}});
    scooter.AddArc({25, 9, 11.5}, 3.6, 25, 170);
    AddTube(scooter, 1, {{19, 22}, {25, 8.5}});
    AddTube(scooter, 0.45, {{14, 40}, {14.5, 46}});
    scooter.AddHull({{14.6, 47, 1.4}});
    return scooter;
}

Sketch Motorcycle()
{
    Sketch cycle;
    AddWheel(cycle, -30, 13, 4.4, 3.6);
    AddWheel(cycle, 32, 13, 3.8, 3);
    // Both mudguard arcs are centred on the axles and have larger radii than the wheels, 16 and 15
    // against 13.
    cycle.AddArc({-30, 13, 16}, 1.6, 60, 160);
    cycle.AddArc({32, 13, 15}, 1.8, 55, 150);
    cycle.AddChain({{-36, 30, 1.6}, {-22, 28.5, 2.5}, {-6, 26.5, 2.5}});
    cycle.AddHull({{-3, 29, 2.5}, {10, 31.5, 4.6}, {17, 31, 2.5}});
    cycle.AddHull({{-12, 10, 3}, {10, 10, 3.5}, {14, 27, 2}, {-16, 25, 2}});
    cycle.AddChain({{0, 7.5, 1.2}, {-20, 9, 1.5}, {-42, 12, 1.9}});
    AddTube(cycle, 1.1, {{-10, 13}, {-30, 13}, {-23, 27}});
    AddTube(cycle, 1.1, {{32, 13}, {19, 37}});
    AddTube(cycle, 0.7, {{19, 37}, {17, 41}, {11, 41}});
    cycle.AddHull({{22, 34, 1.5}, {25.5, 34.5, 3}});
    return cycle;
}

Sketch BagOnSeat()
{
    Sketch bag;
    bag.AddHull({{-13, 18, 1}, {-4, 18, 1}, {-4, 29, 1}, {-13, 29, 1}});
    return bag;
}

} // namespace People
