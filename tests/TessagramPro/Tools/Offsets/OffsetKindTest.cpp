/*
 * Checks that linked copies keep their distance and side when the object is edited in a drawing:
 * by dragging, reshaping, typing a size, mapping or using a tool. The tests place a base with
 * copies 20 away, perform the edit and compare the members with copies made afresh from the
 * expected base. Where an edit cannot keep one distance all round, the object must become a plain
 * group. Several tests rebuild once more after the edit, since records that no longer match the
 * members would show only then. Undo must bring back the former state.
 */
#include "TessagramPro/Tools/Offsets/OffsetKind.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "TessagramPro/Tools/TransformPoints/Move2DPts.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Edit/MovePoints.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Operations/Mirror.h"

using T = TGObjectType;

namespace {

/// An object in a drawing with a linked copy on each side, changed as by a user.
class LinkedOffsets : public ProceduralScenario
{
protected:
    // Serves both as the object to edit and as the expected result. Members are in the order base,
    // outside, inside, and the records follow the same order without the base.
    static TGObject WithCopies(const TGObject& base)
    {
        TGObject linked = NewLinkedOffsets(base);
        for (const aDirection side : {kOutside, kInside}) {
            const aParOffSpec spec(side, 20);
            TGObject parallel;
            spec.SetParOffObj(base, true, true, parallel);
            AppendLinkedOffset(spec, parallel, linked);
        }
        return linked;
    }
    // The object is selected because the gestures that follow work on the selection.
    void Place(const TGObject& base)
    {
        db->SetUndo();
        db->CurrentList().Append(db, WithCopies(base))->Select();
    }

