/*
 * Checks how points inside a rectangular or polygonal area are moved, and how dimensions follow
 * the points they measure. The tests build a small drawing, call PerformMovePoints with an offset
 * and an area, and compare the outcome with shapes built directly at the expected coordinates.
 * Several also ask MovePointsObjects for copies before the edit, because those copies must show
 * the same outcome while the drawing stays as it is. Further tests cover the searches that mark
 * points in an area and the editing of Bézier nodes. The second coordinate grows downward, so
 * negative values lie above.
 */
#include "Tessagramdb/Edit/MovePoints.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Edit/BezierReshape.h"
#include "Tessagramdb/Edit/Gestures.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Selection/MarkedPoints.h"

using T = TGObjectType;
using Points = std::vector<TGPoint>;

namespace {

// Spans 90 to 120 across and -10 to 10 down, so it holds (100, 0), where many of the test shapes
// end or have a corner, but not (0, 0), where they start.
constexpr TGRect kMarquee(90, -10, 120, 10);
// Takes (100, 0) to (110, 5), the point that recurs in the expected shapes. The components differ,
// so swapped axes would be noticed.
constexpr TGPoint kMove(10, 5);

// At height 0 this triangle reaches from 91 to 115, so it holds (100, 0) just as the marquee does.
// Both areas are needed because a rectangle object reacts differently: it moves whole under the
// marquee, but under this triangle it gives up its shape and moves a single corner.
TGPolygonRef Lasso()
{
    return TGPolygonRef(Points{{85, -10}, {125, -10}, {100, 15}});
}

// Members are appended without a database, as the group does not belong to a drawing yet. The kind
// stays plain unless the caller sets another one, as the leader test does.
TGObject Group(const std::vector<TGObject>& members)
{
    TGObject group(T::grp);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}

TGObject Locked(TGObject object)
{
    object.SetLocked(true);
    return object;
}

} // namespace

TEST(MovePoints, MovesWhatLiesInside)
{
    const TGPolygonRef marquee(kMarquee);
    const TGObject line = LineShape({0, 0}, {100, 0}), moved = LineShape({0, 0}, {110, 5}),
                   far = CircleShape({0, 90}, 5);
    // The same rectangle appears twice: the marquee shifts it whole to {10, 5, 110, 55}, while the
    // lasso makes it a closed polygon of five points in which (100, 0) alone has moved. In the
    // Bézier case the node (100, 0) takes its handles along, (60, 40) to (70, 45) and (140, -40)
    // to (150, -35). The handle (95, 5) lies inside the marquee too, but it belongs to the first
    // node, which is outside, and so it stays.
    const struct
    {
        TGObject object;
        TGPolygonRef polygon;
        TGObject result;
    } cases[] = {
        {line, marquee, moved},
        {Group({line, far}), marquee, Group({moved, far})},
        {PolyShape({{0, 0}, {100, 0}, {100, 50}}), Lasso(), PolyShape({{0, 0}, {110, 5}, {100, 50}})},
        {BoxShape(T::rect, {0, 0, 100, 50}), marquee, BoxShape(T::rect, {10, 5, 110, 55})},
        {BoxShape(T::rect, {0, 0, 100, 50}), Lasso(),
         PolyShape({{0, 0}, {110, 5}, {100, 50}, {0, 50}, {0, 0}})},
        {PolyShape({{0, 0}, {0, 0}, {95, 5}, {60, 40}, {100, 0}, {140, -40}}, T::bez), marquee,
         PolyShape({{0, 0}, {0, 0}, {95, 5}, {70, 45}, {110, 5}, {150, -35}}, T::bez)},
        {PolyShape({{0, 0}, {100, 0}, {100, 60}, {0, 0}}, T::smooth), marquee,
         PolyShape({{0, 0}, {110, 5}, {100, 60}, {0, 0}}, T::smooth)},
        // The visible outline of this pond is completely inside, while all its control points are outside.
        {PolyShape({{88, 0}, {105, -12}, {122, 0}, {105, 12}, {88, 0}}, T::smooth), marquee,
         PolyShape({{98, 5}, {115, -7}, {132, 5}, {115, 17}, {98, 5}}, T::smooth)},
    };
    for (const auto& c : cases) {
        // The circle at (0, 90) is out of reach of both areas. It stands beside every case and
        // also inside the group, which shows that a group's members are moved one by one and not
        // as a block.
        Scene scene({}, {c.object, far});
        PerformMovePoints(&scene.db, kMove, c.polygon);
        EXPECT_TRUE(scene.Shows({c.result, far}));
        // A changed group counts as one selected object, and the untouched circle must not be
        // selected.
        EXPECT_EQ(scene.db.CountSelected(), 1u);
        EXPECT_TRUE(scene.UndoRestores());
        // Redo has to bring back the moved shape after the undo step before it, so the edit must
        // be recorded in both directions.
        scene.db.Redo();
        EXPECT_TRUE(scene.Shows({c.result, far}));
    }
}

