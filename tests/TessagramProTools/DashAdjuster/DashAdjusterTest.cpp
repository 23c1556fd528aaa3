/*
 * Drags on dashed lines and arrowheads and checks how the tool rescales them. The height of the
 * drag sets the factor, 1 + up / 50, unless a percentage is typed while the button is down. Each
 * test places its object, plays a press, moves, keys and a release, and then reads the attributes
 * of the last object.
 */
#include "TessagramProTools/SettingScenario.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Commands/ToolRemark.h"

namespace {

class DashAdjuster : public SettingScenario
{
protected:
    DashAdjuster() { Choose(fwDashAdjusterToolID); }

    static TGObject Dashed(std::vector<double> dashes)
    {
        TGObject line = LineShape({100, 300}, {400, 300});
        line.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, std::move(dashes))));
        return line;
    }
    std::vector<double> Dashes() const { return Last().Dash()->Dashes(); }
};

TEST_F(DashAdjuster, ADragUpMakesDashesCoarserWithinLimits)
{
    const struct
    {
        // Units moved upwards; a negative value drags down. 50 gives a factor of 2 and 280 gives
        // 6.6. At -200 the factor would be negative, so the pattern stops at {1, 0.5} and keeps
        // its proportion of 2 to 1.
        double up;
        std::vector<double> dashes;
    } drags[] = {{50, {12, 6}}, {280, {39.6, 19.8}}, {-200, {1, 0.5}}};
    for (const auto& drag : drags) {
        db->Clear();
        Given({Dashed({6, 3})});
        Dragging({200, 300}, {200, 300 - drag.up}).Run();
        ASSERT_EQ(Dashes().size(), 2u);
        EXPECT_NEAR(Dashes()[0], drag.dashes[0], 1e-6);
        EXPECT_NEAR(Dashes()[1], drag.dashes[1], 1e-6);
    }
}

TEST_F(DashAdjuster, AClickChangesNothing)
{
    // 0.3 and 0 lie below the smallest dash that a drag down leaves, so they would change if the
    // limit were applied without any movement.
    Given({Dashed({0.3, 0, 4})});
    const quint64 place = UndoPlace();
    Clicking({200, 300}).Run();
    With({Qt::Key_Control}, [&] { Dragging({200, 300}, {200, 300}); });
    EXPECT_EQ(Dashes(), (std::vector<double>{0.3, 0, 4}));
    db->CurrentList()[0].SetLocked(true);
    Dragging({200, 300}, {200, 250}).Run();
    // One comparison covers the click, the drag of no length with Control, and the real drag on a
    // locked line.
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(DashAdjuster, ATypedPercentageIsTakenAtOnce)
{
    Given({Dashed({6, 3})});
    Pressing({200, 300}).Move(At({200, 290}));
    Typing({"250"});
    Releasing({200, 290}).Run();
    // 250 % of 6 and 3. The pointer is 10 units up, which alone would give {7.2, 3.6}, and no
    // Return is needed before the release.
    EXPECT_EQ(Dashes(), (std::vector<double>{15, 7.5}));
}

TEST_F(DashAdjuster, ShiftKeepsTheLengthOfAnArrowhead)
{
    TGObject arrow = LineShape({100, 300}, {400, 300});
    arrow.SetArrow2(TGSharedResource<TGLineEndType>(TGLineEndType({10, 4}, TGArrowType::arrow, 0)));
    arrow.SetArrowAtEnd(true);
    Given({arrow});
    Dragging({200, 300}, {200, 275}).Run();
    EXPECT_EQ(Last().Arrow2()->Location(), TGPoint(15, 6));
    Undo();
    // Shift goes down after the press and comes up after the release, so it holds during the whole
    // drag. The factor is 1.5 again, but it reaches the second measure alone: 4 becomes 6 and 10
    // stays.
    Pressing({200, 300}).KeyDown(Qt::Key_Shift).Move(At({200, 275}));
    Releasing({200, 275}).KeyUp(Qt::Key_Shift).Run();
    EXPECT_EQ(Last().Arrow2()->Location(), TGPoint(10, 6));
    Undo();
    Pressing({200, 300});
    // 200 % is outside the range for arrowheads, so the size stays and the remark names the
    // limits. Dashes accept 250 %.
    Typing({"200"}).Release(At({200, 300})).Run();
    EXPECT_EQ(Last().Arrow2()->Location(), TGPoint(10, 4));
    EXPECT_EQ(RemarkOfLastPress(), "Takes more than 10 % and less than 190 %");
}

TEST_F(DashAdjuster, ADimensionWithExtensionLinesHasItsArrowheadsOnItsParts)
{
    ChooseNamed(u"Dimension, Line with Witness"_qs);
    Clicks({{100, 350}, {400, 350}, {250, 300}});
    // The arrowhead belongs to the first part of the group. It is looked up anew at each call, so
    // the second call sees the result of the drag.
    const auto head = [this] { return Last().GroupList()[0].Arrow1()->Location(); };
    const TGPoint before = head();
    Choose(fwDashAdjusterToolID);
    Dragging({150, 300}, {150, 275}).Run();
    EXPECT_EQ(head(), before * 1.5);
}

} // namespace