    // at() throws if nothing is left in the drawing, so a vanished object fails the test instead
    // of being read out of range.
    TGObject Linked() { return LiveObjects(db->CurrentList()).at(0); }
    std::vector<TGObject> Members() { return LiveObjects(Linked().GroupList()); }
};

TEST_F(LinkedOffsets, AnEndIsDraggedAndTheCopiesFollow)
{
    Place(LineShape({100, 200}, {300, 300}));
    const Shapes before = Objects();
    Drag({300, 300}, {300, 200});
    EXPECT_TRUE(SameShapes(Members(), {LineShape({100, 200}, {300, 200}), LineShape({100, 180}, {300, 180}),
                                       LineShape({100, 220}, {300, 220})}));
    Undo();
    EXPECT_TRUE(Identical(Objects(), before));

    // A drag ended by Escape must leave no undo step. Otherwise the Redo below could no longer
    // repeat the drag that was undone above.
    const quint64 place = UndoPlace();
    Click({300, 300});
    Press({300, 300});
    Move({320, 320});
    Key(Qt::Key_Escape);
    Release({320, 320});
    EXPECT_EQ(UndoPlace(), place);
    Redo();
    EXPECT_FALSE(Identical(Objects(), before)) << "nothing was done that would forget it";
}

/// Some of the areas also contain an end of a copy.
TEST_F(LinkedOffsets, ThePointsOfTheBaseInAnAreaMoveAndTheCopiesFollow)
{
    const TGObject line = LineShape({100, 200}, {300, 200}), rect = BoxShape(T::rect, {100, 100, 300, 200});
    const TGObject path = PolyShape({{100, 200}, {300, 200}, {300, 400}});
    // In the third case the area holds both ends, so the whole line moves. In the fourth it holds
    // only the end of the copy at 220, and nothing moves. With both right corners inside, the
    // rectangle stays one and grows to 350. With a single corner inside, pulling turns it into a
    // polygon, whereas Move Points shifts the whole rectangle.
    const struct
    {
        TGObject base;
        TGRect area;
        TGPoint by;
        // An empty `moved` means that both operations give `pulled`.
        TGObject pulled, moved; ///< the results of Move Points in Area and of Move Points
    } cases[] = {
        {line, {290, 195, 310, 205}, {50, 0}, LineShape({100, 200}, {350, 200}), {}},
        {line, {290, 170, 310, 230}, {50, 30}, LineShape({100, 200}, {350, 230}), {}},
        {line, {90, 195, 310, 205}, {50, 30}, LineShape({150, 230}, {350, 230}), {}},
        {line, {290, 215, 310, 225}, {50, 0}, line, {}},
        {path, {290, 170, 330, 210}, {50, 0}, PolyShape({{100, 200}, {350, 200}, {300, 400}}), {}},
        {rect,
         {290, 90, 310, 210},
         {50, 0},
         BoxShape(T::rect, {100, 100, 350, 200}),
         BoxShape(T::rect, {150, 100, 350, 200})},
        {rect,
         {290, 90, 310, 110},
         {50, 0},
         PolyShape({{100, 100}, {350, 100}, {300, 200}, {100, 200}, {100, 100}}),
         BoxShape(T::rect, {150, 100, 350, 200})},
    };
    for (const auto& [base, area, by, pulled, moved] : cases) {
        for (const bool pulls : {true, false}) {
            SCOPED_TRACE(testing::Message() << area.left << ' ' << area.top << ' ' << pulls);
            db->Clear();
            Place(base);
            // Both branches of the conditional must have the type void, hence the cast.
            pulls ? void(Move2DPts(db, BoxShape(T::rect, area), false).DoStretchByTwoPts({}, by))
                  : PerformMovePoints(db, by, TGPolygonRef(area));
            // The copies are made from the changed base, so a copy whose own points were moved by
            // the area would differ here.
            const TGObject expected = WithCopies(pulls || moved.EmptyObject() ? pulled : moved);
            EXPECT_TRUE(SameShapes(Members(), LiveObjects(expected.GroupList())));
            EXPECT_EQ(Linked().ObjectType(), T::xtnlGrp);
        }
    }
}

TEST_F(LinkedOffsets, ATurnedShapeIsStretchedAlongItsSides)
{
    // Shapes and pointer positions are given as if unturned, and the pose puts both into the
    // drawing. The drag lengthens the rectangle from 200 to 260, so the outside copy spans -20 to
    // 280 and the inside copy 20 to 240.
    const Pose turned{DegToRad(30), {300, 100}};
    Place(turned(BoxShape(T::rect, {0, 0, 200, 100})));
    Drag(turned({200, 50}), turned({260, 50}));
    // Not exact, since the pointer moves in whole pixels.
    EXPECT_TRUE(SameShapes(Members(),
                           {turned(BoxShape(T::rect, {0, 0, 260, 100})),
                            turned(BoxShape(T::rect, {-20, -20, 280, 120})),
                            turned(BoxShape(T::rect, {20, 20, 240, 80}))},
                           0.5));
}

/// The corners are outside the curve and its copies.
TEST_F(LinkedOffsets, ATurnedEllipseIsStretchedByItsCorners)
{
    const Pose turned{DegToRad(30), {300, 100}};
    Place(turned(BoxShape(T::oval, {0, 0, 200, 100})));
    // Both sides grow by the factor 1.3, yet the copies must stay 20 away and not 26.
    Drag(turned({200, 100}), turned({260, 130}));
    EXPECT_TRUE(SameShapes(Members(),
                           {turned(BoxShape(T::oval, {0, 0, 260, 130})),
                            turned(BoxShape(T::oval, {-20, -20, 280, 150})),
                            turned(BoxShape(T::oval, {20, 20, 240, 110}))},
                           0.5));
}

TEST_F(LinkedOffsets, ASplineIsStretchedByItsNodes)
{
    const auto spline = [](const std::vector<TGPoint>& nodes) {
        TGObject object;
        ConvertPolyToSpline({}, PolyShape(nodes), object);
        return object;
    };
    Place(spline({{100, 300}, {200, 250}, {300, 300}}));
    const Shapes before = Objects();
    // The middle node goes up by 50. The expected copies are offset from a new spline through the
    // moved nodes.
    Drag({200, 250}, {200, 200});
    EXPECT_TRUE(SameShapes(Objects(), {WithCopies(spline({{100, 300}, {200, 200}, {300, 300}}))}));
    Undo();
    EXPECT_TRUE(Identical(Objects(), before));
}

TEST_F(LinkedOffsets, ACornerOfAnAxisIsReshaped)
{
    Place(PolyShape({{100, 100}, {300, 100}, {300, 300}}));
    const Shapes before = Objects();
    // Control-R starts reshaping and Return ends it, with two drags in between.
    Keys({Qt::Key_Control, Qt::Key_R});
    Drag({300, 100}, {350, 100});
    Drag({300, 300}, {350, 300});
    Key(Qt::Key_Return);
    EXPECT_TRUE(SameShapes(Members(), {PolyShape({{100, 100}, {350, 100}, {350, 300}}),
                                       PolyShape({{100, 80}, {370, 80}, {370, 300}}),
                                       PolyShape({{100, 120}, {330, 120}, {330, 300}})}));
    // A single Undo takes back both drags once reshaping has ended.
    Undo();
    EXPECT_TRUE(Identical(Objects(), before));
}

TEST_F(LinkedOffsets, ACircleIsReshapedByItsRadius)
{
    const TGPoint centre(300, 200);
    const auto rings = [&](double radius) {
        return Shapes{CircleShape(centre, radius), CircleShape(centre, radius + 20),
                      CircleShape(centre, radius - 20)};
    };
    // The handle sits up and to the right at 45 degrees: for radius 100 it is at about (370.7,
    // 129.3).
    const auto handle = [&](double radius) { return centre + TGPoint(radius, -radius) * std::sqrt(0.5); };
    Place(CircleShape(centre, 100));
    Keys({Qt::Key_Control, Qt::Key_R});
    // Only the distance of the pointer from the centre counts: (300, 80) is 120 away, so the
    // radius becomes 120.
    Drag(handle(100), {300, 80});
    EXPECT_TRUE(SameShapes(Members(), rings(120)));
    Drag(handle(120), {300, 50});
    EXPECT_TRUE(SameShapes(Members(), rings(150))) << "its handle stays";
    // While reshaping still goes on, Undo takes back just the last drag.
    Undo();
    EXPECT_TRUE(SameShapes(Members(), rings(120)));
}

TEST_F(LinkedOffsets, AnArcIsReshapedByItsEnds)
{
    for (const Pose& pose : {Pose{0, {300, 200}}, Pose{DegToRad(30), {300, 200}}}) {
        const auto arcs = [&](double sweep) {
            Shapes posed;
            // The order is that of the members: base, outside, inside.
            for (const double outward : {0, 20, -20})
                posed.push_back(pose(ArcShape({0, 0}, 100 + outward, 0, sweep)));
            return posed;
        };
        db->Clear();
        Place(arcs(90)[0]);
        Keys({Qt::Key_Control, Qt::Key_R});
        // The sweep runs clockwise from the top, so this end is at 90 degrees and the target,
        // straight below the centre, at 180. The target is 150 away, but the radius must stay 100.
        Drag(pose({100, 0}), pose({0, 150}));
        EXPECT_TRUE(SameShapes(Members(), arcs(180), 1));
    }
}

TEST_F(LinkedOffsets, TheyStayLinkedWhenScaledAndMirrored)
{
    // With a copy on one side only, the test notices if the sides are swapped.
    TGObject axis = PolyShape({{100, 100}, {300, 100}, {300, 300}});
    // The square of 200 is mapped to each rectangle. Swapped edges mirror it, and a difference as
    // small as rounding still counts as equal scaling. In the last case the distance of 20 would
    // become 10 beside the upright leg and 5 above the level one, so no single distance fits and
    // the link is given up.
    const struct
    {
        TGRect to;
        bool linked;
    } cases[] = {{{0, 0, 100, 100}, true},
                 {{0, 0, 30.000000001, 30}, true},
                 {{100, 0, 0, 100}, true},
                 {{0, 100, 100, 0}, true},
                 {{0, 0, 100, 50}, false}};
    for (const auto& each : cases) {
        TGObject linked = NewLinkedOffsets(axis);
        TGObject parallel;
        const aParOffSpec spec(kOutside, 20);
        spec.SetParOffObj(axis, true, true, parallel);
        AppendLinkedOffset(spec, parallel, linked);
        linked.Map(db, {0, 0, 200, 200}, each.to);
        const std::vector<TGObject> mapped = LiveObjects(linked.GroupList());
        EXPECT_EQ(linked.ObjectType(), each.linked ? T::xtnlGrp : T::grp);
        // Rebuilding must change nothing. It would if Map had left the old distance or the wrong
        // side in the record.
        RebuildParaOffsetObj(linked);
        EXPECT_TRUE(SameShapes(LiveObjects(linked.GroupList()), mapped, 1e-4));
    }
}

TEST_F(LinkedOffsets, ThoseOfAPlateWithAHoleStayOnTheirSideWhenItIsMirrored)
{
    TGPolygonRef outlines(TGRect(100, 100, 400, 300), 0);
    CombinePolys(outlines, TGPolygonRef(TGRect(200, 160, 300, 240), 0));
    const TGObject plate = PolyShape(outlines.Points());
    // The plate is mirrored across, then up and down, then both ways, with its size unchanged.
    for (const TGRect& to : {TGRect(500, 0, 0, 500), {0, 500, 500, 0}, {500, 500, 0, 0}}) {
        TGObject linked = WithCopies(plate);
        linked.Map(db, {0, 0, 500, 500}, to);
        RebuildParaOffsetObj(linked);
        // The plate is 300 wide, so the outside copy measures 300 + 2 * 20 and the inside copy 300
        // - 2 * 20. Swapped sides would exchange the two widths.
        EXPECT_NEAR(linked.GroupList()[1].Bounds().Width(), 340, 1e-3);
        EXPECT_NEAR(linked.GroupList()[2].Bounds().Width(), 260, 1e-3);
    }
}

TEST_F(LinkedOffsets, ATypedSizeKeepsTheDistanceAsDraggingDoes)
{
    // With this scale a typed number equals the same number of drawing units, and without shown
    // units it can be typed bare.
    TGUnitRecord points(kInches, 3);
    points.SetScale(72);
    points.SetShowUnits(false);
    const TGObject box = BoxShape(T::rect, {200, 200, 300, 300});
    const TGObject level = LineShape({100, 200}, {300, 200});
    const TGObject angle = PolyShape({{100, 100}, {300, 100}, {250, 300}});
    constexpr int kWidth = 4, kHeight = 5;
    // The typed size is that of the whole object, copies included. A width of 200 for the box
    // leaves 200 - 2 * 20 = 160 for its base. A level line has no height of its own, so a typed
    // height of 100 can only change the distance, to 100 / 2 = 50.
    const struct
    {
        TGObject base;
        int field;
        double typed, distance;
    } cases[] = {{box, kWidth, 200, 20},
                 {box, kHeight, 90, 20},
                 {level, kWidth, 100, 20},
                 {level, kHeight, 100, 50},
                 {angle, kWidth, 300, 20}};
    const auto typeSize = [&](const TGObject& object, int field, double typed) {
        db->Clear();
        db->SetDefaultUnits(points);
        Choose(selectionToolID);
        db->SetUndo();
        db->CurrentList().Append(db, object)->Select();
        // The selection has to be shown and pending events handled before the fields can be
        // reached with Tab.
        ShowNewSelection(db);
        player->Run();
        // The limit of ten ends the loop if the field never gets the focus, so the test fails
        // instead of hanging.
        for (int tabs = 0; tabs < 10 && !db->EditViewEditFields()[field]->hasFocus(); ++tabs)
            Key(Qt::Key_Tab);
        Type(QString::number(typed));
        Key(Qt::Key_Return);
    };
    for (const auto& [base, field, typed, distance] : cases) {
        SCOPED_TRACE(testing::Message() << "field " << field << ", " << typed);
        const TGPoint before = WithCopies(base).Bounds().Size();
        typeSize(WithCopies(base), field, typed);

        const TGPoint size = Linked().Bounds().Size();
        EXPECT_NEAR(field == kWidth ? size.h : size.v, typed, 1e-5);
        const std::vector<OffstInfo> infos = OffstInfosOf(Linked());
        ASSERT_EQ(infos.size(), 2u) << "still linked";
        // Record i belongs to member i + 1, because the base has no record.
        for (std::size_t i = 0; i < infos.size(); ++i) {
            TGObject parallel;
            EXPECT_NEAR(infos[i].spec.distance, distance, 1e-5);
            aParOffSpec(i == 0 ? kOutside : kInside, distance)
                .SetParOffObj(Members()[0], true, true, parallel);
            EXPECT_TRUE(SameShapes({Members()[i + 1]}, {parallel}, 1e-4));
        }
        // For a rectangle, the size that was not typed must stay as it was.
        if (base.ObjectType() == T::rect)
            EXPECT_NEAR(field == kWidth ? size.v : size.h, field == kWidth ? before.v : before.h, 1e-5);
        Undo();
        EXPECT_TRUE(SameShapes(Objects(), {WithCopies(base)}));
    }

    // The box with its copies is 140 wide, so 280 doubles everything and its base goes from 100 to
    // 200. If the distance were kept as above, the base would be 240 wide.
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, WithCopies(box));
    typeSize(group, kWidth, 280);
    EXPECT_NEAR(LiveObjects(Members()[0].GroupList())[0].Bounds().Width(), 200, 1e-5)
        << "what lies in a group grows with it";
}

