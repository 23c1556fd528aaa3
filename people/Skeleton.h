#pragma once

#include "Person.h"

#include <QMatrix4x4>
#include <QVector3D>

namespace People {

/// A sphere in the coordinates of a part of the body: right, up and forward.
struct Ball
{
    double side = 0;
    double up = 0;
    double forward = 0;
    double radius = 0;
};

/// The coordinate system of a part of the body, as seen by the viewer.
class Frame
{
public:
    Frame Moved(double side, double up, double forward) const;
    Frame Turned(double degrees) const;
    /// Rotates what is above the origin forward, and what is in front of it down.
    Frame Pitched(double degrees) const;
    Frame Scaled(double factor) const;
    Frame Mirrored() const;
    /// The coordinate system in which the bone hangs straight down.
    Frame Along(Bone bone) const;
    /// The same axes, with the origin of the other frame.
    Frame At(const Frame& other) const;

    Disc operator()(Ball ball) const;
    std::vector<Disc> operator()(std::initializer_list<Ball> balls) const;
    /// The edge of a horizontal ellipse, with its center at this height and this far forward.
    Hull Ring(double up, double forward, double halfWidth, double halfDepth) const;
    double Height() const { return mMatrix(1, 3); }

private:
    QMatrix4x4 mMatrix;
    double mScale = 1;
};

/// Each bone hangs down from its frame; `end` is the hand or the foot. In both limbs of a pair, sides are
/// positive outward.
struct LimbFrames
{
    Frame upper;
    Frame lower;
    Frame end;
};

/// Factors relative to a man.
struct Proportions
{
    double limbs, girth, trunk, head, shoulders;
};

/// The positions of a person's joints, with the hips at the origin.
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
