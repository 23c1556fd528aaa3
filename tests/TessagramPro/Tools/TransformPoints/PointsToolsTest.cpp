/*
 * Plays the tools that move, rotate, scale, mirror, shear and distort points, and compares the
 * resulting objects and the tools' remarks with expected ones. Typically a first drag frames the
 * points and a second gesture says where they go; a line is stretched when just one of its ends is
 * framed. Gestures queue steps that Run plays in order, so a check in the middle of a gesture is
 * queued with Do. Some tests call Move2DPts or PerformMovePoints directly. Coordinates grow to the
 * right and downwards, and 72 units are an inch.
 */
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/TransformPoints/Move2DPts.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Edit/MovePoints.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

class PointsTools : public ProceduralScenario
{
protected:
    /// The frame spans from 180 to 260 horizontally.
    void ExpectOf(const TGToolID& tool, const Shapes& scene, const std::function<void()>& gesture,
                  const Shapes& result)
    {
        // Frame and gesture are queued together and played by one Run. So a gesture cannot look at
        // the tool while it is being queued; what has to be checked in between goes into
        // player->Do.
        const auto work = [&] {
            Dragging({180, 50}, {260, 250});
            gesture();
            player->Run();
        };
        Expect(scene, tool, work, result);
    }
    // Queues the keys around the gesture and plays nothing itself. With Shift and Alt, both are
    // down before the gesture's first step and go up after its last, in the order in which they
    // were pressed.
    void Holding(const std::vector<Qt::Key>& keys, const std::function<void()>& gesture)
    {
        for (const Qt::Key key : keys)
            player->KeyDown(key);
        gesture();
        for (const Qt::Key key : keys)
            player->KeyUp(key);
    }
    // The start at 100 lies left of the usual frame, so a move changes the end alone if that is
    // framed.
    static TGObject LineTo(TGPoint end) { return LineShape({100, 100}, end); }

    const TGObject line = LineTo({200, 100});
};

TEST_F(PointsTools, MovesByADragByTwoClicksByTypingAndByALine)
{
    // All four describe the same vector of 36 to the right and 72 down: as two points, as 0.5 and
    // 1 inch, or as the line from (500, 100) to (536, 172), which is clicked in its middle with
    // Alt.
    const std::function<void()> gestures[] = {
        [&] {
            Dragging({400, 300}, {436, 372});
        },
        [&] {
            Clicking({400, 300}), Clicking({436, 372});
        },
        [&] {
            Typing({"", "", "0.5\"", "1\""}); // ΔX and ΔY follow length and angle, as in all tools
        },
        [&] { Holding({Qt::Key_Alt}, [&] {
                  Clicking({518, 136});
              }); },
    };
    const TGObject model = LineShape({500, 100}, {536, 172});
    for (const auto& gesture : gestures)
        ExpectOf(fwMovePointsToolID, {line, model}, gesture, {LineTo({236, 172}), model});
}

TEST_F(PointsTools, WhoDrawsAnAxisFirstIsToldToDragAFrame)
{
    Given({line});
    Choose(fwMirrorPointsToolID);
    // A level drag spans no height, so it cannot frame any points.
    Dragging({100, 300}, {400, 300}).Run();
    EXPECT_EQ(RemarkOfLastPress(), "First drag a frame around the objects, from corner to corner");
}

TEST_F(PointsTools, ATurnedRectangleStaysOneWhenASideMovesSquareToItself)
{
    const double angle = DegToRad(30);
    for (const T kind : {T::rect, T::rrect}) {
        for (const double distance : {40, -80, -200}) { // the last one past the opposite side
            TGPoint out(distance, 0);
            // The way is turned like the rectangle, so the right side moves along its own normal.
            // Its two corners are inside the frame from 180 to 260, the left ones outside.
            out.Rotate(angle);
            TGRect frame(100, 100, 220 + distance, 160);
            // With -200 the right edge goes from 220 to 20, past the left one at 100. Rectify puts
            // the edges in order again, from 20 to 100.
            frame.Rectify();
            TGObject before = BoxShape(kind, {100, 100, 220, 160}), after = BoxShape(kind, frame);
            // Both are turned about (160, 130), the middle of the original. If the result were
            // turned about its own middle, its left side would not stay where it was.
            before.Rotate(nullptr, angle, {160, 130});
            after.Rotate(nullptr, angle, {160, 130});
            db->Clear();
            Given({before});
            Move2DPts(db, BoxShape(T::rect, {180, 50, 260, 250}), false).DoStretchByTwoPts({}, out);
            EXPECT_TRUE(SameShapes(Objects(), {after})) << int(kind) << " by " << distance;
        }
    }
}

TEST_F(PointsTools, NudgesArePlacedByEnterOrCarriedIntoADrag)
{
    // Two nudges right and one up add 2 steps to h and take 1 from v.
    const double step = NudgeAmtR(db);
    ExpectOf(
        fwMovePointsToolID, {line},
        [&] { Tapping(Qt::Key_Right), Tapping(Qt::Key_Right), Tapping(Qt::Key_Up), Tapping(Qt::Key_Return); },
        {LineTo({200 + 2 * step, 100 - step})});
    // Drags the end of the preview, not the original end.
    ExpectOf(fwMovePointsToolID, {line},
             [&] {
                 for (int count = 0; count < 20; ++count)
                     Tapping(Qt::Key_Down);
                 // The press is 1 unit off the preview's end in both directions, yet the end lands
                 // on (300, 300) and not on (299, 299): the press catches the point, and the drag
                 // carries it.
                 Dragging({201, 101 + 20 * step}, {300, 300});
             },
             {LineTo({300, 300})});
}

