/*
 * Checks how objects are joined end to end, first in pairs and then in chains. The pair tests call
 * JoinTwoObjs with a way of treating the ends (meet, bridge or corner) and compare the points of
 * the result. The last test collects parts in a JoinPath from either direction and asks it for the
 * joined object.
 */
#include "TessagramPro/Tools/Join/JoinObjects.h"

#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Join/JoinPath.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

namespace {

// Drops the list of junctions, for tests that look only at the resulting shape.
TGObject Joined(JoinEnds ends, const TGObject& first, const TGObject& second)
{
    std::vector<TGPoint> junctions;
    return JoinTwoObjs(ends, first, second, junctions);
}

// A line keeps its two ends apart from any polygon, so it needs its own branch. Cases that yield a
// line and cases that yield a polygon can then share one comparison.
std::vector<TGPoint> PointsOf(const TGObject& object)
{
    if (object.ObjectType() == T::line)
        return {object.Line().p1, object.Line().p2};
    return object.PolygonRef().Points();
}

} // namespace

TEST(JoinObjects, LinesBecomeOneLineOnlyWhereTheyGoOn)
{
    const TGObject level = LineShape({0, 0}, {90, 0});
    // All cases start from the level line that ends at (90, 0). A meeting line to (120, 0) goes
    // straight on, so the corner at 90 vanishes, but one back to (40, 0) must keep it. In the
    // first bridge the near end is 100, so the second line is turned and the result ends at 130.
    // The corner case moves both ends to (100, 0), where the two lines would cross.
    const std::tuple<JoinEnds, TGLine, std::vector<TGPoint>> cases[] = {
        {JoinEnds::meet, {{90, 0}, {120, 0}}, {{0, 0}, {120, 0}}},
        {JoinEnds::meet, {{90, 0}, {40, 0}}, {{0, 0}, {90, 0}, {40, 0}}},
        {JoinEnds::meet, {{90, 0}, {90, 50}}, {{0, 0}, {90, 0}, {90, 50}}},
        {JoinEnds::bridge, {{130, 0}, {100, 0}}, {{0, 0}, {130, 0}}},
        {JoinEnds::bridge, {{100, 10}, {100, 50}}, {{0, 0}, {90, 0}, {100, 10}, {100, 50}}},
        {JoinEnds::corner, {{100, 10}, {100, 50}}, {{0, 0}, {100, 0}, {100, 50}}},
    };
    for (const auto& [ends, line, expected] : cases)
        EXPECT_EQ(PointsOf(Joined(ends, level, LineShape(line.p1, line.p2))), expected);
}

TEST(JoinObjects, ALineThatRunsBackKeepsItsPlaceInAChain)
{
    // The first join yields three points on one level. The turning point (90, 0) must survive the
    // next join too, or the chain would lose the stretch from 40 to 90.
    const TGObject back = Joined(JoinEnds::meet, LineShape({0, 0}, {90, 0}), LineShape({90, 0}, {40, 0}));
    EXPECT_EQ(PointsOf(Joined(JoinEnds::meet, back, LineShape({40, 0}, {40, -30}))),
              (std::vector<TGPoint>{{0, 0}, {90, 0}, {40, 0}, {40, -30}}));
}

TEST(JoinObjects, TwoSplinesGoOnAsOne)
{
    const auto spline = [](const std::vector<TGPoint>& nodes) {
        TGObject object;
        ConvertPolyToSpline({}, PolyShape(nodes), object);
        return object;
    };
    const TGObject joined =
        Joined(JoinEnds::meet, spline({{0, 0}, {30, 40}, {60, 0}}), spline({{60, 0}, {90, -40}, {120, 0}}));
    // The reference is one spline through all five nodes. Equal points mean that the curve was
    // computed anew across (60, 0), not just put together from two finished curves.
    const TGObject whole = spline({{0, 0}, {30, 40}, {60, 0}, {90, -40}, {120, 0}});
    ASSERT_TRUE(IsSplineID(&joined));
    EXPECT_EQ(joined.GroupList()[0].PolygonRef().Points(), whole.GroupList()[0].PolygonRef().Points());
}

