/*
 * Checks that a double line of width 20 has its two edges where its offset type puts them: left of
 * the drawn path, right of it, or 10 to either side. Each case is read as plain lines, as a linked
 * group and as a closed band.
 */
#include "TessagramPro/Tools/Offsets/DoubleLine.h"

#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Scenes.h"

using T = TGObjectType;
using Shapes = std::vector<TGObject>;

TEST(DoubleLine, HasItsEdgesWhereTheTypeSays)
{
    // The path runs right and then down, so `left` pushes it outwards and a negative value
    // inwards. corner(20) is 120 + 120 long and corner(0) is 100 + 100, which gives a band of 20 *
    // (240 + 200) / 2 = 20 * 220.
    const auto corner = [](double left) {
        return PolyShape({{0, -left}, {100 + left, -left}, {100 + left, 100}});
    };
    const struct
    {
        DoubleLine line;
        Shapes edges, linked;
        double area; ///< between the edges
    } cases[] = {
        {{kOffsetLeft, 20}, {corner(0), corner(20)}, {corner(0), corner(20)}, 20 * 220},
        {{kOffsetRight, 20}, {corner(0), corner(-20)}, {corner(0), corner(-20)}, 20 * 180},
        {{kOffsetCentered, 20}, {corner(10), corner(-10)}, {corner(0), corner(10), corner(-10)}, 20 * 200},
    };
    for (const auto& each : cases) {
        EXPECT_TRUE(SameShapes(each.line.Lines(corner(0)), each.edges));
        const TGObject linked = each.line.Linked(corner(0)), band = each.line.Band(corner(0), true);
        EXPECT_TRUE(SameShapes(LiveObjects(linked.GroupList()), each.linked));
        // The first member is the path itself, drawn unless it lies between the edges.
        EXPECT_EQ(linked.GroupList()[0].PenPattern() == kNonePat(), each.line.type == kOffsetCentered);
        EXPECT_EQ(OffstInfosOf(linked).size(), each.linked.size() - 1);
        EXPECT_NEAR(ObjectArea(&band), each.area, 1e-6);
        EXPECT_EQ(band.FillPattern(), band.PenPattern());
    }
    for (const aOffsetType type : {kOffsetLeft, kOffsetRight, kOffsetCentered}) {
        // Without a width the two edges coincide, and a single line must come back.
        EXPECT_TRUE(SameShapes(DoubleLine{type, 0}.Lines(corner(0)), {corner(0)}));
        EXPECT_TRUE(SameShapes({DoubleLine{type, 0}.Linked(corner(0))}, {corner(0)}));
    }

    TGObject road = corner(0);
    road.SetPenPattern(kNonePat());
    road.SetFillPattern(kBlackPat());
    EXPECT_EQ(cases[2].line.Band(road, true).FillPattern(), kBlackPat());
}