TEST_F(PointsTools, WhatIsCancelledChangesNothing)
{
    // Each gesture is given up, or has no size or direction from which a change could follow. The
    // line's end at (200, 100) is the one point in the frame, hence also the middle that scaling
    // and shearing take as their centre.
    const std::pair<TGToolID, std::function<void()>> cases[] = {
        {fwMovePointsToolID, [&] { Tapping(Qt::Key_Right), Tapping(Qt::Key_Escape); }},
        {fwMovePointsToolID, [&] { Typing({"1"}, Qt::Key_Escape); }},
        {fwMovePointsToolID,
         [&] {
             // The second argument of Typing is the key that ends the entry. Escape drops the
             // typed value together with the move that the click began.
             Clicking({400, 300}).Move(At({450, 300})), Typing({"1"}, Qt::Key_Escape);
         }},
        {fwMovePointsToolID, [&] { player->Do([] { Choose(selectionToolID); }); }},
        {fwShearPointsToolID,
         [&] {
             Clicking({400, 300}).Move(At({450, 300})), Tapping(Qt::Key_Escape);
         }},
        {fwShearPointsToolID,
         [&] {
             Clicking({400, 101});
         }},
        {fwRotatePointsToolID,
         [&] {
             // Two clicks on one place span no ray, so there is no direction to turn from.
             Clicking({400, 300}), Clicking({400, 300});
         }},
        {fwRotatePointsToolID,
         [&] {
             Dragging({400, 300}, {450, 300}), Typing({"30"}, Qt::Key_Escape);
         }},
        {fwRotatePointsToolID,
         [&] {
             // The second ray points the same way as the first, which makes a turn of zero.
             Dragging({400, 300}, {450, 300}), Clicking({500, 300});
         }},
        {fwRotatePointsToolID, [&] { Holding({Qt::Key_Alt}, [&] {
                                         // Alt takes the angle of a clicked arc, but this click
                                         // hits a straight line, which has none.
                                         Clicking({150, 100});
                                     }); }},
        {fwScalePointsToolID,
         [&] {
             Clicking({203, 103});
         }},
        {fwScalePointsToolID,
         [&] {
             // The drag ends on the centre, which would mean a factor of 0.
             Dragging({400, 300}, {200, 100});
         }},
        {fwScalePointsToolID,
         [&] {
             Clicking({400, 300}).Move(At({450, 300})), Typing({"50"}, Qt::Key_Escape);
         }},
        {fwDistortPointsToolID, [] {}}, // a single point has no frame to distort
        {fwMirrorPointsToolID,
         [&] {
             Clicking({400, 300}), Tapping(Qt::Key_Return);
         }},
        {fwMirrorPointsToolID,
         [&] { Holding({Qt::Key_Alt}, [&] {
                   // With Alt two points draw the axis, but two equal ones give it no direction.
                   Clicking({400, 300}), Clicking({400, 300});
               }); }},
    };
    for (const auto& [tool, gesture] : cases)
        ExpectOf(tool, {line}, gesture, {line});
}

TEST_F(PointsTools, WhatWouldLieBeyondReachIsTakenBackWithAWord)
{
    const Shapes box{BoxShape(T::rect, {200, 100, 240, 200})};
    // The typed percentage would carry the corners far beyond the range of the drawing. Besides
    // the remark, the rectangle has to be as it was.
    ExpectOf(
        fwScalePointsToolID, box, [&] { Typing({"4915123456789"}); }, box);
    EXPECT_EQ(RemarkOfLastPress(), "It would be outside the largest possible drawing");
}

TEST_F(PointsTools, SayHowManyLockedObjectsStay)
{
    // Lays three equal lines into the frame and a fourth outside, locks the first lockedOnes of
    // the three and returns the remark about a move. The fourth is always locked and must not be
    // counted, as it is not in the frame.
    const auto remarkAfter = [&](size_t lockedOnes) {
        db->Clear();
        Given({line, line, line, LineShape({600, 100}, {700, 100})});
        for (const size_t each : {0, 1, 2, 3})
            db->CurrentList()[each].SetLocked(each < lockedOnes || each == 3);
        Choose(fwMovePointsToolID);
        Dragging({180, 50}, {260, 250});
        if (lockedOnes < 3) // otherwise, nothing can be moved
            Dragging({400, 300}, {436, 372});
        player->Run();
        for (const size_t each : {0, 1, 2})
            EXPECT_EQ(SameShape(Objects()[each], line), each < lockedOnes);
        return RemarkOfLastPress().toStdString();
    };
    EXPECT_EQ(remarkAfter(0), "");
    EXPECT_EQ(remarkAfter(1), "1 locked object stays as it is");
    EXPECT_EQ(remarkAfter(2), "2 locked objects stay as they are");
    EXPECT_EQ(remarkAfter(3), "3 locked objects stay as they are");
}

TEST_F(PointsTools, NameWhatTheFrameCutsAndLeaves)
{
    // Uses the drawing as a workshop and clears it first, so the symbol has to be made before a
    // case is laid out. A copy is returned because the drawing is cleared again afterwards.
    const auto asSymbol = [this](const TGObject& object) {
        db->Clear();
        Given({object});
        db->SelectAll();
        db->CreateSymbolFromSelection();
        return Objects().at(0).Copy();
    };
    // The frame cuts the circle, whose centre (240, 150) is inside. The ring encloses the frame:
    // the farthest corner is about 125 from the ring's centre and the radius is 140, so its
    // outline is not cut.
    const TGObject circle = BoxShape(T::oval, {190, 100, 290, 200}),
                   ring = BoxShape(T::oval, {100, 0, 380, 280});
    const TGObject symbol = asSymbol(circle);
    TGObject text;
    CreateTextObject("Boiler and pump", 24, false, false, 0, {120, 150}, text);
    TGObject photo(T::bits);
    photo.SetImage(QImage(4, 2, QImage::Format_Mono));
    photo.SetDestRect({240, 100, 440, 200});
    photo.SetCropRect({240, 100, 440, 200});
    // What can be stretched by its corners, such as a rectangle, needs no remark; what moves just
    // as a whole is named when the frame cuts it. A circle whose centre is outside, at 290 against
    // the frame's edge at 260, gets no remark either.
    const struct
    {
        const char* name;
        TGToolID tool;
        Shapes around; ///< besides a line that is moved
        std::string remark;
    } cases[] = {
        {"circle",
         fwMovePointsToolID,
         {circle},
         "1 circle is only partly inside, so it stays: drag around all of it"},
        {"symbols",
         fwMovePointsToolID,
         {symbol, symbol.Copy()},
         "2 symbols are only partly inside, so they stay: drag around all of them"},
        {"several kinds",
         fwScalePointsToolID,
         {symbol, GroupOf({circle, line})},
         "2 objects are only partly inside, so they stay: drag around all of them"},
        {"text",
         fwMovePointsToolID,
         {text},
         "1 text is only partly inside, so it stays: drag around all of it"},
        {"corners of a picture",
         fwMovePointsToolID,
         {photo},
         "1 picture is only partly inside, so it stays: drag around all of it"},
        {"the same, taken whole", kMovePointsToolID, {photo}, ""},
        {"frame within a ring", fwMovePointsToolID, {ring}, ""},
        {"circle with its centre outside", fwMovePointsToolID, {BoxShape(T::oval, {240, 100, 340, 200})}, ""},
        {"rectangle", fwMovePointsToolID, {BoxShape(T::rect, {190, 100, 290, 200})}, ""},
        {"whole circle", fwMovePointsToolID, {BoxShape(T::oval, {190, 100, 250, 160})}, ""},
    };
    for (const auto& [name, tool, around, remark] : cases) {
        SCOPED_TRACE(name);
        db->Clear();
        Given({line});
        for (const TGObject& each : around)
            db->CurrentList().Append(db, each);
        Choose(tool);
        std::string whileFramed;
        // The remark is read while the tool still waits, so it has to come with the frame and not
        // with the move. The line that was given first makes sure that there is something to move.
        Dragging({180, 50}, {260, 250}).Do([&] { whileFramed = ToolRemark().toStdString(); });
        Typing({"30"}).Run();
        EXPECT_EQ(whileFramed, remark);
        EXPECT_EQ(RemarkOfLastPress().toStdString(), remark);
    }
    // If the circle is completely inside after all, it is moved, too.
    ExpectOf(fwMovePointsToolID, {line, circle},
             [&] {
                 // The second frame covers 250 to 300 and overlaps the first, so both together
                 // hold the circle up to its right edge at 290. The remark about it has to go.
                 Holding({Qt::Key_Shift}, [&] { Dragging({250, 90}, {300, 210}); });
                 player->Do([] { EXPECT_EQ(ToolRemark(), ""); });
                 Dragging({400, 300}, {436, 300});
             },
             {LineTo({236, 100}), BoxShape(T::oval, {226, 100, 326, 200})});
    // The end of a dimension line follows the measured point.
    db->Clear();
    Choose(kMovePointsToolID);
    Given({MakeDimensionAlong(db, {{100, 200}, {300, 200}}, {{100, 100}, {300, 100}})});
    // This frame holds the end of the dimension line at (300, 200), but not the measured point at
    // (300, 100) on which it depends.
    Drag({280, 180}, {320, 220});
    EXPECT_EQ(RemarkOfLastPress(), "These points only follow others: drag around the others instead");
}