TEST_F(LinkedOffsets, AHandleAroundAPolygonMovesItsSideAndNothingElse)
{
    const auto expectLinked = [&](const TGObject& linked) {
        const std::vector<OffstInfo> infos = OffstInfosOf(linked);
        // This leaves only the lambda on failure; the calling test goes on.
        ASSERT_EQ(infos.size(), 2u) << "still linked";
        for (const OffstInfo& info : infos)
            EXPECT_NEAR(info.spec.distance, 20, 1e-9);
        // Comparing with copies made from the present base shows that members and records agree,
        // whatever shape the drag gave the base.
        EXPECT_TRUE(SameShapes({linked}, {WithCopies(*LinkedBase(linked))}, 1e-4));
    };
    for (const TGObject& base :
         {PolyShape({{100, 100}, {300, 100}, {300, 300}}), PolyShape({{100, 100}, {300, 150}, {250, 300}})}) {
        db->Clear();
        Choose(selectionToolID);
        Place(base);
        const TGRect before = Linked().Bounds();
        // The handles surround the copies too: for the first polygon the right side is at 300 + 20
        // = 320, and the drag to 400 has to bring the base to 380.
        const TGPoint right(before.right, before.MidPt().v);
        Drag(right, {400, right.v});
        const TGRect after = Linked().Bounds();
        EXPECT_NEAR(after.right, 400, 1);
        // The three sides that were not dragged must stay in place.
        for (const auto side : {&TGRect::left, &TGRect::top, &TGRect::bottom})
            EXPECT_NEAR(after.*side, before.*side, 1e-5);
        expectLinked(Linked());
        Undo();
        EXPECT_TRUE(SameShapes(Objects(), {WithCopies(base)}));
    }

    // Also if it is stretched together with another object.
    db->Clear();
    Place(PolyShape({{100, 100}, {300, 100}, {300, 300}}));
    db->CurrentList().Append(db, BoxShape(T::rect, {400, 100, 500, 300}))->Select();
    Drag({500, 200}, {600, 200});
    EXPECT_NEAR(LiveObjects(db->CurrentList()).at(1).Bounds().right, 600, 1);
    expectLinked(Linked());
}

