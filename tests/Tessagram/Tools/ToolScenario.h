#pragma once

#include "scenarios/Scenario.h"

using Shapes = std::vector<TGObject>;

/// For tools that change existing objects. A test consists of a scene, the work with one tool, and the
/// resulting scene.
class ToolScenario : public Scenario
{
protected:
    /// The work must lead to the result in a single undo step, or in none if the result equals the scene.
    void Expect(const Shapes& scene, const TGToolID& tool, const std::function<void()>& work,
                const Shapes& result)
    {
        db->Clear();
        Given(scene);
        const quint64 before = UndoPlace();
        Choose(tool);
        canvas->invalDrawing(); // Clear doesn't do that
        canvas->redrawNow();
        work();
        EXPECT_FALSE(InEntry());
        EXPECT_TRUE(IsRedrawn());
        EXPECT_TRUE(SameShapes(Objects(), result));
        if (!SameShapes(scene, result))
            Undo();
        EXPECT_EQ(UndoPlace(), before);
        EXPECT_TRUE(SameShapes(Objects(), scene));
    }
    void Expect(const Shapes& scene, const TGToolID& tool, const std::vector<TGPoint>& clicks,
                const Shapes& result)
    {
        Expect(
            scene, tool, [&] { Clicks(clicks); }, result);
    }
};
