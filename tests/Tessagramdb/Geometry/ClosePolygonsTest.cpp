/*
 * Closes polygons and Bézier curves that are marked open, and checks that they end exactly in
 * their first point without a surplus copy of it.
 */
#include "Tessagramdb/Geometry/ClosePolygons.h"

#include "Tessagramdb/Scenes.h"

using Points = std::vector<TGPoint>;

TEST(ClosePolygons, TheFirstPointIsRepeatedOnce)
{
    const Points closed{{0, 0}, {10, 0}, {0, 10}, {0, 0}}, rounded{{0, 0}, {10, 0}, {0, 10}, {1e-13, 0}};
    // The third list ends 1e-13 beside the start: that point must be moved onto the first, not
    // followed by another one.
    for (const Points& points : {closed, Points(closed.begin(), closed.end() - 1), rounded}) {
        TGObject polygon = PolyShape(points);
        polygon.SetClosed(false);
        MakeClosedPoly(polygon);
        EXPECT_TRUE(polygon.Closed());
        EXPECT_EQ(polygon.PolygonRef().Points(), closed);
    }
}

TEST(ClosePolygons, ABezierGoesBackToItsFirstNodeAsItsHandlesSay)
{
    const Points level{{0, 0}, {0, 0}, {0, 30}, {40, 30}, {40, 0}, {40, 0}};
    const Points round{{0, -30}, {0, 0}, {0, 30}, {40, 30}, {40, 0}, {40, -30}};
    const Points ring{{0, 0}, {0, 0}, {0, 30}, {40, 30}, {40, 0}, {40, -30}, {0, -30}, {0, 0}, {0, 0}};
    const double bow = TotalLength({PolyShape(level, TGObjectType::bez)});
    // Handles on their nodes give a straight way back of 40, the mirrored handles of round a
    // second bow. The ring already has its closing node, but its first point must take over the
    // handle (0, -30) from the last node.
    for (const auto& [points, length] : {std::pair{level, bow + 40}, {round, 2 * bow}, {ring, 2 * bow}}) {
        TGObject curve = PolyShape(points, TGObjectType::bez);
        curve.SetClosed(false);
        Scene scene({}, {curve});
        // The second call meets a curve that is already closed and must leave it at nine points.
        for (int times = 0; times < 2; ++times) {
            MakeClosedBez(scene[0]);
            EXPECT_TRUE(scene[0]->Closed());
            EXPECT_EQ(scene[0]->PolygonRef().size(), 9);
            EXPECT_EQ(scene[0]->PolygonRef().front(), scene[0]->PolygonRef().GetPoint(6));
            EXPECT_NEAR(TotalLength(scene.Objects()), length, 0.01);
        }
    }
}
