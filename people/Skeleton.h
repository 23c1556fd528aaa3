#pragma once

#include "Person.h"

#include <QMatrix4x4>
#include <QVector3D>

namespace People {

/// A sphere in the axes of a part of the body: to the right, up and forwards.
struct Ball
{
    double side = 0;
    double up = 0;
    double forward = 0;
    double radius = 0;
};

/// The axes of a part of the body, as the viewer sees them.
class Frame
{
public:
    Frame Moved(double side, double up, double forward) const;
    Frame Turned(double degrees) const;
    /// What is above the origin goes forwards, what is before it down.
    Frame Pitched(double degrees) const;
    Frame Scaled(double factor) const;
    Frame Mirrored() const;
    /// The axes in which the bone hangs straight down.
    Frame Along(Bone bone) const;
    /// The same axes, at the origin of the other frame.
    Frame At(const Frame& other) const;

    Disc operator()(Ball ball) const;
    std::vector<Disc> operator()(std::initializer_list<Ball> balls) const;
    /// The rim of a level ellipse about a point on the middle plane.
    Hull Ring(double up, double forward, double halfWidth, double halfDepth) const;
    double Height() const { return mMatrix(1, 3); }

private:
    QMatrix4x4 mMatrix;
    double mScale = 1;
};

/// Each bone hangs down from its frame; the end is the hand or the foot. Sides count outwards in both limbs
/// of a pair.
struct LimbFrames
{
    Frame upper;
    Frame lower;
    Frame end;
};

/// Against those of a man.
struct Proportions
{
    double limbs, girth, trunk, head, shoulders;
};

/// Where the joints of a person lie, with the hips at the origin.
struct Skeleton
{
    explicit Skeleton(const Person& person);

    Proportions proportions;
    Frame hips;
    Frame trunk;
    Frame head;
    LimbFrames legs[2];
    LimbFrames arms[2];
    /// The height of the soles.
    double ground = 0;
};

inline constexpr double kThigh = 16.8;
inline constexpr double kShin = 16.6;
inline constexpr double kUpperArm = 11.6;
inline constexpr double kForearm = 10;

} // namespace People
