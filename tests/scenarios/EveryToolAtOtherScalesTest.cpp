// For tools that work on objects, typed values count at the scale of the objects' layer, whichever layer is
// current.

#include "EveryTool.h"
#include "Platform/Defaults.h"
#include "Tessagramdb/Layers/TGLayer.h"

namespace {

/// These tools create new objects, which belong to the current layer.
const QStringList kMakeSomethingNew{"Extension Arc",        "Joggle",     "Angle, 2 Faces",
                                    "Dual Dimension, Face", "Pivot Line", "Super Arrow"};

const QStringList kDoOtherwiseEachTime{"Squiggle", "Rubber Stamp"};

struct EveryToolAtOtherScales : EveryTool
{
    std::vector<TGObject> OfAllLayers() const
    {
        std::vector<TGObject> objects = LiveObjects(db->GuideLineList());
        for (const auto& layer : *db->Layers())
            std::ranges::copy(LiveObjects(layer->LayerList()), std::back_inserter(objects));
        return objects;
    }
    std::vector<TGObject> Result(const TGPickboardItemRef& tool, const std::shared_ptr<TGLayer>& current)
    {
        db->ChangeCurrentLayer(current);
        const quint64 place = UndoPlace();
        SetCurrentTool(tool);
        db->UnselectAll();
        if (NeedsOf(tool->ToolID()) == ToolNeeds::selection)
            db->SelectAll();
        TypeThroughEntry(0);
        player->Run();
        GiveUp();
        const std::vector<TGObject> result = OfAllLayers();
        if (UndoPlace() != place)
            Undo();
        EXPECT_EQ(UndoPlace(), place);
        window->showView({0, 0}, 1);
        return result;
    }

    void ExpectTheScaleOfTheObjects()
    {
        const Platform::TemporaryDefault allLayers{"TX10_AllLayers", true};
        const std::shared_ptr<TGLayer> detail = db->CurrentLayer();
        detail->SetEffectiveScale(20);
        const std::shared_ptr<TGLayer> plan = db->AddLayer();
        plan->SetEffectiveScale(50);
        for (const TGPickboardItemRef& tool : BoundTools()) {
            const bool worksOnObjects =
                NeedsOf(tool->ToolID()) != ToolNeeds::nothing || tool->ToolID() == kMovePointsToolID;
            if (!worksOnObjects || kMakeSomethingNew.contains(tool->ToolName()) ||
                kDoOtherwiseEachTime.contains(tool->ToolName()))
                continue;
            SCOPED_TRACE(tool->ToolName().toStdString());
            const std::vector<TGObject> expected = Result(tool, detail);
            EXPECT_TRUE(SameShapes(Result(tool, plan), expected));
        }
    }
};

} // namespace

TEST_F(EveryToolAtOtherScales, WorksOnObjectsAtTheirOwnScale)
{
    ExpectTheScaleOfTheObjects();
}

TEST_F(EveryToolAtOtherScales, WorksOnMembersOfAGroupAtTheirOwnScale)
{
    db->SelectAll();
    db->GroupSelected();
    ExpectTheScaleOfTheObjects();
}
