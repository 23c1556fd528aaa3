/*
 * Rounds and cuts corners between lines, arcs, circles and polygons, and checks both the shape
 * that comes back and the drawing left behind. Fillet tables go through Try, which builds a new
 * Scene for each pose, lets FilletIn choose the operation by object type, then compares the arc,
 * the drawing and undo. The chamfer table follows the same pattern with settings in place of
 * arguments, while the polygon and long break tests measure points and lengths. Expected shapes
 * are written in one flat layout; arc angles are in degrees, with 0 towards smaller y and 90
 * towards larger x.
 */
#include "../Scenes.h"
#include "Platform/Defaults.h"
#include "Tessagramdb/Operations/Chamfer.h"
#include "Tessagramdb/Operations/Fillet.h"
#include "Tessagramdb/Operations/FilletArcs.h"
#include "Tessagramdb/Operations/LongBreak.h"
#include "Tessagramdb/ToolsInHand.h"

using Platform::TemporaryDefault;
using T = TGObjectType;

namespace {

// Marks that no radius is given. Zero can't serve for this, since the "no radius" case passes 0 as
// a given value and expects no fillet.
constexpr double kAutomatic = -1;
// The order matters: FilletIn takes everything from kTrim on as trimming, so an option that
// doesn't trim belongs before it.
enum Option { kPreview, kSeparate, kTrim, kTrimAndExtend };

/// Calls the same functions as the tool. Returns an empty object if there is no fillet. Circles and arcs must
/// come before lines.
TGObject FilletIn(Scene& scene, const TGPoint& pick, double radius, Option option)
{
    TGRect circle;
    // Neither has a value until a fillet is found, so they may be read only in that case. They
    // arrive in radians, while ArcShape is given degrees.
    double start, sweep;
    const TGPoint at = scene.pose(pick);
    // With kAutomatic the -1 is still handed on as the radius; it is given that tells it from a
    // real one.
    const bool given = radius != kAutomatic, separate = option == kSeparate, trim = option >= kTrim;
    // Looks at the second object alone, and counts only if the first is not a line. With a line in
    // first place Fillet2Lines is called whatever the second object is, hence the rule about the
    // order.
    const auto withArc = scene[1]->ObjectType() == T::line ? FilletLineNArc : FilletArcNArc;
    const bool found =
        scene[0]->ObjectType() == T::line
            ? Fillet2Lines(&scene.db, at, scene[0], scene[1], circle, start, sweep, radius, given, separate,
                           option == kTrimAndExtend, trim)
            : withArc(&scene.db, at, scene[0], scene[1], circle, start, sweep, radius, given, separate, trim);
    return found ? ArcShape(circle, RadToDeg(start), RadToDeg(sweep)) : TGObject();
}

// One row of a fillet table. The two defaults let a row stop early: without a fillet none is
// expected, and without a drawing the scene has to stay as it was.
struct Case
{
    const char* name;
    TGObject first, second;
    TGPoint pick;
    double radius;
    Option option;
    TGObject fillet = {};
    std::vector<TGObject> drawing = {}; ///< empty if it doesn't change
};

// Trimming and extending may move the ends of a line but not swap them. Objects that aren't lines
// pass unchecked.
bool LinesRunAsBefore(Scene& scene)
{
    return std::ranges::all_of(scene.Objects(), [&](const TGObject& now) {
        return now.ObjectType() != T::line ||
               std::ranges::any_of(scene.Before(), [&](const TGObject& before) {
                   // Both vectors have length 1, so the product is the cosine of the angle between
                   // them. Above 0.99 allows about 8 degrees, while a line with swapped ends gives
                   // -1 and fails. Several pieces may match the same earlier line, as they do
                   // after kSeparate.
                   return before.ObjectType() == T::line &&
                          now.Line().Delta().Normalized().Dot(before.Line().Delta().Normalized()) > 0.99;
               });
    });
}

// Runs one row in every pose, each time in a new scene, so that a trimmed drawing never becomes
// the input of the next pose.
void Try(const Case& c)
{
    for (const Pose& pose : kPoses) {
        SCOPED_TRACE(testing::Message() << c.name << ", " << pose);
        Scene scene(pose, {c.first, c.second});
        const TGObject fillet = FilletIn(scene, c.pick, c.radius, c.option);
        // A mismatch here leaves Try and skips the remaining poses of this row, but the loops in
        // the tests go on with the next row.
        ASSERT_EQ(fillet.EmptyObject(), c.fillet.EmptyObject());
        if (!fillet.EmptyObject())
            EXPECT_TRUE(SameShapes({fillet}, {pose(c.fillet)}));
        // The drawing is handed over in the flat layout, whereas the fillet above is posed here
        // before it is compared.
        EXPECT_TRUE(c.drawing.empty() ? scene.Unchanged() : scene.Shows(c.drawing));
        EXPECT_TRUE(LinesRunAsBefore(scene));
        // Undo comes last, because the checks above need the changed drawing.
        if (!c.drawing.empty())
            EXPECT_TRUE(scene.UndoRestores());
    }
}

TGObject Level(double from, double to)
{
    return LineShape({from, 0}, {to, 0});
}

TGObject Upright(double from, double to)
{
    return LineShape({0, from}, {0, to});
}

/// In the corner between the positive axes.
TGObject Quarter(double radius)
{
    // The centre lies radius away from both axes. For 20 that is (20, 20): 270 degrees points to
    // (0, 20) on the upright line, and 90 degrees further the arc ends at (20, 0) on the level
    // one.
    return ArcShape({radius, radius}, radius, 270, 90);
}

} // namespace

