// Draws the body around the skeleton, and its clothes.

#include "Belongings.h"
#include "Skeleton.h"

#include <QtMath>

#include <span>

namespace People {
namespace {

// One horizontal slice of the trunk, measured in the trunk's own frame. Rows must run from bottom
// to top, because DrawTrunk joins each one to the row before it.
struct TrunkRing
{
    double up, forward, halfWidth, halfDepth;
};

constexpr TrunkRing kManTrunk[] = {
    {-3, -0.4, 6.2, 3.9}, {0, -0.5, 6.8, 4.6},    {3, -0.1, 6.6, 4.4}, {6, 0.3, 6.1, 4.1},
    {9, 0.4, 6.2, 4.2},   {12, 0.4, 6.5, 4.6},    {15, 0.3, 6.9, 4.8}, {18, -0.2, 7.3, 4.2},
    {20, -0.6, 7.4, 2.9}, {22.4, -0.5, 2.6, 2.3},
};
constexpr TrunkRing kWomanTrunk[] = {
    {-3, -0.6, 6.7, 3.9},   {0, -0.8, 7.1, 4.7},    {3, -0.4, 6.4, 4.2}, {7, 0.3, 4.9, 3.3},
    {11, 0.3, 5.2, 3.6},    {13.8, 0.9, 5.7, 4.8},  {15, 0.8, 5.9, 4.8}, {18, -0.2, 6.1, 3.5},
    {19.9, -0.6, 6.2, 2.4}, {21.9, -0.4, 2.1, 1.9},
};
constexpr TrunkRing kAthleteTrunk[] = {
    {-3, -0.4, 6.2, 3.9}, {0, -0.5, 6.6, 4.6},    {3, -0.1, 6.2, 4.2}, {6, 0.3, 5.6, 3.9},
    {9, 0.4, 6.2, 4.2},   {12, 0.4, 7.4, 4.9},    {15, 0.5, 8.2, 5.4}, {18, -0.2, 8.6, 4.8},
    {20, -0.6, 8.2, 3.4}, {23.2, -0.5, 2.9, 2.5},
};

/// The radius of a limb at a fraction of a bone's length.
struct Section
{
    double share, radius;
    // Shifts the disc off the bone's axis; a negative value sets it back, as for the calf in
    // kBareLeg.
    double forward = 0;
};

// In each shape below, the last upper radius equals the first lower one, such as 2.45 for the
// trousers, so the limb has no step at the knee or elbow. Keep them equal when changing either.
struct LimbShape
{
    std::vector<Section> upper;
    std::vector<Section> lower;
};

const LimbShape kTrouserLeg = {{{0, 3.6}, {0.4, 3.3}, {1, 2.45}},
                               {{0, 2.45}, {0.3, 2.45, -0.2}, {0.95, 1.8}}};
const LimbShape kBareLeg = {{{0, 3.7}, {0.4, 3.3}, {1, 2.1}},
                            {{0, 2.1}, {0.3, 2.4, -0.5}, {0.8, 1.35}, {1, 1.25}}};
const LimbShape kSleeve = {{{0, 2.3}, {0.5, 2.1}, {1, 1.85}}, {{0, 1.85}, {0.35, 1.8}, {0.9, 1.3}}};
const LimbShape kBareArm = {{{0, 2.3}, {0.2, 2}, {0.55, 2.05}, {1, 1.45}}, {{0, 1.45}, {0.25, 1.7}, {1, 1}}};
const LimbShape kMuscularArm = {{{0, 2.6}, {0.25, 2}, {0.55, 2.7}, {1, 1.5}},
                                {{0, 1.5}, {0.28, 1.9}, {1, 1}}};

// Puts the discs of both into one hull, so the space between them is filled too. The first is
// taken by value because it is extended and returned.
Hull Joined(Hull first, const Hull& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Keeps a reference to the person, who must outlive it, and poses the skeleton once on
// construction. The drawing methods read both and add to one sketch.
class Mannequin
{
public:
    explicit Mannequin(const Person& person) : mPerson(person), mBones(person) {}

    // Meant to be called once per object: the sketch is not cleared, so a second call would add
    // every part again.
    Sketch Draw()
    {
        DrawTrunk();
        DrawHead();
        DrawHair();
        DrawHeadgear();
        DrawHems();
        for (const int side : {0, 1}) {
            DrawLeg(mBones.legs[side]);
            DrawArm(mBones.arms[side]);
        }
        DrawBelongings(mSketch, mBones, mPerson.wear);
        return mSketch;
    }

private:
    // True if at least one of the given flags is set, not necessarily all of them.
    bool Wears(unsigned any) const { return mPerson.wear & any; }

    void DrawTrunk()
    {
        const std::span<const TrunkRing> rings = mPerson.build == Build::kWoman     ? kWomanTrunk
                                                 : mPerson.build == Build::kAthlete ? kAthleteTrunk
                                                                                    : kManTrunk;
        const double cloth = Wears(kJacket | kCoat) ? 0.4 : 0;
        const auto rim = [&](const TrunkRing& ring) {
            return mBones.trunk.Ring(ring.up, ring.forward, ring.halfWidth + cloth, ring.halfDepth + cloth);
        };
        // Hulls join neighbouring rings only, ten rings giving nine hulls. A single hull over all
        // of them would bridge the narrow waist, where the woman's half width falls from 7.1 to
        // 4.9.
        for (size_t i = 1; i < rings.size(); ++i)
            mSketch.AddHull(Joined(rim(rings[i - 1]), rim(rings[i])));
    }

    void DrawHead()
    {
        const Frame& head = mBones.head;
        // The head end of the neck is divided by the head proportion to cancel the head frame's
        // scaling, so both ends keep the same thickness.
        const double neck = 2.1 * mBones.proportions.girth;
        mSketch.AddHull(
            {mBones.trunk(Ball{0, 21, -0.5, neck}), head(Ball{0, 3, -0.3, neck / mBones.proportions.head})});
        mSketch.AddHull(head({{0, 6.2, -0.6, 3.2},
                              {0, 6.3, 0.9, 3.1},
                              {-0.9, 3, 1, 1.8},
                              {0.9, 3, 1, 1.8},
                              {0, 1.4, 2.6, 1.2}}));
        // The nose reaches 4.55 + 0.4 = 4.95 forward, past the front of the skull at 0.9 + 3.1 =
        // 4, so it shows in profile.
        mSketch.AddHull(head({{0, 5.4, 3.6, 0.35}, {0, 3.8, 4.55, 0.4}, {0, 3.4, 3.4, 0.4}}));
        mSketch.AddHull(
            head({{-2.9, 5, 0, 0.65}, {2.9, 5, 0, 0.65}, {-2.6, 4, 0.2, 0.5}, {2.6, 4, 0.2, 0.5}}));
    }

    void DrawHair()
    {
        const Frame& head = mBones.head;
        // Short hair is the fallback when none of the four styles is set. The styles are tested
        // separately, so several flags add several shapes.
        if (!Wears(kLongHair | kBob | kPonytail | kCurls))
            mSketch.AddHull(head({{0, 6.4, -0.7, 3.3}, {0.3, 7.5, 1.9, 2.2}}));
        if (Wears(kLongHair))
            mSketch.AddHull(head({{0, 6.2, -0.3, 3.7},
                                  {-2.6, -1.6, -2.6, 1.8},
                                  {2.9, -0.8, -2.6, 1.7},
                                  {0, -3.5, -3.8, 1.4}}));
        if (Wears(kBob))
            mSketch.AddHull(head(
                {{0, 6.2, -0.1, 3.8}, {-2.5, 2.4, -1.3, 1.8}, {2.5, 2.4, -1.3, 1.8}, {0, 2.8, -2.8, 1.9}}));
        if (Wears(kPonytail))
            mSketch.AddChain(head(
                {{0, 7.4, -3.2, 0.9}, {0.8, 7.2, -5.2, 1.2}, {1.8, 4, -6.2, 1.35}, {2.8, -0.8, -5.8, 0.4}}));
        if (Wears(kCurls)) {
            // Six tilts by four swings give 24 balls, each 3.2 from a point inside the head. Each
            // is a hull of its own, which keeps the outline bumpy.
            for (int tilt = -100; tilt <= 100; tilt += 40) {
                for (const int swing : {140, 180, 220, 260})
                    mSketch.AddHull({head.Moved(0, 5.8, -0.2)
                                         .Along({double(swing), double(tilt)})(Ball{0, -3.2, 0, 1.35})});
            }
        }
    }

    void DrawHeadgear()
    {
        const Frame& head = mBones.head;
        if (Wears(kHat)) {
            mSketch.AddHull(
                Joined(head.Ring(7.5, 0.1, 3.6, 4.1),
                       head({{-1.8, 10.3, 0, 1}, {1.8, 10.3, 0, 1}, {0, 10.5, 2.2, 1}, {0, 10.2, -2.2, 1}})));
            // Both brim rings use the same tilted frame, so the brim slopes as one thin plate. It
            // is wider than the crown, 5.9 against 3.6.
            mSketch.AddHull(
                Joined(head.Pitched(4).Ring(7.2, 0, 5.9, 6.6), head.Pitched(4).Ring(7.9, 0, 5.7, 6.4)));
        }
        if (Wears(kCap)) {
            mSketch.AddHull(head({{0, 6.7, -0.5, 3.5}, {0, 7, 1, 3.2}}));
            mSketch.AddHull(
                head({{-2.6, 7.3, 3, 0.5}, {2.6, 7.3, 3, 0.5}, {-1.8, 6.7, 6.8, 0.3}, {1.8, 6.7, 6.8, 0.3}}));
        }
        if (Wears(kHelmet))
            mSketch.AddHull(head({{0, 6.8, -0.2, 4.2}, {0, 7.4, 3, 2}, {0, 6.4, -4.6, 1.3}}));
    }

    /// Draws a hem: a hull from the hips to a position on both thighs.
    void DrawHem(double share, double radius, double waist, double halfWidth)
    {
        Hull hem = Joined(mBones.trunk.Ring(waist, 0, halfWidth - 1, 4.1),
                          mBones.trunk.Ring(0, -0.6, halfWidth, 4.9));
        // The thigh runs down from the hip, hence the minus sign. A share above 1 continues along
        // the thigh's line past the knee and ignores the bend of the shin. Both legs go into one
        // hull, so the cloth spans the gap between them.
        for (const LimbFrames& leg : mBones.legs)
            hem = Joined(hem, leg.upper.Ring(-share * kThigh * mBones.proportions.limbs, 0, radius, radius));
        mSketch.AddHull(hem);
    }

    void DrawHems()
    {
        if (Wears(kJacket))
            DrawHem(0.22, 4.1, 8, 7.3);
        if (Wears(kSkirt))
            DrawHem(0.95, 4, 4, 7);
        if (Wears(kCoat))
            DrawHem(1.08, 5.2, 10, 7.4);
    }

    // The limb proportion scales the length and the girth scales the radius, but the forward shift
    // stays as given. With length 20, limbs 1.1 and share 0.5, the disc lies 11 below the joint.
    void DrawBone(const Frame& bone, double length, const std::vector<Section>& sections)
    {
        std::vector<Disc> discs;
        for (const Section& section : sections) {
            discs.push_back(bone(Ball{0, -section.share * length * mBones.proportions.limbs, section.forward,
                                      section.radius * mBones.proportions.girth}));
        }
        mSketch.AddChain(discs);
    }

    void DrawLeg(const LimbFrames& leg)
    {
        const LimbShape& shape = Wears(kSkirt | kShorts | kBare | kHeels) ? kBareLeg : kTrouserLeg;
        DrawBone(leg.upper, kThigh, shape.upper);
        DrawBone(leg.lower, kShin, shape.lower);
        if (Wears(kShorts)) {
            // Matches the bare thigh's radius of 3.7 at the hip and stays constant to the hem,
            // where the leg has thinned to about 2.7, so the shorts hang loose.
            const double width = 3.7 * mBones.proportions.girth;
            mSketch.AddHull(
                Joined(leg.upper.Ring(0, 0, width, width),
                       leg.upper.Ring(-0.68 * kThigh * mBones.proportions.limbs, 0, width, width)));
        }
        mSketch.AddHull(
            leg.end({{0, 0, 0, 1.4}, {0, -1.9, -1.1, 1.1}, {-0.5, -1.9, 4, 1.1}, {0.6, -1.9, 4, 1.1}}));
        // Repeats the two front discs of the hull above, so the toes join the rest of the foot
        // without a gap.
        mSketch.AddHull(leg.end({{-0.5, -1.9, 4, 1.1}, {0.6, -1.9, 4, 1.1}, {0, -2.1, 6.6, 0.9}}));
        if (Wears(kHeels))
            mSketch.AddHull(leg.end({{0, -1.9, -1.1, 1}, {0, -5.2, 0.2, 0.35}}));
    }

    void DrawArm(const LimbFrames& arm)
    {
        // The build is tested first, so an athlete gets the muscular arm whatever the clothes.
        const LimbShape& shape = mPerson.build == Build::kAthlete ? kMuscularArm
                                 : Wears(kShorts | kBare)         ? kBareArm
                                                                  : kSleeve;
        DrawBone(arm.upper, kUpperArm, shape.upper);
        DrawBone(arm.lower, kForearm, shape.lower);
        // A girth above 1 does not enlarge the hand, but one below 1 shrinks it, and limb length
        // counts by its square root. Girth 1.3 with limbs 1.21 gives 1.1; girth 0.8 gives 0.88.
        const Frame hand =
            arm.end.Scaled(std::min(1.0, mBones.proportions.girth) * std::sqrt(mBones.proportions.limbs));
        mSketch.AddChain(hand({{0, 1, 0, 1.1}, {0, -0.3, 0, 1}, {0, -2.6, 0, 1.4}, {-0.5, -5.2, 0, 0.65}}));
        mSketch.AddChain(hand({{0, -1.2, 0.4, 0.8}, {-0.8, -3.4, 1.7, 0.42}}));
    }

    const Person& mPerson;
    const Skeleton mBones;
    Sketch mSketch;
};

} // namespace

// Works in two passes because the lowest point is known only after the body has been rolled and
// scaled.
Sketch SketchOf(const Person& person)
{
    Sketch posed;
    posed.Add(Mannequin(person).Draw(), QTransform().rotate(person.roll).scale(person.size, person.size));
    Sketch placed;
    // QRectF's top is the smallest y, here the lowest point as y grows upward. Without a seat, a
    // body whose lowest point is at -38 is raised by 38 to stand on 0; with one, the body's origin
    // moves to the seat height.
    placed.Add(posed, QTransform::fromTranslate(person.x, person.seat.value_or(-posed.Bounds().top())));
    return placed;
}

} // namespace People
