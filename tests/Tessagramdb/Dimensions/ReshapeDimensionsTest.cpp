/*
 * Drags handles of finished dimensions and expects the same group that drawing the dimension
 * afresh at the new place would give. The fixture makes the dimensions, Dragged() reshapes one
 * without touching the original, and Alike() compares the outcome with a newly made one. Part
 * numbers are positions in the group, so parts must keep their order. Most tests call the
 * reshaping directly; one goes through ResizeLinDim() in a scene to check the stored object and
 * undo.
 */
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"

#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Snap/Snapping.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

namespace {

/// Whether both have the same parts, and show the same text at the same position.
testing::AssertionResult Alike(const TGObject& actual, const TGObject& expected)
{
    // The first part of a dimension carries its text, so text, text position and pen are compared
    // on that part before the shapes of the whole group.
    const TGObject &a = actual.GroupList()[0], &b = expected.GroupList()[0];
    if (a.DimText() != b.DimText())
        return testing::AssertionFailure() << "it reads " << a.DimText().toStdString();
    if (auto text = LiesAt(a.TextRect().MidPt(), b.TextRect().MidPt(), 1e-6); !text)
        return text << " for the text";
    if (bool(a.PenPattern()) != bool(b.PenPattern()))
        return testing::AssertionFailure() << "only one has a pen";
    return SameShapes(LiveObjects(actual.GroupList()), LiveObjects(expected.GroupList()));
}

// Gives each test an empty database and the arrow tool in hand. Dimensions made here are not added
// to that database; tests that need stored objects build a Scene.
class ReshapeDimensions : public testing::Test
{
protected:
    ReshapeDimensions() { TakeArrowTool(); }

    TGObject Dragged(const TGObject& before, unsigned long part, TGPoint to, long handle = kFirstEndHandle)
    {
        return ReshapedDimension(&db, before, handle, part, to, db.EffectiveScale());
    }

    // Holds Shift only while the dimension is made, so that it runs along a and b in turned poses
    // too. The key is let go on return, before any drag.
    TGObject Linear(const TGPoint& a, const TGPoint& b, const TGPoint& place)
    {
        const KeyInHand aligned(KeyInHand::kShift);
        return MakeDimensionObject(&db, {a, b}, place);
    }

    /// An angle around the origin, with legs of 40 units.
    TGObject Angle(double from, double to, double radius)
    {
        // The place lies one degree inside the second leg, on the side of the first, and so
        // selects which way round is measured. From 0 to 260 it is at 259, within the large angle;
        // from 0 to -25 it is at -24.
        const TGPoint a = Polar(40, from), place = Polar(radius, to + (from < to ? -1 : 1));
        return MakeDimensionObject(&db, a, place, a, {}, {}, Polar(40, to));
    }

    TGDB db;
};

} // namespace

TEST_F(ReshapeDimensions, ALinearOneBecomesWhatWouldBeDrawnThere)
{
    for (const Pose& pose : kPoses)
        for (const double length : {144, 20}) {
            SCOPED_TRACE(testing::Message() << pose << ", length " << length);
            // Points are written as if the dimension lay flat, and the pose then moves starts,
            // targets and expected results alike.
            const auto at = [&pose](double h, double v) { return pose(TGPoint(h, v)); };
            const TGObject before = Linear(at(0, 0), at(length, 0), at(0, 30));
            const TGObject untouched = before.Copy();
            // Parts 0 and 3 both move the dimension line. Only the distance from the measured
            // points counts: the 7 along the line has no effect, the 90 does.
            for (const unsigned long part : {0, 3})
                EXPECT_TRUE(
                    Alike(Dragged(before, part, at(7, 90)), Linear(at(0, 0), at(length, 0), at(0, 90))));
            EXPECT_TRUE(Alike(Dragged(before, 1, at(-9, 0)), Linear(at(-9, 0), at(length, 0), at(0, 30))));
            // The second point is pulled past the first, so the dimension now runs the other way.
            EXPECT_TRUE(
                Alike(Dragged(before, 2, at(-length, 0)), Linear(at(0, 0), at(-length, 0), at(0, 30))));
            // At (0, -5) the second point would be level with the first along the dimension line,
            // giving a length of 0, so the drag is refused.
            EXPECT_TRUE(Alike(Dragged(before, 2, at(0, -5)), before)) << "nothing would be left to measure";
            EXPECT_TRUE(Alike(before, untouched));
        }
}