// Between perpendicular lines a fillet touches each line one radius from the vertex, so 20 cuts
// both at 20. What stays is the part on the side of the pick, even if it is the shorter one: of
// -200 to 50 only 20 to 50 is left. A line that ends at 20 is used up and leaves no object, and a
// radius of 90 finds no place on a line of 80.
TEST(Fillet, OfTwoLines)
{
    // The automatic radius is the distance from the pick to the vertex: (18, 24) gives the root of
    // 324 + 576, which is 30. It is held half a unit within the lines: far out, the line of 80
    // allows 79.5, and at the vertex a line that begins at 10 asks for 10.5.
    const Case cases[] = {
        {"trim",
         Level(0, 100),
         Upright(0, 80),
         {9, 9},
         20,
         kTrim,
         Quarter(20),
         {Level(20, 100), Upright(20, 80)}},
        {"preview", Level(0, 100), Upright(0, 80), {9, 9}, 20, kPreview, Quarter(20)},
        {"separate",
         Level(0, 100),
         Upright(0, 80),
         {9, 9},
         20,
         kSeparate,
         Quarter(20),
         {Level(0, 20), Level(20, 100), Upright(0, 20), Upright(20, 80)}},
        {"the short legs of a cross",
         Level(-200, 50),
         Upright(-200, 50),
         {9, 9},
         20,
         kTrim,
         Quarter(20),
         {Level(20, 50), Upright(20, 50)}},
        {"picked on a line",
         Level(0, 100),
         Upright(0, 80),
         {0, 40},
         20,
         kTrim,
         Quarter(20),
         {Level(20, 100), Upright(20, 80)}},
        {"extend",
         Level(50, 100),
         Upright(20.5, 80),
         {9, 9},
         20,
         kTrimAndExtend,
         Quarter(20),
         {Level(20, 100), Upright(20, 80)}},
        {"a line is used up",
         Level(0, 100),
         Upright(0, 20),
         {9, 9},
         20,
         kTrim,
         Quarter(20),
         {Level(20, 100)}},
        {"too large", Level(0, 100), Upright(0, 80), {9, 9}, 90, kTrim},
        {"automatic", Level(0, 100), Upright(0, 80), {18, 24}, kAutomatic, kPreview, Quarter(30)},
        {"automatic, far out",
         Level(0, 100),
         Upright(0, 80),
         {200, 200},
         kAutomatic,
         kPreview,
         Quarter(79.5)},
        {"automatic, at the vertex",
         Level(10, 100),
         Upright(0, 80),
         {1, 1},
         kAutomatic,
         kPreview,
         Quarter(10.5)},
        {"the side of a T without the stem", Level(-50, 50), Upright(0, 80), {9, -9}, 20, kTrimAndExtend},
        {"too short", Level(0, 0.4), Upright(0, 80), {9, 9}, kAutomatic, kTrimAndExtend},
        {"no radius", Level(0, 100), Upright(0, 80), {9, 9}, 0, kTrim},
        {"parallel", Level(0, 100), LineShape({0, 9}, {50, 9}), {9, 4}, 2, kTrimAndExtend},
    };
    for (const Case& c : cases)
        Try(c);

    // Set after the loop, so that the rows above run without it. The same circle is then drawn the
    // other way round the corner, 270 degrees in place of 90.
    const TemporaryDefault outside("TX10_FilletInsideAngle", false);
    Try({"outside", Level(0, 100), Upright(0, 80), {9, 9}, 20, kPreview, ArcShape({20, 20}, 20, 0, 270)});
}

