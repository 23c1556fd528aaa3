/*
 * Checks that MakeCenterLine finds the shape under a point, even inside a group, and adds two
 * crossing lines or, with Option held, a grouped mark.
 */
#include "Tessagramdb/Operations/CenterLines.h"

#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

TEST(CenterLines, CrossTheShapeUnderThePointInTheToolsPen)
{
    TakeArrowTool(centerLineToolID);
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, ArcShape({}, 40, 0, 180));
    group.GroupList().Append(nullptr, LineShape({100, 0}, {200, 0}));
    Scene scene({}, {group});
    EXPECT_FALSE(MakeCenterLine(&scene.db, {150, 0}));
    EXPECT_TRUE(scene.Unchanged());

    // The lines go 30 percent beyond the radius of 40, to 52, and stand beside the group, not in
    // it.
    EXPECT_TRUE(MakeCenterLine(&scene.db, {40, 0}));
    EXPECT_TRUE(scene.Shows({group, LineShape({-52, 0}, {52, 0}), LineShape({0, -52}, {0, 52})}));
    EXPECT_TRUE(scene[2]->Selected() && scene[2]->PenSize() == 0.5);
    EXPECT_TRUE(scene.UndoRestores());
}

TEST(CenterLines, AreRotatedWithARoundRectangle)
{
    TakeArrowTool(centerLineToolID);
    TGObject slot = BoxShape(T::rrect, {-100, -20, 100, 20});
    slot.SetOvalRad(40);
    slot.SetRotationAngle(DegToRad(90));
    Scene scene({}, {slot});
    // Turned by 90 degrees the slot is 40 wide and 200 high, so this point is on its long side.
    // The lines reach 100 + 30 and 20 + 6 from the centre.
    EXPECT_TRUE(MakeCenterLine(&scene.db, {20, 50}));
    EXPECT_TRUE(scene.Shows({slot, LineShape({0, -130}, {0, 130}), LineShape({26, 0}, {-26, 0})}));
}

TEST(CenterLines, WithOptionAreAMarkOfTheirOwnInOneStep)
{
    const KeyInHand option(KeyInHand::kOption);
    for (const auto& [radius, mark, gap] : {std::array<double, 3>{40, 5, 9}, {8, 3, 6}}) {
        TGObject circle = CircleShape({}, radius), group(T::grp);
        circle.Select();
        // Each axis gets three lines: with radius 40 they run from -5 to 5, 9 to 49 and -9 to -49.
        for (const TGPoint axis : {TGPoint(1, 0), TGPoint(0, 1)})
            for (const auto& [from, to] :
                 {std::pair(-mark, mark), {gap, radius + gap}, {-gap, -radius - gap}})
                group.GroupList().Append(nullptr, LineShape(axis * from, axis * to));
        Scene scene({}, {circle});
        EXPECT_TRUE(MakeCenterLine(&scene.db, {radius, 0}));
        EXPECT_TRUE(scene.Shows({circle, group}));
        EXPECT_TRUE(scene.UndoRestores());
    }
}
