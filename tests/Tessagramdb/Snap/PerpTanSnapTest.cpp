/*
 * Checks lines that must meet shapes at a right angle or touch them as tangents, at one end or at
 * both. Begin places the first end, optionally with a snap key held, and At then returns where the
 * second end lands for a key and a pointer position. When the first end was itself snapped, it is
 * not fixed but may slide along its shape until both conditions hold, so the expected points often
 * depend on both shapes.
 */
#include "Tessagramdb/Snap/Snapping.h"

using T = TGObjectType;

namespace {

class PerpTanSnap : public Snapping
{
protected:
    /// Places the first point of a tool, with this snap key pressed.
    void Begin(Snap key, const TGPoint& point)
    {
        // Outside an editing session the last click does not serve as an anchor, as the last test
        // shows.
        gTGAction = kEditingSession;
        db.SetLastClick(point);
        gPerpTanSnap.ClearSnaps();
        // The key has to be down before InitSnaps runs, because the kind of the first end is taken
        // at that moment.
        if (key != Snap::none)
            SetSnapKeyHeld(key, true);
        gPerpTanSnap.InitSnaps(&db, point, true, true);
    }
};

} // namespace

TEST_F(PerpTanSnap, BothEndsHoldInEveryPose)
{
    using enum TGSnapType;
    const TGObject floor = LineShape({-100, 200}, {100, 200}), wheel = CircleShape({0, 0}, 30);
    const TGObject box = BoxShape(T::rect, {-100, 200, 100, 300});
    // The first and last points are doubled, as in the other Bézier shapes here. The top of the
    // arch is at (0, (200 + 3 * 120 + 3 * 120 + 200) / 8) = (0, 140).
    const TGObject arch =
        PolyShape({{-100, 200}, {-100, 200}, {-100, 120}, {100, 120}, {100, 200}, {100, 200}}, T::bez);
    // The angle of (18, 24) on the wheel, about 143 degrees clockwise from the top. An arc that
    // begins here has its very first point as the touching point.
    const double touch = 90 + RadToDeg(std::atan2(24, 18));
    TGObject plate = BoxShape(T::rrect, {-100, 200, 100, 300});
    // The value is the diameter of the corner, so its arc has a radius of 40.
    plate.SetOvalRad(80); // its first corner has the center (-60, 240)
    // A unit vector at 45 degrees, the direction in which lines through the centers of the rounded
    // corner and the small circle run.
    const TGPoint diagonal = TGPoint(1, 1) / std::numbers::sqrt2;
    const struct
    {
        std::vector<TGObject> objects;
        Snap firstKey;
        TGPoint first;
        Snap key;
        TGPoint pointer;
        // Left empty, it means that no snap is found and the point stays at the pointer.
        std::optional<TGPoint> expected;
    } cases[] = {
        // From a free point.
        {{floor}, none, {150, 0}, perpendicular, {20, 201}, {{150, 200}}},
        {{box}, none, {0, 260}, perpendicular, {100, 220}, {{100, 260}}},
        {{PolyShape({{0, 0}, {100, 0}, {100, 90}})}, none, {40, 30}, perpendicular, {100, 70}, {{100, 30}}},
        {{wheel}, none, {60, 80}, perpendicular, {30, 0}, {{18, 24}}},
        {{wheel}, none, {50, 0}, tangent, {0, 30}, {{18, 24}}},
        {{wheel}, none, {50, 0}, tangent, {0, -30}, {{18, -24}}},
        {{wheel}, none, {5, 0}, tangent, {0, 30}, {}},
        {{arch}, none, {0, 0}, perpendicular, {20, 141}, {{0, 140}}},
        {{arch}, none, {0, 400}, perpendicular, {20, 141}, {{0, 140}}},
        {{PolyShape({{0, 0}, {0, 0}, {30, 10}, {70, 10}, {100, 0}, {100, 0}}, T::bez)},
         none,
         {200, 50},
         perpendicular,
         {50, 7.5},
         {}},
        {{plate}, none, {-160, 140}, perpendicular, {-84, 208}, TGPoint(-60, 240) - diagonal * 40},
        // The line ends on an arc, not in its gap. The ends belong to the arc.
        {{ArcShape({0, 0}, 30, 0, 180)}, none, {-60, -80}, perpendicular, {30, 0}, {{18, 24}}},
        {{ArcShape({0, 0}, 30, 0, 90)}, none, {-60, -80}, perpendicular, {30, 0}, {}},
        {{ArcShape({0, 0}, 30, 80, 90)}, none, {50, 0}, tangent, {29.5, -5}, {{18, 24}}},
        {{ArcShape({0, 0}, 30, touch, 90)}, none, {50, 0}, tangent, {0, 30}, {{18, 24}}},
        {{ArcShape({0, 0}, 30, 170, 20)}, none, {50, 0}, tangent, {0, 30}, {}},
        // The pointer can be as far away as from corners. An edge under the pointer comes first.
        {{floor}, none, {150, 0}, perpendicular, {20, 207}, {{150, 200}}},
        {{floor}, none, {150, 0}, perpendicular, {20, 214}, {}},
        {{wheel}, none, {50, 0}, tangent, {0, 37}, {{18, 24}}},
        {{LineShape({0, 195}, {0, 0}), floor}, none, {150, 50}, perpendicular, {1, 194}, {{0, 50}}},
        {{floor}, none, {5, 0}, tangent, {20, 201}, {}},
        // From a perpendicular.
        {{wheel, floor}, perpendicular, {30, 0}, perpendicular, {50, 201}, {{0, 200}}},
        {{wheel, floor}, perpendicular, {50, 200}, perpendicular, {30, 0}, {{0, 30}}},
        {{wheel, CircleShape({0, 100}, 20)}, perpendicular, {30, 0}, perpendicular, {20, 100}, {{0, 80}}},
        {{wheel, LineShape({-90, 0}, {90, 0})}, perpendicular, {70, 0}, perpendicular, {18, -24}, {{0, -30}}},
        {{floor, LineShape({0, 0}, {90, 9})}, perpendicular, {50, 200}, perpendicular, {10, 1.5}, {}},
        {{wheel, floor}, perpendicular, {50, 200}, tangent, {-18, 24}, {{-30, 0}}},
        {{wheel, arch}, perpendicular, {30, 0}, perpendicular, {20, 141}, {{0, 140}}},
        {{wheel, arch}, perpendicular, {0, 140}, perpendicular, {18, 24}, {{0, 30}}},
        {{wheel, CircleShape({100, 0}, 60)}, perpendicular, {30, 0}, tangent, {52, 36}, {{64, 48}}},
        {{plate, CircleShape({-160, 140}, 30)},
         perpendicular,
         {-84, 208},
         perpendicular,
         {-130, 140},
         TGPoint(-160, 140) + diagonal * 30},
        // From a tangent.
        {{CircleShape({0, 0}, 60), CircleShape({100, 0}, 30)},
         tangent,
         {0, 60},
         perpendicular,
         {70, 0},
         {{76, 18}}},
        {{wheel, floor}, tangent, {-18, 24}, perpendicular, {60, 201}, {{-30, 200}}},
        {{wheel, CircleShape({100, 0}, 30)}, tangent, {0, 30}, tangent, {118, 24}, {{100, 30}}},
        {{wheel, CircleShape({100, 0}, 30)}, tangent, {0, 30}, tangent, {100, -30}, {{82, -24}}},
        {{wheel, CircleShape({100, 0}, 30)}, tangent, {0, -30}, tangent, {118, -24}, {{100, -30}}},
        {{CircleShape({10, 0}, 100), wheel}, tangent, {0, 30}, tangent, {110, 0}, {}},
    };
    // Two rows worked out: from (50, 0) the tangents to the wheel of radius 30 touch at x = 30 *
    // 30 / 50 = 18 and y = 24 or -24, and the pointer chooses the side. A line tangent to the
    // wheel and perpendicular to the floor must be upright, so it slides from (-18, 24) to x = -30
    // and ends at (-30, 200).
    for (const auto& c : cases)
        for (const Pose& pose : kPoses) {
            db.CurrentList().clear();
            for (const TGObject& object : c.objects)
                Draw(pose(object));
            // The shapes have to be drawn first, since the first end can only attach to what is
            // already in the list.
            Begin(c.firstKey, pose(c.first));
            EXPECT_THAT(At(c.key, pose(c.pointer)), IsAt(pose(c.expected.value_or(c.pointer))))
                << "row " << &c - cases << ", " << pose;
        }
}

