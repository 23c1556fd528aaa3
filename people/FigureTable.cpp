// The figures, in the order in which the People tool shows them.

#include "Animals.h"
#include "Figure.h"
#include "Machines.h"
#include "Poses.h"

namespace People {
namespace {

using Figures = std::vector<Figure>;

// clang-format off
Figures Speakers()
{
    // Rows are filled by position: width and height in inches, the number of points, the people,
    // then optionally a drawing function and the base. A base therefore needs a nullptr before it
    // if nothing else is drawn. The first row becomes 43 / 72 = 0.597 wide and 1 high in the data.
    // The last one has its lower edge at 0.00078, which is 0.056 inches below zero.
    return {
        {43, 72, 194, {Man(15, kAstride, kHanging, kPointing, kJacket).Looking(45)}},
        {16, 72, 150, {Woman(50, kStanding, kFolded, kAtChin, kSkirt | kHeels | kBob)}},
        {28, 72, 172, {Man(40, kAtEase, kInPocket, kExplaining, kJacket)}},
        {31, 72, 195, {Woman(20, kAtEase, kHanging, kPresenting, kSkirt | kHeels | kLongHair)}},
        {29, 72, 150, {Man(-10, kAstride, kExplaining, kExplaining).Looking(-25)}},
        {28, 72, 225, {Woman(-25, kStanding, kExplaining, kOnHip, kJacket | kPonytail)}},
        {21, 72, 150, {Man(-25, kStanding, kInPocket, kAtChest, kJacket).Looking(-25)}},
        {18.0005933232, 72, 150, {Woman(20, kAnklesCrossed, kFolded, kAtChest, kSkirt | kHeels | kCurls)}},
        {28, 72, 150, {Man(-65, kAtEase, kInPocket, kReading, kJacket | kPapers)}, nullptr, {0, 0.0007816223}},
    };
}

// OutlineOf() centers the box of the whole outline on the base, not the person. A trolley is part
// of that box, and its length depends on the height of the hand. Another arm pose can thus shift
// the traveler as well as change the width.
Figures Travelers()
{
    // The number of points must be met exactly. If the trace of the first row had 200 points
    // instead of 201, OutlineOf() would return an empty outline and a fault.
    return {
        {26, 69, 201, {Woman(65, kStrolling, kAtChest, kCarrying, kSkirt | kHeels | kBob | kCase)}, nullptr, {0, 0.0001}},
        {29, 70, 157, {Man(10, kAstride, kHanging, {{0, 13}, {0, 10}}, kJacket | kHat | kSuitcase).Looking(-50)}},
        {55, 73, 196, {Man(85, kStriding, kAhead, kPulling, kJacket | kTrolley).Leaning(4)}, nullptr, {0, 0.0029}},
        {49, 72, 170, {Woman(-80, kStrolling, kAhead, kPulling, kSkirt | kHeels | kLongHair | kTrolley)}},
        {48, 74, 219, {Man(80, kStrolling, kAtEar, kPulling, kBackpack | kTrolley)}},
        {52, 72, 185, {Woman(85, kStriding, kReading, kPulling, kCoat | kPonytail | kTrolley)}},
    };
}

// Only the contour survives in the data. A handheld in front of the body leaves no trace there
// unless it sticks out, so the arm pose decides whether it can be seen.
Figures Handhelds()
{
    return {
        {20, 69, 150, {Woman(25, kAtEase, kFolded, kAtEar, kSkirt | kHeels | kLongHair)}},
        {24, 72, 150, {Man(80, kStepping, kReading, kReading, kHandheld).Nodding(22)}},
        {43, 72, 237, {Man(85, kStriding, kAtEar, kBehind, kJacket | kCase)}, nullptr, {0, 0.008}},
        {20, 69, 150, {Woman(-70, kStanding, kHanging, kReading, kPonytail | kHandheld).Nodding(20)}},
        {18, 69, 150, {Woman(40, kAnklesCrossed, kAtChest, kAtChin, kSkirt | kBob | kHandheld).Nodding(12)}},
        {26, 71, 150, {Man(-15, kAstride, kAtEar, kOnHip)}},
        {24, 71, 175, {Woman(65, kStepping, kHanging, kReading, kCoat | kCurls | kHandheld).Nodding(18)}, nullptr, {0, 0.0002}},
        {22, 71, 150, {Man(20, kStanding, kInPocket, kAtEar, kJacket)}},
    };
}

// An example of the limits: the first row wants a width of 18 / 69 = 0.261 times the height. A
// scene 20 wide and 72 high would have to be stretched by 0.261 * 72 / 20 - 1, about -6 %. That is
// more than the harmless 4 %, so FittedScene() goes on looking, but less than 10 %, so it is
// accepted if nothing better turns up.
Figures OfficeSingles()
{
    // The base only moves the finished outline and plays no part in the fitting: -0.0048 shifts a
    // woman 0.35 inches to the left.
    return {
        {18, 69, 150, {Woman(20, kAtEase, kHanging, kInPocket, kSkirt | kHeels | kBob)}},
        {21, 72, 150, {Man(20, kAtEase, kInPocket, kHanging, kJacket).Looking(30)}, nullptr, {-0.0004, 0}},
        {22, 71, 150, {Man(5, kStanding, kHanging, kCarrying, kCase).Looking(-40)}},
        {21, 67, 186, {Woman(-20, kAtEase, kOnHip, kHanging, kSkirt | kHeels | kLongHair)}},
        {17, 68, 150, {Woman(55, kStanding, kFolded, kFolded, kJacket | kPonytail)}},
        {18, 67, 150, {Woman(-15, kAnklesCrossed, kFolded, kAtChest, kSkirt | kCurls)}},
        {18, 66, 150, {Woman(35, kAtEase, kHanging, kAtChest, kLongHair | kShoulderBag)}},
        {20, 70, 150, {Man(-55, kAtEase, kFolded, kAtChin).Nodding(8)}},
        {20, 72, 150, {Man(30, kStanding, kAtBack, kAtBack, kJacket)}},
        {22, 73, 150, {Man(-10, kAstride, kInPocket, kInPocket).Looking(-45)}, nullptr, {0.00145, 0}},
        {18, 68, 150, {Woman(-30, kStanding, kInPocket, kHanging, kJacket | kSkirt | kHeels | kBob)}, nullptr, {-0.0048, 0}},
        {18, 74, 150, {Man(60, kAtEase, kInPocket, kInPocket, kJacket)}},
        {25, 74, 150, {Man(75, kStanding, kReading, kReading, kPapers).Nodding(18)}},
    };
}

// All people of a row end up in a single polygon, so they must touch or overlap. An empty trace is
// reported as a floating piece. The reach scales their positions too: with 1.2, a pair at -15 and
// 15 moves to -18 and 18, and the arms between them have to bridge 36 instead of 30.
Figures OfficeGroups()
{
    // Used for the two arms that face each other, the second one of the man at -15 and the first
    // one of the man at 15. Change it together with these positions, or the hands no longer meet.
    const Limb shaking = {{22, 0}, {68, -14}};
    // The height belongs to the box around the whole group. Making one person taller, or raising a
    // hand above the heads, therefore rescales everybody in the row.
    return {
        {42, 72, 300, {Man(75, kAtEase, kInPocket, shaking, kJacket).At(-15), Man(-75, kStanding, shaking, kHanging, kJacket).At(15).Sized(0.97)}},
        {60, 69, 450, {Woman(35, kAtEase, kFolded, kFolded, kSkirt | kHeels | kLongHair).At(-22), Woman(10, kStanding, kHanging, kAtChest, kSkirt | kHeels | kBob).At(-2).Sized(0.92),
                       Woman(-70, kAtEase, kHanging, kReading, kSkirt | kHeels | kPonytail | kPapers).At(25)}},
        {56, 72, 300, {Man(60, kAstride, kInPocket, kExplaining).At(-18), Woman(-50, kAtEase, kFolded, kOnHip, kSkirt | kHeels | kBob).At(17)}},
        {44, 72, 504, {Man(70, kStanding, kInPocket, kInPocket, kJacket).At(-14), Woman(5, kStanding, kFolded, kFolded, kSkirt | kHeels | kLongHair).Sized(0.9),
                       Man(-70, kAtEase, kInPocket, kAtChin, kJacket).At(14).Sized(0.98)}},
        {24, 74, 260, {Man(85, kStanding, kHanging, kHanging).At(-6).Nodding(10), Woman(-85, kStanding, kHanging, kHanging, kSkirt | kBob).At(7).Sized(0.88).Nodding(-8)}, nullptr, {0, 0.0004}},
        {45, 70, 300, {Woman(60, kAtEase, kHanging, kReading, kJacket | kCurls | kPapers).At(-15), Man(-45, kStanding, kFolded, kAtChin).At(14).Nodding(12)}},
        {49, 72, 300, {Man(30, kAtEase, kOnHip, kHanging).At(-11).Looking(40), Man(-15, kStanding, kHanging, kCarrying, kJacket | kCase).Looking(-50).At(13).Sized(0.96)}},
    };
}

// The poses are starting points. FittedScene() tries a reach from 0.5 to 1.6 in steps of 0.1 and a
// turn from -30 to 30 degrees in steps of 6, at most 12 * 11 = 132 scenes for a row, and keeps the
// one that needs the least stretch. A stride in the outline can thus be longer or shorter than the
// one written here.
Figures WalkerA()
{
    // The search starts with the pose as written and stops at the first scene within 4 %. A reach
    // of 0.9 or 1.1 costs (0.1 / 0.5)² = 0.04 and a turn by 6 degrees (6 / 25)² = 0.058, so the
    // reach is tried first.
    return {
        {24, 68, 150, {Woman(45, kStrolling, kAhead, kBehind, kSkirt | kBob)}},
        {24, 63, 150, {Woman(-50, kStrolling, kAhead, kHanging, kLongHair | kShoulderBag)}},
        {17, 63, 150, {Woman(12, kStepping, kHanging, kAtChest, kSkirt | kPonytail)}},
        {15, 69, 150, {Woman(-40, kStepping, kAtBack, kAtChest, kHeels | kSkirt | kLongHair)}},
        {30, 66, 150, {Woman(75, kStrolling, kAhead, kBehind, kCoat | kHeels | kBob)}},
        {26, 70, 150, {Man(-45, kStrolling, kInPocket, kBehind, kJacket)}},
        {26, 65, 150, {Woman(55, kStrolling, kAtChest, kCarrying, kSkirt | kCurls | kCase)}, nullptr, {-0.00185, 0}},
        {24, 70, 150, {Man(20, kStepping, kLoose, kAhead)}},
        {23, 66, 150, {Woman(-60, kStepping, kBehind, kAhead, kPonytail)}},
        {25, 67, 150, {Man(60, kStrolling, kHanging, kAhead, kBackpack).Nodding(10)}, nullptr, {-0.0004, 0}},
        {28, 73, 321, {Man(8, kStepping, kLoose, {{0, 20}, {80, 22}}, kJacket | kHat | kCoatOverArm)}},
    };
}

// People may face either way, as Adjusted() applies the turn away from zero: an adjustment of 6
// degrees makes -25 into -31 and 40 into 46.
Figures WalkerB()
{
    return {
        {20, 66, 150, {Woman(-20, kStepping, kHanging, kAhead, kCoat | kLongHair)}},
        {23, 71, 150, {Man(-25, kStrolling, kAhead, kBehind, kJacket)}},
        {20, 69, 150, {Man(-12, kStepping, kHanging, kHanging, kCap).Looking(-45)}},
        {36, 70, 150, {Man(85, kStriding, kBehind, kAhead).Leaning(3)}, nullptr, {0, 0.0014}},
        {40, 70, 150, {Man(-85, kStriding, kAhead, kBehind, kJacket | kCase).Leaning(4)}},
        {34, 67, 153, {Woman(85, kStriding, kBehind, kAhead, kSkirt | kPonytail)}},
        {40, 66, 162, {Woman(-88, kStriding, kBehind, kAhead, kLongHair | kShoulderBag).Leaning(4)}},
        {41, 70, 150, {Man(88, kStriding, kBehind, kAhead, kHat | kShoulderBag).Leaning(5)}},
        {24, 66, 150, {Woman(40, kStrolling, kAtChest, kBehind, kSkirt | kHeels | kBob | kShoulderBag)}},
        {28, 64, 150, {Woman(-70, kStrolling, kAhead, kBehind, kShorts | kPonytail | kBackpack)}},
        {25, 60, 150, {Woman(70, kStepping, kAtBack, kAhead, kCoat | kSkirt | kCurls | kCane).Leaning(12)}},
    };
}

Figures WalkerC()
{
    // The arm that holds the leash. The dog is placed at a fixed distance from the hand, so these
    // angles also move the dog and change the width of the figure.
    const Limb leading = {{25, 8}, {60, 4}};
    // The size of a row with a dog includes the dog, and so does the center that is put on the
    // base. The row with `leading` becomes 51.7328 / 72 = 0.7185 wide and 63.4464 / 72 = 0.8812
    // high.
    return {
        {20, 68, 150, {Woman(25, kStrolling, kAhead, kHanging, kJacket | kBob)}},
        {32, 71, 150, {Man(-75, kStrolling, kAhead, kBehind, kShorts | kCap)}, nullptr, {0, 0.00046}},
        {32, 70, 176, {Woman(70, kStriding, kAtChest, kBehind, kCoat | kHeels | kLongHair | kShoulderBag)}},
        {25, 69, 150, {Man(10, kStepping, kHanging, kCarrying, kCoat | kCase).Looking(35)}},
        {43, 74, 150, {Man(90, kStriding, kBehind, kAhead, kJacket).Leaning(6)}},
        {40, 72, 150, {Man(-88, kStriding, kBehind, kAhead, kBackpack | kCurls).Leaning(6)}},
        {46, 73, 171, {Man(88, kStriding, kBehind, {{22, 7}, {36, 3}}, kJacket | kCase).Leaning(5)}},
        {75, 58, 400, {Woman(88, kStriding, kBehind, {{62, 4}, {70, 0}}, kPonytail | kDogOnLeash), Child(85, kStriding, kBehind, kAhead, kCap).At(-28)}},
        {42, 70, 208, {Man(80, kStriding, kBehind, kAhead, kJacket | kHat | kCane).Leaning(8)}},
        {30, 68, 226, {Woman(-65, kStrolling, kAtChest, kBehind, kSkirt | kHeels | kCurls | kCase)}},
        {51.7328, 63.4464, 300, {Woman(80, kStrolling, kBehind, leading, kCoat | kBob | kDogOnLeash)}, nullptr, {-0.0018555556, 0}},
        {43, 60, 243, {Woman(-85, kStriding, kAhead, kPulling, kSkirt | kLongHair | kTrolley)}},
    };
}

// Hands are joined by giving matching poses to neighboring arms, such as the second arm of the man
// at -13 and the first arm of the woman at 14. The toddler needs angles of its own to reach an
// adult's hand, and these suit only that pair of sizes and positions.
Figures GroupsOfWalkers()
{
    // One reach applies to the whole row. For the four people at -38, -11, 10 and 37, a reach of
    // 0.9 shrinks the gaps of 27, 21 and 27 to 24.3, 18.9 and 24.3.
    return {
        {47, 69, 300, {Man(-14, kStepping, kHanging, kHoldingHands).At(-13), Woman(10, kStrolling, kHoldingHands, kHanging, kSkirt | kLongHair).At(14)}},
        {38, 70, 300, {Man(35, kStrolling, kHanging, kHanging).At(-10), Woman(30, kStrolling, kHanging, kAtChest, kSkirt | kBob).At(10)}},
        {39, 69, 300, {Woman(-25, kStepping, kAhead, kHanging, kSkirt | kPonytail).At(-10), Woman(-20, kStepping, kHanging, kAtChest, kCurls).At(10)}},
        {39, 68, 300, {Woman(8, kStepping, kHanging, kHoldingHands, kCoat | kBob).At(-10), Toddler(-5, kStepping, {{0, 62}, {0, 138}}, kLoose).At(14)}},
        {50, 71, 300, {Man(55, kStrolling, kAhead, kBehind, kJacket).At(-13), Man(65, kStrolling, kBehind, kCarrying, kJacket | kCase).At(14).Sized(0.96)}},
        {56, 70, 300, {Woman(-80, kStrolling, kAhead, kBehind, kSkirt | kLongHair).At(-13), Man(-80, kStriding, kBehind, kAhead, kBackpack).At(12)}},
        {96, 74, 600, {Man(10, kStepping, kLoose, kHanging, kJacket).At(-38), Woman(-8, kStrolling, kHanging, kLoose, kSkirt | kHeels | kLongHair).At(-11),
                       Man(8, kStrolling, kLoose, kInPocket).At(10).Sized(1.03), Woman(-12, kStepping, kHanging, kCarrying, kBob | kJacket | kCase).At(37)}},
        {62, 72, 450, {Woman(30, kStrolling, kAhead, kBehind, kPonytail).At(-20), Man(25, kStrolling, kInPocket, kInPocket, kJacket).Looking(-60),
                       Woman(20, kStepping, kHanging, kAtChest, kCoat | kHeels | kCurls).At(21)}},
        {52, 72, 450, {Woman(12, kStepping, kLoose, kHanging, kBob | kDogOnLeash), Toddler(8, kStanding, {{20, 40}, {0, 172}}, {{0, 62}, {0, 172}}, kPonytail | kSkirt).At(-23).Sized(0.62)}},
        {69, 81, 600, {Man(70, kStrolling, kPiping, kPiping, kSkirt | kJacket | kBagpipes), Child(75, kStrolling, kAhead, kBehind, kShorts).At(-25),
                       Toddler(60, kStepping, kHanging, kAhead, kBob | kSkirt).At(-11), Child(75, kStriding, kBehind, kAhead, kPonytail | kSkirt).At(22)}},
        {36, 72, 300, {Man(-15, kStepping, kHanging, kHanging, kHat).At(-8), Woman(-20, kStepping, kFolded, kHanging, kSkirt | kHeels | kBob).At(8).Sized(0.9)}},
        {71, 64, 450, {Woman(5, kStepping, kLoose, kHoldingHands, kSkirt | kLongHair).At(-26), Woman(-5, kStrolling, kHoldingHands, kHoldingHands, kPonytail).At(2).Sized(0.9),
                       Child(-8, kStepping, kUpToHand, kLoose, kShorts).At(29).Sized(0.72)}},
    };
}

// Poses used once are written in place: for each limb an upper and a lower bone, each with its
// swing and its spread. The reach scales the swing of both bones if the limb's give is kSwing,
// nothing if it is kNone, and otherwise the spread.
Figures Outdoors()
{
    // As y grows downward, a negative base raises a figure: -0.0007 by 0.05 inches.
    return {
        {20, 73, 150, {Man(35, kStanding, kInPocket, kInPocket, kCoat | kHat)}},
        {26, 69, 150, {Man(10, kAstride, kOnHip, kHanging, kShorts | kCap).Looking(55)}},
        {36, 58, 150, {Man(85, {{{30, 0}, {-8, 0}}, {{8, 0}, {-28, 0}}}, kOnKnee, kAhead, kHat).Leaning(48).Nodding(-15)}},
        {24.5, 70, 150, {Woman(15, kAtEase, kOnHip, kLoose, kSkirt | kHat | kLongHair)}, nullptr, {-0.00055, 0.0004}},
        {21, 68, 150, {Woman(-60, kAtEase, kHanging, kAtChest, kShorts | kPonytail | kBackpack)}, nullptr, {-0.003, 0}},
        {30, 69, 197, {Man(65, kStepping, kAtChest, {{10, 10}, {65, 5}}, kShorts | kHat | kBackpack | kCane).Leaning(6)}},
        {22, 66, 150, {Woman(-30, kStanding, kInPocket, kAtEar, kCoat | kBob)}},
        {19, 67, 150, {Woman(10, kAnklesCrossed, kHanging, kAtBack, kShorts | kLongHair)}},
        {24, 70, 150, {Man(75, kAtEase, {{45, 10}, {160, -20}}, {{55, 10}, {165, -20}}, kJacket | kBackpack | kHandheld)}},
        {22, 74, 150, {Man(-20, kAstride, kFolded, kFolded, kCap | kJacket).Looking(-40)}, nullptr, {0, -0.0007}},
        {24, 70, 187, {Woman(20, kAtEase, kHanging, kWaving, kSkirt | kCurls)}},
        {27, 76, 210, {Man(-12, kStanding, {{45, 35}, {0, 172}}, kHanging, kShorts)}},
        {20, 67, 150, {Woman(-35, kStepping, kAtChest, kHanging, kCoat | kHat | kBob | kShoulderBag)}},
    };
}

// In rows with a machine, the scene starts with its drawing, and the rider is added. FittedScene()
// then stops after the first adjustment, a reach of 1 and a turn of 0, since a changed pose would
// take hands and feet off the machine. If such a row doesn't fit, its numbers have to be changed
// here.
Figures Recreation()
{
    // Shared by the riders of all three bicycles, so a change for one of them moves the feet on
    // the others too.
    const Legs pedalling = {LegTo(12.5, 21, 5), LegTo(-0.5, 29, 25)};
    const Legs skating = {{{18, 9}, {-14, 4}, Give::kNone, 0}, {{18, 9}, {-14, 4}, Give::kNone, 0}};
    // The 10 % limit still holds for machines. The racing bicycle should be 69 / 63 = 1.095 times
    // as wide as high, so its trace may be from 0.996 to 1.217 times as wide as high. Beyond that,
    // OutlineOf() returns a fault.
    return {
        {33, 70, 199, {Woman(80, kJogging, kPumpingBack, kPumpingAhead, kShorts | kPonytail).Leaning(7)}},
        {21, 69, 150, {Man(20, kJogging, kPumpingBack, kPumpingAhead, kShorts).Leaning(5)}},
        {26, 74, 158, {Man(15, kAstride, kHanging, {{0, 14}, {15, 10}}, kShorts | kBall)}},
        {28, 65, 150, {Woman(-25, kAtEase, kOnHip, {{0, 8}, {20, 8}}, kSkirt | kBare | kPonytail | kCap | kRacket)}},
        {60, 69, 293, {Man(25, kAstride, kExplaining, {{0, 48}, {0, 72}}, kShorts | kRacket).Leaning(10).Looking(40)}},
        {30, 77, 190, {Man(0, skating, kLoose, kOnHip, kShorts | kCap).Riding(0, 38.7).Looking(65).Leaning(8)}, Skateboard},
        {69, 63, 456, {Man(90, pedalling, ArmTo(11, 13), ArmTo(12, 12.5), kShorts | kHelmet).Riding(-11, 39.5).Leaning(60).Nodding(-42)}, RacingBicycle},
        {72, 66, 725, {Woman(90, pedalling, ArmTo(11, 12), ArmTo(11.5, 11.5), kLongHair).Riding(-11, 39).Leaning(24).Nodding(-16)}, TouringBicycle},
        {39, 70.8552, 509, {Man(35, pedalling, ArmTo(11, 17), ArmTo(11, 17), kShorts | kHelmet).Riding(-6, 39.5).Leaning(42).Nodding(-30).Looking(20)}, SlantedBicycle, {0, 0.001}},
        {27, 54, 251, {Child(60, kStepping, kLoose, kAhead, kShorts | kCap | kBall)}},
    };
}

// Every row has a machine, so no pose is fitted, not even the strides of those who push one. After
// a change to a machine, check the Riding(), Leaning() and ArmTo() values of its row, as nothing
// else brings the hands back to the handles.
Figures Active()
{
    const Legs inChair = {LegTo(19, 15), LegTo(18, 15)};
    const Legs onMower = {LegTo(19, 13), LegTo(17, 13)};
    const Legs onScooter = {LegTo(17, 18.5), LegTo(14, 18.5)};
    // Both legs are alike, as one hides the other in profile.
    const Legs onMotorcycle = {LegTo(13, 19, 10), LegTo(13, 19, 10)};
    return {
        {42, 53, 271, {Man(90, inChair, {{-32, 8}, {22, 0}}, kInLap).Riding(0, 22.5).Leaning(2)}, Wheelchair, {0, -0.0003}},
        {40, 48, 277, {Woman(90, inChair, kInLap, {{-25, 8}, {30, 0}}, kPonytail).Riding(0, 22).Leaning(12)}, Wheelchair},
        {66, 69, 330, {Woman(90, kStrolling, ArmTo(12, 10), ArmTo(12, 10.5), kSkirt | kBob).Leaning(4)}, Pushchair, {0, 0.0005}},
        {92, 69, 330, {Man(90, kStriding, ArmTo(3, 20), ArmTo(4, 20), kCap).Leaning(12).At(-2)}, Wheelbarrow, {0, 0.0005}},
        {112, 67, 322, {Woman(90, kStriding, ArmTo(15, 11), ArmTo(15, 11.5), kShorts | kPonytail).Leaning(12)}, WalkBehindMower, {0, 0.0006}},
        {63, 57, 365, {Man(90, onMower, ArmTo(15, 9), ArmTo(16, 8), kCap).Riding(-15, 25.5).Leaning(4)}, RideOnMower, {0, 0.0002}},
        {52, 50, 354, {Woman(90, onScooter, ArmTo(18, 7), ArmTo(18, 7.5), kJacket | kHelmet).Riding(-10, 30.5).Leaning(10)}, Scooter, {0, 0.0009}},
        {86, 60, 550, {Man(90, onMotorcycle, ArmTo(15, 7), ArmTo(15, 7.5), kJacket | kHelmet).Riding(-13, 31.5).Leaning(24).Nodding(-18)}, Motorcycle, {0, 0.0006}},
    };
}

// The lower edge that goes to the base is the lowest point of the pose, and the height is that of
// the seated person: 51 inches become 0.708. Only the row with BagOnSeat has a drawing function.
// It forgoes the fitting, so its man stays at 3 and keeps his pose.
Figures Seated()
{
    // kNone exempts this arm from the reach. Otherwise, a reach of 1.5 could turn its swing of -38
    // into -57, and it would no longer prop up the body.
    const Limb propping = {{-38, 8}, {-30, 4}, Give::kNone, -55};
    // With kSpread, only the distance from the body is fitted: a reach of 1.2 makes the spreads of
    // 18 and 20 into 21.6 and 24, while the swings of 0 and 5 remain.
    const Limb onSeat = {{0, 18}, {5, 20}, Give::kSpread};
    // The woman at 88 borrows the left leg of kSitting, so she changes with that pose. Her own
    // right leg has kSwing: a reach of 0.9 reduces its swing of 106 to 95.4.
    return {
        {33, 51, 195, {Woman(-35, kKneesCrossed, kOnKnee, onSeat, kLongHair)}},
        {27, 55, 202, {Man(-14, kKneesCrossed, kInLap, kInLap, kCurls)}},
        {33, 48, 211, {Man(0, kSittingTucked, kInLap, kInLap).At(-7).Rolled(-5), Woman(0, kSittingTucked, kInLap, kInLap, kLongHair).At(7).Rolled(8)}},
        {26, 51, 156, {Man(0, kSittingWide, kOnKnee, kOnKnee, kCurls).Looking(-60)}},
        {28, 36, 69, {Man(0, kCrossLegged, kOnKnee, kOnKnee)}, nullptr, {0, 0.00045}},
        {68, 39, 311, {Woman(90, kReclining, propping, kOnKnee, kBare | kLongHair).Leaning(-24).Nodding(20)}},
        {29, 45, 108, {Woman(88, {kSitting.left, {{106, -10}, {22, -8}, Give::kSwing, 35}}, kInLap, {{30, 5}, {140, 0}}, kLongHair).Leaning(4)}, nullptr, {0, 0.00055}},
        {24, 44, 98, {Woman(-85, kSitting, kInLap, kInLap, kHeels | kBob)}},
        {22, 52, 77, {Man(5, kKneesCrossed, kInLap, kFolded, kHat)}},
        {20, 42, 103, {Woman(-55, kKneesCrossedClose, kOnKnee, kInLap, kBob).Leaning(12)}},
        {23, 42, 66, {Man(0, kSittingWide, kInLap, kInLap).At(3)}, BagOnSeat},
        {26, 46, 63, {Man(10, kSittingWide, kInLap, {{10, 22}, {80, 42}, Give::kSpread})}, nullptr, {0, 0.00154}},
        {32, 50, 133, {Man(88, kSittingTucked, kForward, {{60, 4}, {80, 0}}).Leaning(4)}},
        {26, 51, 133, {Man(85, kSittingTucked, {{8, 6}, {88, -5}}, {{14, 6}, {96, -5}})}},
    };
}

// Each outline is scaled to the height of its row. For a child alone, the size of the body in the
// scene therefore has no effect, only its proportions.
Figures ActiveChildren()
{
    // The legs of kStepping swapped, for a step with the other foot. It follows any change to that
    // pose.
    const Legs otherStep = {kStepping.right, kStepping.left};
    return {
        {25, 52, 122, {Child(20, kAtEase, kHanging, {{0, 32}, {0, 50}, Give::kSpread}, kLongHair | kSkirt).Looking(40).Nodding(10)}},
        {20, 52, 146, {Child(8, kStepping, kLoose, kLoose, kLongHair)}},
        {15, 45, 129, {Child(85, kAtEase, kHanging, kReachingUp).Nodding(-20)}},
        {24, 32, 162, {Child(88, kRunning, kPumpingBack, kPumpingAhead, kShorts).Leaning(12)}},
        {21, 52, 111, {Child(-50, kStanding, {{35, 10}, {85, 10}}, kHanging, kCap)}},
        {20, 53, 138, {Child(10, kOnOneLeg, kHanging, {{50, 28}, {0, 172}}, kShorts)}},
        {18, 58, 141, {Child(-50, kStepping, kAhead, kHanging, kShorts)}},
        {16, 49, 114, {Child(10, kStepping, kLoose, kAtChest, kLongHair | kSkirt)}},
        {14, 45, 133, {Child(30, kStanding, kHanging, kHanging).Nodding(28)}},
        {20, 52, 142, {Child(-8, otherStep, kLoose, kLoose, kLongHair)}},
    };
}

Figures SmallChildren()
{
    // For the arms between the two toddlers. They differ in size, so check that the hands still
    // meet after changing the angles, the positions or the 0.64.
    const Limb toHand = {{0, 22}, {0, 30}};
    // Both arms spread further with the reach: 1.5 makes 24 and 34 into 36 and 51.
    const Limb out = {{0, 24}, {10, 34}, Give::kSpread};
    // The limits are relative and thus narrow for small figures: 4 % of 11 inches is 0.44 inches.
    return {
        {16, 30, 232, {Child(-20, kStanding, kHanging, kLoose, kCap | kJacket).At(-5).Looking(-50), Child(20, kStanding, kLoose, kHanging, kCap).At(5).Looking(50).Sized(0.72)}},
        {12, 39, 109, {Child(10, kStanding, kHanging, kAtChest, kLongHair | kSkirt)}, nullptr, {0, 0.0007}},
        {21, 31, 198, {Toddler(20, kStanding, kHanging, toHand, kCoat | kBob).At(-7), Toddler(-20, kStanding, toHand, kHanging, kCoat).At(7).Sized(0.64)}},
        {12, 29, 110, {Toddler(5, kAstride, kLoose, kLoose, kCoat | kCurls)}},
        {12, 30, 101, {Toddler(-8, kStanding, kLoose, kLoose, kCoat)}},
        {11, 21, 99, {Toddler(0, kAstride, out, out)}},
    };
}

// Without people there is nothing to adjust, so the drawing itself must have the proportions of
// its row to within 10 %. WalkingDog() also serves for the dogs on a leash, so a change to it
// affects rows of other groups.
Figures Pets()
{
    // The seated cat's lower edge is 0.0617 * 72 = 4.4 inches below zero, because its tail hangs
    // below the edge it sits on.
    return {
        {34, 30, 211, {}, WalkingDog},
        {22, 26, 75, {}, SeatedDog},
        {19.1088, 15, 175, {}, FlatFacedDog, {0, 0.0001}},
        {25, 22, 209, {}, ShaggyDog},
        {11, 18, 82, {}, StandingCat},
        {11, 18, 66, {}, SeatedCat, {0, 0.0617}},
        {19, 42, 220, {}, Flamingo},
    };
}

// Bases matter most here: the piper's moves him 1.88 inches to the right and 0.44 inches down.
Figures Special()
{
    // The men with `together` and `apart` stand in the same place, so their contours merge into
    // one figure with four arms and four legs. Both need the same Riding() values for their trunks
    // to coincide.
    const Legs together = {{{0, 0}, {0, -1}}, {{0, 0}, {0, -1}}};
    const Legs apart = {{{0, 26}, {0, 26}}, {{0, 26}, {0, 26}}};
    const Legs flung = {{{10, 36}, {-20, 42}}, {{30, 34}, {-30, 8}}};
    const Limb slanting = {{0, 116}, {0, 118}};
    // The first row is square, so its stretch is simply the height of the trace divided by its
    // width, minus 1: a trace 70 wide and 73.5 high needs 5 %.
    return {
        {72, 72, 488, {Man(0, together, kSideways, kSideways, kBare | kBob).Riding(0, 36.4), Man(0, apart, slanting, slanting, kBare).Riding(0, 36.4)}},
        {25.9869693168, 89.613390312, 191, {Man(0, kAstride, kLoose, kRaised, kBare)}},
        {65, 51, 241, {Woman(0, kLunging, kSideways, kSideways, kBare | kPonytail).Looking(85)}},
        {68, 53, 194, {Man(0, kLunging, kSideways, kSideways, kShorts).Looking(85)}},
        {36, 72, 246, {Athlete(0, kAstride, kLoose, kFlexed, kBare).Looking(60)}},
        {31.0968, 82.3122, 627, {Man(-58, kStanding, kPiping, kPiping, kSkirt | kBagpipes)}, nullptr, {0.02605, 0.0061254226}},
        {63.7315693128, 75.3048, 195, {Man(10, flung, {{0, 60}, {0, 135}}, {{0, 125}, {0, 160}}, kJacket).Rolled(160)}, nullptr, {-0.0121643835, 0}},
    };
}
// clang-format on

} // namespace

// The tables are built on the first call and kept until the program ends, so references to their
// rows stay valid. Outlines are not traced here: faults in a row appear only when OutlineOf() is
// called for it.
const std::vector<FigureGroup>& FigureGroups()
{
    // A group whose function isn't listed here is never shown.
    static const std::vector<FigureGroup> groups = {
        {"Speakers", Speakers()},
        {"Travelers", Travelers()},
        {"Handhelds", Handhelds()},
        {"Office Singles", OfficeSingles()},
        {"Office Groups", OfficeGroups()},
        {"Walker A", WalkerA()},
        {"Walker B", WalkerB()},
        {"Walker C", WalkerC()},
        {"Group Of Walkers", GroupsOfWalkers()},
        {"Outdoors", Outdoors()},
        {"Recreation", Recreation()},
        {"Active", Active()},
        {"Seated", Seated()},
        {"Active Children", ActiveChildren()},
        {"Small Children", SmallChildren()},
        {"Pets", Pets()},
        {"Special", Special()},
    };
    return groups;
}

} // namespace People
