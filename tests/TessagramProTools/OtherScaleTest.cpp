// A detail is on a layer at 1 : 10, and a plan on the current layer at 1 : 50. Sizes for changes to the
// detail, and lengths that are picked up from it, must be measured at 1 : 10.

#include "Platform/Defaults.h"
#include "TessagramProTools/SettingScenario.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Layers/TGLayer.h"

namespace {

// Sets up the two layers. Objects() reads the current one, the plan, and Detail() the other, so a
// test can tell where a change has landed.
class ToolsOnAnotherLayer : public SettingScenario
{
protected:
    // The layer has to be remembered before AddLayer makes another one current. SetScale then
    // applies to the new layer, and the detail keeps its 1 : 10.
    ToolsOnAnotherLayer() : mDetail(db->CurrentLayer())
    {
        mDetail->SetEffectiveScale(10);
        db->AddLayer();
        SetScale(50);
    }

    void GivenDetail(const Shapes& shapes)
    {
        // Makes the whole scene one step to undo, because the shapes are appended directly to the
        // layer.
        db->SetUndo();
        for (const TGObject& shape : shapes)
            mDetail->LayerList().Append(db, shape);
    }
    Shapes Detail() const { return LiveObjects(mDetail->LayerList()); }

private:
    const Platform::TemporaryDefault mAllLayers{"TX10_AllLayers", true};
    const std::shared_ptr<TGLayer> mDetail;
};

TEST_F(ToolsOnAnotherLayer, CountSizesAtItsScale)
{
    const TGObject level = LineShape({100, 200}, {400, 200}), upright = LineShape({250, 100}, {250, 300});
    const struct
    {
        TGToolID tool;
        const char* key;
        QVariantMap settings;
        Shapes scene;
        std::function<void()> gesture;
        Shapes result;
    } rows[] = {
        {fwLineBreakToolID,
         "LineBreakSet",
         {{"ToScale", true}, {"TrimAmt", 100.0}},
         {upright, level},
         [&] {
             // The 100 to be cut off are 10 on paper, on either side of the crossing at 250. At 1
             // : 50 the gap would run from 248 to 252.
             Dragging({150, 200}, {250, 140});
         },
         {upright, LineShape({100, 200}, {240, 200}), LineShape({260, 200}, {400, 200})}},
        {fwStretchToolID,
         "ScaleRotate",
         {},
         {level},
         [&] {
             db->SelectAll();
             Clicking({100, 200}), Clicking({400, 200}), player->Move(At({390, 200}));
             // The first value stays empty. The second, in inches, is 200 points, so 20 on paper:
             // the line ends at 120.
             Typing({"", "200 / 72"});
         },
         {LineShape({100, 200}, {120, 200})}},
        {fwWallTrimToolID,
         "WallTrimSet",
         {{"Radiused", true}, {"ToScale", true}, {"Radius", 200.0}},
         {LineShape({100, 200}, {500, 200}), LineShape({100, 210}, {500, 210}),
          LineShape({300, 206}, {300, 400}), LineShape({310, 220}, {310, 400})},
         [&] {
             // The radius of 200 is 20 on paper. The lower line therefore stops 20 before 300 and
             // goes on 20 after 310, and the uprights begin 20 below 210.
             Dragging({280, 180}, {330, 230});
         },
         {LineShape({100, 200}, {500, 200}), LineShape({100, 210}, {280, 210}),
          LineShape({330, 210}, {500, 210}), LineShape({300, 230}, {300, 400}),
          LineShape({310, 230}, {310, 400}), ArcShape({280, 230}, 20, 0, 90),
          ArcShape({330, 230}, 20, 270, 90)}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.key);
        Set(row.key, row.settings);
        GivenDetail(row.scene);
        Choose(row.tool);
        row.gesture();
        player->Run();
        EXPECT_TRUE(SameShapes(Detail(), row.result));
        EXPECT_TRUE(Objects().empty());
        // One step for the tool and one for the scene, so that the next row starts with an empty
        // detail.
        Undo(), Undo();
    }
}

TEST_F(ToolsOnAnotherLayer, TakeOverLengthsAtItsScale)
{
    GivenDetail({LineShape({100, 200}, {200, 200})});
    const auto altClick = [&] { With({Qt::Key_Alt}, [&] { Clicking({150, 200}); }); };
    Choose(fwFixedLineToolID);
    altClick();
    // A line of 100 at 1 : 10 stands for 1000. At the plan's scale it would be 5000.
    EXPECT_NEAR(Setting("FLineToolSet").toMap()["Lgth"].toDouble(), 1000, 1e-6);
    Given({LineShape({100, 300}, {200, 300})});
    db->CurrentList()[0].Select();
    Choose(linearRepeatToolID);
    EXPECT_TRUE(RemarkOfScale().isEmpty());
    // Even with this default off, the length is taken from the line on the other layer, and at the
    // scale of that layer.
    const Platform::TemporaryDefault onlyCurrentLayer("TX10_AllLayers", false);
    altClick();
    EXPECT_NEAR(Setting("RepeatSet").toMap()["Length"].toDouble(), 1000, 1e-6);
}

TEST_F(ToolsOnAnotherLayer, SayWhichScaleCountsBeforeTheFirstClick)
{
    GivenDetail({LineShape({100, 200}, {200, 200})});
    db->SelectAll();
    Choose(linearMoveToolID);
    // The pointer only moves, because the remark must be there before a click.
    Move({300, 300});
    EXPECT_EQ(RemarkOfScale(), u"Measured at 1 : 10");

    // If an object on the current layer is selected, too, the scale of the current layer counts.
    Given({LineShape({100, 300}, {200, 300})});
    Choose(selectionToolID);
    db->SelectAll();
    Choose(linearMoveToolID);
    Move({310, 300});
    EXPECT_EQ(RemarkOfScale(), u"Measured at 1 : 50");
}

} // namespace