TEST(Fillet, WithArcsAndCircles)
{
    // About 53.13 and 36.87 degrees. Centres and radii below are chosen to form triangles of 30,
    // 40 and 50, which puts the touching points on round coordinates.
    const double steep = RadToDeg(std::atan2(4, 3)), flat = 90 - steep; // angles of the triangle 3, 4, 5
    // The first circle leaves a gap of 20 above the level line, the second has its centre on it.
    const TGObject above = CircleShape({0, 50}, 30), astride = CircleShape({0, 0}, 40);
    const TGObject small = CircleShape({0, 0}, 10), diagonal = CircleShape({40, 40}, 10);
    // The centre (40, 20) is 20 from the level line and 50 = 30 + 20 from (0, 50). The arc starts
    // at (40, 0) on the line and runs back 126.87 degrees to (24, 32) on the circle.
    const TGObject beside = ArcShape({40, 20}, 20, 0, -(180 - steep));
    // A full circle is never cut, but an arc loses the part beyond the touching point, again by
    // side and not by length. With the gap of 20, radius 9 can't reach both objects, while 10 just
    // fills it. A line that ends at 40 holds the automatic radius at 20, the one that touches
    // there. Inside the circle of 40 a fillet on the line through its centre reaches at most 20.
    const Case cases[] = {
        {"line and circle",
         above,
         Level(-50, 200),
         {30, 9},
         20,
         kTrim,
         beside,
         {ArcShape({0, 50}, 30, 0, 360), Level(40, 200)}},
        {"line and arc",
         ArcShape({0, 50}, 30, 0, 180),
         Level(-50, 200),
         {30, 9},
         20,
         kTrim,
         beside,
         {ArcShape({0, 50}, 30, steep, 180 - steep), Level(40, 200)}},
        {"the short ends of both",
         ArcShape({0, 50}, 30, steep - 200, 230),
         Level(-200, 60),
         {30, 9},
         20,
         kTrim,
         beside,
         {ArcShape({0, 50}, 30, steep, 30), Level(40, 60)}},
        {"an arc that is not there", ArcShape({0, 50}, 30, 90, 180), Level(-50, 200), {30, 9}, 20, kTrim},
        {"a line that is not there", above, Level(-50, 30), {30, 9}, 20, kTrim},
        {"too small for the gap", above, Level(-50, 200), {30, 9}, 9, kTrim},
        {"the gap filled",
         above,
         Level(-50, 200),
         {30, 4},
         kAutomatic,
         kPreview,
         ArcShape({0, 10}, 10, 0, 180)},
        {"behind the line", above, Level(-50, 200), {30, -4}, kAutomatic, kTrim},
        {"held by the line's end", above, Level(-50, 40), {60, 45}, kAutomatic, kPreview, beside},
        {"inside, through the centre",
         astride,
         Level(-90, 90),
         {20, 9},
         15,
         kPreview,
         ArcShape({20, 15}, 15, 0, 90 + flat)},
        {"inside at full size",
         astride,
         Level(-90, 90),
         {2, 30},
         kAutomatic,
         kPreview,
         ArcShape({0, 20}, 20, 0, 180)},
        {"too large for the inside", astride, Level(-90, 90), {20, 9}, 41, kTrim},
        {"two circles",
         CircleShape({-40, 0}, 30),
         CircleShape({40, 0}, 30),
         {0, 9},
         20,
         kPreview,
         ArcShape({0, 30}, 20, -steep, 2 * steep)},
        {"two arcs",
         ArcShape({-40, 0}, 30, 0, 180),
         ArcShape({40, 0}, 30, 180, 180),
         {0, 9},
         20,
         kTrim,
         ArcShape({0, 30}, 20, -steep, 2 * steep),
         {ArcShape({-40, 0}, 30, 90 + flat, steep), ArcShape({40, 0}, 30, 180, steep)}},
        {"their gap filled",
         CircleShape({-40, 0}, 30),
         CircleShape({40, 0}, 30),
         {0, 4},
         kAutomatic,
         kPreview,
         ArcShape({0, 0}, 10, 90, 180)},
        {"their lens filled",
         CircleShape({-20, 0}, 30),
         CircleShape({20, 0}, 30),
         {-9, 0.5},
         kAutomatic,
         kPreview,
         ArcShape({0, 0}, 10, 90, 180)},
        {"a crescent filled",
         CircleShape({-20, 0}, 30),
         CircleShape({20, 0}, 30),
         {40, 3},
         kAutomatic,
         kPreview,
         ArcShape({30, 0}, 20, 90, 180)},
        {"only the boxes would meet", small, diagonal, {25, 15}, 12, kTrim},
        {"one in the other", small, astride, {20, 9}, kAutomatic, kTrim},
        {"the same twice", small, small, {20, 9}, 5, kTrim},
    };
    for (const Case& c : cases)
        Try(c);
    // The counterpart to "only the boxes would meet". The centres are 56.57 apart, so a touching
    // circle needs a radius of at least 18.28: 12 is too small and 20 is enough.
    Scene scene({}, {small, diagonal});
    EXPECT_FALSE(FilletIn(scene, {25, 15}, 20, kPreview).EmptyObject());
}

