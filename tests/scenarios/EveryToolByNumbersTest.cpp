// Every tool applies typed values, whatever was undone before.

#include "EveryTool.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/Geometry/Coincidence.h"

#include <QAbstractButton>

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

/// With Shift, the angle is constrained or free, or the shape is a square.
TEST_F(EveryToolByNumbers, ATypedSizeCountsWithEveryOptionAndShift)
{
    const auto sizeDrawn = [&](const TGPoint& start, const TGPoint& distance) {
        Click(start); // connected lines begin elsewhere
        const TGPoint pointer = TGDrawingToolBase::toolInSession()->pts().front() + distance;
        Move(pointer);
        Key(Qt::Key_Tab);
        Type("3");
        Hold(Qt::Key_Shift);
        Click(pointer);
        LetGo(Qt::Key_Shift);
        const std::vector<TGObject> guides = LiveObjects(db->GuideLineList());
        const TGObject drawn = guides.empty() ? Objects().back() : guides.back();
        if (!guides.empty())
            Undo();
        return drawn.Bounds().Size();
    };
    db->Clear();
    db->SetObjectSnap(false);
    for (const TGToolID& tool : {lineToolID, rectangleToolID, roundRectangleToolID, regularPolygonToolID}) {
        Choose(tool);
        QList<QAbstractButton*> buttons{nullptr}; // first without a change
        if (const QWidget* const options = window->toolSettingsController()->controllerForContainedView())
            buttons += options->findChildren<QAbstractButton*>();
        QList<QAbstractButton*> chosenBefore = buttons;
        chosenBefore.removeIf([](const QAbstractButton* button) { return !button || !button->isChecked(); });
        for (QAbstractButton* const button : buttons) {
            SCOPED_TRACE(
                qPrintable(CurrentTool()->ToolName() + (button ? u": "_qs + button->text() : QString())));
            if (button)
                button->click();
            const TGPoint size = sizeDrawn({300, 100}, {100, 50});
            EXPECT_TRUE(SamePoint(sizeDrawn({200, 250}, {200, 100}), size));
        }
        for (QAbstractButton* const button : chosenBefore)
            button->click();
    }
}
