/*
 * Adds the things a person carries or leads to a sketch. DrawBelongings() goes through a table of
 * flags and calls the drawing function of each flag that is set. These functions only read the
 * skeleton, which must already be posed, and place hulls and chains of balls relative to its hand,
 * arm, trunk or head, so that things follow the pose. Things that touch the ground take their
 * length from the height of the hand.
 */
#include "Belongings.h"

#include "Animals.h"

namespace People {
namespace {

/// A box with rounded edges that hangs from the origin of the frame.
Hull Box(const Frame& frame, double width, double height, double depth, double radius = 0.8)
{
    Hull box;
    // The centers lie one radius inside the box. A width of 3.6 with radius 0.8 puts them at -1
    // and 1, and the surface at -1.8 and 1.8. No side may be shorter than two radii, or the box
    // swells: hence the 0.35 for thin things.
    for (const double side : {radius - width / 2, width / 2 - radius}) {
        for (const double up : {-radius, radius - height}) {
            for (const double forward : {radius - depth / 2, depth / 2 - radius})
                box.push_back(frame(Ball{side, up, forward, radius}));
        }
    }
    return box;
}

const Frame& Hand(const Skeleton& bones)
{
    return bones.arms[1].end;
}

/// The axes of a thing held upright in the closed right hand.
Frame Grip(const Skeleton& bones)
{
    // Takes the position from the hand but the axes from the hips, so a case doesn't tilt with the
    // forearm.
    return bones.hips.At(Hand(bones).Moved(0, -3, 0));
}

void Backpack(Sketch& sketch, const Skeleton& bones)
{
    sketch.AddHull(bones.trunk(
        {{-2.5, 17, -5.5, 3}, {2.5, 17, -5.5, 3}, {-3, 7, -7.5, 3.4}, {3, 7, -7.5, 3.4}, {0, 6, -4, 2}}));
}

void ShoulderBag(Sketch& sketch, const Skeleton& bones)
{
    sketch.AddChain(bones.trunk({{-5.5, 20, -0.5, 0.4}, {-8, 4, -5.5, 0.4}}));
    sketch.AddHull(Box(bones.trunk.Moved(-8, 5, -2.5), 4.5, 9.5, 11, 1.5));
}

void Case(Sketch& sketch, const Skeleton& bones)
{
    sketch.AddHull(Box(Grip(bones).Moved(0, -1.5, 0), 3.6, 12, 16));
}

void Suitcase(Sketch& sketch, const Skeleton& bones)
{
    sketch.AddHull(Box(Grip(bones).Moved(0.5, -1.5, 0), 7, 17, 24, 1.5));
}

void Trolley(Sketch& sketch, const Skeleton& bones)
{
    constexpr double kTilt = 36, kCosineOfTilt = 0.809, kWheel = 1.6, kHeight = 23;
    const Frame handle = Grip(bones).Pitched(kTilt);
    // Slanted length from the handle to the axle. With the handle 30 above the ground, it is (30 -
    // 1.6) / 0.809 = 35.1, and the wheels just touch the ground. The cosine must be changed
    // together with the tilt.
    const double length = (handle.Height() - bones.ground - kWheel) / kCosineOfTilt;
    sketch.AddChain(handle({{0, 0, 0, 0.5}, {0, -length, 0, 0.5}}));
    sketch.AddHull(Box(handle.Moved(0, kHeight + 0.5 - length, -4.5), 14, kHeight, 9.5, 1.5));
    for (const double side : {-6, 6})
        sketch.AddHull({handle(Ball{side, -length, 0, kWheel})});
}

void Papers(Sketch& sketch, const Skeleton& bones)
{
    sketch.AddHull(Box(Hand(bones).Moved(0, -1.5, 0.5).Pitched(-15), 7.5, 10, 1, 0.35));
}

void Handheld(Sketch& sketch, const Skeleton& bones)
{
    sketch.AddHull(Box(Hand(bones).Moved(0, -3, 0).Pitched(-35), 2.8, 5.5, 0.8, 0.35));
}

void Cane(Sketch& sketch, const Skeleton& bones)
{
    const Frame grip = Grip(bones);
    sketch.AddChain(grip({{0, 2, 0, 0.55}, {2, bones.ground - grip.Height() + 0.5, 4, 0.5}}));
}

void CoatOverArm(Sketch& sketch, const Skeleton& bones)
{
    // The axes of the hips let the coat hang straight down, whatever the direction of the forearm.
    const Frame arm = bones.hips.At(bones.arms[1].lower.Moved(0, -5, 0));
    sketch.AddHull(arm({{0, 0, 0, 2.7}, {3.6, -18, 1, 0.8}, {0.5, -22, 3, 0.6}, {-3, -19, -3, 0.8}}));
}

void Bagpipes(Sketch& sketch, const Skeleton& bones)
{
    const Frame& trunk = bones.trunk;
    sketch.AddHull(trunk({{7.5, 11, -2, 4.2}, {4, 12, 6, 3}}));
    // The ends belong to different frames, so the pipe stays at the mouth when the head turns.
    sketch.AddChain({trunk(Ball{4, 13, 7, 0.5}), bones.head(Ball{0, 2.4, 3.8, 0.4})});
    sketch.AddChain(trunk({{2, 11, 8, 0.6}, {1, -3, 12, 0.5}, {0.9, -4.2, 12.3, 1.1}}));
    const struct
    {
        Bone direction;
        double length;
    } drones[] = {{{196, 8}, 34}, {{208, 17}, 25}, {{222, 26}, 23}};
    for (const auto& [direction, length] : drones) {
        const Frame drone = trunk.Moved(6.5, 13, 1).Along(direction);
        sketch.AddChain(
            drone({{0, 0, 0, 0.7}, {0, 3 - length, 0, 0.5}, {0, 2 - length, 0, 1}, {0, -length, 0, 1}}));
        sketch.AddHull(drone({{0, -0.6 * length, 0, 0.95}, {0, -0.6 * length - 1, 0, 0.95}}));
    }
}

void Racket(Sketch& sketch, const Skeleton& bones)
{
    sketch.AddChain(Hand(bones)({{0, -2, 0, 0.65}, {0, -13, 0, 0.55}}));
    sketch.AddHull(Hand(bones)({{0, -12, 0, 0.6}, {0, -18, 0, 4.4}, {0, -20.5, 0, 4.4}}));
}

void BallInHand(Sketch& sketch, const Skeleton& bones)
{
    sketch.AddHull({Hand(bones)(Ball{0, -7.5, 0, 4.7})});
}

void DogOnLeash(Sketch& sketch, const Skeleton& bones)
{
    constexpr double kSize = 0.66, kAhead = 9;
    const Disc hand = Grip(bones)(Ball{0, 0, 0, 0.36});
    // The dog stands on the ground ahead of the hand and follows it sideways. Its collar ends up 9
    // + 0.66 * 8.5 = 14.61 ahead of the hand and 0.66 * 21 = 13.86 above the ground.
    const QTransform place = QTransform::fromTranslate(hand.x + kAhead, bones.ground).scale(kSize, kSize);
    const QPointF collar = place.map(kCollarOfWalkingDog);
    sketch.Add(WalkingDog(), place);
    sketch.AddChain({hand, {collar.x(), collar.y(), hand.radius}});
}

const std::pair<Wear, void (*)(Sketch&, const Skeleton&)> kBelongings[] = {
    {kBackpack, Backpack},       {kShoulderBag, ShoulderBag}, {kCase, Case},         {kSuitcase, Suitcase},
    {kTrolley, Trolley},         {kPapers, Papers},           {kHandheld, Handheld}, {kCane, Cane},
    {kCoatOverArm, CoatOverArm}, {kBagpipes, Bagpipes},       {kRacket, Racket},     {kBall, BallInHand},
    {kDogOnLeash, DogOnLeash},
};

} // namespace

void DrawBelongings(Sketch& sketch, const Skeleton& bones, unsigned wear)
{
    for (const auto& [belonging, draw] : kBelongings) {
        // Flags can be combined. Those for clothes or hair have no entry in the table and are
        // ignored here.
        if (wear & belonging)
            draw(sketch, bones);
    }
}

} // namespace People
