#include "TessagramPro/ProceduralScenario.h"

namespace {

class LineBreakTool : public ProceduralScenario
{
protected:
    const TGObject pipe = LineShape({100, 200}, {400, 200});
    const TGObject duct = LineShape({250, 100}, {250, 300});
};

TEST_F(LineBreakTool, DragsFromTheLineToWhatItPasses)
{
    const Shapes broken{LineShape({100, 200}, {241, 200}), LineShape({259, 200}, {400, 200})};
    // At the crossing itself the pipe lies in front.
    for (const TGPoint end : {TGPoint(250, 140), TGPoint(250, 200)})
        Expect({duct, pipe}, fwLineBreakToolID,
               [&] {
                   Dragging({150, 200}, end).Run();
               },
               {duct, broken[0], broken[1]});
}

TEST_F(LineBreakTool, ADimensionIsCoveredAndNotCut)
{
    TGObject dimension(TGObjectType::dimLine);
    dimension.SetLine({{100, 200}, {400, 200}});
    dimension.SetDimFlags(1); // the arrows are inside
    const auto drag = [&] { Dragging({150, 200}, {250, 140}).Run(); };
    Given({dimension, duct});
    Choose(fwLineBreakToolID);
    drag();
    ASSERT_EQ(Objects().size(), 3u);
    EXPECT_EQ(Objects()[1].ObjectType(), TGObjectType::oval); // hides the dimension, under the duct
    Undo();
    Expect({dimension, LineShape({450, 100}, {450, 300})}, fwLineBreakToolID,
           [&] {
               Dragging({150, 200}, {450, 140}).Run();
           },
           {dimension, LineShape({450, 100}, {450, 300})});
}

TEST_F(LineBreakTool, LeavesAloneWhatIsLockedMissedOrGivenUp)
{
    Given({pipe, duct});
    Given({LineShape({0, 0}, {9, 9})});
    Undo();
    db->CurrentList()[0].SetLocked(true);
    const quint64 place = UndoPlace();
    Choose(fwLineBreakToolID);
    Dragging({150, 200}, {250, 140}).Run();
    Dragging({250, 140}, {330, 290}).Run();
    Pressing({250, 140}).Move(At({150, 200}));
    Tapping(Qt::Key_Escape);
    Releasing({150, 200}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {pipe, duct}));
    EXPECT_EQ(UndoPlace(), place);
    EXPECT_TRUE(document->UndoManager()->CanRedo());
}

} // namespace