TEST_F(ReshapeDimensions, AWitnessLineSurvivesBeingDraggedOntoTheDimensionLine)
{
    // The first drag puts the end of the witness line at v = 30, exactly on the dimension line,
    // which leaves it without length. The second drag has to recover its direction all the same.
    const TGObject flat = Dragged(Linear({0, 0}, {144, 0}, {0, 30}), 2, {100, 30});
    EXPECT_TRUE(Alike(Dragged(flat, 2, {72, 0}), Linear({0, 0}, {72, 0}, {0, 30})));
}

TEST_F(ReshapeDimensions, AnAngleBecomesWhatWouldBeDrawnThere)
{
    for (const Pose& pose : kPoses)
        for (const bool outside : {false, true})
            for (const double way : {1, -1}) {
                SCOPED_TRACE(testing::Message() << pose << ", outside " << outside << ", way " << way);
                const auto angle = [&](double from, double to, double radius) {
                    // A way of -1 mirrors all angles. Arrows are put outside before posing, on the
                    // expected dimension too, so a drag has to preserve them.
                    TGObject dimension = Angle(from * way, to * way, radius);
                    if (outside)
                        InitDimArcArrowsOutside(dimension);
                    return pose(dimension);
                };
                const TGObject before = angle(0, 60, 70);
                // The direction of 200 degrees is ignored, and only the distance of 120 from the
                // vertex becomes the new radius.
                EXPECT_TRUE(Alike(Dragged(before, 0, pose(Polar(120, 200))), angle(0, 60, 120)));
                EXPECT_TRUE(Alike(Dragged(before, 1, pose(Polar(40, -25 * way))), angle(-25, 60, 70)));
                // Crossing the first leg turns the angle over: from 0 to -25 it measures 25
                // degrees, not 335.
                EXPECT_TRUE(Alike(Dragged(before, 2, pose(Polar(40, -25 * way))), angle(0, -25, 70)));
                // A large angle stays large while its leg moves on, so 260 becomes 270 and not the
                // 90 degrees on the other side.
                EXPECT_TRUE(
                    Alike(Dragged(angle(0, 260, 70), 2, pose(Polar(40, 270 * way))), angle(0, 270, 70)));
                // Past a full turn the count starts again: 350 dragged on to 20 reads 20, not 370.
                EXPECT_TRUE(
                    Alike(Dragged(angle(0, 350, 70), 2, pose(Polar(40, 20 * way))), angle(0, 20, 70)));
                // At the vertex the radius would be 0, so nothing changes.
                EXPECT_TRUE(Alike(Dragged(before, 0, pose(TGPoint())), before));
            }
}

TEST_F(ReshapeDimensions, ACircleGainsAndLosesItsLeader)
{
    const TGObject circle = CircleShape({300, 200}, 50);
    // The circle has radius 50. These places are about 14, 100 and 141 units from its center, and
    // crossing the circle is what adds or removes the leader.
    const TGPoint inside(310, 190), outside(380, 260), elsewhere(200, 100);
    for (const bool diameter : {false, true})
        for (const bool arrowOutside : {false, true}) {
            const auto made = [&](const TGPoint& place) {
                TGObject dimension = MakeDimensionObject(&db, circle, place, diameter);
                if (arrowOutside)
                    InitCDArrowsOutside(dimension);
                return dimension;
            };
            EXPECT_TRUE(Alike(Dragged(made(inside), 0, {280, 210}), made({280, 210})));
            EXPECT_TRUE(Alike(Dragged(made(outside), 0, elsewhere), made(elsewhere)));
            const TGObject gained = Dragged(made(inside), 0, outside);
            EXPECT_TRUE(Alike(gained, made(outside)));
            // Alike() does not look at the attributes of the leader, so they are compared here.
            EXPECT_EQ(gained.GroupList()[1].AttributeRef(), made(outside).GroupList()[1].AttributeRef());

            // Dragged back inside, the leader stays in the group as an empty object, which keeps
            // the positions of the other parts. The line gets its pen back, with the text turned
            // and centered on it.
            const TGObjectList lost = Dragged(gained, 0, inside).GroupList();
            EXPECT_TRUE(lost[1].EmptyObject() && lost[0].PenPattern());
            EXPECT_TRUE(lost[0].DimFlag(TGDimensionDataRef::rotatedText));
            EXPECT_TRUE(LiesAt(lost[0].TextRect().MidPt(), lost[0].Line().MidPt()));
        }
}

