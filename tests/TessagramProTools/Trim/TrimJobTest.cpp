/*
 * Cuts back or lengthens objects to an edge, with the expected results kept in tables. A TrimJob
 * is made from an edge and the point where it was picked; TrimObject and TrimBoth only collect
 * pieces in a TrimObjList, and Place then writes them into the drawing. ExpectTrims runs a table
 * in each pose of kPoses, so shapes are written down once in a simple position and turned by the
 * pose. The last tests ask for the crossings without trimming.
 */
#include "TessagramProTools/Trim/TrimJob.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Scenes.h"

namespace {

using T = TGObjectType;

// One row of a table: object, picked at pick, is trimmed to edge, picked at edgePick, and has to
// become result. A result equal to the object means that nothing may change.
struct Trim
{
    const char* what;
    TGObject object;
    TGPoint pick;
    TGObject edge;
    TGPoint edgePick;
    TGObject result;
};

TGObject Upright(double h)
{
    return LineShape({h, -50}, {h, 50});
}

/// A straight curve, with control points apart from its nodes.
TGObject Curve(double from, double to)
{
    const double third = (to - from) / 3;
    // The points come in threes, with each node between its two control points; at the outer ends
    // these coincide with the node. With the inner ones at the thirds, the curve runs evenly from
    // one end to the other.
    return PolyShape({{from, 0}, {from, 0}, {from + third, 0}, {to - third, 0}, {to, 0}, {to, 0}}, T::bez);
}

const TGObject kLine = LineShape({0, 0}, {100, 0});
// Angles start at the top and run clockwise, so this arc goes from (0, -100) to (100, 0). An
// upright at 90 meets it at arcsin 0.9, or 64.158 degrees, and a level line at 60 meets its
// extension at 90 + 36.87 = 126.87.
const TGObject kArc = ArcShape({0, 0}, 100, 0, 90);
const TGObject kHook = PolyShape({{0, 0}, {100, 0}, {100, 60}});
const TGObject kHookFromEnd = PolyShape({{100, 60}, {100, 0}, {0, 0}});
const TGObject kDiagonal = LineShape({60, -40}, {140, 40}); ///< through the corner of kHook
const TGObject kBox = BoxShape(T::rect, {60, -30, 90, 30});
const TGObject kEllipse = BoxShape(T::oval, {60, -30, 90, 30});

/// An invisible cut leads across kLine, from the plate's upper left corner to its hole.
const TGObject kPlate = [] {
    // kLine is picked against this plate at (90, 0). If the cut ran from (60, -30) to the hole's
    // corner at (100, 20), it would cross kLine at 84, nearer to the pick than the left side at
    // 60. The expected 60 shows that the cut does not count.
    TGPolygonRef plate;
    for (const TGRect& outline : {TGRect(60, -30, 160, 60), TGRect(100, 20, 120, 40)})
        CombinePolys(plate, TGPolygonRef(outline));
    return PolyShape(plate.Points());
}();

// For a line the pick says which part is kept: with an edge at 40, a pick at 20 leaves 0 to 40 and
// a pick at 80 leaves 40 to 100. For an open polygon the picked end leg moves its free end
// instead, so kHook picked at 20 begins at 40 and keeps its corner. Where the edge offers several
// crossings its own pick decides: on kEllipse, (88, 15) leads to 90 and not to 60.
const Trim kTrims[] = {
    {"a line keeps the part that was picked",
     kLine,
     {20, 0},
     Upright(40),
     {40, 10},
     LineShape({0, 0}, {40, 0})},
    {"also behind the edge", kLine, {80, 0}, Upright(40), {40, 10}, LineShape({40, 0}, {100, 0})},
    {"it is lengthened", kLine, {20, 0}, Upright(140), {140, 10}, LineShape({0, 0}, {140, 0})},
    {"or ends there already", kLine, {100, 0}, Upright(100), {100, 10}, kLine},
    {"the edge goes on", kLine, {20, 0}, LineShape({40, 10}, {40, 20}), {40, 15}, LineShape({0, 0}, {40, 0})},
    {"parallels do not meet", kLine, {20, 0}, LineShape({0, 9}, {50, 9}), {20, 9}, kLine},
    {"of a rectangle the side counts", kLine, {20, 0}, kBox, {90, 10}, LineShape({0, 0}, {90, 0})},
    {"inside it the nearer one", kLine, {20, 0}, kBox, {65, 3}, LineShape({0, 0}, {60, 0})},
    {"of a plate with a hole only what is seen", kLine, {20, 0}, kPlate, {90, 0}, LineShape({0, 0}, {60, 0})},
    {"of an oval the nearer crossing", kLine, {20, 0}, kEllipse, {88, 15}, LineShape({0, 0}, {90, 0})},
    {"an arc keeps the part that was picked",
     kArc,
     {10, -99.5},
     Upright(90),
     {90, -10},
     ArcShape({0, 0}, 100, 0, 64.158067)},
    {"it grows from the end that was picked",
     kArc,
     {99.5, -10},
     LineShape({-50, 60}, {90, 60}),
     {80, 60},
     ArcShape({0, 0}, 100, 0, 126.869898)},
    {"a full turn at its seam",
     ArcShape({0, 0}, 100, 0, 360),
     {99.5, -10},
     Upright(0),
     {0, -100},
     ArcShape({0, 0}, 100, 0, 360)},
    {"a circle is an edge alone",
     CircleShape({0, 0}, 40),
     {40, 0},
     Upright(20),
     {20, 10},
     CircleShape({0, 0}, 40)},
    {"the first leg of a polygon",
     kHook,
     {20, 0},
     Upright(40),
     {40, 10},
     PolyShape({{40, 0}, {100, 0}, {100, 60}})},
    {"lengthened", kHook, {20, 0}, Upright(-40), {-40, 10}, PolyShape({{-40, 0}, {100, 0}, {100, 60}})},
    {"cut back to a line", kHook, {100, 40}, kLine, {10, 0}, LineShape({0, 0}, {100, 0})},
    {"at the corner of its two legs, it stays", kHook, {100, 0}, kDiagonal, {140, 40}, kHook},
    {"also drawn from the other end", kHookFromEnd, {100, 0}, kDiagonal, {140, 40}, kHookFromEnd},
    {"it never folds back", kHook, {20, 0}, Upright(140), {140, 10}, kHook},
    {"nor moves in the middle",
     PolyShape({{0, 0}, {100, 0}, {100, 60}, {0, 60}}),
     {100, 20},
     LineShape({0, 30}, {50, 30}),
     {10, 30},
     PolyShape({{0, 0}, {100, 0}, {100, 60}, {0, 60}})},
    {"a polygon of one leg is a line",
     PolyShape({{0, 0}, {10, 0}}),
     {2, 0},
     Upright(15),
     {15, 5},
     LineShape({0, 0}, {15, 0})},
    {"polygons to each other",
     kHook,
     {20, 0},
     PolyShape({{40, -20}, {40, 20}, {60, 20}}),
     {40, 10},
     PolyShape({{40, 0}, {100, 0}, {100, 60}})},
    {"a curve next to the cut",
     Curve(0, 320),
     {108, 0},
     Upright(105),
     {105, 10},
     LineShape({105, 0}, {320, 0})},
    {"and before it", Curve(0, 320), {100, 0}, Upright(105), {105, 10}, LineShape({0, 0}, {105, 0})},
    {"it goes on beyond its end",
     Curve(0, 320),
     {100, 0},
     Upright(340),
     {340, 10},
     LineShape({0, 0}, {340, 0})},
    {"two rectangles do not meet",
     BoxShape(T::rect, {0, -10, 70, 10}),
     {70, 0},
     kBox,
     {60, 5},
     BoxShape(T::rect, {0, -10, 70, 10})},
};

// Crosses the level of the lines at 30 and 90. Most rows pick it at 90, yet a line kept on its
// left has to end at 30: in this mode the picked part counts, not the place on the edge.
const TGObject kCircle = CircleShape({60, 0}, 30);

/// The edge is clicked on the far side.
const Trim kCuts[] = {
    {"a line that ends inside a circle",
     LineShape({0, 0}, {70, 0}),
     {20, 0},
     kCircle,
     {90, 0},
     LineShape({0, 0}, {30, 0})},
    {"one that runs through",
     LineShape({0, 0}, {120, 0}),
     {20, 0},
     kCircle,
     {90, 0},
     LineShape({0, 0}, {30, 0})},
    {"one that begins on it",
     LineShape({30, 0}, {120, 0}),
     {50, 0},
     kCircle,
     {30, 0},
     LineShape({30, 0}, {90, 0})},
    {"one that ends on it stays",
     LineShape({0, 0}, {30, 0}),
     {20, 0},
     kCircle,
     {90, 0},
     LineShape({0, 0}, {30, 0})},
    {"one that does not reach it",
     LineShape({0, 0}, {20, 0}),
     {10, 0},
     kCircle,
     {90, 0},
     LineShape({0, 0}, {30, 0})},
    {"what an arc leaves out is no edge",
     LineShape({0, 0}, {120, 0}),
     {20, 0},
     ArcShape({60, 0}, 30, 0, 180),
     {60, -30},
     LineShape({0, 0}, {90, 0})},
    {"an arc at a straight edge",
     ArcShape({0, 0}, 100, 0, 180),
     {10, -99.5},
     LineShape({-200, 60}, {200, 60}),
     {-90, 60},
     ArcShape({0, 0}, 100, 0, 126.869898)},
};

void ExpectTrims(std::span<const Trim> trims, bool cutsWhatCrosses)
{
    for (const Pose& pose : kPoses) {
        for (const Trim& trim : trims) {
            Scene scene(pose, {trim.object, trim.edge});
            // Trimming a second time must change nothing.
            for (const int round : {1, 2}) {
                const TGObjectList list = scene.db.CurrentList();
                unsigned long live = 0;
                // Placing a trim leaves the old object in the list, marked as deleted, so in the
                // second round the live one is no longer at index 0.
                while (list[live].Deleted())
                    ++live;
                TrimObjList results;
                TrimJob job(&scene.db, pose(trim.edge), pose(trim.edgePick));
                // The mode has to be set before TrimObject, which works out the pieces.
                if (cutsWhatCrosses)
                    job.CutWhatCrosses();
                job.TrimObject({live, list}, pose(trim.pick), results);
                // In the second round the object already ends at the edge, so no trim may be
                // recorded, not even one that would give the same shape.
                if (round == 2)
                    EXPECT_TRUE(results.trims.empty()) << trim.what;
                results.Place(&scene.db);
                // The arc angles in the tables are rounded to six decimals, hence the tolerance.
                EXPECT_TRUE(scene.Shows({trim.result, trim.edge}, 1e-4)) << trim.what;
            }
        }
    }
}

TEST(TrimJob, MovesTheEndThatIsMeantInAnyPose)
{
    ExpectTrims(kTrims, false);
}

TEST(TrimJob, CutsWhatCrossesWhereverTheEdgeWasPicked)
{
    ExpectTrims(kCuts, true);
}

TEST(TrimJob, KeepsWhatAnObjectIsBesidesItsEnds)
{
    TGDB db;
    TGObject dimension = LineShape({0, 0}, {144, 0}, T::dimLine);
    dimension.SetDimText(u"<>"_qs);
    // The list is still empty here; index 0 is where Append puts the dimension in the next line.
    TGObjectSpec place(0, db.CurrentList());
    db.CurrentList().Append(&db, dimension);
    TrimObjList results;
    TrimJob(&db, Upright(72), {72, 10}).TrimObject(place, {20, 0}, results);
    ASSERT_EQ(results.trims.size(), 1u);
    ASSERT_EQ(results.trims[0].pieces.size(), 1u);
    // The piece must still be a dimension line, now from 0 to 72, and not a plain line. The
    // results are examined without being placed.
    EXPECT_EQ(results.trims[0].pieces[0].ObjectType(), T::dimLine);
    EXPECT_EQ(results.trims[0].pieces[0].Line(), TGLine({0, 0}, {72, 0}));
    EXPECT_EQ(results.nbrSnips, 1);
}

TEST(TrimJob, MovesBothToTheirCrossing)
{
    for (const Pose& pose : kPoses) {
        Scene scene(pose, {kLine, LineShape({40, 10}, {40, 80})});
        TrimObjList results;
        // scene[1] already lies in the pose, so only the two picks are turned. The level line is
        // cut from 100 to 40, and the upright, which begins at 10, is lengthened to 0.
        TrimJob(&scene.db, *scene[1], pose(TGPoint(40, 50)))
            .TrimBoth(scene[0], pose(TGPoint(20, 0)), scene[1], results);
        results.Place(&scene.db);
        EXPECT_TRUE(scene.Shows({LineShape({0, 0}, {40, 0}), LineShape({40, 0}, {40, 80})}));
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(TrimJob, FindsCrossingsNearThePickOrAll)
{
    TGDB db;
    const TrimJob job(&db, CircleShape({50, 0}, 30), {80, 0});
    // The circle crosses kLine at 20 and 80. The pick on the edge selects 80, although 20 is
    // nearer to the pick on the line; AllInxPoints returns both.
    EXPECT_EQ(job.InxPoint(kLine, {0, 0}), TGPoint(80, 0));
    EXPECT_EQ(job.AllInxPoints(kLine, {0, 0}).size(), 2u);
    // The circle does pass through the left side of kBox, at about 28.3 above and below the
    // middle, but InxPoint yields nothing for a rectangle.
    EXPECT_EQ(job.InxPoint(kBox, {60, 0}), std::nullopt);
}

TEST(TrimJob, FindsAllCrossingsOfTwoObjectsWhereverTheyWerePicked)
{
    // Real crossings come first: a line that ends at 100 meets the circle around it at 70 only,
    // not at 130. Without one, the line is extended, so 0 to 50 finds both sides of kBox at 60 and
    // 90. A touching point counts once, and sides that lie on each other give none.
    const struct
    {
        const char* what;
        TGObject object;
        TGPoint pick;
        TGObject edge;
        TGPoint edgePick;
        std::vector<TGPoint> crossings;
    } cases[] = {
        {"two rectangles",
         kBox,
         {60, -20},
         BoxShape(T::rect, {80, 0, 120, 50}),
         {120, 20},
         {{80, 30}, {90, 0}}},
        {"a curve and a rectangle", Curve(0, 320), {10, 0}, kBox, {75, 30}, {{60, 0}, {90, 0}}},
        {"a circle touches all sides",
         CircleShape({75, 0}, 15),
         {90, 0},
         BoxShape(T::rect, {60, -15, 90, 15}),
         {60, 10},
         {{60, 0}, {75, -15}, {75, 15}, {90, 0}}},
        {"what is beyond an end does not count",
         kLine,
         {10, 0},
         CircleShape({100, 0}, 30),
         {130, 0},
         {{70, 0}}},
        {"a plate with a hole", kLine, {10, 0}, kPlate, {60, 10}, {{60, 0}}},
        {"unless they don't cross", LineShape({0, 0}, {50, 0}), {10, 0}, kBox, {60, 10}, {{60, 0}, {90, 0}}},
        {"sides on each other", kBox, {60, 10}, BoxShape(T::rect, {90, -10, 120, 50}), {120, 20}, {}},
        {"a line on a side", LineShape({65, 30}, {85, 30}), {70, 30}, kBox, {90, 10}, {}},
    };
    for (const Pose& pose : kPoses) {
        for (const auto& [what, object, pick, edge, edgePick, crossings] : cases) {
            SCOPED_TRACE(testing::Message() << what << ", " << pose);
            TGDB db;
            const std::vector<TGPoint> found =
                TrimJob(&db, pose(edge), pose(edgePick)).AllInxPoints(pose(object), pose(pick));
            // The order of the points is left open. The equal count rules out extra or doubled
            // points, and the loop then looks for each expected one within 1e-4.
            EXPECT_EQ(found.size(), crossings.size());
            for (const TGPoint& crossing : crossings)
                EXPECT_TRUE(std::ranges::any_of(
                    found, [&](TGPoint point) { return LineLength(point, pose(crossing)) < 1e-4; }));
        }
    }
}

} // namespace
