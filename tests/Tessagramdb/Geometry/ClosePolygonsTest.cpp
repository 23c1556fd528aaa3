#include "Tessagramdb/Geometry/ClosePolygons.h"

#include "Tessagramdb/Scenes.h"

using Points = std::vector<TGPoint>;

TEST(ClosePolygons, TheFirstPointIsRepeatedOnce)
{
    const Points closed{{0, 0}, {10, 0}, {0, 10}, {0, 0}};
    for (const Points& points : {closed, Points(closed.begin(), closed.end() - 1)}) {
        TGObject polygon = PolyShape(points);
        polygon.SetClosed(false);
        MakeClosedPoly(polygon);
        EXPECT_TRUE(polygon.Closed());
        EXPECT_EQ(polygon.PolygonRef().Points(), closed);
    }
}

TEST(ClosePolygons, ABezierEndsInItsFirstNode)
{
    Scene scene({}, {PolyShape({{0, 0}, {0, 0}, {0, 30}, {40, 30}, {40, 0}, {40, 0}}, TGObjectType::bez)});
    const double open = TotalLength(scene.Objects());
    for (int times = 0; times < 2; ++times) {
        MakeClosedBez(scene[0]);
        EXPECT_TRUE(scene[0]->Closed());
        EXPECT_EQ(scene[0]->PolygonRef().size(), 12);
        EXPECT_NEAR(TotalLength(scene.Objects()), open + 40, 0.01);
    }
}
