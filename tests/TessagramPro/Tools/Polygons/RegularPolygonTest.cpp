/*
 * Checks that a hexagon's size is measured between opposite corners or opposite sides, as its
 * second argument says.
 */
#include "TessagramPro/Tools/Polygons/RegularPolygon.h"

#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

TEST(RegularPolygon, IsSizedAcrossItsCornersOrItsFlats)
{
    // A size of 10 across the corners puts the first one 5 from the center, at 105, and the
    // seventh point repeats it.
    const TGObject byCorners = RegularPolygon(6, true, 10).GetObj({100, 50});
    EXPECT_TRUE(byCorners.Closed());
    ASSERT_EQ(byCorners.PolygonRef().size(), 7);
    EXPECT_EQ(byCorners.PolygonRef().front(), TGPoint(105, 50));
    EXPECT_EQ(byCorners.PolygonRef().back(), TGPoint(105, 50));

    EXPECT_NEAR(RegularPolygon(6, false, 10).GetObj({}).Bounds().Height(), 10, 1e-12);
    EXPECT_NEAR(RegularPolygon(6, false, 10).GetObj(true, {}).Bounds().Width(), 10, 1e-12);
}