// A cut makes new ends, and these must not get arrowheads. Both directions of the arc are tried,
// since reversing it swaps which outer end is the start.
TEST(Fillet, LeavesArrowheadsAtTheOuterEndsOfAnArc)
{
    for (const Option option : {kTrim, kSeparate})
        for (const bool isReversed : {false, true}) {
            TGObject arc = ArcShape({0, 50}, 30, isReversed ? 180 : 0, isReversed ? -180 : 180);
            arc.SetArrowAtStart(true);
            arc.SetArrowAtEnd(true);
            Scene scene({}, {arc, Level(-50, 200)});
            ASSERT_FALSE(FilletIn(scene, {30, 9}, 20, option).EmptyObject());
            TGLine whole, piece;
            // Taken from the arc before the cut; the scene has the default pose, so the ends of
            // the pieces can be compared with these directly.
            arc.GetArcPoints(whole.p1, whole.p2);
            for (const TGObject& object : scene.Objects()) {
                if (object.ObjectType() != T::arc)
                    continue;
                object.GetArcPoints(piece.p1, piece.p2);
                // Separating leaves two arcs with one outer end each, trimming leaves one arc, so
                // the expected arrowheads follow from where each piece ends and not from its place
                // in the list.
                EXPECT_EQ(object.ArrowAtStart(), bool(LiesAt(piece.p1, whole.p1))) << option;
                EXPECT_EQ(object.ArrowAtEnd(), bool(LiesAt(piece.p2, whole.p2))) << option;
            }
        }
}

