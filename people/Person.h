#pragma once

#include "Sketch.h"

#include <optional>

namespace People {

/// In degrees from hanging straight down: forward, and outward from the center of the body.
struct Bone
{
    double swing = 0;
    double spread = 0;
};

/// Which angles of a limb may change to fit a figure to its width, without changing the pose.
enum class Give { kNone, kSwing, kSpread };

struct Limb
{
    Bone upper;
    Bone lower;
    Give give = Give::kNone;
    /// How far a foot points down, or a hand is swung further, in degrees. If a foot has none, its toes touch
    /// the ground.
    std::optional<double> tip;
};

/// Left and right as seen by somebody in front of the person.
struct Legs
{
    Limb left;
    Limb right;
};

enum class Build { kMan, kWoman, kAthlete, kChild, kToddler };

/// What a person wears and carries. The right hand holds things.
enum Wear : unsigned {
    kJacket = 1 << 0,
    kCoat = 1 << 1,
    kSkirt = 1 << 2,
    kShorts = 1 << 3,
    kBare = 1 << 4,
    kHeels = 1 << 5,
    kLongHair = 1 << 6,
    kBob = 1 << 7,
    kPonytail = 1 << 8,
    kCurls = 1 << 9,
    kHat = 1 << 10,
    kCap = 1 << 11,
    kHelmet = 1 << 12,
    kBackpack = 1 << 13,
    kShoulderBag = 1 << 14,
    kCase = 1 << 15,
    kSuitcase = 1 << 16,
    kTrolley = 1 << 17,
    kPapers = 1 << 18,
    kHandheld = 1 << 19,
    kCane = 1 << 20,
    kCoatOverArm = 1 << 21,
    kBagpipes = 1 << 22,
    kRacket = 1 << 23,
    kBall = 1 << 24,
    kDogOnLeash = 1 << 25,
};

/// One pose of the mannequin. Angles are degrees, lengths inches.
struct Person
{
    Build build = Build::kMan;
    /// Rotation about the vertical axis: 0 faces the viewer, 90 faces right.
    double turn = 0;
    Legs legs;
    Limb leftArm;
    Limb rightArm;
    unsigned wear = 0;

    double x = 0;
    double size = 1;
    /// The height of the hips of a person who sits on something. Otherwise the lowest point is on the ground.
    std::optional<double> seat;
    /// How far the trunk leans forward.
    double lean = 0;
    /// The rotation of the head relative to the trunk: downward, and to the side.
    double nod = 0;
    double look = 0;
    /// The rotation of the whole drawing, counterclockwise.
    double roll = 0;

    Person At(double place) const { return With(&Person::x, place); }
    Person Sized(double factor) const { return With(&Person::size, factor); }
    Person Riding(double place, double height) const { return At(place).With(&Person::seat, height); }
    Person Leaning(double angle) const { return With(&Person::lean, angle); }
    Person Nodding(double angle) const { return With(&Person::nod, angle); }
    Person Looking(double angle) const { return With(&Person::look, angle); }
    Person Rolled(double angle) const { return With(&Person::roll, angle); }

private:
    Person With(auto Person::*member, double value) const
    {
        Person changed = *this;
        changed.*member = value;
        return changed;
    }
};

/// An adult's limb whose ankle or wrist is this far in front of and below the hip or shoulder.
Limb LegTo(double forward, double down, double foot = 0);
Limb ArmTo(double forward, double down);

Sketch SketchOf(const Person& person);

} // namespace People
