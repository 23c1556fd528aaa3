/*
 * Checks the tool that draws a center line between the two faces of a wall. The fixture draws
 * faces 40 units apart, turned and shifted by a pose so that nothing is level, and chooses the
 * tool. The tests then drag across the wall or type its thickness, and measure the new line.
 */
#include "TessagramPro/ProceduralScenario.h"

namespace {

class WallCenterLine : public ProceduralScenario
{
protected:
    static constexpr TGToolID kTool{TGUUID::Literal("e08cd1a3-9d7d-45be-a3f8-b14eb55a04cc")};

    WallCenterLine()
    {
        Given({mPose(LineShape({0, 0}, {200, 0})), mPose(LineShape({0, 40}, {200, 40}))});
        Choose(kTool);
    }

    // The slope of 3 to 4 gives a direction of (0.8, 0.6), so a result that is right only for
    // level walls fails.
    const Pose mPose{std::atan2(3, 4), {300, 150}};
};

TEST_F(WallCenterLine, LiesInTheMiddleAlongTheFaces)
{
    const quint64 place = UndoPlace();
    // The drag crosses the wall at an angle. The center line must still be in the middle.
    Dragging(mPose({100, 0}), mPose({120, 40})).Run();
    ASSERT_EQ(Objects().size(), 3);
    const TGLine mark = Objects().back().Line();
    // The middle is expected level with the end of the drag, at 120 along the wall and 20, half
    // the thickness, across it.
    const TGPoint along = mPose({1, 0}) - mPose({0, 0}), middle = mPose({120, 20});
    EXPECT_LT(LineLength((mark.p1 + mark.p2) / 2, middle), 0.01);
    EXPECT_NEAR(std::abs((mark.p2 - mark.p1).Normalized().Dot(along)), 1, 1e-9);
    Undo();

    // These clicks hit no face. They must leave neither an object nor an undo step behind.
    Clicking({100, 300}), Clicking({100, 300}).Run();
    Clicking({100, 300}), Tapping(Qt::Key_Escape).Run();
    EXPECT_EQ(Objects().size(), 2);
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(WallCenterLine, RunsAlongAWallInASymbol)
{
    TGSymbolDataRef bath;
    for (const TGObject& face : {LineShape({0, 0}, {200, 0}), LineShape({0, 40}, {200, 40})})
        bath.List().Append(nullptr, face);
    TGObject symbol(TGObjectType::user);
    symbol.UserData().SetSymbolData(bath);
    symbol.SetSymbolPt(mPose({0, 0}));
    symbol.SetSymbolAngle(mPose.angle);
    TGObject group(TGObjectType::grp);
    group.GroupList().Append(nullptr, symbol);
    // The faces are now nested in a symbol, then in a symbol within a group, so the tool has to
    // apply the placement to find their direction.
    for (const TGObject& placed : {symbol, group}) {
        db->Clear();
        Given({placed});
        Dragging(mPose({100, 0}), mPose({120, 40})).Run();
        ASSERT_EQ(Objects().size(), 2);
        const TGLine mark = Objects().back().Line();
        const TGPoint along = mPose({1, 0}) - mPose({0, 0});
        EXPECT_NEAR(std::abs((mark.p2 - mark.p1).Normalized().Dot(along)), 1, 1e-9);
    }
}

TEST_F(WallCenterLine, RunsAlongTheFaceWhenTheThicknessIsTypedAtOnce)
{
    Clicking(mPose({100, 0})), Typing({u"1\""_qs}).Run();
    ASSERT_EQ(Objects().size(), 3);
    const TGLine mark = Objects().back().Line(), face = Objects().front().Line();
    // One inch is 72 units, so the line lies 36 from the clicked face. The typed value counts, not
    // the 40 units to the other face. Measuring both ends also proves that it is parallel.
    for (const TGPoint& end : {mark.p1, mark.p2})
        EXPECT_NEAR(LineLength(end, PerpendicularPt(face.p1, face.p2, end)), 36, 0.01);
}

} // namespace