TEST(Fillet, OfRandomObjectsTouchesBothAndIsTheSameInEveryPose)
{
    // A fixed seed, so that a failing index can be run again.
    std::mt19937 random(1);
    const auto shape = [&](bool round) {
        return round ? CircleShape(RandomPoint(random, 40), 10 + random() % 50)
                     : LineShape(RandomPoint(random), RandomPoint(random));
    };
    int found[3] = {};
    for (int i = 0; i < 900; ++i) {
        SCOPED_TRACE(i);
        const int circles = i % 3;
        // The count of circles runs through 0, 1 and 2, and the first shape turns round before the
        // second, which keeps the order FilletIn needs.
        const std::vector<TGObject> objects{shape(circles > 0), shape(circles > 1)};
        const TGPoint pick = RandomPoint(random, 60);
        const double radius = i % 2 ? kAutomatic : 1 + random() % 30;
        Scene level({}, objects), posed(kPoses[i % std::size(kPoses)], objects);
        // The flat scene only previews while the posed one trims, so this also shows that the arc
        // doesn't depend on the option.
        const TGObject fillet = FilletIn(level, pick, radius, kPreview),
                       same = FilletIn(posed, pick, radius, kTrim);
        ASSERT_EQ(fillet.EmptyObject(), same.EmptyObject());
        if (fillet.EmptyObject())
            continue;
        ++found[circles];
        EXPECT_LT(LineLength(posed.pose(fillet.UnRtRect().MidPt()), same.UnRtRect().MidPt()), 1e-3);
        // Only the size of the sweep counts, so an arc that runs the other way still matches.
        EXPECT_NEAR(std::abs(fillet.ArcAngle()), std::abs(same.ArcAngle()), 1e-3);
        EXPECT_TRUE(posed.UndoRestores());

        TGPoint start, end;
        fillet.GetArcPoints(start, end);
        const TGPoint centre = fillet.UnRtRect().MidPt();
        // Touching means that the point lies on the object and that the fillet's radius there is
        // at right angles to the line, or in line with the circle's own radius. The cross product
        // ignores the sign, so touching from inside and from outside both pass.
        const auto touches = [&](const TGObject& object, const TGPoint& point) {
            const TGPoint normal = (point - centre).Normalized(), outward = point - object.UnRtRect().MidPt();
            if (object.ObjectType() == T::line)
                return object.Line().Distance(point) < 1e-6 &&
                       std::abs(normal.Dot(object.Line().Delta())) < 1e-6;
            return std::abs(outward.Length() - object.UnRtRect().Width() / 2) < 1e-6 &&
                   std::abs(normal.Cross(outward)) < 1e-6;
        };
        EXPECT_TRUE((touches(objects[0], start) && touches(objects[1], end)) ||
                    (touches(objects[0], end) && touches(objects[1], start)));
    }
    // Each kind gets 300 tries. Without this the test would pass even if hardly any fillet were
    // found, as empty results skip the checks.
    EXPECT_GT(*std::ranges::min_element(found), 50);
}

TEST(Fillet, RoundsACornerOfAPolygon)
{
    const TemporaryDefault radius("TX10_FilletRadius", 18.0);
    // The first point is repeated at the end to close the square, so index 0 and index 4 mean the
    // same corner.
    const TGObject square = PolyShape({{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}});
    for (const Pose& pose : kPoses)
        for (long index = 0; index < 5; ++index) {
            Scene scene(pose, {square});
            long added;
            FilletPoly(&scene.db, scene[0], index, added);
            const TGPolygonRef points = scene[0]->PolygonRef();
            EXPECT_GT(added, 5) << "it looks round";
            // The five points lose the corner and gain the added ones. At index 0 or 4 the
            // repeated point has to follow, or the outline would no longer be closed.
            EXPECT_EQ(points.size(), 4 + added);
            EXPECT_TRUE(points.Closed() && points.front() == points.back());
            // The fillet takes 18 from each of two sides and puts in a quarter circle, 2π · 18 / 4
            // = 9π. The tolerance leaves room for an arc made of short straight edges.
            EXPECT_NEAR(TotalLength(scene.Objects()), 400 - 36 + 9 * std::numbers::pi, 0.1) << pose;
        }
    // None of these is a corner that can be rounded: -1 and 4 are out of range, 0 and 3 are the
    // open ends, and 1 lies on a straight run. Only 2 would be.
    for (const long index : {-1, 0, 1, 3, 4}) {
        Scene scene({}, {PolyShape({{0, 0}, {50, 0}, {100, 0}, {100, 100}})});
        long added;
        FilletPoly(&scene.db, scene[0], index, added);
        EXPECT_EQ(added, 0);
        EXPECT_TRUE(scene.Unchanged());
    }
}