TEST_F(LinkedOffsets, WhatToolsTransformStaysAsItIsAtTheNextChange)
{
    const TGObject axis = PolyShape({{200, 200}, {300, 200}, {300, 250}});
    const TGObject mirror = LineShape({360, 100}, {400, 300});
    const TGPoint corner(150, 150), opposite(350, 300), from(300, 320);
    // The first two clicks for mirroring and shearing span an area around the axis that leaves out
    // the mirror line, which starts at 360. Shearing changes the distance differently along each
    // side, so that object is no longer linked afterwards.
    const struct
    {
        TGToolID tool;
        std::vector<TGPoint> clicks;
        bool linked;
    } uses[] = {{fwStretchToolID, {from, {400, 320}, {330, 250}}, true},
                {fwMirrorPointsToolID, {corner, opposite, mirror.Line().MidPt()}, true},
                {fwShearPointsToolID, {corner, opposite, from, {420, 340}}, false}};
    for (const auto& [tool, clicks, linked] : uses) {
        db->Clear();
        const aParOffSpec spec(kOutside, 10);
        TGObject object = NewLinkedOffsets(axis), parallel;
        spec.SetParOffObj(axis, true, true, parallel);
        AppendLinkedOffset(spec, parallel, object);
        Given({object, mirror});
        // Only the linked object is selected; the line is there to be clicked as the mirror.
        db->CurrentList()[0].Select();
        Choose(tool);
        for (const TGPoint& click : clicks)
            Clicking(click);
        player->Run();
        // Makes sure that the tool did something, since otherwise the checks below would pass on
        // an unchanged object.
        EXPECT_FALSE(SameShapes(Objects(), {object, mirror}));
        const std::vector<TGObject> transformed = Members();
        EXPECT_EQ(LinkedBase(Linked()) != nullptr, linked);
        object = Linked();
        RebuildParaOffsetObj(object);
        EXPECT_TRUE(SameShapes(LiveObjects(object.GroupList()), transformed, 1e-4));
    }
}