TEST_F(PointsTools, ABaselineDimensionThatWasMovedIsLikeANewOne)
{
    // Draws a fresh dual dimension for a point at the given h. Drawn at 272, it is the model for
    // one that was drawn at 200 and moved by 72.
    const auto drawnAt = [&](double place) {
        db->Clear();
        ChooseNamed("Dual Dimension, Baseline");
        Drag({place, 200}, {place, 100});
        return Objects();
    };
    const Shapes expected = drawnAt(272);
    // The loop below indexes both halves, so the test stops here if there are not exactly two.
    ASSERT_EQ(expected.size(), 2u);
    for (const TGToolID& tool : {fwMovePointsToolID, kMovePointsToolID}) {
        drawnAt(200);
        Choose(tool);
        // The frame holds just the point at (200, 200); the rest of the dimension has to follow
        // from it.
        Dragging({195, 195}, {205, 205});
        Clicking({400, 300}), Clicking({472, 300});
        player->Run();
        const Shapes moved = Objects();
        EXPECT_TRUE(SameShapes(moved, expected));
        for (size_t half = 0; half < expected.size(); ++half) {
            EXPECT_EQ(moved.at(half).DimText(), expected[half].DimText());
            EXPECT_LT(LineLength(moved[half].TextRect().MidPt(), expected[half].TextRect().MidPt()), 1);
        }
    }
}

TEST_F(PointsTools, ADimensionMeasuresTheCornerWhereverThatIsPut)
{
    // The shear setting is global. The rollback restores it when the test is left, so later tests
    // find it as before.
    const QScopedValueRollback uprightAxis(gShearPtsSet.UseHorAxis, false);
    // The dimension measures the height between these two on a line at h = 400. After a gesture
    // its second end must be at the corner's new v, but still at 400.
    const TGPoint fixed(300, 100), corner(220, 150);
    const struct
    {
        TGToolID tool;
        std::function<void()> gesture;
    } cases[] = {
        {fwRotatePointsToolID,
         [&] {
             // A quarter turn counterclockwise about (200, 200) takes the corner from (220, 150)
             // to (150, 180), so the dimension must end at (400, 180).
             Clicking({200, 200}), Typing({"-90"}), Clicking({500, 200});
         }},
        {fwMirrorPointsToolID, [&] { Holding({Qt::Key_Alt}, [&] {
                                         // The axis is the line v = h - 80, across which (220,
                                         // 150) goes to (230, 140).
                                         Dragging({100, 20}, {150, 70});
                                     }); }},
        {fwScalePointsToolID,
         [&] {
             // Alt sets the centre to (200, 100), so 200 percent put the corner at (240, 200).
             Holding({Qt::Key_Alt}, [&] { Clicking({200, 100}); }), Typing({"200"});
         }},
        {fwShearPointsToolID,
         [&] {
             Dragging({320, 300}, {320, 200});
         }},
    };
    for (const auto& [tool, gesture] : cases) {
        db->Clear();
        Given({LineShape(fixed, corner),
               MakeDimensionAlong(db, {{400, fixed.v}, {400, corner.v}}, {fixed, corner})});
        Choose(tool);
        Dragging({180, 50}, {260, 250});
        gesture();
        player->Run();
        const TGPoint now = Objects().at(0).Line().p2;
        const TGObjectList parts = Objects().at(1).GroupList();
        // Without this check, a gesture that did nothing would pass the two others.
        EXPECT_GT(LineLength(now, corner), 1);
        EXPECT_TRUE(SamePoint(parts[kMeasuringPart].Line().p2, {400, now.v})) << now.h << " " << now.v;
        EXPECT_TRUE(SamePoint(MeasuredPoint(parts[kSecondWitnessPart]), now)) << now.h << " " << now.v;
    }
}

