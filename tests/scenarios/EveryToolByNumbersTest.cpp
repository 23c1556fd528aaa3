// Every tool applies typed values, whatever was undone before.

#include "EveryTool.h"
#include "Tessagram/Application/Commands.h"

namespace {

struct EveryToolByNumbers : EveryTool
{
    EveryToolByNumbers() { window->setUpdatesEnabled(false); } // saves time
};

} // namespace

/// Undo selects the objects that it restores. The next entry must accept typed values nevertheless.
TEST_F(EveryToolByNumbers, AValueTypedAfterUndoCountsAsItDidBefore)
{
    const quint64 place = UndoPlace();
    const auto takeBack = [&] {
        if (UndoPlace() != place)
            Undo();
        ASSERT_EQ(UndoPlace(), place);
        window->showView({0, 0}, 1);
    };
    const auto typed = [&] {
        TypeThroughEntry(0);
        player->Run();
        GiveUp();
        const std::vector<TGObject> result = Objects();
        takeBack();
        return result;
    };
    for (const TGPickboardItemRef& tool : BoundTools()) {
        SCOPED_TRACE(tool->ToolName().toStdString());
        if (tool->ToolID().IsOneOf({advancedTextToolID, leaderTextToolID, kPeopleToolID, kSquiggleToolID,
                                    fwSquiggleToolID, fwRubberStampToolID}))
            continue; // they wait for typing, or draw something else the second time
        if (tool->ToolType() == TGToolType::drawing)
            continue; // its entries start by deselecting everything, and there are many such tools
        db->UnselectAll();
        SetCurrentTool(tool);
        db->SelectAll();
        const std::vector<TGObject> expected = typed();
        db->SelectAll();
        PerformCommand(cmdClear);
        Undo();
        ASSERT_EQ(db->CountSelected(), Clutter().size());
        EXPECT_TRUE(SameShapes(typed(), expected));
    }
}