TEST_F(ReshapeDimensions, ARadiusKeepsTouchingItsArc)
{
    const TGObject arc = ArcShape({300, 200}, 50, 90, 90);
    TGObject plate = BoxShape(T::rrect, TGRect({100, 100}, {350, 250}));
    plate.SetOvalRad(100);
    // All four contain the same quarter circle of radius 50 around (300, 200). The corner of the
    // plate is centered at (350 - 50, 250 - 50), and the symbol doubles a radius of 25 and turns a
    // start of 0 to 90.
    for (const TGObject& drawn :
         {arc, plate, GroupOf({arc}), SymbolOf({ArcShape({}, 25, 0, 90)}, {300, 200}, 90, {2, 2})})
        for (const bool diameter : {false, true}) {
            const auto made = [&](const TGPoint& place) {
                return MakeDimensionObject(&db, arc, place, diameter);
            };
            Scene scene({}, {drawn, made({360, 280})});
            // Seen from the center, the first place lies within the quarter that the arc covers
            // and the other three lie outside it.
            for (const TGPoint& place :
                 {TGPoint(380, 210), TGPoint(240, 120), TGPoint(380, 140), TGPoint(240, 280)})
                EXPECT_TRUE(Alike(ReshapedDimension(&scene.db, *scene[1], kFirstEndHandle, 0, place,
                                                    scene.db.EffectiveScale()),
                                  made(place)))
                    << "drawn as " << int(drawn.ObjectType()) << ", diameter " << diameter << ", to "
                    << place.h << " " << place.v;
        }
}

TEST_F(ReshapeDimensions, TheTextOfACircleChangesSidesWithItsLanding)
{
    const TGObject before = MakeDimensionObject(&db, CircleShape({}, 50), {-60, -80}, false);
    // The second end handle moves the end of the landing sideways only, so the 5 is ignored and v
    // stays -80. The text ends 8 units further out.
    const TGObject flipped = Dragged(before, 0, {-90, 5}, kSecondEndHandle);
    EXPECT_TRUE(LiesAt(flipped.GroupList()[1].PolyPoints(2), {-90, -80}));
    EXPECT_TRUE(LiesAt(flipped.GroupList()[0].TextRect().MidRight(), {-98, -80}));

    // Shift pulls the direction from the center to straight up, so the 2 becomes 0. The landing
    // keeps its length of 30, from -60 to -90, and with the gap of 8 the text ends 38 from the
    // knee.
    const KeyInHand shift(KeyInHand::kShift);
    const TGObjectList moved = Dragged(flipped, 0, {2, -100}).GroupList();
    const TGPoint knee = moved[1].PolyPoints(1);
    EXPECT_NEAR(knee.h, 0, 1e-9);
    EXPECT_TRUE(LiesAt(moved[0].TextRect().MidRight(), knee - TGPoint(38, 0)));
}

