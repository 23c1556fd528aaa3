#pragma once

#include "scenarios/Scenario.h"

/// A long piece of work, divided into steps that can be undone one by one.
class Story : public Scenario
{
protected:
    using Shapes = std::vector<TGObject>;

    /// Works with one tool. The work must be a single undo step.
    void Step(const TGToolID& tool, const std::function<void()>& work)
    {
        mBefore.push_back(Objects());
        Choose(tool);
        canvas->redrawNow();
        work();
        EXPECT_FALSE(InEntry());
        EXPECT_TRUE(IsRedrawn());
    }
    void Step(const TGToolID& tool, const std::vector<TGPoint>& clicks)
    {
        Step(tool, [&] { Clicks(clicks); });
    }

    /// Whether the last step removed exactly the objects in `gone`, and added exactly those in `come`.
    testing::AssertionResult Replaced(const Shapes& gone, const Shapes& come) const
    {
        Shapes now = Objects(), expected = mBefore.back();
        now.insert(now.end(), gone.begin(), gone.end());
        expected.insert(expected.end(), come.begin(), come.end());
        return SameShapes(now, expected);
    }
    testing::AssertionResult Added(const Shapes& come) const { return Replaced({}, come); }

    void With(Qt::Key key, const QString& text, const std::function<void()>& work)
    {
        Hold(key, text);
        work();
        LetGo(key);
    }
    /// Types into the fields of the edit bar, starting with the one that Tab opens.
    void TypeValues(const QStringList& values)
    {
        for (const QString& value : values) {
            Key(Qt::Key_Tab);
            Type(value);
        }
    }

    /// The drawing must return to each of its states, in both directions.
    void UndoAndRedoEverything()
    {
        std::vector<Shapes> states = mBefore;
        states.push_back(Objects());
        for (size_t step = mBefore.size(); step-- > 0;) {
            Keys({Qt::Key_Control, Qt::Key_Z});
            ASSERT_TRUE(Identical(Objects(), states[step])) << "undoing step " << step;
        }
        EXPECT_FALSE(document->UndoManager()->CanUndo());
        for (size_t step = 0; step < mBefore.size(); ++step) {
            Keys({Qt::Key_Control, Qt::Key_Shift, Qt::Key_Z});
            ASSERT_TRUE(Identical(Objects(), states[step + 1])) << "redoing step " << step;
        }
    }

private:
    std::vector<Shapes> mBefore; ///< the objects before each step
};
