/*
 * Names poses as joint angles and combines them into Person values. Two arms and a pair of legs go
 * into a call of a Cast, which adds build and size. Every bone is measured from hanging straight
 * down, so a shin or forearm doesn't inherit the angle of the bone above it. Positive spread is
 * outward on both sides, so one arm pose fits either arm.
 */
#pragma once

#include "Person.h"

// The poses and people that the table of figures uses.
namespace People {

// Left leg first, then right. A leg without a tip leaves the pitch of its foot to Skeleton, which
// lowers the toes to the ground.
inline constexpr Legs kStanding = {{{1, 1}, {-2, 0}}, {{5, 4}, {0, 3}, Give::kSpread}};
inline constexpr Legs kAtEase = {{{-1, 0}, {-3, 0}}, {{11, 4}, {-3, 7}}};
inline constexpr Legs kAstride = {{{2, 7}, {-2, 6}, Give::kSpread}, {{4, 7}, {0, 6}, Give::kSpread}};
// Negative spread brings the right ankle across the center. For a man it ends at 3.3 - 16.8 sin 6
// - 16.6 sin 20, about -4.1 inches, beyond the left ankle at about -2.4.
inline constexpr Legs kAnklesCrossed = {{{0, -1}, {-2, -2}}, {{14, -6}, {-8, -20}}};
inline constexpr Legs kStriding = {{{21, 0}, {15, -1}, Give::kSwing, -8},
                                   {{-12, 0}, {-36, -1}, Give::kSwing}};
inline constexpr Legs kStrolling = {{{-8, 2}, {-27, 3}, Give::kSwing}, {{15, 2}, {7, 1}, Give::kSwing}};
inline constexpr Legs kStepping = {{{7, 2}, {2, 1}, Give::kSwing}, {{-3, 3}, {-33, 4}, Give::kSwing}};
// The rear shin is almost horizontal. Its foot needs a tip of its own, since the automatic pitch
// ends at 37.3 degrees.
inline constexpr Legs kRunning = {{{38, 0}, {14, 0}, Give::kSwing, -8},
                                  {{-26, 0}, {-88, 0}, Give::kNone, 105}};
inline constexpr Legs kJogging = {{{20, 0}, {-6, 0}, Give::kSwing}, {{-14, 0}, {-88, 0}, Give::kNone, 95}};
inline constexpr Legs kOnOneLeg = {{{0, -2}, {-2, -2}}, {{60, 22}, {-35, -14}}};
inline constexpr Legs kLunging = {{{0, 60}, {0, 60}, Give::kNone, 0}, {{0, 88}, {0, 0}, Give::kNone, 0}};
inline constexpr Legs kSitting = {{{86, 3}, {-4, 0}, Give::kSwing}, {{84, 5}, {10, 0}}};
inline constexpr Legs kSittingTucked = {{{84, 0}, {-14, 0}}, {{84, 0}, {-6, 0}}};
inline constexpr Legs kSittingWide = {{{72, 20}, {0, -4}, Give::kSpread}, {{72, 20}, {4, -2}, Give::kSpread}};
inline constexpr Legs kKneesCrossed = {{{80, -2}, {-4, -4}}, {{100, -14}, {22, -22}, Give::kSpread, 35}};
inline constexpr Legs kKneesCrossedClose = {{{86, 0}, {-14, 0}}, {{106, -10}, {8, -8}, Give::kNone, 45}};
inline constexpr Legs kCrossLegged = {{{88, 38}, {-60, -78}, Give::kNone, 0},
                                      {{90, 38}, {-60, -78}, Give::kNone, 0}};
inline constexpr Legs kReclining = {{{88, 0}, {86, 0}, Give::kNone, -40},
                                    {{128, 0}, {46, 0}, Give::kNone, 10}};

inline constexpr Limb kHanging = {{-3, 7}, {10, 5}, Give::kSpread};
inline constexpr Limb kLoose = {{-2, 13}, {12, 11}, Give::kSpread};
inline constexpr Limb kAhead = {{14, 7}, {38, 3}, Give::kSwing};
inline constexpr Limb kBehind = {{-20, 8}, {-5, 5}, Give::kSwing};
inline constexpr Limb kInPocket = {{-14, 13}, {26, -16}};
inline constexpr Limb kOnHip = {{-22, 38}, {25, -42}};
inline constexpr Limb kFolded = {{10, 7}, {100, -66}};
inline constexpr Limb kAtBack = {{-20, 6}, {-18, -32}};
// A swing above 90 raises the forearm, and above 180 it also leans back: 208 is 28 degrees behind
// straight up.
inline constexpr Limb kAtEar = {{62, 20}, {208, -22}};
inline constexpr Limb kAtChin = {{28, 2}, {172, -26}};
inline constexpr Limb kAtChest = {{2, 9}, {125, -48}};
inline constexpr Limb kReading = {{4, 7}, {108, -20}};
// The tip swings the hand 15 degrees further forward than the forearm.
inline constexpr Limb kExplaining = {{6, 13}, {104, 34}, Give::kSpread, 15};
inline constexpr Limb kPresenting = {{8, 28}, {110, 62}};
inline constexpr Limb kPointing = {{10, 72}, {10, 100}};
inline constexpr Limb kWaving = {{25, 48}, {0, 165}};
inline constexpr Limb kRaised = {{0, 158}, {0, 174}};
inline constexpr Limb kReachingUp = {{128, 8}, {150, 4}};
inline constexpr Limb kForward = {{52, 4}, {84, -4}};
inline constexpr Limb kSideways = {{0, 88}, {0, 90}};
inline constexpr Limb kFlexed = {{0, 88}, {0, 200}};
inline constexpr Limb kCarrying = {{0, 10}, {2, 8}};
inline constexpr Limb kPulling = {{-20, 9}, {-20, 8}, Give::kSwing};
inline constexpr Limb kHoldingHands = {{0, 17}, {5, 24}};
inline constexpr Limb kUpToHand = {{0, 42}, {0, 105}};
inline constexpr Limb kPumpingAhead = {{24, 10}, {116, -8}};
inline constexpr Limb kPumpingBack = {{-48, 10}, {38, 0}};
inline constexpr Limb kPiping = {{10, 12}, {85, -35}};
inline constexpr Limb kInLap = {{6, 7}, {62, -22}};
inline constexpr Limb kOnKnee = {{20, 12}, {56, 4}};

/// Creates people of one build: `Man(turn, legs, left arm, right arm, wear)`.
struct Cast
{
    Build build;
    double size;

    // The values fill the first members of Person in their declared order, so reordering those
    // members breaks this call. The others keep their defaults until a method such as `At` changes
    // them in a copy.
    Person operator()(double turn, Legs legs, Limb left, Limb right, unsigned wear = 0) const
    {
        return Person{build, turn, legs, left, right, wear}.Sized(size);
    }
};

inline constexpr Cast Man = {Build::kMan, 1};
inline constexpr Cast Woman = {Build::kWoman, 0.95};
inline constexpr Cast Athlete = {Build::kAthlete, 1};
inline constexpr Cast Child = {Build::kChild, 0.78};
inline constexpr Cast Toddler = {Build::kToddler, 0.7};

} // namespace People
