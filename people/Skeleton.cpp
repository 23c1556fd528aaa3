/*
 * Turns the angles of a Person into a coordinate system for each part of the body, through which
 * points on that part become discs in the drawing. Frame methods return changed copies, and each
 * movement or rotation acts along the axes reached so far, so the order of chained calls matters.
 * The constructor places the trunk before the head and shoulders that depend on it, and both
 * ankles before the ground and the feet. LegTo and ArmTo work the other way, from a point to
 * angles.
 */
#include "Skeleton.h"

#include <QtMath>

#include <algorithm>

namespace People {
namespace {

constexpr double kAnkleHeight = 3;
constexpr double kHeelHeight = 2.2;
constexpr double kToesOut = 16;

// The build is the index, so a new one needs a row at the same position as in the enum.
Proportions ProportionsOf(Build build)
{
    // In the order of the builds.
    constexpr Proportions kProportions[] = {
        {1, 1, 1, 1, 1},
        {1, 0.86, 0.97, 0.97, 0.86},
        {1, 1.22, 1.03, 1, 1.2},
        {0.8, 0.88, 0.86, 1.28, 0.92},
        {0.58, 1.05, 0.86, 1.6, 0.95},
    };
    return kProportions[int(build)];
}

LimbFrames Jointed(const Frame& root, const Limb& limb, double upperLength, double lowerLength)
{
    const Frame upper = root.Along(limb.upper);
    // Takes only the position of the knee or elbow from the upper bone. The axes come from the
    // root, which keeps the lower bone's angles independent of the upper's.
    const Frame lower = root.At(upper.Moved(0, -upperLength, 0)).Along(limb.lower);
    return {upper, lower, lower.Moved(0, -lowerLength, 0)};
}

/// The angle at which a foot points down so that its toes touch the ground.
double PitchToGround(double ankleHeight)
{
    constexpr double kAnkleToToe = 6.9, kToeRadius = 0.9, kToeBelowAnkle = 17.7, kSteepest = 55;
    // The limit of 1 keeps the arcsine defined for a high ankle. An ankle at 3 gives asin(2.1 /
    // 6.9), about 17.7 degrees, and so a level foot.
    const double sine = std::min(1.0, (ankleHeight - kToeRadius) / kAnkleToToe);
    return std::min(kSteepest, qRadiansToDegrees(std::asin(sine)) - kToeBelowAnkle);
}

/// Returns the angles at which two bones reach a point. The joint between them is in front of the straight
/// line if bend is 1, and behind it if bend is -1.
Limb Reaching(double forward, double down, double upper, double lower, double bend)
{
    // A point out of reach is replaced by one just short of full stretch, so that the bones still
    // form a triangle.
    const double distance = std::min(std::hypot(forward, down), upper + lower - 0.01);
    const auto angleBeside = [&](double bone, double other) {
        return qRadiansToDegrees(
            std::acos((bone * bone + distance * distance - other * other) / (2 * bone * distance)));
    };
    const double straight = qRadiansToDegrees(std::atan2(forward, down));
    // Both angles come from the law of cosines. For a leg to a point 30 straight below, the thigh
    // swings 25.9 degrees forward and the shin 26.2 back.
    return {{straight + bend * angleBeside(upper, lower)}, {straight - bend * angleBeside(lower, upper)}};
}

} // namespace

Limb LegTo(double forward, double down, double foot)
{
    Limb leg = Reaching(forward, down, kThigh, kShin, 1);
    // A set tip, even 0, keeps the constructor from pitching the foot to the ground.
    leg.tip = foot;
    return leg;
}

Limb ArmTo(double forward, double down)
{
    return Reaching(forward, down, kUpperArm, kForearm, -1);
}

Frame Frame::Moved(double side, double up, double forward) const
{
    Frame frame = *this;
    frame.mMatrix.translate(side, up, forward);
    return frame;
}

Frame Frame::Turned(double degrees) const
{
    Frame frame = *this;
    frame.mMatrix.rotate(degrees, 0, 1, 0);
    return frame;
}

Frame Frame::Pitched(double degrees) const
{
    Frame frame = *this;
    frame.mMatrix.rotate(degrees, 1, 0, 0);
    return frame;
}

Frame Frame::Scaled(double factor) const
{
    Frame frame = *this;
    frame.mMatrix.scale(factor);
    // Radii don't pass through the matrix, so their scale is tracked separately.
    frame.mScale *= factor;
    return frame;
}

Frame Frame::Mirrored() const
{
    Frame frame = *this;
    frame.mMatrix.scale(-1, 1, 1);
    return frame;
}

Frame Frame::Along(Bone bone) const
{
    // Pitching moves what is above the origin forward and what hangs below it back, hence the
    // minus.
    Frame frame = Pitched(-bone.swing);
    frame.mMatrix.rotate(bone.spread, 0, 0, 1);
    return frame;
}

Frame Frame::At(const Frame& other) const
{
    Frame frame = *this;
    frame.mMatrix.setColumn(3, other.mMatrix.column(3));
    return frame;
}

Disc Frame::operator()(Ball ball) const
{
    // The depth is dropped: the viewer looks straight along the third axis.
    const QVector3D centre = mMatrix.map(QVector3D(ball.side, ball.up, ball.forward));
    return {centre.x(), centre.y(), ball.radius * mScale};
}

std::vector<Disc> Frame::operator()(std::initializer_list<Ball> balls) const
{
    std::vector<Disc> discs;
    for (const Ball ball : balls)
        discs.push_back((*this)(ball));
    return discs;
}

Hull Frame::Ring(double up, double forward, double halfWidth, double halfDepth) const
{
    constexpr int kPoints = 16;
    Hull ring;
    for (int i = 0; i < kPoints; ++i) {
        const double angle = 2 * M_PI * i / kPoints;
        ring.push_back((*this)(Ball{halfWidth * std::cos(angle), up, forward + halfDepth * std::sin(angle)}));
    }
    return ring;
}

Skeleton::Skeleton(const Person& person)
    : proportions(ProportionsOf(person.build)), hips(Frame().Turned(person.turn))
{
    const double limbs = proportions.limbs;
    trunk = hips.Pitched(person.lean).Scaled(proportions.trunk);
    // Starts from the hips rather than the trunk, so that the trunk's scale doesn't multiply the
    // head's.
    head = hips.Pitched(person.lean)
               .At(trunk.Moved(0, 24, 0.2))
               .Turned(person.look)
               .Pitched(person.nod)
               .Scaled(proportions.head);

    const Frame sides[] = {hips.Mirrored(), hips};
    const Frame trunkSides[] = {trunk.Mirrored(), trunk};
    const Limb legPoses[] = {person.legs.left, person.legs.right};
    const Limb armPoses[] = {person.leftArm, person.rightArm};
    for (const int i : {0, 1}) {
        legs[i] = Jointed(sides[i].Moved(3.3 * proportions.trunk, 0, 0), legPoses[i], kThigh * limbs,
                          kShin * limbs);
        // The shoulder moves with a leaning trunk, but its axes are those of the hips, so the arm
        // still hangs vertically.
        const Frame shoulder = sides[i].At(trunkSides[i].Moved(6.7 * proportions.shoulders, 18.2, -0.5));
        arms[i] = Jointed(shoulder, armPoses[i], kUpperArm * limbs, kForearm * limbs);
        arms[i].end = arms[i].end.Pitched(-armPoses[i].tip.value_or(0));
    }

    const double footSize = std::min(1.0, proportions.girth);
    // The lower ankle decides where the ground is. The feet need this height for their pitch.
    ground = std::min(legs[0].end.Height(), legs[1].end.Height()) - kAnkleHeight * footSize -
             (person.wear & kHeels ? kHeelHeight : 0);
    for (const int i : {0, 1}) {
        // Dividing by the foot's size converts the height to the full-size foot that PitchToGround
        // assumes.
        const double pitch =
            legPoses[i].tip.value_or(PitchToGround((legs[i].end.Height() - ground) / footSize));
        // Drops the axes of the shin, so that the foot doesn't tilt with it.
        legs[i].end = sides[i]
                          .At(legs[i].end)
                          .Turned(kToesOut + legPoses[i].upper.spread)
                          .Pitched(pitch)
                          .Scaled(footSize);
    }
}

} // namespace People