TEST_F(PointsTools, AMeasuredEndStaysOnAWallThatStays)
{
    // The area holds the table and crosses the wall, whose ends at 100 and 600 are outside. A
    // dimension from wall to table has both measured points in the area, so a plain move would
    // tear its upper end off the wall.
    const TGRect area(290, 90, 380, 230);
    const TGPoint atWall(320, 100), atTable(320, 180), down(0, 40);
    const TGObject wall = LineShape({100, 100}, {600, 100}), table = BoxShape(T::rect, {300, 180, 340, 220});
    TGObject locked = wall.Copy();
    locked.SetLocked(true);
    // endStays tells whether something that stays holds the upper end. The room does so although
    // its corner at (370, 200) moves, because its side at v = 100 stays. A thing that touches the
    // same point and moves has precedence: with the shelf or the column, the end goes down by 40
    // although the wall stays.
    const struct
    {
        const char* name;
        Shapes shapes;
        bool endStays;
    } cases[] = {
        {"a wall", {wall, table}, true},
        {"locked", {locked, table}, true},
        {"in groups", {GroupOf({wall, GroupOf({wall})}), GroupOf({table})}, true},
        {"of a room that moves elsewhere",
         {PolyShape({{100, 100}, {600, 100}, {370, 200}, {100, 300}, {100, 100}}), table},
         true},
        {"a curve",
         {PolyShape({{100, 100}, {100, 100}, {200, 100}, {500, 100}, {600, 100}, {600, 100}}, T::bez), table},
         true},
        {"with an end of its own there", {LineShape({100, 100}, {330, 100}), table}, false},
        {"with a shelf that moves", {wall, BoxShape(T::rect, {310, 100, 330, 110}), table}, false},
        {"an axis through a column that moves", {wall, BoxShape(T::oval, {310, 92, 330, 108})}, false},
        {"nothing but dimensions moves", {wall}, false},
    };
    // A dimension with witness lines is a group that has the measuring line among its parts; a
    // bare one is that line itself.
    const auto measuring = [](const TGObject& dimension) {
        return dimension.ObjectType() == T::grp ? dimension.GroupList()[kMeasuringPart].Copy() : dimension;
    };
    const TGObject beside = MakeDimensionAlong(db, {{360, 100}, {360, 180}}, {atWall, atTable}),
                   between = MakeDimensionAlong(db, {atWall, atTable}, {atWall, atTable});
    for (const auto& [name, shapes, endStays] : cases) {
        for (const TGObject& dimension : {beside, between, measuring(between)}) {
            for (const bool inArea : {true, false}) {
                SCOPED_TRACE(testing::Message()
                             << name << ' ' << inArea << ' ' << dimension.Bounds().Width());
                db->Clear();
                Given(shapes);
                db->CurrentList().Append(db, dimension.Copy());
                // Both ways of moving points must agree. The cast makes both branches void, as the
                // conditional operator demands when one of them is.
                inArea ? void(Move2DPts(db, BoxShape(T::rect, area), false).DoStretchByTwoPts({}, down))
                       : PerformMovePoints(db, down, TGPolygonRef(area));
                const TGLine before = measuring(dimension).Line(), now = measuring(Objects().back()).Line();
                EXPECT_TRUE(SamePoint(now.p1, endStays ? before.p1 : before.p1 + down));
                EXPECT_TRUE(SamePoint(now.p2, before.p2 + down));
            }
        }
    }
}

TEST_F(PointsTools, AMeasuredEndGoesWithItsColumn)
{
    const TGPoint middle(320, 100), corner(340, 180), down(0, 40);
    // The dimension goes from the centre of the column to a corner of the table. The centre is
    // inside both frames, but the column, from 80 to 120, is wholly inside only with a top of 70.
    const TGObject column = BoxShape(T::oval, {300, 80, 340, 120}),
                   table = BoxShape(T::rect, {TGLine({300, 220}, corner).Bounds()});
    for (const double top : {70, 90}) { // the second frame cuts the column, which stays
        db->Clear();
        Given({column, table, MakeDimensionAlong(db, {{360, 100}, {360, 180}}, {middle, corner})});
        Move2DPts(db, BoxShape(T::rect, {290, top, 380, 230}), false).DoStretchByTwoPts({}, down);
        const TGLine now = Objects().at(2).GroupList()[kMeasuringPart].Line();
        // With 70 both are at 140, with 90 both stay at 100: what counts is whether the column
        // moves, not whether its centre is framed.
        EXPECT_EQ(Objects()[0].Bounds().MidPt().v, now.p1.v) << top;
        EXPECT_EQ(now.p2.v, corner.v + down.v);
    }
}

TEST_F(PointsTools, ARadiusStaysWithItsRoundCorner)
{
    TGObject round = BoxShape(T::rrect, {100, 100, 300, 200});
    round.SetOvalRad(60);
    // A corner of radius 30 about (270, 130) passes (291, 109) within half a unit, so this picks
    // the upper right one.
    const TGObject radius =
        MakeDimensionObject(db, RoundCornerAt(round, {291, 109}), TGPoint(340, 60), false);
    const TGPoint by(20, 0);
    // The frames take the left side, the right side and the whole. Moving a side by 20 changes the
    // width but not the rounding, so the radius either shifts with its corner or stays.
    for (const auto& [area, goesAlong] : {std::pair(TGRect(90, 90, 150, 210), false),
                                          {{250, 90, 310, 210}, true},
                                          {{90, 90, 310, 210}, true}}) {
        db->Clear();
        Given({round});
        db->CurrentList().Append(db, radius.Copy());
        Move2DPts(db, BoxShape(T::rect, area), false).DoStretchByTwoPts({}, by);
        TGObject expected = radius.Copy();
        expected.Offset(db, goesAlong ? by : TGPoint());
        EXPECT_TRUE(SameShape(Objects().back(), expected)) << area.left << ' ' << area.right;
    }
}

TEST_F(PointsTools, SayThatARunningDimensionKeepsItsNumber)
{
    // The number stands beyond the start of a line that is 10 long and says nothing about its
    // value. So a move must not stretch the line: it goes by 36 as a whole or stays.
    TGObject running = LineShape({190, 50}, {200, 50}, T::dimLine);
    running.SetArrowAtStart(false);
    running.SetArrowAtEnd(true);
    running.SetDimText("6");
    running.SetTextCenterPt({180, 50});
    const TGObject extension = LineShape({200, 95}, {200, 45});
    const auto say = [&](const TGToolID& tool, const TGRect& area) {
        db->Clear();
        Given({line, extension, running});
        Choose(tool);
        Dragging(area.TopLeft(), area.BottomRight());
        Clicking({400, 300}), Clicking({436, 300});
        player->Run();
        EXPECT_TRUE(SameShape(Objects().at(0), LineTo({236, 100})));
        return RemarkOfLastPress();
    };
    // The first frame holds the moved corner alone, so the dimension stays in place. The second
    // also holds the arrow's tip at (200, 50) and carries the dimension along. The number stays 6
    // both times, hence the remark in both cases.
    const TGRect corner({200, 100}, 2, 2), cornerAndTip(195, 30, 205, 105);
    for (const TGToolID& tool : {fwMovePointsToolID, kMovePointsToolID}) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        EXPECT_EQ(say(tool, corner), kRunningNumbersStay);
        EXPECT_TRUE(SameShape(Objects().at(2), running));
        EXPECT_EQ(say(tool, cornerAndTip), kRunningNumbersStay);
        EXPECT_TRUE(SameShape(Objects().at(2), LineShape({226, 50}, {236, 50}, T::dimLine)));
    }
    // The lambda holds running by reference, so its next call lays out the dimension with this
    // text.
    running.SetDimText("^6^");
    EXPECT_EQ(say(fwMovePointsToolID, corner), "");
}