TEST_F(LinkedOffsets, AttributesGoToAllMembers)
{
    Place(LineShape({100, 200}, {300, 300}));
    TGObject linked = Linked();
    TGAttributeRec values;
    values.SetPenSize(4);
    EXPECT_TRUE(ChangeXTNLAttr(kChangePenSize, &linked, values));
    // The result tells whether the attribute was one to pass on to the members; a hatch is not.
    EXPECT_FALSE(ChangeXTNLAttr(kChangeHatch, &linked, values));
    for (const TGObject& member : linked.GroupList())
        EXPECT_EQ(member.PenSize(), 4);
    // The record must learn the new width as well, or a copy made anew from it would have the old
    // one.
    EXPECT_EQ(OffstInfosOf(linked).at(1).look.penSize, 4);
}

TEST_F(LinkedOffsets, TheAxisOfADuctStaysUnseen)
{
    TGObject axis = LineShape({100, 200}, {300, 200});
    Place(axis);
    // Gives one character for each member, base first, so that "-xx" is an unseen base between two
    // drawn copies.
    const auto pens = [](const TGObject& linked) {
        std::string seen;
        for (const TGObject& member : LiveObjects(linked.GroupList()))
            seen += member.PenPattern() == kNonePat() ? '-' : 'x';
        return seen;
    };
    TGAttributeRec solid;
    solid.SetPenPattern(kBlackPat());
    TGObject linked = Linked();
    // An unseen base with drawn copies is taken as an axis, and a new pen goes to the copies
    // alone.
    linked.GroupList()[0].SetPenPattern(kNonePat());
    ChangeXTNLAttr(kChangePenPattern, &linked, solid);
    EXPECT_EQ(pens(linked), "-xx");
    // With no member drawn there is nothing to mark the base as an axis, so the pen goes to all
    // three.
    for (TGObject& member : linked.GroupList())
        member.SetPenPattern(kNonePat());
    ChangeXTNLAttr(kChangePenPattern, &linked, solid);
    EXPECT_EQ(pens(linked), "xxx");
}

/// The arc must be able to grow beyond half a circle.
TEST_F(LinkedOffsets, AnEndOfAnArcIsLedAllTheWayRound)
{
    Place(ArcShape({300, 200}, 100, 0, 90));
    Keys({Qt::Key_Control, Qt::Key_R});
    // Turns an angle counted clockwise from the top, as the arc has it, into the one RadialPt
    // takes.
    const auto at = [](double angle) { return RadialPt({300, 200}, 90 - angle, 100); };
    Press(at(90));
    // The end is led round in steps of 30 degrees, past 180, so the sweep has to follow the
    // pointer instead of switching to the shorter way round.
    for (double angle = 90; angle <= 300; angle += 30)
        Move(at(angle));
    Release(at(300));
    EXPECT_NEAR(RadToDeg(Members()[0].ArcAngle()), 300, 1);
}

} // namespace