TEST(JoinObjects, EveryPairRunsFromTheFirstToTheSecondAndKeepsItsShape)
{
    // Each kind starts at the given point and ends 40 to its right, so the expected ends are the
    // same for all pairs.
    const auto kinds = [](TGPoint from) {
        std::vector objects{LineShape(from, from + TGPoint(40, 0)),
                            PolyShape({from, from + TGPoint(20, 10), from + TGPoint(40, 0)}),
                            PolyShape({from, from + TGPoint(20, 30), from + TGPoint(40, 0)}, T::smooth),
                            ArcShape(from + TGPoint(20, 0), 20, 270, 180)};
        TGObject bezier(T::bez);
        bezier.SetPolygonRef(TGPolygonRef({from, from, from + TGPoint(5, 20), from + TGPoint(35, 30),
                                           from + TGPoint(40, 0), from + TGPoint(40, 0)}));
        objects.push_back(bezier);
        return objects;
    };
    for (const JoinEnds ends : {JoinEnds::meet, JoinEnds::bridge}) {
        const double gap = ends == JoinEnds::meet ? 0 : 15;
        for (const TGObject& first : kinds({0, 0})) {
            for (const TGObject& second : kinds({40 + gap, 0})) {
                std::vector<TGPoint> junctions;
                const TGObject joined = JoinTwoObjs(ends, first, second, junctions);
                ASSERT_TRUE(joined.NotEmptyObject());
                TGPoint start, end;
                GetFirstLastPts(joined, start, end);
                EXPECT_TRUE(LiesAt(start, {0, 0}, 1e-6));
                EXPECT_TRUE(LiesAt(end, {80 + gap, 0}, 1e-6));
                // Ends that meet share one junction; a bridge has one at either side of the gap.
                EXPECT_EQ(junctions.size(), ends == JoinEnds::meet ? 1 : 2);
                const std::vector<TGPoint> outline = Outline(joined);
                // Ends alone would not reveal a distorted curve, so the outline points of both
                // parts must lie within 0.1 of the joined outline.
                for (const TGObject& part : {first, second})
                    for (const TGPoint& point : Outline(part))
                        EXPECT_LT(DistanceTo(outline, point), 0.1);
            }
        }
    }
}

TEST(JoinObjects, EndsThatMeetAreClosed)
{
    // The limit for closing lies between 0.4 and 0.6. When it closes, the last point of the
    // polygon moves exactly onto the first, (0, 0).
    for (const auto [gap, closed] : {std::pair(0.4, true), {0.6, false}}) {
        TGObject triangle = PolyShape({{0, 0}, {50, 0}, {50, 50}, {gap, 0}});
        ReviewForClosed(triangle);
        EXPECT_EQ(triangle.Closed(), closed);
        EXPECT_EQ(triangle.PolyPoints(3), closed ? TGPoint() : TGPoint(gap, 0));

        TGObject drop =
            Joined(JoinEnds::meet, ArcShape({50, 0}, 50, 270, 180), LineShape({100, 0}, {gap, 0}));
        ReviewForClosed(drop);
        EXPECT_EQ(drop.Closed(), closed);
    }
    // A circle has no free ends, so the join gives an empty object.
    EXPECT_TRUE(Joined(JoinEnds::meet, CircleShape({0, 0}, 5), LineShape({5, 0}, {9, 0})).EmptyObject());
}

TEST(JoinObjects, AChainRunsThroughThePickedObjectWhicheverWayItsPartsWereDrawn)
{
    TGDB db;
    const auto given = [&db](const TGObject& object) {
        db.CurrentList().Append(&db, object);
        return db.CurrentList().LastObject();
    };
    const std::vector<TGPoint> way{{0, 0}, {50, 0}, {50, 40}, {90, 40}};
    const auto part = [&](size_t from, size_t to, size_t open) {
        // The last argument is the end at which the path goes on. It differs from the end of the
        // line where the part was drawn against the path.
        return PathObj(given(LineShape(way[from], way[to])), way[from], way[to], way[open]);
    };
    std::vector<TGPoint> junctions;
    JoinPath onwards(JoinDir::fromEnd), backwards(JoinDir::fromStart);
    onwards.AddToPath(part(0, 1, 1));
    onwards.AddToPath(part(2, 1, 2));
    onwards.AddToPath(part(2, 3, 3));
    // The argument is the index of the last part to include: 2 takes the three parts, and 1 takes
    // two, which have three points.
    EXPECT_EQ(PointsOf(onwards.Joined(2, junctions)), way);
    EXPECT_EQ(PointsOf(onwards.Joined(1, junctions)).size(), 3);

    // Here parts are added from the far end towards the start, yet the result must still read from
    // the first point of the way to the last.
    backwards.AddToPath(part(2, 3, 2));
    backwards.AddToPath(part(2, 1, 1));
    backwards.AddToPath(part(0, 1, 0));
    EXPECT_EQ(PointsOf(backwards.Joined(2, junctions)), way);
}