TEST_F(PointsTools, TheStartOfAnArrowWithATextIsMovedAsAnyEnd)
{
    const TGRect start({200, 100}, 9, 9);
    // The second text stands where a running dimension has its number, but is a word. The arrow
    // must still be stretched, from 100 to 130 units, rather than shifted as a whole.
    for (const auto& [text, middle] : {std::pair("16 steps up", TGPoint(250, 100)), {"up", {185, 100}}}) {
        TGObject arrow = LineShape({200, 100}, {300, 100}, T::dimLine);
        arrow.SetArrowAtStart(false);
        arrow.SetArrowAtEnd(true);
        arrow.SetDimText(text);
        arrow.SetTextCenterPt(middle);
        for (const bool inArea : {true, false}) {
            db->Clear();
            Given({arrow});
            inArea ? void(Move2DPts(db, BoxShape(T::rect, start), false).DoStretchByTwoPts({}, {-30, 0}))
                   : PerformMovePoints(db, {-30, 0}, TGPolygonRef(start));
            EXPECT_EQ(Objects().at(0).Line(), TGLine({170, 100}, {300, 100})) << text << ' ' << inArea;
        }
    }
}

TEST_F(PointsTools, WhatIsNudgedBentOrTypedIsKeptWhateverComesNext)
{
    const TGObject figure = PolyShape({{100, 100}, {200, 100}, {250, 160}, {190, 200}});
    // None of these gestures ends with Enter or a placing click, so the change is still open when
    // the next thing happens.
    const struct
    {
        const char* name;
        TGToolID tool;
        std::function<void()> gesture;
    } cases[] = {
        {"nudged", fwMovePointsToolID, [&] { Tapping(Qt::Key_Right), Tapping(Qt::Key_Down); }},
        {"distance", fwMovePointsToolID, [&] { Tapping(Qt::Key_Tab).Type("1"); }},
        {"bent", fwDistortPointsToolID,
         [&] {
             // The three framed points span a box from (190, 100) to (250, 200), so this pulls its
             // lower right corner.
             Dragging({250, 200}, {300, 230});
         }},
        {"percentage", fwScalePointsToolID, [&] { Tapping(Qt::Key_Tab).Type("200"); }},
        {"slant", fwShearPointsToolID, [&] { Tapping(Qt::Key_Tab).Type("30"); }},
        {"turn", fwRotatePointsToolID,
         [&] {
             Dragging({200, 150}, {240, 150});
             Tapping(Qt::Key_Tab).Type("30");
         }},
    };
    // Enter sets the standard for the other three: choosing another tool, cancelling the tool
    // within the session, and saving.
    const std::function<void()> keep[] = {
        [&] { Tapping(Qt::Key_Return); },
        [&] { player->Do([] { Choose(lineToolID); }); },
        [&] { player->Do([] { TGDrawingToolBase::cancelToolInSession(); }); },
        [&] { player->Do([&] { TGDrawingToolBase::drawingWillBeSaved(*db); }); },
    };
    for (const auto& [name, tool, gesture] : cases) {
        SCOPED_TRACE(name);
        // Plays frame, gesture and the given ending on a cleared drawing. The change to the
        // selection tool leaves the tool under test before the objects are read.
        const auto after = [&](const std::function<void()>& end) {
            db->Clear();
            Given({figure});
            Choose(tool);
            Dragging({180, 50}, {260, 250});
            gesture();
            end();
            player->Run();
            Choose(selectionToolID);
            return Objects();
        };
        const Shapes placed = after(keep[0]);
        EXPECT_FALSE(SameShapes(placed, {figure}));
        // The difference of the addresses is the index of the ending, which names it when a check
        // fails. The element must be taken by reference for that.
        for (const auto& end : keep) {
            EXPECT_TRUE(SameShapes(after(end), placed)) << &end - keep;
            // One undo has to bring the figure back, so an ending must not record the change in
            // several steps.
            Undo();
            EXPECT_TRUE(SameShapes(Objects(), {figure})) << &end - keep;
        }
        EXPECT_TRUE(SameShapes(after([&] { Tapping(Qt::Key_Escape); }), {figure}));
    }
}

TEST_F(PointsTools, SayWhenAnAngleHasLostItsSides)
{
    // The sides meet at a right angle in (200, 100). Moved by (36, 0), the second side ends at
    // (236, 64) and still makes an angle with the level one; moved by (36, 36), it ends at (236,
    // 100) and lies on it.
    const TGPoint level(300, 100), corner(200, 100), slant(200, 64);
    const TGObject angle = MakeDimensionObject(db, level, {220, 80}, corner, level, corner, slant);
    for (const TGToolID& tool : {fwMovePointsToolID, kMovePointsToolID})
        for (const TGPoint& by : {TGPoint(36, 0), TGPoint(36, 36)}) {
            SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
            db->Clear();
            Given({angle, LineShape(corner, level), LineShape(corner, slant)});
            Choose(tool);
            Dragging(slant - TGPoint(5, 5), slant + TGPoint(5, 5));
            Clicking({400, 300}), Clicking(TGPoint(400, 300) + by);
            player->Run();
            EXPECT_TRUE(SameShape(Objects().at(2), LineShape(corner, slant + by)));
            const bool areParallel = by.v != 0;
            EXPECT_EQ(RemarkOfLastPress(), areParallel ? kMeasureIsLost : QString());
            // An angle that can still be measured has to follow its side; one that is lost is left
            // as it was.
            EXPECT_EQ(SameShape(Objects().at(0), angle), areParallel);
        }
}