// The first distance is always 18 and the second is 30 or follows from the angle: 60 degrees gives
// 18 · √3, about 31.2. Option 1 splits the lines and 2 trims them. Option 0 leaves lines alone
// that reach the cut, but lengthens those that stop short, as from 18.5 to 18 and from 50 to 30.
TEST(Chamfer, CutsOffThePickedCorner)
{
    const struct
    {
        const char* name;
        TGObject first, second;
        double degrees; ///< 0 for a second distance of 30
        int option;
        TGObject chamfer = {};
        std::vector<TGObject> drawing = {};
    } cases[] = {
        {"trim",
         Level(-200, 100),
         Upright(0, 80),
         45,
         2,
         LineShape({18, 0}, {0, 18}),
         {Level(18, 100), Upright(18, 80)}},
        {"steep", Level(0, 100), Upright(0, 80), 60, 0, LineShape({18, 0}, {0, 18 * std::sqrt(3)})},
        {"separate",
         Level(0, 100),
         Upright(0, 80),
         0,
         1,
         LineShape({18, 0}, {0, 30}),
         {Level(0, 18), Level(18, 100), Upright(0, 30), Upright(30, 80)}},
        {"extend",
         Level(18.5, 100),
         Upright(50, 80),
         0,
         0,
         LineShape({18, 0}, {0, 30}),
         {Level(18, 100), Upright(30, 80)}},
        {"too steep", Level(0, 100), Upright(0, 80), 120, 2},
        {"no corner there", Level(-50, 50), Upright(-80, 0), 45, 2},
        {"parallel", Level(0, 100), LineShape({0, 20}, {50, 20}), 45, 2},
    };
    for (const auto& c : cases) {
        // The operation takes its sizes from the defaults, so they have to be in place before it
        // runs and stay for all poses of the row.
        const TemporaryDefault byAngle("TX10_ChamferAngNDim", c.degrees != 0),
            angle("TX10_ChamferAng", DegToRad(c.degrees));
        const TemporaryDefault length("TX10_ChamferDist1", 18.0), distance("TX10_ChamferDist2", 30.0),
            option("TX10_ChamferTrimOption", c.option);
        for (const Pose& pose : kPoses) {
            SCOPED_TRACE(testing::Message() << c.name << ", " << pose);
            Scene scene(pose, {c.first, c.second});
            for (const bool commit : {false, true}) {
                // In the second round this shows that the call without commit left no trace,
                // though it returned the same chamfer.
                EXPECT_TRUE(scene.Unchanged());
                const TGObject chamfer =
                    CreateChamferObject(&scene.db, pose(TGPoint(9, 9)), scene[0], scene[1], commit);
                EXPECT_TRUE(c.chamfer.EmptyObject() ? chamfer.EmptyObject()
                                                    : SameShape(chamfer, pose(c.chamfer)));
            }
            EXPECT_TRUE(c.drawing.empty() ? scene.Unchanged() : scene.Shows(c.drawing));
            if (!c.drawing.empty())
                EXPECT_TRUE(scene.UndoRestores());
        }
    }
}

TEST(LongBreak, IsAChainOfSixLinesWhoseZigzagGrowsWithMiddlingLengths)
{
    const auto tool = TakeArrowTool();
    for (const auto& [length, scale] : {std::pair(100.0, 1.0), {300.0, 1.46}, {612.5, 1.0}})
        for (const Pose& pose : kPoses) {
            const TGObjectList lines =
                CreatLongBreakObject(pose(TGPoint()), pose(TGPoint(length, 0))).GroupList();
            ASSERT_EQ(lines.size(), 6u);
            TGPoint reached = pose(TGPoint());
            for (const TGObject& line : lines) {
                // The exchange yields the end of the line before and stores the end of this one,
                // so any gap in the chain shows up at once.
                EXPECT_EQ(line.Line().p1, std::exchange(reached, line.Line().p2));
                // Compares addresses, which works only because the loop takes the lines by
                // reference. The inner ends must carry no arrowheads.
                EXPECT_EQ(line.ArrowAtStart(), &line == &lines[0]);
                EXPECT_EQ(line.ArrowAtEnd(), &line == &lines[5]);
            }
            EXPECT_EQ(reached, pose(TGPoint(length, 0)));
            // The third line ends at the peak halfway along, whose height is 5.9976 at scale 1 and
            // about 8.76 for the length of 300.
            EXPECT_LT(LineLength(lines[2].Line().p2, pose(TGPoint(length / 2, 5.9976 * scale))), 1e-6);
        }
}
