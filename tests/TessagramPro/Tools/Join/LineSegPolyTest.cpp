/*
 * Splits a polygon into sides, changes them and turns them back into a polygon.
 */
#include "TessagramPro/Tools/Join/LineSegPoly.h"

#include "Tessagramdb/Scenes.h"

TEST(LineSegPoly, SidesAreLabelledDroppedAndTurned)
{
    LineSegPoly sides(PolyShape({{0, 0}, {5, 0}, {5, 20}, {0, 20}}));
    ASSERT_EQ(sides.LastIndex(), 2);
    EXPECT_EQ(sides.IndexPlus(2, 1), 0);
    EXPECT_EQ(sides.IndexPlus(0, -1), 2);
    // A length equal to the limit counts as short here, but as long in SetB below.
    sides.LabelShort(5);
    EXPECT_FALSE(sides.Segment(0).IsLong());
    EXPECT_TRUE(sides.Segment(1).IsLong());
    sides.Segment(0).SetB({5, 0}, 5);
    EXPECT_TRUE(sides.Segment(0).IsLong());

    sides.Segment(1).Delete();
    sides.ReverseAndPurge();
    EXPECT_EQ(sides.Segment(0).Angle(), 0);
    const TGObject polygon = sides.ConvertToPolygon();
    EXPECT_TRUE(polygon.Closed());
    // Only the first side gives its start, so (5, 0) is lost with the deleted side.
    EXPECT_EQ(polygon.PolygonRef().Points(), (std::vector<TGPoint>{{0, 20}, {5, 20}, {0, 0}}));
    EXPECT_EQ(LineSegPoly().ConvertToPolygon().PolygonRef().size(), 0);
}