TEST_F(PointsTools, SayThatAFrameIsEmptyAndThenLeaveTheSelectionAlone)
{
    for (const TGToolID& tool :
         {fwMovePointsToolID, fwRotatePointsToolID, fwScalePointsToolID, fwMirrorPointsToolID,
          fwShearPointsToolID, fwDistortPointsToolID, kMovePointsToolID}) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        db->Clear();
        Given({line});
        // The line is selected but lies outside the frame, so the tool must not fall back on the
        // selection and move it.
        db->SelectAll();
        ShowNewSelection(db);
        Choose(tool);
        Drag({400, 300}, {440, 340});
        EXPECT_FALSE(InEntry());
        EXPECT_EQ(RemarkOfLastPress(), "There is nothing inside");
        QString nextStep;
        // The remark about the empty frame has to give way to the next instruction. That is
        // fetched before Escape, which leaves no remark behind.
        Typing({"30"}).Do([] {}).Do([&] { nextStep = ToolRemark(); });
        Tapping(Qt::Key_Escape).Run();
        EXPECT_EQ(nextStep, kClickWhereItEnds);
        EXPECT_EQ(ToolRemark(), "");
        EXPECT_TRUE(SameShapes(Objects(), {line}));
    }
}

TEST_F(PointsTools, SayThatOnePointSpansNoFrame)
{
    ExpectOf(fwDistortPointsToolID, {line}, [] {}, {line});
    EXPECT_EQ(RemarkOfLastPress(), "These points are too close together for a frame: drag around more");
}

TEST_F(PointsTools, SayWhatCannotBeSlanted)
{
    TGObject text;
    CreateTextObject("Boiler", 24, false, false, 0, {220, 150}, text);
    // Returns the last remark after a frame around the whole scene and a typed 30, which is an
    // angle for both tools used here. With asSymbol, the scene is selected first, since the symbol
    // is made from the selection.
    const auto remarkAfter = [&](const TGToolID& tool, const Shapes& scene, bool asSymbol = false) {
        db->Clear();
        Given(scene);
        if (asSymbol) {
            db->SelectAll();
            db->CreateSymbolFromSelection();
        }
        Choose(tool);
        Dragging({100, 50}, {360, 250});
        Typing({"30"}).Run();
        return RemarkOfLastPress().toStdString();
    };
    const TGObject box = BoxShape(T::rect, {200, 100, 240, 140});
    EXPECT_EQ(remarkAfter(fwShearPointsToolID, {box}), "");
    EXPECT_EQ(remarkAfter(fwShearPointsToolID, {box, text}),
              "Texts stay horizontal: undo, select them, and choose Object ▸ Convert ▸ Text to Outlines");
    EXPECT_EQ(remarkAfter(fwShearPointsToolID, {GroupOf({box, text})}),
              "Texts in groups stay horizontal: undo, ungroup them, and choose Object ▸ Convert ▸ Text to "
              "Outlines");
    EXPECT_EQ(remarkAfter(fwShearPointsToolID, {box}, true),
              "Symbols stay as they are: undo, select them, and choose Object ▸ Convert ▸ To Objects");
    // Texts can be turned, so the same box and text bring no remark here.
    EXPECT_EQ(remarkAfter(fwRotatePointsToolID, {box, text}), "");
}

TEST_F(PointsTools, SayOnWhichHiddenAndLockedLayersThingsStay)
{
    const auto layerWith = [&](const char* name, const TGObject& object) {
        const auto layer = db->AddLayer(name);
        layer->LayerList().Append(db, object);
        return layer;
    };
    layerWith("Chairs", line)->SetVisible(false);
    // The trees are hidden as well, but lie at 600 to 700, outside the frame, so the remark must
    // not name their layer.
    layerWith("Trees", LineShape({600, 100}, {700, 100}))->SetVisible(false);
    const auto site = layerWith("Site", line);
    SetLayerLocked(db, site, true);
    db->SetCurrentLayerIndex(0);
    for (const TGToolID& tool : {fwMovePointsToolID, kMovePointsToolID}) {
        Given({line});
        Choose(tool);
        Dragging({180, 50}, {260, 250});
        Dragging({400, 300}, {436, 300}).Run();
        EXPECT_TRUE(SameShape(Objects().back(), LineTo({236, 100})));
        EXPECT_EQ(RemarkOfLastPress(),
                  "Hidden layers stay as they are: Chairs. Locked layers stay as they are: Site");
        EXPECT_TRUE(SameShape(site->LayerList()[0], line));
        Choose(selectionToolID);
        // The layers are set up once for both tools, so a round ends with two undos instead of
        // clearing the drawing.
        Undo();
        Undo();
    }
}

TEST_F(PointsTools, TheDrawingMayCloseWhileTheAntsMarch)
{
    Given({line});
    Choose(fwMovePointsToolID);
    // CloseAll runs while the tool waits for its next step, so the drawing goes away under it. The
    // check that follows asks whether the tool has ended and does not touch the drawing.
    Dragging({180, 50}, {260, 250}).Do(CloseAll).Run();
    EXPECT_FALSE(InEntry());
}

TEST_F(PointsTools, ShiftAddsPointsAndWithOptionTakesThemAway)
{
    ExpectOf(fwMovePointsToolID, {line},
             [&] {
                 // The start is added and then the end taken away, the reverse of the usual
                 // choice: the start goes down by 50 and the end stays.
                 Holding({Qt::Key_Shift}, [&] { Dragging({80, 80}, {120, 120}); });
                 Holding({Qt::Key_Shift, Qt::Key_Alt}, [&] { Dragging({190, 80}, {220, 120}); });
                 Dragging({400, 300}, {400, 350});
             },
             {LineShape({100, 150}, {200, 100})});
}

TEST_F(PointsTools, TakesAPolygonAndOnlySelectedObjects)
{
    const QScopedValueRollback selectedOnly(g2DMovePtsSelObjs, true);
    const TGObject other = LineShape({100, 130}, {200, 130});
    Expect({line, other}, fwMovePointsToolID,
           [&] {
               // This click lands on the line and selects it. The other line, at 130, also has its
               // end in the polygon, but is not selected and must stay.
               Clicking({150, 100});
               // Alt is held for the first corner alone, yet the later clicks go on with the
               // polygon, until one on the first corner closes it.
               Holding({Qt::Key_Alt}, [&] { Clicking({180, 50}); });
               Clicking({300, 120}), Clicking({180, 200}), Clicking({180, 50});
               // Expect is called without the usual frame around the gesture, so Run has to be
               // here.
               Dragging({400, 300}, {430, 300}).Run();
           },
           {LineTo({230, 100}), other});
}

