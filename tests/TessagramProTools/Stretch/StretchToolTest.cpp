/*
 * Turns and scales a hook about a centre with the stretch tool, by clicks and by typed values.
 * Beginning plays the opening steps, and each gesture then supplies the point that decides factor
 * and angle. The expected results fit a centre at (300, 250) and a reference distance of 100 to
 * the right, so a click 50 above the centre halves the hook and turns it by 90 degrees. Options
 * come from the global gScaleRotate, which the destructor resets.
 */
#include "TessagramPro/TurningScenario.h"
#include "TessagramProTools/Scale/ScaleSettings.h"
#include "Tessagramdb/Commands/ToolRemark.h"

namespace {

class StretchTool : public TurningScenario
{
protected:
    ~StretchTool() override { gScaleRotate = {}; }

    static TGObject Stretched(double factor, double angle)
    {
        TGObject hook = Hook(angle);
        // Scaling evenly and turning about the same centre can be done in either order, so the
        // turned hook is simply scaled here.
        for (TGPoint& point : hook.PolygonRef().Points())
            point = kApex + (point - kApex) * factor;
        return hook;
    }
    void ExpectOf(const std::function<void()>& gesture, const Shapes& result)
    {
        ExpectOfAll(
            {Hook()}, fwStretchToolID, [&] { Beginning(), gesture(); }, result);
    }
    void ClickWith(Qt::Key key, TGPoint point) { player->KeyDown(key), Clicking(point).KeyUp(key); }
};

TEST_F(StretchTool, TakesTheReferencePointWhereItIsClickedOrTyped)
{
    ExpectOf([&] { Clicking({300, 200}); }, {Stretched(0.5, 90)});
    // The typed fields are percentage, length and angle, and an empty one is left open. One inch
    // is 72 points, which against the reference distance of 100 gives 0.72.
    ExpectOf([&] { Typing({"150", "", "-30"}); }, {Stretched(1.5, -30)});
    ExpectOf([&] { Typing({"", "1\""}); }, {Stretched(0.72, 0)});
    // The pointer is as near to the ray as a hand may tremble, and farther off.
    ExpectOf([&] { player->Move(At({420, 253})), Typing({"200"}); }, {Stretched(2, 0)});
    ExpectOf(
        [&] {
            player->Move(At({400, 270})), Typing({"200"});
        },
        {Stretched(2, -RadToDeg(std::atan2(20, 100)))});
}

TEST_F(StretchTool, ShiftOrTheOptionsKeepItOnItsRay)
{
    // The point is projected onto the ray: (350, 100) lies 50 to the right of the centre, which
    // gives 0.5 whatever its height.
    ExpectOf([&] { ClickWith(Qt::Key_Shift, {350, 100}); }, {Stretched(0.5, 0)});
    gScaleRotate.ScaleAndRotate = false;
    // Here the point lies 50 to the left, and the hook is halved without being mirrored.
    ExpectOf([&] { Clicking({250, 100}); }, {Stretched(0.5, 0)});
}

TEST_F(StretchTool, OptionMakesACopy)
{
    ExpectOf([&] { ClickWith(Qt::Key_Alt, {300, 200}); }, {Hook(), Stretched(0.5, 90)});
}

TEST_F(StretchTool, SaysWhenAPlacedDrawingStays)
{
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"Stretch",
         [&] {
             Beginning(), Clicking({300, 200});
         }},
        {"Spin", [&] { Dragging(kApex, OnRay(0)), Clicking(OnRay(90)); }},
        {"Linear Duplicate",
         [&] {
             Dragging({100, 100}, {300, 200});
         }},
    };
    for (const auto& [tool, gesture] : cases) {
        db->Clear();
        // The placed drawing can't be changed by these tools, so one of the two selected objects
        // stays and the remark counts it.
        Given({Hook(), Placed(Hook())});
        db->SelectAll();
        ChooseNamed(tool);
        gesture();
        player->Run();
        EXPECT_EQ(RemarkOfLastPress(), "1 reference stays as it is") << tool;
    }
}

TEST_F(StretchTool, PensAloneAreNeitherTurnedNorCopied)
{
    gScaleRotate.ScaleWhat = kScalePens;
    Given({Hook()});
    db->SelectAll();
    Choose(fwStretchToolID);
    // The point lies 300 to the right of the centre, so the factor is 3 even though it is also 150
    // higher. Alt would otherwise make a copy.
    Beginning(), ClickWith(Qt::Key_Alt, {600, 100}), player->Run();
    ASSERT_TRUE(SameShapes(Objects(), {Hook()}));
    EXPECT_DOUBLE_EQ(Objects()[0].PenSize(), 3 * Hook().PenSize());
}

TEST_F(StretchTool, NothingIsPlacedOnTheCentreOrAfterACancel)
{
    ExpectOf([&] { Clicking(kApex); }, {Hook()});
    ExpectOf([&] { Clicking(OnRay(0)); }, {Hook()});
    ExpectOf([&] { player->Move(At({300, 200})), Typing({"50"}, Qt::Key_Escape); }, {Hook()});
}

TEST_F(StretchTool, APlainTurnLeavesTheTextOfDimensions)
{
    TGObject dimension = LineShape({100, 100}, {200, 100}, TGObjectType::dimLine);
    dimension.SetTextSize(12);
    Given({dimension});
    db->SelectAll();
    Choose(fwStretchToolID);
    // The angles 15, 30, 45, 60 and 75 add up to 225. Repeated turns would reveal a text size that
    // shrinks a little each time.
    for (int angle = 15; angle < 90; angle += 15)
        Beginning(), Typing({"", "", QString::number(angle)}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {LineShape(Turned({100, 100}, 225), Turned({200, 100}, 225))}));
    EXPECT_EQ(Objects()[0].TextSize(), 12);
}

} // namespace
