/*
 * Drives an UndoManager through a one-number document whose setter registers its own reversal.
 * Running such an action calls the setter again, and what that registers becomes the redo entry,
 * or the undo entry during a redo. The tests check grouping, the limit on levels, the place marker
 * and actions that call back into the manager.
 */
#include "Platform/UndoManager.h"

#include <gtest/gtest.h>

using Platform::UndoManager;

namespace {

// A document with a single number. Setting it registers an undo action, as real documents do.
struct Undo : testing::Test
{
    void Set(int newValue, const QString& title = {})
    {
        // The old value is captured before the assignment below; afterwards the action would
        // restore the new one.
        undo.Register([this, old = value] { Set(old); }, title);
        value = newValue;
    }

    UndoManager undo;
    int value = 0;
};

} // namespace

TEST_F(Undo, GoesBackAndForthOneEntryForOneRegistration)
{
    Set(1, "One");
    Set(2, "Two");
    undo.Undo();
    EXPECT_EQ(value, 1);
    EXPECT_EQ(undo.UndoTitle(), "One");
    EXPECT_EQ(undo.RedoTitle(), "Two");
    undo.Undo();
    EXPECT_EQ(value, 0);
    EXPECT_FALSE(undo.CanUndo());
    // With nothing left to undo, this must neither change the value nor disturb the two redo
    // entries.
    undo.Undo();
    undo.Redo();
    undo.Redo();
    EXPECT_EQ(value, 2);
    EXPECT_EQ(undo.UndoTitle(), "Two");
    EXPECT_FALSE(undo.CanRedo());

    undo.Undo();
    Set(5);
    EXPECT_FALSE(undo.CanRedo()) << "a new change leaves nothing to redo";
}

TEST_F(Undo, AGroupIsOneEntryAndIsUndoneBackwards)
{
    undo.BeginGroup("Move");
    Set(1);
    // The inner group joins the outer one, and a group without registrations leaves no entry.
    // Undoing runs 3, 2, 1 backwards and ends at 0; forward order would end at 2.
    undo.BeginGroup();
    Set(2);
    undo.EndGroup();
    Set(3);
    undo.EndGroup();
    undo.BeginGroup("Nothing happened");
    undo.EndGroup();

    EXPECT_EQ(undo.UndoStackDescription(), "(1 entries) Move");
    undo.Undo();
    EXPECT_EQ(value, 0);
    EXPECT_EQ(undo.UndoRedoStackDescription(), "(0 entries) \n(1 entries) Move");
    undo.Redo();
    EXPECT_EQ(value, 3);
}

TEST_F(Undo, KeepsTheNewestLevels)
{
    undo.SetLevels(2);
    for (int i = 1; i <= 5; ++i)
        Set(i);
    // Two levels remain of five, so undoing leads from 5 over 4 to 3.
    while (undo.CanUndo())
        undo.Undo();
    EXPECT_EQ(value, 3);
    while (undo.CanRedo())
        undo.Redo();
    EXPECT_EQ(value, 5);
}

TEST_F(Undo, ItsPlaceTellsWhetherAnythingChanged)
{
    Set(1);
    const quint64 saved = undo.Place();
    Set(2);
    EXPECT_NE(undo.Place(), saved);
    undo.Undo();
    EXPECT_EQ(undo.Place(), saved);
    undo.Undo();
    EXPECT_NE(undo.Place(), saved);
    undo.Redo();
    EXPECT_EQ(undo.Place(), saved);
    undo.Undo();
    Set(1);
    EXPECT_NE(undo.Place(), saved) << "another step, though as many as when it was saved";

    const quint64 now = undo.Place();
    undo.SetLevels(1);
    Set(2);
    undo.Undo();
    EXPECT_EQ(undo.Place(), now) << "the step that led there is forgotten";
    undo.Clear();
    EXPECT_EQ(undo.Place(), now);
}

TEST_F(Undo, AnActionMayClearTheManagerOrAskToUndo)
{
    Set(1);
    // This action registers nothing and only asks for another undo, which would take the value
    // back to 0 if it were obeyed.
    undo.Register([this] { undo.Undo(); });
    undo.Undo();
    EXPECT_EQ(value, 1) << "an undo within an undo does nothing";

    undo.Register([this] {
        Set(7);
        undo.Clear();
    });
    undo.Undo();
    EXPECT_FALSE(undo.CanUndo());
    EXPECT_FALSE(undo.CanRedo());
}