TEST_F(PerpTanSnap, ALineBeginsOnAnythingThatHoldsAShapeAsOnTheShape)
{
    const TGObject floor = LineShape({-100, 200}, {100, 200}), wheel = CircleShape({0, 0}, 30);
    // Gives the shape bare and then inside a group, a symbol and a reference, all in the same
    // place, so one expected point fits all four.
    const auto heldBy = [this](const TGObject& shape) {
        return std::vector{shape, GroupOf({shape}), SymbolOf({shape}, {}, 0, {1, 1}), ReferenceOf({shape})};
    };
    for (const TGObject& holder : heldBy(floor)) {
        db.CurrentList().clear();
        Draw(holder);
        Draw(wheel);
        Begin(Snap::perpendicular, {50, 200});
        // Perpendicular to both floor and wheel, the line has to be upright through the wheel's
        // center, so it moves from x = 50 to x = 0.
        EXPECT_THAT(At(Snap::perpendicular, {30, 0}), IsAt(0, 30)) << int(holder.ObjectType());
    }
    for (const TGObject& holder : heldBy(wheel)) {
        db.CurrentList().clear();
        Draw(holder);
        Draw(floor);
        Begin(Snap::tangent, {-18, 24});
        EXPECT_THAT(At(Snap::perpendicular, {60, 201}), IsAt(-30, 200)) << int(holder.ObjectType());
    }
}

TEST_F(PerpTanSnap, ATangentTouchesAnEllipse)
{
    Draw(BoxShape(T::oval, {-60, -30, 60, 30}));
    Begin(Snap::none, {100, 0});
    // With half axes of 60 and 30, the tangent from (100, 0) touches at x = 60 * 60 / 100 = 36 and
    // y = 30 * sqrt(1 - 0.36) = 24.
    EXPECT_THAT(At(Snap::tangent, {0, 30}), IsAt(36, 24));
}

TEST_F(PerpTanSnap, OutsideASessionThereIsNoAnchorUnlessOneIsAskedFor)
{
    Draw(LineShape({0, 0}, {100, 0}));
    // Setting the anchor is not enough: it counts only once gTGAction asks for it.
    SetPerpTanAnchorPt(&db, {70, 50});
    EXPECT_TRUE(Stays(Snap::perpendicular, {20, 1}));
    gTGAction = kPerpendicularAnchor;
    EXPECT_THAT(At(Snap::perpendicular, {20, 1}), IsAt(70, 0));
    // The flag is added to the anchor action, and the tangent key then gives the perpendicular
    // foot at (70, 0).
    gTGAction |= kSwapTangentAndPerpendicular;
    EXPECT_THAT(At(Snap::tangent, {20, 1}), IsAt(70, 0));
}