// Being around the area is not enough to be moved; a point or outline has to lie in it. The line
// added behind the four surrounding shapes ends at (100, 0), which proves that the area does catch
// something, and it is the one object selected afterwards.
TEST(MovePoints, WhatOnlySurroundsTheAreaStays)
{
    TGObject photo(T::bits);
    photo.SetImage(QImage(4, 2, QImage::Format_Mono));
    photo.SetDestRect({0, -100, 300, 100});
    // The crop equals the destination, so the whole picture is seen and its visible edge lies well
    // outside the area.
    photo.SetCropRect({0, -100, 300, 100});
    const std::vector<TGObject> around{BoxShape(T::rect, {0, -100, 300, 100}),
                                       BoxShape(T::rrect, {80, -50, 300, 100}), CircleShape({100, 0}, 60),
                                       photo};
    for (const TGPolygonRef& polygon : {TGPolygonRef(kMarquee), Lasso()}) {
        std::vector<TGObject> before = around, after = around;
        before.push_back(LineShape({0, 0}, {100, 0}));
        after.push_back(LineShape({0, 0}, {110, 5}));
        Scene scene({}, before);
        PerformMovePoints(&scene.db, kMove, polygon);
        EXPECT_TRUE(scene.Shows(after));
        EXPECT_EQ(scene.db.CountSelected(), 1u);
    }
    // If none of its corners is inside, a rectangle has no point to move.
    const TGObject crossed = BoxShape(T::rect, {0, -50, 100, 50});
    // The right side at 100 runs straight through the marquee, but its corners lie at heights -50
    // and 50, beyond the range from -10 to 10. Nothing moves, and so nothing gets selected.
    Scene scene({}, {crossed});
    PerformMovePoints(&scene.db, kMove, TGPolygonRef(kMarquee));
    EXPECT_TRUE(scene.Shows({crossed}));
    EXPECT_EQ(scene.db.CountSelected(), 0u);
}

TEST(MovePoints, ALeaderKeepsItsTextAtItsEnd)
{
    // A leader is a line from the tip over the landing to a short shelf, with a text after it. For
    // the landing (50, 60) the shelf ends at (70, 60) and the text covers 75 to 135 across, with
    // its middle at 105.
    const auto leader = [](TGPoint tip, TGPoint landing) {
        TGObject text(T::oldText);
        text.SetDataRect(TGRect(landing.h + 25, landing.v - 10, landing.h + 85, landing.v + 10));
        TGObject group = Group({PolyShape({tip, landing, landing + TGPoint(20, 0)}), text});
        group.SetSpecialGroupKind(TGGroupType::leaderDim);
        return group;
    };
    const TGPoint tip(0, 0), landing(50, 60);
    // An area from 100 to 140 holds the middle of the text at 105, so the text moves and pulls the
    // landing and the shelf along while the tip stays. An area from 110 covers part of the text
    // but not its middle, and nothing moves. The last area holds the tip as well as the text's
    // middle, so the whole leader shifts.
    const std::pair<TGRect, TGObject> cases[] = {
        {{-5, -5, 5, 5}, leader(tip + kMove, landing)},
        {{100, 40, 140, 80}, leader(tip, landing + kMove)},
        {{110, 40, 140, 80}, leader(tip, landing)},
        {{-5, -5, 110, 80}, leader(tip + kMove, landing + kMove)},
    };
    for (const auto& [area, result] : cases) {
        Scene scene({}, {leader(tip, landing)});
        PerformMovePoints(&scene.db, kMove, TGPolygonRef(area));
        EXPECT_TRUE(scene.Shows({result}));
    }
}

