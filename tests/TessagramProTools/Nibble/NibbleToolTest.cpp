/*
 * Checks how lines, arcs and extension lines get shorter or longer at one end. The fixture plays
 * clicks with the tool itself, while the NibbleJob tests call NibbleAt directly with amounts, a
 * direction and a place. NibbleAt hands back a changed copy, or nothing if there is nothing to
 * change there, and leaves the drawing as it was, so several calls can start from the same object.
 */
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramProTools/Nibble/NibbleJob.h"

namespace {

using T = TGObjectType;

constexpr TGToolID kNibble = TGUUID::Literal("5c1e7a94-2f60-4d3b-9b18-e07f3a6d52c1");

/// If the user has set no amounts, those of witness lines are used: 4.5 shorter, 8 longer.
class Nibble : public ProceduralScenario
{
protected:
    // The expected 4.5 and 8 come from the dimension setup, so it is put at its defaults before a
    // test begins.
    Nibble() { db->SetDimensionSetup(TGDimensionSettings()); }

    void ExpectOf(const TGObject& object, const std::function<void()>& gesture, const TGObject& result)
    {
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect({object}, kNibble, work, {result});
    }

    const TGObject level = LineShape({100, 200}, {400, 200});
};

TEST_F(Nibble, ShortensTheEndThatIsClickedAndLengthensItWithAlt)
{
    ExpectOf(
        level,
        [&] {
            Clicking({350, 200});
        },
        LineShape({100, 200}, {395.5, 200}));
    ExpectOf(
        level,
        [&] {
            Clicking({150, 200});
        },
        LineShape({104.5, 200}, {400, 200}));
    ExpectOf(
        level,
        [&] {
            player->KeyDown(Qt::Key_Alt);
            Clicking({350, 200}).KeyUp(Qt::Key_Alt);
        },
        LineShape({100, 200}, {408, 200}));
    // Its 9 points are exactly twice the 4.5 to be taken off. The line is left as it is, although
    // half of it would remain.
    const TGObject shortLine = LineShape({100, 200}, {109, 200});
    ExpectOf(
        shortLine,
        [&] {
            Clicking({102, 200});
        },
        shortLine);
    ExpectOf(
        level,
        [&] {
            Pressing({350, 200}).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Release(At({350, 200}));
        },
        level);
}

TEST(NibbleJob, ChangesTheEndOfAnArcEitherWayRound)
{
    const double change = 5 / 50.0; // radians
    aNibbleRec set;
    // Both amounts are equal, so the result does not depend on which of them counts.
    set.Trim.OnPaper = set.Extend.OnPaper = 5;
    set.Trim.ToScale = set.Extend.ToScale = 5;
    for (const bool reversed : {false, true}) {
        TGDB db;
        TGObject arc = ArcShape({0, 0}, 50, 0, 90);
        if (reversed)
            arc.ReverseArc();
        db.CurrentList().Append(&db, arc);
        for (const bool trims : {true, false}) {
            // About 5.73 degrees for 5 points on a radius of 50. The sign is turned for
            // lengthening, so the same expected arcs serve both ways.
            const double degrees = RadToDeg(trims ? change : -change);
            const auto atTop = NibbleAt(&db, set, trims, {0, -50}),
                       atRight = NibbleAt(&db, set, trims, {50, 0});
            ASSERT_TRUE(atTop && atRight);
            // At the top the start moves, so the sweep must change by the same angle to keep the
            // other end at 90. At the right only the sweep changes.
            EXPECT_TRUE(SameShapes({atTop->changed}, {ArcShape({0, 0}, 50, degrees, 90 - degrees)}));
            EXPECT_TRUE(SameShapes({atRight->changed}, {ArcShape({0, 0}, 50, 0, 90 - degrees)}));
        }
    }
}

TEST(NibbleJob, MeasuresAlongAnEllipse)
{
    aNibbleRec set;
    set.Trim = set.Extend = {9, 9};
    for (const Pose& pose : kPoses)
        for (const TGRect& ellipse : {TGRect(0, 0, 200, 60), TGRect(0, 0, 60, 200)})
            for (const bool trims : {true, false}) {
                TGDB db;
                const TGObject arc = pose(ArcShape(ellipse, 20, 130));
                db.CurrentList().Append(&db, arc);
                db.SetViewRect(arc.Bounds());
                TGPoint ends[2];
                arc.GetArcPoints(ends[0], ends[1]);
                const std::vector<TGPoint> places = Outline(arc);
                for (const int end : {0, 1}) {
                    // The third point from either end of the outline is near the end that is
                    // meant, but not on it.
                    const auto nibbled =
                        NibbleAt(&db, set, trims, end == 0 ? places[2] : places[places.size() - 3]);
                    ASSERT_TRUE(nibbled) << pose;
                    TGPoint changed[2];
                    nibbled->changed.GetArcPoints(changed[0], changed[1]);
                    // The change is measured along the curve, which an equal angle would not give
                    // on an ellipse.
                    EXPECT_NEAR(ArcPerimeter(&nibbled->changed) - ArcPerimeter(&arc), trims ? -9 : 9, 1e-6);
                    EXPECT_TRUE(EqualTPt(changed[1 - end], ends[1 - end], 1e-6)) << pose;
                }
            }
}

TEST(NibbleJob, ChangesAnExtensionLineWhereItBegins)
{
    TGDB db;
    TGObject dimension(T::grp);
    dimension.SetSpecialGroupKind(TGGroupType::linearDim);
    for (const TGObject& part :
         {LineShape({0, 50}, {100, 50}), LineShape({0, 0}, {0, 58}), LineShape({100, 0}, {100, 58})})
        SelectAppendObj(part, dimension.GroupList());
    db.CurrentList().Append(&db, dimension);
    // The place is 30 from the beginning of the extension line and 28 from its far end, yet the
    // beginning is what changes: without amounts set, it goes from 0 to 4.5.
    const auto nibbled = NibbleAt(&db, {}, true, {100, 30});
    ASSERT_TRUE(nibbled);
    EXPECT_EQ(nibbled->changed.GroupList()[2].Line(), TGLine({100, 4.5}, {100, 58}));
    EXPECT_EQ(db.CurrentList()[0].GroupList()[2].Line(), TGLine({100, 0}, {100, 58}));
    EXPECT_FALSE(NibbleAt(&db, {}, true, {50, 50}));
}

} // namespace