TEST_F(PointsTools, MirrorsAcrossAClickedOrADrawnLine)
{
    const TGObject axis = LineShape({300, 300}, {300, 400});
    const Shapes scene = {line, axis, ArcShape({220, 200}, 20, 0, 60)};
    // Across h = 300, a point at 220 goes to 380. Arc angles run clockwise from the top, so 0 to
    // 60 becomes 300 to 360.
    const Shapes result = {LineTo({400, 100}), axis, ArcShape({380, 200}, 20, 300, 60)};
    ExpectOf(
        fwMirrorPointsToolID, scene,
        [&] {
            // There is no line at the first place, so that click sets no axis; one drawn between
            // the two places would be slanted and give another result.
            Clicking({500, 350}), Clicking({300, 330});
        },
        result);
    ExpectOf(
        fwMirrorPointsToolID, scene, [&] { Holding({Qt::Key_Alt}, [&] {
                                               Dragging({300, 20}, {300, 70});
                                           }); },
        result);
}

TEST_F(PointsTools, RotatesBetweenTwoRaysByATypedAngleOrAsAnArc)
{
    const TGObject model = ArcShape({200, 200}, 150, 130, -90);
    const Shapes scene = {line, ArcShape({220, 200}, 10, 0, 60), model};
    // A quarter turn counterclockwise about (200, 200) takes (200, 100) to (100, 200) and the
    // arc's centre from (220, 200) to (200, 180); its start goes from 0 to 270.
    const Shapes result = {LineTo({100, 200}), ArcShape({200, 180}, 10, 270, 60), model};
    const std::function<void()> gestures[] = {
        [&] {
            Clicking({200, 200}), Clicking({500, 200}), Clicking({200, 20});
        },
        [&] {
            // The typed angles fit as directions of a ray, counterclockwise from the right: 90
            // points up, although the mouse is below. In the next gesture -90 points down, and
            // from there to the right is the same quarter turn.
            Dragging({200, 200}, {500, 200}).Move(At({500, 300})), Typing({"90"});
        },
        [&] {
            Clicking({200, 200}), Typing({"-90"}), Clicking({500, 200});
        },
        [&] { Holding({Qt::Key_Alt}, [&] {
                  // Alt takes the turn from the model arc, which runs 90 degrees counterclockwise
                  // and is clicked at its rightmost point.
                  Clicking({350, 200});
              }); },
    };
    for (const auto& gesture : gestures)
        ExpectOf(fwRotatePointsToolID, scene, gesture, result);
}

TEST_F(PointsTools, ScalesByADragOrTypedPercentagesAndNeverMirrors)
{
    const Shapes scene = {line, LineShape({240, 200}, {400, 200})};
    // The centre is (220, 150), midway between the framed points (200, 100) and (240, 200).
    // Halving brings them to (210, 125) and (230, 175), while the unframed end at (400, 200)
    // stays.
    const Shapes halved = {LineTo({210, 125}), LineShape({230, 175}, {400, 200})};
    // In the second gesture the typed 0 is passed over and -50 works as 50, since a factor of 0
    // would flatten the points and a negative one mirror them.
    const std::function<void()> gestures[] = {
        [&] {
            // The distance from the centre goes from 200 to 100, a factor of 0.5. That the
            // direction changes, too, has no effect.
            Dragging({420, 150}, {220, 50});
        },
        [&] { Typing({"0"}), Typing({"-50"}); },
        [&] {
            Clicking({420, 300}), Typing({"50"});
        },
    };
    for (const auto& gesture : gestures)
        ExpectOf(fwScalePointsToolID, scene, gesture, halved);
    ExpectOf(fwScalePointsToolID, scene,
             [&] {
                 // Alt moves the centre to the line's end at (200, 100), which therefore stays,
                 // while (240, 200) goes to (280, 300).
                 Holding({Qt::Key_Alt}, [&] { Clicking({200, 100}); }), Typing({"200"});
             },
             {line, LineShape({280, 300}, {400, 200})});

    const QScopedValueRollback twoFactors(gScalePtsSet.Uniform, false);
    const Shapes wideAndLow = {LineTo({180, 125}), LineShape({260, 175}, {400, 200})};
    ExpectOf(
        fwScalePointsToolID, scene,
        [&] {
            // Measured from the centre, (100, 200) becomes (200, -100). The factors are 2 and 0.5:
            // the sign is dropped, so crossing the centre does not mirror.
            Dragging({320, 350}, {420, 50});
        },
        wideAndLow);
    ExpectOf(
        fwScalePointsToolID, scene,
        [&] {
            Typing({"200", "50"});
        },
        wideAndLow);
    ExpectOf(
        fwScalePointsToolID, scene,
        [&] {
            // Shift ties the factors together again: (200, 200) becomes (60, 140), which would
            // give 0.3 and 0.7, and the expected factor is their mean, 0.5.
            Pressing({420, 350}), Holding({Qt::Key_Shift}, [&] { Releasing({280, 290}); });
        },
        halved);
    ExpectOf(
        fwScalePointsToolID, scene,
        [&] {
            // The click is just 2 below the centre, too little to measure a vertical factor from,
            // so nothing changes.
            Clicking({420, 152});
        },
        scene);
}

TEST_F(PointsTools, DistortsWithTheCornersAndSidesOfAFrame)
{
    const Shapes scene = {BoxShape(T::rect, {200, 100, 240, 200}), LineShape({220, 150}, {400, 150})};
    // The second line starts in the middle of the rectangle and goes to the average of the four
    // corners, as in a bilinear mapping. In a perspective one it would go to where the diagonals
    // cross.
    const auto bent = [](TGPoint a, TGPoint b, TGPoint c, TGPoint d) -> Shapes {
        return {PolyShape({a, b, c, d, a}), LineShape((a + b + c + d) / 4, {400, 150})};
    };
    const auto pullCorner = [&] { Dragging({240, 100}, {300, 60}); };
    const auto expect = [&](const std::function<void()>& gesture, const Shapes& result) {
        ExpectOf(fwDistortPointsToolID, scene, gesture, result);
    };
    expect(
        [&] {
            // A click outside does no harm before anything is bent. After the pull, a click inside
            // the frame places the result.
            Clicking({500, 400}), pullCorner(), Clicking({215, 175});
        },
        bent({200, 100}, {300, 60}, {240, 200}, {200, 200}));
    expect(
        [&] {
            // The left side need not be taken in its middle; both its corners go by (-30, 10).
            pullCorner(), Dragging({200, 125}, {170, 135}), Tapping(Qt::Key_Return);
        },
        bent({170, 110}, {300, 60}, {240, 200}, {170, 210}));
    // With Control the whole frame goes along: all four corners move by (60, -40) and the
    // rectangle keeps its shape.
    expect([&] { Holding({Qt::Key_Control}, pullCorner), Tapping(Qt::Key_Return); },
           bent({260, 60}, {300, 60}, {300, 160}, {260, 160}));

    // Once the frame is bent, a click outside drops the change.
    expect([&] { pullCorner(), Clicking({500, 400}); }, scene);
    expect([&] { pullCorner(), Tapping(Qt::Key_Escape); }, scene);
    expect([&] { Tapping(Qt::Key_Return); }, scene);
}