TEST(MovePoints, TheResultIsWhatWasShownForEveryKind)
{
    // The first area encloses every sample completely, so each must shift as a whole; the second
    // lies far from all of them and must catch nothing.
    const TGPolygonRef around(TGRect(-500, -500, 500, 500)), beside(TGRect(900, 900, 950, 950));
    for (const TGObject& sample : SampleObjects()) {
        SCOPED_TRACE(int(sample.ObjectType()));
        Scene scene({}, {sample});
        EXPECT_TRUE(MovePointsObjects(&scene.db, kMove, beside, MovePointsCopies::affected).empty());
        // Without `affected`, lines, dimension lines, the three kinds of rectangle and both kinds
        // of group yield copies even when no point of theirs lies in the area. A caller that needs
        // to know whether something changes therefore has to pass `affected`, or it takes these
        // copies for changes.
        EXPECT_EQ(
            MovePointsObjects(&scene.db, kMove, beside).empty(),
            !sample.WhatObjInSet(T::line, T::dimLine, T::rect, T::rtRect, T::rrect, T::grp, T::xtnlGrp));

        TGRect shown;
        for (const TGObject& copy : MovePointsObjects(&scene.db, kMove, around))
            shown |= copy.Bounds();
        // Making the copies must not touch the stored objects, as this happens before any undo
        // step exists.
        EXPECT_TRUE(scene.Unchanged());
        PerformMovePoints(&scene.db, kMove, around);
        EXPECT_TRUE(Near(shown, sample.Bounds() + kMove));
        EXPECT_TRUE(Near(scene[0]->Bounds(), shown));
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(MovePoints, ADimensionFollowsWhatItMeasures)
{
    // `line` is the dimension line itself and `points` the two places it measures. They are given
    // apart because the line may stand at a distance, or run in another direction than the points
    // do.
    struct Measured
    {
        TGLine line, points;
    };
    const TGLine edge({0, 0}, {0, 144}), beside({50, 0}, {50, 144}), slant({0, 0}, {80, 60});
    const TGPoint up(0, -36), aside(-20, 0);
    const TGRect upperEnd(-9, -9, 9, 9), lowerEnd(-9, 130, 9, 160);
    // Measured points lead and the dimension line follows them. Moving the upper end by (-20, -36)
    // brings the point to (-20, -36), but the line beside it takes over the -36 alone, because it
    // keeps its distance. Catching the line without its points does the reverse: of the same move
    // it takes the sideways -20 and keeps its length. In the slanted case the distance stays 50
    // while the direction turns: the offset (-30, 40) from the first point becomes (-40, 30),
    // again square to the measured points.
    const struct
    {
        const char* name;
        Measured before;
        TGRect frame;
        TGPoint move;
        Measured after;
    } cases[] = {
        {"one end", {beside, edge}, lowerEnd, up, {{{50, 0}, {50, 108}}, {{0, 0}, {0, 108}}}},
        {"close around one point",
         {beside, edge},
         {-2, 142, 2, 146},
         up,
         {{{50, 0}, {50, 108}}, {{0, 0}, {0, 108}}}},
        {"both ways", {beside, edge}, upperEnd, up + aside, {{{50, -36}, {50, 144}}, {{-20, -36}, {0, 144}}}},
        {"the edge", {beside, edge}, {-9, -9, 9, 160}, aside, {beside, {{-20, 0}, {-20, 144}}}},
        {"all", {beside, edge}, {-9, -9, 90, 160}, aside, {{{30, 0}, {30, 144}}, {{-20, 0}, {-20, 144}}}},
        {"its line and one point",
         {beside, {{-40, 0}, {0, 144}}},
         {-9, -9, 90, 160},
         aside + up,
         {{{30, 0}, {30, 108}}, {{-40, 0}, {-20, 108}}}},
        {"its line and one witness line",
         {edge, {{0, 0}, {60, 144}}},
         {-9, -9, 20, 160},
         aside,
         {{{-20, 0}, {-20, 144}}, {{-20, 0}, {60, 144}}}},
        {"its line", {beside, edge}, {40, -9, 90, 160}, aside + up, {{{30, 0}, {30, 144}}, edge}},
        {"one end of its line", {beside, edge}, {40, 130, 90, 160}, up, {beside, edge}},
        {"no witness lines", {edge, edge}, lowerEnd, up, {{{0, 0}, {0, 108}}, {{0, 0}, {0, 108}}}},
        {"one witness line",
         {edge, {{0, 0}, {60, 144}}},
         upperEnd,
         up + aside,
         {{{-20, -36}, {-20, 144}}, {{-20, -36}, {60, 144}}}},
        {"along a slanted edge",
         {{{-30, 40}, {50, 100}}, slant},
         {70, 50, 90, 70},
         {-20, 20},
         {{{-40, 30}, {20, 110}}, {{0, 0}, {60, 80}}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        TGDB db;
        db.CurrentList().Append(&db, MakeDimensionAlong(&db, c.before.line, c.before.points));
        // The expected parts come from a dimension made anew at the final place, so a moved
        // dimension must equal a fresh one in its witness lines and in its text too.
        const TGObjectList expected = MakeDimensionAlong(&db, c.after.line, c.after.points).GroupList();
        const TGPolygonRef frame(c.frame);
        const TGObjectList shown = MovePointsObjects(&db, c.move, frame, MovePointsCopies::affected);
        PerformMovePoints(&db, c.move, frame);
        const std::vector<TGObject> live = LiveObjects(db.CurrentList());
        // Both lists are indexed below, so a wrong number of objects has to end the test here.
        ASSERT_TRUE(shown.size() == 1 && live.size() == 1);
        for (const TGObject& dimension : {shown[0], live[0]}) {
            EXPECT_TRUE(SameShapes(LiveObjects(dimension.GroupList()), LiveObjects(expected)));
            EXPECT_EQ(dimension.GroupList()[kMeasuringPart].DimText(), expected[kMeasuringPart].DimText());
        }
    }
}

// The area holds the top right corner, yet the corners at the left move too because the rectangle
// shifts whole, and the dimensions measuring them must notice. Each takes over the part of the
// move along its own direction: the upper one goes 30 to the right and stays at height -40, the
// left one goes 7 down and stays at -40 across.
TEST(MovePoints, ARectangleThatMovesWholeTakesItsDimensionsAlong)
{
    const TGRect box(0, 0, 200, 100);
    for (const double around : {2, 20}) {
        TGDB db;
        // Kept before AddLayer, since CurrentList gives the list of the new layer afterwards. The
        // second dimension goes there to show that following works across layers.
        TGObjectList list = db.CurrentList();
        list.Append(&db, BoxShape(T::rect, box));
        list.Append(&db, MakeDimensionAlong(&db, {{0, -40}, {200, -40}}, {box.TopLeft(), box.TopRight()}));
        db.AddLayer();
        TGObjectList other = db.CurrentList();
        other.Append(&db, MakeDimensionAlong(&db, {{-40, 0}, {-40, 100}}, {box.TopLeft(), box.BottomLeft()}));
        PerformMovePoints(&db, {30, 7}, TGPolygonRef(TGRect(box.TopRight(), around, around)));
        std::vector<TGObject> live = LiveObjects(list);
        live.push_back(LiveObjects(other).at(0));
        EXPECT_EQ(live.at(0).Bounds(), box + TGPoint(30, 7));
        EXPECT_TRUE(Near(live.at(1).GroupList()[kMeasuringPart].Line().Bounds(), {30, -40, 230, -40}));
        EXPECT_TRUE(Near(live.at(2).GroupList()[kMeasuringPart].Line().Bounds(), {-40, 7, -40, 107}));
    }
}

// The measured top corners belong to the floor and also to the upper ends of the two walls. The
// floor moves away whole, but those wall ends stay at (0, 0) and (200, 0), so the dimension stays
// with them. Of the right wall, the lower end alone moves, from (200, 100) to (230, 107).
TEST(MovePoints, AFloorThatMovesWholeLeavesTheDistanceOfItsWalls)
{
    const TGRect room(0, 0, 200, 100);
    const TGObject between =
        MakeDimensionAlong(nullptr, {{0, -40}, {200, -40}}, {room.TopLeft(), room.TopRight()});
    TGDB db;
    TGObjectList list = db.CurrentList();
    for (const TGObject& shape : {BoxShape(T::rect, room), LineShape(room.TopLeft(), room.BottomLeft()),
                                  LineShape(room.TopRight(), room.BottomRight()), between})
        list.Append(&db, shape);
    PerformMovePoints(&db, {30, 7}, TGPolygonRef(TGRect(room.BottomRight(), 5, 5)));
    const std::vector<TGObject> live = LiveObjects(list);
    EXPECT_EQ(live.at(0).Bounds(), room + TGPoint(30, 7));
    EXPECT_EQ(live.at(2).Line(), TGLine(room.TopRight(), room.BottomRight() + TGPoint(30, 7)));
    EXPECT_EQ(live.at(3).GroupList()[kMeasuringPart].Line(), between.GroupList()[kMeasuringPart].Line());
}

TEST(MovePoints, ABaselineDimensionStaysUprightAndTellsWhereItsPointIsNow)
{
    const double gap = gDimSettings.WitShort();
    const TGRect box(0, 0, 200, 100);
    const TGPoint corner = box.TopRight(), number(200, -60), move(30, -7);
    // The dimension line runs straight up from just above the corner (200, 0) to (200, -60). When
    // the corner moves by (30, -7), the whole line goes 30 to the right and its start 7 up, while
    // the far end keeps the height -60 unless the area holds it as well. If the area holds the end
    // alone, the end goes up to -67 and ignores the 30, as the line would lean otherwise.
    const struct
    {
        const char* name;
        TGRect frame;
        TGLine after;
    } cases[] = {
        {"a side and the start", {190, -20, 210, 120}, {{230, -7 - gap}, {230, -60}}},
        {"close around the corner", TGRect(corner, 2, 2), {{230, -7 - gap}, {230, -60}}},
        {"another corner of a rectangle, which moves whole",
         TGRect(box.BottomLeft(), 2, 2),
         {{230, -7 - gap}, {230, -60}}},
        {"all but the number", {190, -61, 210, 120}, {{230, -7 - gap}, {230, -67}}},
        {"the end alone", TGRect(number, 4, 4), {{200, -gap}, {200, -67}}},
    };
    for (const auto& [name, frame, after] : cases) {
        SCOPED_TRACE(name);
        TGDB db;
        TGObjectList list = db.CurrentList();
        // Flag and text centre are set before DimLine works out the dimension. The expected object
        // passes through the same steps, so its text and text rectangle can be compared directly.
        const auto dimension = [&](const TGLine& line) {
            TGObject object = LineShape(line.p1, line.p2, T::dimLine);
            object.SetDimFlag(TGDimensionDataRef::baseline, true);
            object.SetTextCenterPt(line.p2 - TGPoint(0, 20));
            DimLine(&db, list, object);
            return object;
        };
        list.Append(&db, BoxShape(T::rect, box));
        list.Append(&db, dimension({corner - TGPoint(0, gap), number}));
        // Place 1 is the dimension even when the rectangle does not move, because the default mode
        // returns a copy of the rectangle in that case too.
        const TGObjectList shown = MovePointsObjects(&db, move, TGPolygonRef(frame));
        PerformMovePoints(&db, move, TGPolygonRef(frame));
        const std::vector<TGObject> live = LiveObjects(list);
        const TGObject expected = dimension(after);
        for (const TGObject& moved : {shown[1], live.at(1)}) {
            EXPECT_TRUE(SameShapes({moved}, {expected}));
            EXPECT_EQ(moved.DimText(), expected.DimText());
            EXPECT_TRUE(Near(moved.TextRect(), expected.TextRect()));
        }
    }
}

TEST(MovePoints, ARadiusAndADiameterGoAlongWithTheirCircle)
{
    const TGObject circle = CircleShape({0, 0}, 50);
    TGObject round = BoxShape(T::rrect, {200, 0, 300, 80});
    round.SetOvalRad(40);
    // It is the outline that counts for a circle: the first area touches it near (-35, -35),
    // whereas the third holds the centre and the place of the second dimension but ends at 45,
    // short of the outline at 50. An area around the text and the leader moves nothing either,
    // since these follow the circle and do not lead it.
    const struct
    {
        const char* name;
        TGRect frame;
        bool movesCircle, movesCorner;
    } cases[] = {
        {"a bit of the circle", {-60, -60, -30, -30}, true, false},
        {"the text and the leader", {60, -90, 190, -50}, false, false},
        {"within the circle", {-10, -10, 45, 10}, false, false},
        {"the round corner", {290, -10, 310, 10}, false, true},
        {"another corner of the rectangle, which moves whole", {190, 70, 210, 90}, false, true},
    };
    for (const auto& [name, frame, movesCircle, movesCorner] : cases) {
        SCOPED_TRACE(name);
        TGDB db;
        TGObjectList list = db.CurrentList();
        list.Append(&db, MakeDimensionObject(&db, circle, TGPoint(70, -70), false));
        list.Append(&db, MakeDimensionObject(&db, circle, TGPoint(20, 0), true));
        list.Append(&db, circle.Copy());
        list.Append(&db, MakeDimensionObject(&db, RoundCornerAt(round, {297, 3}), TGPoint(330, -30), false));
        list.Append(&db, round.Copy());
        // Places 0 and 1 are the dimensions of the circle, 2 is the circle, 3 the dimension of the
        // rounded corner and 4 the rectangle. The offsets and comparisons below depend on this
        // order.
        std::vector<TGObject> expected = LiveObjects(list);
        for (const int place : {0, 1, 2})
            expected[place].Offset(&db, movesCircle ? kMove : TGPoint());
        expected[3].Offset(&db, movesCorner ? kMove : TGPoint());
        std::vector<TGObject> shown = LiveObjects(MovePointsObjects(&db, kMove, TGPolygonRef(frame)));
        // Copies of the circle and the rectangle may be among those shown. Dropping whatever is
        // not a group leaves the three dimensions, whether they moved or not.
        std::erase_if(shown, [](const TGObject& object) { return object.ObjectType() != T::grp; });
        EXPECT_TRUE(SameShapes(shown, {expected[0], expected[1], expected[3]}));
        PerformMovePoints(&db, kMove, TGPolygonRef(frame));
        std::vector<TGObject> moved = LiveObjects(list);
        moved.pop_back(); // the rectangle, whose shape may have changed
        expected.pop_back();
        EXPECT_TRUE(SameShapes(moved, expected));
        EXPECT_EQ(moved[3].Selected(), movesCorner);
    }
}

// Here the area touches the circle's outline but not its dimension. Both are members of one group,
// so the link between them has to be found among a group's members and not just among the objects
// of a layer.
TEST(MovePoints, ARadiusFollowsItsCircleAlsoInTheirGroup)
{
    const TGObject circle = CircleShape({0, 0}, 50);
    TGDB db;
    db.CurrentList().Append(&db, Group({MakeDimensionObject(&db, circle, TGPoint(70, -70), false), circle}));
    const std::vector<TGObject> before = LiveObjects(LiveObjects(db.CurrentList())[0].GroupList());
    PerformMovePoints(&db, kMove, TGPolygonRef(TGRect(-60, -60, -30, -30)));
    const std::vector<TGObject> after = LiveObjects(LiveObjects(db.CurrentList())[0].GroupList());
    for (const int place : {0, 1})
        EXPECT_TRUE(Near(after[place].Bounds(), before[place].Bounds() + kMove));
}

TEST(MovePoints, AnAngleFollowsItsLegs)
{
    const TGPoint vertex(0, 0), along(300, 0), up(150, -150);
    // The legs run from the vertex to `along` and to `up`, and the last three points of a case say
    // where these should be afterwards. Moving `up` by (0, 200) takes it to (150, 50), to the
    // other side of the first leg, and the angle has to be measured there. The area around the
    // number holds neither the vertex nor a far end, so nothing follows from it.
    const struct
    {
        const char* name;
        TGRect frame;
        TGPoint move;
        TGPoint vertex, along, up;
    } cases[] = {
        {"a far end", TGRect(up, 9, 9), {-150, 0}, vertex, along, {0, -150}},
        {"the other one", TGRect(along, 9, 9), {0, 300}, vertex, {300, 300}, up},
        {"the vertex", TGRect(vertex, 9, 9), {0, -150}, {0, -150}, along, up},
        {"across the other one", TGRect(up, 9, 9), {0, 200}, vertex, along, {150, 50}},
        {"one leg", {-9, -160, 160, 9}, {20, 0}, {20, 0}, along, {170, -150}},
        {"all", {-9, -160, 310, 9}, {20, 30}, {20, 30}, {320, 30}, {170, -120}},
        {"the number", {50, -60, 150, -10}, {20, 30}, vertex, along, up},
    };
    for (const double radius : {60, 200})
        for (const bool isPolygon : {false, true})
            for (const auto& c : cases) {
                // Two radii, two ways to draw the legs and seven cases give 28 runs, hence the
                // trace with all three.
                SCOPED_TRACE(testing::Message() << c.name << " " << radius << " " << isPolygon);
                TGDB db;
                TGObjectList list = db.CurrentList();
                const auto angle = [&](TGPoint corner, TGPoint a, TGPoint b) {
                    // The sum of the two unit vectors points along the bisector. For the starting
                    // legs it is about (1.71, -0.71), so a radius of 60 puts the arc through about
                    // (55, -23).
                    const TGPoint between = (a - corner).Normalized() + (b - corner).Normalized();
                    return MakeDimensionObject(&db, a, corner + between.Normalized() * radius, corner, a,
                                               corner, b);
                };
                list.Append(&db, angle(vertex, along, up));
                if (isPolygon) {
                    list.Append(&db, PolyShape({along, vertex, up}));
                } else {
                    // As separate lines the legs have a vertex point each, and the two must move
                    // together, unlike the single shared point of the polygon.
                    list.Append(&db, LineShape(vertex, along));
                    list.Append(&db, LineShape(vertex, up));
                }
                PerformMovePoints(&db, c.move, TGPolygonRef(c.frame));
                const TGObject expected = angle(c.vertex, c.along, c.up);
                const TGObject found = LiveObjects(list)[0];
                EXPECT_TRUE(SameShapes(LiveObjects(found.GroupList()), LiveObjects(expected.GroupList())));
                EXPECT_EQ(found.GroupList()[kMeasuringPart].DimText(),
                          expected.GroupList()[kMeasuringPart].DimText());
            }
}

TEST(MovePoints, TheLinksOfAChainStayJoined)
{
    const TGPoint a(0, 0), b(200, -60), c(400, 0), d(600, 0);
    // Moving the corner b by (50, -9) takes the joint from 200 to 250, and the -9 is dropped as it
    // runs across the chain. The joint itself leads nothing, so an area around it changes nothing.
    // In the fifth case the area holds c and both ends of the middle link, but not b: that link
    // goes down to 120 and ends at 450, while its start stays at 200.
    const struct
    {
        const char* name;
        TGRect frame;
        TGPoint move;
        std::vector<TGLine> lines;
    } cases[] = {
        {"a corner", TGRect(b, 20, 20), {50, -9}, {{{0, 100}, {250, 100}}, {{250, 100}, {400, 100}}}},
        {"close around it", TGRect(b, 2, 2), {50, -9}, {{{0, 100}, {250, 100}}, {{250, 100}, {400, 100}}}},
        {"and the ends there",
         {190, -80, 210, 110},
         {50, -9},
         {{{0, 100}, {250, 100}}, {{250, 100}, {400, 100}}}},
        {"the ends alone", {190, 90, 210, 110}, {50, -9}, {{{0, 100}, {200, 100}}, {{200, 100}, {400, 100}}}},
        {"a link without the corner before it",
         {190, -20, 410, 110},
         {50, 20},
         {{{0, 100}, {200, 100}}, {{200, 120}, {450, 120}}, {{450, 120}, {600, 120}}}},
        {"all but the last corner",
         {-10, -80, 599, 110},
         {0, 20},
         {{{0, 120}, {200, 120}}, {{200, 120}, {400, 120}}, {{400, 120}, {600, 120}}}},
    };
    for (const auto& [name, frame, move, lines] : cases) {
        SCOPED_TRACE(name);
        TGDB db;
        TGObjectList list = db.CurrentList();
        // The first link is last in the list, as after bringing it to the front.
        list.Append(&db, MakeDimensionAlong(&db, {{400, 100}, {600, 100}}, {{400, 100}, d}));
        // The first measured point of this link is the end of the link before it, not the corner
        // b. It therefore has to follow a change of that other dimension.
        list.Append(&db, MakeDimensionAlong(&db, {{200, 100}, {400, 100}}, {{200, 100}, c}));
        list.Append(&db, MakeDimensionAlong(&db, {{0, 100}, {200, 100}}, {a, b}));
        const TGObjectList shown = MovePointsObjects(&db, move, TGPolygonRef(frame));
        PerformMovePoints(&db, move, TGPolygonRef(frame));
        const std::vector<TGObject> live = LiveObjects(list);
        ASSERT_TRUE(live.size() == 3 && shown.size() == 3);
        // The links were appended in reverse, so link 0 is at place 2. Cases that list two lines
        // leave the third link unchecked.
        for (std::size_t link = 0; link < lines.size(); ++link)
            for (const TGObject& dimension : {shown[2 - link], live[2 - link]})
                EXPECT_EQ(dimension.GroupList()[kMeasuringPart].Line(), lines[link]) << link;
    }
}

TEST(MovePoints, WhatOnlyFollowsOtherPointsDoesNotMoveByItself)
{
    TGDB db;
    const TGObject chain[] = {MakeDimensionAlong(&db, {{0, 100}, {200, 100}}, {{0, 0}, {200, 0}}),
                              MakeDimensionAlong(&db, {{200, 100}, {400, 100}}, {{200, 100}, {400, 0}})},
                   curve = PolyShape({{0, 0}, {0, 0}, {90, 300}, {10, 300}, {100, 200}, {100, 200}}, T::bez);
    // Ends of dimension lines and Bézier handles depend on something else and must not start a
    // move. The shared end at (200, 100) is a measured point of the second link, yet it counts as
    // a follower because the first link ends there.
    const struct
    {
        const char* name;
        std::vector<TGObject> objects;
        TGPoint inside;
        bool moves;
    } cases[] = {
        {"an end of a dimension line", {chain[0]}, {0, 100}, false},
        {"the end that two share", {chain[0], chain[1]}, {200, 100}, false},
        {"the measured point", {chain[0], chain[1]}, {200, 0}, true},
        {"a handle", {curve}, {90, 300}, false},
        {"a node", {curve}, {100, 200}, true},
    };
    for (const auto& [name, objects, inside, moves] : cases) {
        SCOPED_TRACE(name);
        Scene scene({}, objects);
        const TGPolygonRef frame(TGRect(inside, 9, 9));
        // Asked before the edit, AnyPointMoves has to predict exactly whether the edit changes and
        // selects something.
        EXPECT_EQ(AnyPointMoves(&scene.db, frame), moves);
        PerformMovePoints(&scene.db, kMove, frame);
        EXPECT_EQ(!scene.Unchanged(), moves);
        EXPECT_EQ(scene.db.CountSelected() > 0, moves);
    }
}

// At first both links lie on one slanted line and share the end at b + away. Moving b to (280,
// 200) makes the two directions differ, so the second link can no longer start at the end of the
// first. It must then measure from the moved corner itself, about 233 to c, and needs a first
// witness line through that corner.
TEST(MovePoints, ALinkThatTurnsAwayGetsAWitnessLineOfItsOwn)
{
    const TGPoint a(0, 0), b(200, 200), c(400, 400), away(50, -50);
    TGDB db;
    db.CurrentList().Append(&db, MakeDimensionAlong(&db, {a + away, b + away}, {a, b}));
    db.CurrentList().Append(&db, MakeDimensionAlong(&db, {b + away, c + away}, {b + away, c}));
    PerformMovePoints(&db, {80, 0}, TGPolygonRef(TGRect(b, 20, 20)));
    const TGPoint moved = b + TGPoint(80, 0);
    const std::vector<TGObject> live = LiveObjects(db.CurrentList());
    const TGObjectList link = live[1].GroupList();
    EXPECT_NEAR(link[kMeasuringPart].Line().Length(), LineLength(moved, c), 1e-6);
    // Has to hold before the next check, which reads the part as a line.
    ASSERT_EQ(link[kFirstWitnessPart].ObjectType(), T::line);
    EXPECT_NEAR(link[kFirstWitnessPart].Line().Distance(moved), 0, 1e-6);
}

TEST(MovePoints, AReferenceMovesOnlyWhenAllOfItIsEnclosed)
{
    TGReferenceDataRef titleBlock;
    titleBlock.SetObjList(TGObjectList(nullptr, Group({BoxShape(T::rect, {0, 0, 100, 50})})));
    titleBlock.SetClipMask(TGPolygonRef(TGRect(0, 0, 100, 50)));
    TGObject reference(T::kRef);
    reference.SetReferenceData(titleBlock);
    for (const bool encloses : {false, true}) {
        TGDB db;
        db.CurrentList().Append(&db, reference.Copy());
        const TGRect before = db.CurrentList()[0].Bounds(&db);
        // The reference is 100 wide. An area up to 105 encloses it, while one up to 60 holds its
        // two left corners and still must leave it in place and unselected.
        PerformMovePoints(&db, kMove, TGPolygonRef(TGRect(-5, -5, encloses ? 105 : 60, 60)));
        const TGObject moved = LiveObjects(db.CurrentList())[0];
        EXPECT_EQ(moved.Bounds(&db) != before, encloses);
        EXPECT_EQ(moved.Selected(), encloses);
    }
}

TEST(MovePoints, ALockedObjectMovesOnlyWhenTheUserWasAsked)
{
    const TGObject around = CircleShape({100, 0}, 60);
    Scene scene({}, {Locked(around), Locked(LineShape({0, 0}, {100, 0}))});
    bool included = false;
    // The circle surrounds the lasso without being touched, so being locked does not matter for
    // it. The answer adds up over several calls: asking about the circle again after the line must
    // not turn true back into false.
    LockedObjIncluded(scene[0], Lasso(), included);
    EXPECT_FALSE(included);
    LockedObjIncluded(scene[1], Lasso(), included);
    LockedObjIncluded(scene[0], Lasso(), included);
    EXPECT_TRUE(included);
    // The locked line moves here, so this function does not hold back locked objects itself.
    // Asking the user is up to the caller, with the answer gathered above.
    PerformMovePoints(&scene.db, kMove, Lasso());
    EXPECT_TRUE(scene.Shows({around, LineShape({0, 0}, {110, 5})}));
}

TEST(MarkedPoints, EachSearchMarksAnew)
{
    TGObject hidden = LineShape({0, 0}, {101, 1});
    hidden.SetHidden(true);
    Scene scene({}, {LineShape({0, 0}, {100, 0}), hidden, ArcShape({95, 50}, 50, 0, 90),
                     Group({PolyShape({{0, 5}, {91, 5}, {92, 6}}), LineShape({0, 50}, {9, 50})})});
    // Starts with a leftover point to show that a search with hits replaces the old contents.
    Points points{{1, 1}};
    FindMarqueePoints(&scene.db, kMarquee, points);
    // Found from the last object to the first: the group, the arc, then the line. The arc gives
    // both ends although (145, 50) is outside the marquee, and the hidden line gives nothing
    // although its end (101, 1) is inside.
    const Points expected{{91, 5}, {92, 6}, {95, 0}, {145, 50}, {100, 0}};
    ASSERT_EQ(points.size(), expected.size());
    for (std::size_t i = 0; i < points.size(); ++i)
        EXPECT_TRUE(Near(points[i], expected[i]));
    EXPECT_FALSE(scene[3]->GroupList()[1].Marked());

    // A search without hits removes the old marks but leaves five points in the list, so callers
    // cannot take a filled list as a sign of success.
    FindLassoPoints(&scene.db, TGPolygonRef(TGRect(500, 500, 600, 600)), points);
    EXPECT_EQ(points.size(), expected.size());
    EXPECT_FALSE(scene[0]->Marked() || scene[3]->Marked() || scene[3]->GroupList()[0].Marked());
}

TEST(MarkedPoints, MarkingCanBeUndone)
{
    Scene scene(
        {}, {Group({LineShape({0, 0}, {100, 0}), LineShape({0, 5}, {200, 5}), LineShape({0, 50}, {9, 50})})});
    unsigned long count = 0;
    // The second line crosses the lasso at height 5 with both ends outside, so it stays unmarked.
    // The count still comes to 3, which means it must not be read as the number of marked lines.
    MarkSelected(&scene.db, scene[0], Lasso(), false, count);
    EXPECT_EQ(count, 3u);
    EXPECT_TRUE(scene[0]->Marked() && scene[0]->GroupList()[0].Marked() &&
                !scene[0]->GroupList()[1].Marked());
    EXPECT_TRUE(scene.UndoRestores());
    EXPECT_FALSE(scene.Objects()[0].Marked() || scene.Objects()[0].GroupList()[0].Marked());
}

TEST(BezierReshape, NodesAreAppendedInsertedAndClosed)
{
    Scene scene({}, {PolyShape({{-10, 0}, {0, 0}, {10, 0}}, T::bez)});
    long node;
    // Points come in threes of handle, node and handle, so the nodes are at 1, 4 and 7. With
    // `true` the new node gets handles at (40, 30) and (60, 50); with `false` both handles
    // coincide with the node.
    AddBezNodeToEnd(scene[0], node, {50, 40}, true);
    AddBezNodeToEnd(scene[0], node, {0, 80}, false);
    EXPECT_EQ(node, 7);
    const Points open{{-10, 0}, {0, 0}, {10, 0}, {40, 30}, {50, 40}, {60, 50}, {0, 80}, {0, 80}, {0, 80}};
    // Node 4 is in the middle, so closing there must leave the nine points as they are. The calls
    // for the last and the first node below add one triple in all, which makes 12.
    CloseBez(4, scene[0]);
    EXPECT_EQ(scene[0]->PolygonRef().Points(), open);
    CloseBez(node, scene[0]);
    CloseBez(1, scene[0]);
    EXPECT_TRUE(scene[0]->Closed());
    EXPECT_EQ(scene[0]->PolygonRef().size(), 12);

    // These are the nodes at which the first and the last segment start, the places where a closed
    // curve is easily damaged. Its last three points repeat its first three, and this must still
    // hold after a point has been inserted.
    for (long segment : {1, 7}) {
        TGObject divided = scene[0]->Copy();
        const TGPolygonRef polygon = divided.PolygonRef();
        TGPoint point(10, 30);
        AddBezPtAndHndls(polygon, true, segment, point);
        EXPECT_EQ(polygon.GetPoint(int(segment)), point);
        EXPECT_TRUE(SameShape(divided, scene[0]));
        EXPECT_TRUE(
            std::equal(polygon.Points().begin(), polygon.Points().begin() + 3, polygon.Points().end() - 3));
    }
}
