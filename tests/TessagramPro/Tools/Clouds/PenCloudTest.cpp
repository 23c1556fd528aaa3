#include "TessagramPro/ProceduralScenario.h"

namespace {

class PenCloud : public ProceduralScenario
{
};

TEST_F(PenCloud, FollowsThePathThatIsDrawn)
{
    Choose(TGToolID(TGUUID::Literal("f8c88988-da78-4750-8a00-9e172eb648e8")));
    const quint64 place = UndoPlace();
    const auto draw = [&](Qt::Key last) {
        Dragging({100, 300}, {100, 150});
        Dragging({500, 300}, {500, 450});
        Tapping(last).Run();
    };
    draw(Qt::Key_Escape);
    EXPECT_TRUE(Objects().empty());
    EXPECT_EQ(UndoPlace(), place);
    draw(Qt::Key_Return);
    ASSERT_EQ(Objects().size(), 1);
    const TGObject cloud = Objects().front();
    EXPECT_EQ(cloud.ObjectType(), TGObjectType::bez);
    // The cloud runs from end to end across the top, and each scallop is longer than its chord.
    EXPECT_EQ(Outline(cloud).front(), TGPoint(100, 300));
    EXPECT_EQ(Outline(cloud).back(), TGPoint(500, 300));
    EXPECT_LT(cloud.Bounds().top, 190);
    EXPECT_GT(ObjectPerimeter(&cloud), 550);
    Undo();
    EXPECT_EQ(UndoPlace(), place);
}

} // namespace