TEST_F(ReshapeDimensions, ANumberBesideItsCircleStaysAtTheLeaderWhateverPlaceIsChosen)
{
    for (const bool isDrawnAnew : {true, false}) { // older drawings still contain the choice
        TGObject dimension = MakeDimensionObject(&db, CircleShape({}, 50), {-60, -80}, false);
        TGObject& line = dimension.GroupList()[0];
        const TGPoint before = line.TextRect().MidPt();
        // A rebuild replaces this choice with kTextByUser and leaves the text in place. Without a
        // rebuild the choice is still in the group during the drag, which must ignore it.
        line.SetTextJustification(kTextAbove);
        if (isDrawnAnew) {
            RebuildDimension(&db, dimension, 1);
            EXPECT_EQ(line.TextJustification(), kTextByUser);
            EXPECT_TRUE(LiesAt(line.TextRect().MidPt(), before));
        }
        const TGObject longer = Dragged(dimension, 0, {-120, 5}, kSecondEndHandle);
        EXPECT_TRUE(LiesAt(longer.GroupList()[0].TextRect().MidRight(), {-128, -80}));
    }
}

TEST_F(ReshapeDimensions, TheTextOfALeaderFollowsItsLanding)
{
    TGObject leader(T::grp), text;
    leader.SetSpecialGroupKind(TGGroupType::leaderDim);
    CreateTextObject(u"Oak, oiled"_qs, 12, false, false, 0, {}, text);
    // Puts the left edge of the text at 70, which is 8 past the end of the landing at 62.
    text.SetTextCenterPt({70 + text.TextRect().Width() / 2, 20});
    leader.GroupList().Append(&db, PolyShape({{0, 0}, {50, 20}, {62, 20}}));
    leader.GroupList().Append(&db, text);

    // The knee follows the drag while the landing keeps its 12 units and the text its gap of 8:
    // 100, 112, 120.
    const TGObjectList moved = Dragged(leader, 0, {100, 50}).GroupList();
    EXPECT_EQ(moved[0].PolygonRef().Points(), std::vector<TGPoint>({{0, 0}, {100, 50}, {112, 50}}));
    EXPECT_TRUE(LiesAt(moved[1].TextRect().MidLeft(), {120, 50}));

    // The end of the landing goes to 30, left of the knee at 50, so the text changes sides and
    // becomes right-aligned. The original must keep its own alignment.
    const TGObjectList flipped = Dragged(leader, 0, {30, 99}, kSecondEndHandle).GroupList();
    EXPECT_EQ(flipped[0].PolyPoints(2), TGPoint(30, 20));
    EXPECT_TRUE(LiesAt(flipped[1].TextRect().MidRight(), {22, 20}));
    EXPECT_EQ(flipped[1].TextData()->TextAlignmet(), Platform::TextAlignment::Right);
    EXPECT_NE(leader.GroupList()[1].TextData()->TextAlignmet(), Platform::TextAlignment::Right);
}

TEST_F(ReshapeDimensions, AWholeDragIsOneStep)
{
    Scene scene({}, {Linear({0, 0}, {144, 0}, {0, 30})});
    // With the grid on, the end could snap away from 288.
    scene.db.SetGridSnap(false);
    // Tells ResizeLinDim() which part is being dragged, so it has to be set before the call.
    gDimensionGroupIndex = kSecondWitnessPart;
    ResizeLinDim(&scene.db, {288, 0}, scene[0]);
    ASSERT_EQ(scene.Objects().size(), 1u);
    EXPECT_TRUE(Alike(scene.Objects()[0], Linear({0, 0}, {288, 0}, {0, 30})));
    EXPECT_GT(scene[0]->Bounds().right, 287);
    EXPECT_TRUE(scene.UndoRestores());
}

TEST_F(ReshapeDimensions, GroupsWithPartsMissingStayAsTheyAre)
{
    const TGObject circle = CircleShape({}, 50);
    for (TGObject broken :
         {Linear({}, {90, 0}, {0, 30}), Angle(0, 60, 70), MakeDimensionObject(&db, circle, {9, 9}, true)}) {
        // Later parts move up by one, so no kind of dimension has its expected layout any more.
        // Neither the arrow functions, each tried on all three kinds, nor the drag may change such
        // a group.
        broken.GroupList().Delete(1);
        const TGObject before = broken.Copy();
        for (const auto putOutside : {InitDimLineArrowsOutside, InitDimArcArrowsOutside, InitCDArrowsOutside})
            putOutside(broken);
        EXPECT_TRUE(Alike(Dragged(broken, 0, {200, 300}), before));
    }
}