TEST_F(PointsTools, DistortsPointsThatWereAddedAndMakesPathsOfCircles)
{
    Given({CircleShape({220, 150}, 20), LineShape({300, 200}, {400, 200})});
    Choose(fwDistortPointsToolID);
    Dragging({180, 50}, {260, 250});
    Holding({Qt::Key_Shift}, [&] { Dragging({280, 180}, {320, 220}); });
    // The added point widens the frame to 200 to 300 by 130 to 200. Its lower right corner is the
    // line's start, which therefore lands exactly where the corner is dropped.
    Dragging({300, 200}, {330, 260}), Tapping(Qt::Key_Return).Run();
    // An oval cannot hold a bent outline, so the circle has to become a Bézier path.
    EXPECT_EQ(Objects()[0].ObjectType(), T::bez);
    EXPECT_TRUE(SameShape(Objects()[1], LineShape({330, 260}, {400, 200})));
}

TEST_F(PointsTools, ShearsByADragOrATypedAngle)
{
    const Shapes upright = {LineShape({220, 100}, {220, 200})}, slanted = {LineShape({270, 100}, {170, 200})};
    ExpectOf(
        fwShearPointsToolID, upright,
        [&] {
            // The level axis is at v = 150, midway between the ends. The press is 100 above it and
            // moves 100 to the right, so the ends, 50 above and 50 below, move 50 right and 50
            // left.
            Dragging({400, 50}, {500, 50});
        },
        slanted);
    ExpectOf(
        fwShearPointsToolID, upright, [&] { Typing({"-45"}); }, slanted);
    ExpectOf(
        fwShearPointsToolID, upright,
        [&] {
            Clicking({400, 50}), Typing({"-45"});
        },
        slanted);
    ExpectOf(fwShearPointsToolID, upright,
             [&] {
                 // Alt puts the axis through the lower end. The upper one is then 100 away and
                 // moves by 100 instead of 50.
                 Holding({Qt::Key_Alt}, [&] { Clicking({220, 200}); }), Typing({"-45"});
             },
             {LineShape({320, 100}, {220, 200})});

    const QScopedValueRollback uprightAxis(gShearPtsSet.UseHorAxis, false);
    ExpectOf(fwShearPointsToolID, {LineShape({200, 100}, {240, 100})},
             [&] {
                 // The axis is upright at h = 220. The press is 100 right of it and goes up by
                 // 100, so the right end, 20 away, goes up by 20 and the left one down by 20.
                 Dragging({320, 300}, {320, 200});
             },
             {LineShape({200, 120}, {240, 80})});
}

TEST_F(PointsTools, ShearsThePixelsOfABitmap)
{
    QImage black(40, 40, QImage::Format_RGB32);
    black.fill(Qt::black);
    TGObject bitmap(T::bits);
    bitmap.SetImage(black);
    bitmap.SetDestRect({200, 100, 240, 140});
    bitmap.SetCropRect({200, 100, 240, 140});
    Given({bitmap});
    Choose(fwShearPointsToolID);
    // The axis is at v = 120 and the slope is 1, so the row at 104, which is 16 above, moves 16 to
    // the right and spans 216 to 256. Hence 250 is black and 205 is bare.
    Dragging({180, 50}, {260, 250}), Dragging({400, 20}, {500, 20}).Run();
    const QImage seen = Seen();
    EXPECT_LT(qGray(seen.pixel(At({250, 104}).toPoint())), 50);
    EXPECT_GT(qGray(seen.pixel(At({205, 104}).toPoint())), 150);
}

TEST_F(PointsTools, ACrowdHasGhostsToo)
{
    Shapes crowd{line};
    for (int number = 0; number < 6000; ++number)
        crowd.push_back(LineShape({200, 150 + number / 100.0}, {240, 150 + number / 100.0}));
    Given(crowd);
    Choose(fwMovePointsToolID);
    Dragging({180, 50}, {260, 250});
    // The picture is taken with the button still down. The crowd, from 200 to 240, must then have
    // its ghosts at 400 to 440.
    Pressing({400, 300}).Move(At({600, 300})).Do([this] {
        const QImage seen = Seen();
        const auto grayAt = [&](TGPoint point) { return qGray(seen.pixel(At(point).toPoint())); };
        EXPECT_LT(grayAt({420, 180}), 150);
        // The thin line may fall on either row of pixels, so the darker one counts.
        EXPECT_LT(std::min(grayAt({333, 99}), grayAt({333, 100})), 200); // the stretched line
    });
    Tapping(Qt::Key_Escape), Releasing({600, 300}).Run();
}

TEST_F(PointsTools, TheHandlesOfTheFrameAreInTheFirstFrame)
{
    Given({LineShape({200, 100}, {240, 200})});
    Choose(fwDistortPointsToolID);
    // The patch is at the upper right corner of the frame, away from the line, which ends at the
    // lower right.
    const QRect inHandle(At({238, 100}).toPoint(), QSize(3, 3));
    const QImage before = Seen().copy(inHandle);
    // The look comes almost at once, so the handle must not wait for a later redraw.
    Dragging({180, 50}, {260, 250}).After(0.01).Do([&] { EXPECT_NE(Seen().copy(inHandle), before); });
    Tapping(Qt::Key_Escape).Run();
}

TEST_F(PointsTools, TheAxisIsInTheFirstFrame)
{
    Given({LineShape({220, 100}, {220, 200})});
    Choose(fwShearPointsToolID);
    // The patch is far to the right of frame and line, but at the height of the axis, 150.
    const QRect onAxis(At({500, 148}).toPoint(), QSize(4, 4));
    const QImage before = Seen().copy(onAxis);
    Dragging({180, 50}, {260, 250}).After(0.01).Do([&] { EXPECT_NE(Seen().copy(onAxis), before); });
    Tapping(Qt::Key_Escape).Run();
}

} // namespace
