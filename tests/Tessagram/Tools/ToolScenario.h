#pragma once

#include "scenarios/Scenario.h"

using Shapes = std::vector<TGObject>;

/// For tools that change what is there: a scene, some work with one tool, and what becomes of the scene.
class ToolScenario : public Scenario
{
protected:
    /// The work gives the result in one step; with the scene as result, in none.
    void Expect(const Shapes& scene, const TGToolID& tool, const std::function<void()>& work,
                const Shapes& result)
    {
        db->Clear();
        Given(scene);
        const quint64 before = UndoPlace();
        Choose(tool);
        work();
        EXPECT_FALSE(InEntry());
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
