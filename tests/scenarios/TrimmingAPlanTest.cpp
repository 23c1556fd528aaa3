#include "Story.h"

namespace {

using T = TGObjectType;

/// Advanced tools have their own event loop, so a whole gesture is queued and played at once.
class TrimmingAPlan : public Story
{
protected:
    void Along(const std::vector<TGPoint>& points)
    {
        player->Move(At(points.front())).Press(At(points.front()));
        for (const TGPoint& point : points)
            player->Move(At(point));
        player->Release(At(points.back())).Run();
    }
    /// Whether the object at this position in the stacking order has this shape.
    testing::AssertionResult Is(size_t place, const TGObject& shape) const
    {
        return SameShapes({Objects().at(place)}, {shape}, 1e-4);
    }
};

} // namespace

TEST_F(TrimmingAPlan, JoistsKerbAndOutlineEndWhereTheyShould)
{
    // Forty joists that are too long or too short to end at the beam, then the objects around the house.
    const TGObject beam = LineShape({60, 400}, {640, 400});
    Shapes plan{beam};
    for (int joist = 0; joist < 40; ++joist)
        plan.push_back(LineShape({80 + 14.0 * joist, 250}, {80 + 14.0 * joist, 385 + 7.0 * (joist % 5)}));
    const size_t kKerb = plan.size(), kFence = kKerb + 1, kDrain = kKerb + 2, kHouse = kKerb + 3;
    const TGObject wall = LineShape({300, 20}, {300, 230});
    plan.push_back(ArcShape({300, 120}, 80, 270, 180));
    plan.push_back(PolyShape({{120, 220}, {180, 180}, {360, 180}}));
    plan.push_back(
        PolyShape({{140, 210}, {140, 210}, {200, 200}, {280, 200}, {350, 210}, {350, 210}}, T::bez));
    plan.push_back(BoxShape(T::rect, {420, 60, 560, 180}));
    plan.push_back(wall);
    Step(selectionToolID, [&] { Given(plan); });

    Step(fwMultiTrimToolID, [&] {
        With(Qt::Key_Alt, {}, [&] { player->Move(At({70, 400})).Click(At({70, 400})).Run(); });
        Along({{80, 300}, {300, 300}, {640, 300}});
    });
    for (int joist = 0; joist < 40; ++joist)
        EXPECT_TRUE(Is(1 + joist, LineShape({80 + 14.0 * joist, 250}, {80 + 14.0 * joist, 400})));

    const struct
    {
        size_t place;
        TGPoint pick;
        TGObject result;
    } trims[] = {{kKerb, {243.431, 63.431}, ArcShape({300, 120}, 80, 270, 90)},
                 {kFence, {330, 180}, PolyShape({{120, 220}, {180, 180}, {300, 180}})}};
    for (const auto& trim : trims) {
        Step(fwTrimToolID, [&] { Along({trim.pick, {300, 100}}); });
        EXPECT_TRUE(Is(trim.place, trim.result));
        const quint64 place = UndoPlace();
        Along({trim.place == kFence ? TGPoint(280, 180) : trim.pick, {300, 100}});
        EXPECT_EQ(UndoPlace(), place) << "It ends there already.";
    }
    Step(fwTrimToolID, [&] { Along({{170, 205.5}, {300, 100}}); });
    EXPECT_NEAR(Objects().at(kDrain).Bounds().right, 300, 1e-6);
    EXPECT_EQ(Objects().at(kDrain).Bounds().left, 140);

    // An opening for a door, then a part that is hidden under the roof.
    Step(fwScissorsToolID, [&] { Along({{440, 60}, {460, 60}, {480, 60}}); });
    ASSERT_TRUE(Is(kHouse, PolyShape({{480, 60}, {560, 60}, {560, 180}, {420, 180}, {420, 60}, {440, 60}})));
    // After a tap on Shift, the next part is not removed, but dashed.
    player->After(0.05).KeyDown(Qt::Key_Shift).After(0.05).KeyUp(Qt::Key_Shift).Run();
    Step(fwScissorsToolID, [&] { Along({{560, 100}, {560, 120}, {560, 140}}); });
    // The floor is now a separate shape, below the walls.
    EXPECT_TRUE(Objects().at(kHouse + 2).Dashed());
    EXPECT_TRUE(Is(kHouse + 2, LineShape({560, 100}, {560, 140})));
    EXPECT_TRUE(SameShapes({Objects().back()}, {wall}));

    UndoAndRedoEverything();
}
