/*
 * Exercises the searches that turn a point in the drawing into an object, a leg, a side or a pair
 * of ends, and the click conversions built on such a search. A test puts shapes into `db`, mostly
 * through `Given`, then probes points whose distance to those shapes is known. Later shapes lie in
 * front of earlier ones, so the order of the `Given` calls decides which one a search meets first.
 * `PickInfoRec` carries its last hit from one search to the next, while the free functions report
 * through their return value and output arguments.
 */
#include "TessagramPro/Operations/Picking.h"

#include "Platform/Defaults.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/AreaPicking.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/TGSnapState.h"
#include "Tessagramdb/ToolsInHand.h"

using enum TGObjectType;
using Picking = ToolBench;

TEST_F(Picking, TheToleranceIsPixelsAtAnyZoomAndSlope)
{
    const TGObject corner = PolyShape({{100, 100}, {300, 100}, {500, 300}});
    Given(corner);
    for (const double zoom : {0.25, 0.5, 1.0, 8.0}) {
        SCOPED_TRACE(zoom);
        db->SetZoom(zoom);
        db->SetViewRect({0, 0, 1000, 1000});
        // `up` and `aside` are one screen pixel long and stand at right angles to their legs. At
        // zoom 0.25 a pixel is 4 drawing units, so the hit at 1.5 pixels is 6 units off; at zoom 8
        // it is 0.1875 units off. A tolerance kept in drawing units would fail at one end of this
        // range.
        const TGPoint level(200, 100), sloped(400, 200), up = Polar(1 / zoom, -90),
                                                         aside = Polar(1 / zoom, -45);
        PickInfoRec pick(db);
        TGPoint a, b;
        EXPECT_TRUE(pick.PickAllLinePtsDeep(level + up * 1.5, a, b) && LiesAt(a, {100, 100}));
        EXPECT_TRUE(pick.PickAllLinePtsDeep(sloped + aside * 1.5, a, b) && LiesAt(a, {300, 100}));
        EXPECT_FALSE(pick.PickAllLinePtsDeep({300, 100}, a, b)) << "two legs meet";
        // Nine pixels are too far at each of the four zooms, which bounds the tolerance from above
        // as 1.5 pixels bounds it from below.
        EXPECT_FALSE(PickRectOrPolyLinePts(db, corner, level + up * 9, a, b));
        EXPECT_FALSE(PickRectOrPolyLinePts(db, corner, sloped + aside * 9, a, b));
    }
}

TEST_F(Picking, TheInnermostMemberOfTheFrontmostGroup)
{
    const TGObject target = LineShape({10, 50}, {90, 50});
    // This loose line covers the target completely and is given first, so the group lies in front
    // of it and must win at (50, 50).
    Given(LineShape({0, 50}, {99, 50}));
    const TGObjectSpec outer = Given(GroupOf({GroupOf({target, LineShape({10, 70}, {90, 70})})}));
    PickInfoRec pick(db);
    ASSERT_TRUE(pick.PickObjDeep({50, 50}));
    EXPECT_EQ(pick.TheObjS()->Line(), target.Line());
    EXPECT_TRUE(pick.InGroup());
    // The hit has two levels: `TheObjS` is the innermost member, while `GrpObjS` is the outermost
    // group and not the group nested within it.
    EXPECT_EQ(pick.GrpObjS(), outer);

    // At x = 2 only the loose line is near, because the members of the group begin at x = 10. The
    // hit must also clear the group left by the search before.
    ASSERT_TRUE(pick.PickObjDeep({2, 50}));
    EXPECT_FALSE(pick.InGroup());
    // The point lies 10 units from the lines at heights 50 and 70, so nothing is hit, and the spec
    // still names the loose line at index 0.
    EXPECT_FALSE(pick.PickObjDeep({50, 60}));
    EXPECT_EQ(pick.TheObjS().Index(), 0) << "a miss keeps the last hit";

    // The objects have not moved, but the point is now outside the visible part of the drawing,
    // and that alone makes the search fail.
    db->SetViewRect({500, 500, 900, 900});
    EXPECT_FALSE(pick.PickAllObjDeep({50, 50}));
}

TEST_F(Picking, WhatAToolDoesNotTakeIsLookedThrough)
{
    // The circle reaches x = 90 at height 50, exactly where the upright line passes, so both
    // shapes are hit there. At (90, 90) the circle is about 17 units away and only the line
    // remains.
    const TGObject circle = CircleShape({50, 50}, 40), line = LineShape({90, 0}, {90, 99});
    // The circle sits two groups deep and behind several copies of the line. The filter therefore
    // has to pass over unsuitable members, whole groups and loose objects before it reaches the
    // oval.
    Given(GroupOf({GroupOf({circle, line}), line}));
    Given(GroupOf({line}));
    Given(line);
    PickInfoRec pick(db);
    ASSERT_TRUE(pick.PickAllObjDeep({90, 50}, IsCircular));
    EXPECT_EQ(pick.TheObjS()->ObjectType(), oval);
    EXPECT_TRUE(pick.InGroup());
    EXPECT_EQ(PickArea(db, {90, 50}, IsShape).shape->ObjectType(), oval);
    EXPECT_FALSE(pick.PickAllObjDeep({90, 90}, IsCircular));
    EXPECT_TRUE(pick.PickAllObjDeep({90, 90})) << "only for that search";
}

TEST_F(Picking, OtherLayersServeOnlyAsSomethingToReferTo)
{
    Given(LineShape({0, 50}, {99, 50}));
    const auto first = db->CurrentLayer();
    db->ChangeCurrentLayer(db->AddLayer());
    const Platform::TemporaryDefault currentOnly("TX10_AllLayers", false);
    PickInfoRec pick(db);
    TGObjectSpec found;
    // With the default off, `PickObjDeep` keeps to the current layer, which is empty, while the
    // two `PickAll` searches still reach the line on the first layer.
    EXPECT_FALSE(pick.PickObjDeep({50, 50}));
    EXPECT_TRUE(pick.PickAllObjS({50, 50}, found));
    // `InGroup` is true although the line was given ungrouped, so a hit on another layer is
    // reported like a member of a group.
    EXPECT_TRUE(pick.PickAllObjDeep({50, 50}) && pick.InGroup());
    // Locking the layer takes its objects out of the wider search too.
    first->SetLocked(true);
    EXPECT_FALSE(pick.PickAllObjS({50, 50}, found));
}

TEST_F(Picking, GuideLinesWhileTheyAreShown)
{
    db->GuideLineList().Append(db, LineShape({0, 40}, {500, 40}, guideLine));
    // The second guide is inside a group, so the search has to descend into groups in the list of
    // guides as well.
    db->GuideLineList().Append(db, GroupOf({LineShape({0, 80}, {500, 80}, guideLine)}));
    PickInfoRec pick(db);
    TGPoint a, b;
    db->SetGuidelinesVisible(true);
    // The probe is one unit off the guide, yet `a` must have exactly the guide's height: the ends
    // come from the line and not from the probe.
    for (const double height : {40, 80})
        EXPECT_TRUE(pick.PickAllLinePtsDeepOrGuide({50, height + 1}, a, b) && a.v == height);
    db->SetGuidelinesVisible(false);
    EXPECT_FALSE(pick.PickGuide({50, 40}));
}

TEST_F(Picking, TheNearestLegWhenNoneIsHit)
{
    long leg = -1;
    TGPoint foot;
    const TGObject corner = PolyShape({{0, 0}, {100, 0}, {100, 100}});
    // Leg 1 is 20 units away and leg 0 is 60, so the foot is the perpendicular one on the upright
    // leg, at (100, 60).
    PickPolyLeg(db, {80, 60}, corner, leg, foot);
    EXPECT_TRUE(leg == 1 && LiesAt(foot, {100, 60}));
    // The point lies beyond the end of leg 1, so the foot stops at the last corner instead of
    // running on along the extended line.
    PickPolyLeg(db, {130, 150}, corner, leg, foot);
    EXPECT_TRUE(leg == 1 && LiesAt(foot, {100, 100}));
    // Both legs are nearest at their shared corner (100, 0) and thus equally far away. The tie
    // goes to the lower leg number.
    PickPolyLeg(db, {130, -50}, corner, leg, foot);
    EXPECT_TRUE(leg == 0 && LiesAt(foot, {100, 0}));
}

TEST_F(Picking, TheSideOfATurnedPicture)
{
    TGObject picture(bits);
    picture.SetImage(QImage(4, 2, QImage::Format_RGB32));
    picture.SetDestRect({100, 100, 300, 200});
    picture.SetCropRect({100, 100, 300, 200});
    picture.Rotate(db, DegToRad(30), {200, 150});
    // The expected side is made independently: the top edge of the unturned picture, rotated by
    // the same angle about the same center.
    TGObject frame = PolyShape({{100, 100}, {300, 100}});
    frame.Rotate(db, DegToRad(30), {200, 150});
    const TGLine top(frame.PolyPoints(0), frame.PolyPoints(1));
    TGLine side;
    ASSERT_TRUE(PickBitsPDForTextLinePts(db, picture, top.TPt(0.2), side.p1, side.p2));
    EXPECT_TRUE(Runs(side, top.p1, top.p2));
}

TEST_F(Picking, AClickConvertsAShapeInItsPlaceAndInOneStep)
{
    TGObject box = BoxShape(rect, {100, 100, 300, 200});
    box.SetLineWidth(3);
    box.Rotate(db, DegToRad(30), {200, 150});
    Given(box);
    Given(LineShape({500, 500}, {600, 600}));
    const std::vector<TGPoint> corners = Outline(box);
    // An oval inscribed in the box touches each side at its middle, so this one point hits the
    // object in every form it takes below.
    const TGPoint onBoth = (corners[0] + corners[1]) / 2;

    // The box cannot become an arc directly. The same call succeeds in the second step, once the
    // box is an oval.
    EXPECT_FALSE(DoConvertToArc(db, onBoth));
    EXPECT_EQ(RemarkOfLastPress(), "This object can't be converted");
    const std::pair<bool (*)(TGPtr<TGDB>, TGPoint), TGObjectType> steps[] = {{DoConvertToOval, rOval},
                                                                             {DoConvertToArc, rtArc},
                                                                             {DoConvertToOval, rOval},
                                                                             {DoConvertToRect, rtRect}};
    for (const auto& [convert, kind] : steps) {
        ASSERT_TRUE(convert(db, onBoth));
        // The count stays at two and the result stays at index 0, before the other line, so a
        // conversion replaces the object where it was.
        ASSERT_EQ(Objects().size(), 2u);
        EXPECT_EQ(Objects()[0].ObjectType(), kind);
        EXPECT_TRUE(Objects()[0].Selected());
        if (kind == rtArc) {
            EXPECT_DOUBLE_EQ(GetArcAngle(Objects()[0]), 360);
        }
    }
    // After rectangle, oval, arc, oval and rectangle again, the turned outline and the pen size
    // must have survived all four steps.
    EXPECT_TRUE(SameShape(Objects()[0], box));
    EXPECT_EQ(Objects()[0].PenSize(), 3);
    // One undo takes back just the last conversion and leaves the oval from the step before.
    db->Undo();
    EXPECT_EQ(Objects()[0].ObjectType(), rOval);
}

TEST_F(Picking, ANearMissKeepsTheToolAndThePreference)
{
    Given(BoxShape(oval, {100, 100, 300, 200}));
    // The click is 4 units above the top of the oval. The result is true, as for a conversion, but
    // the shape stays an oval; at 50 units away the result is false.
    EXPECT_TRUE(DoConvertToRect(db, {200, 96}));
    EXPECT_EQ(heard, QStringList{"MissedPickSnd"});
    EXPECT_EQ(Objects()[0].ObjectType(), oval);
    // The search may not leave a changed slop behind, since the value is a preference shared by
    // other picks.
    EXPECT_EQ(TGUserDefaults::PickSlop(), 2);
    EXPECT_FALSE(DoConvertToRect(db, {200, 50}));
}

TEST_F(Picking, WhatALineCanTouchOrStandOn)
{
    const TGRect circle(100, 100, 200, 200);
    TGObject angle = BoxShape(dimArc, circle);
    SetArcSangArcAngRectR(-30, 80, circle, angle);
    const TGObject top = LineShape({100, 100}, {200, 100});
    const TGObject curve = PolyShape({{100, 150}, {150, 50}, {200, 150}}, smooth);
    const struct
    {
        TGObject given; ///< passes through (150, 100)
        TGObjectType touched, stoodOn;
        // What the pick should return, which is the given object unless a case names a part of it,
        // such as the top side of the square or the member of the group.
        TGObject shape = given;
    } cases[] = {{top, empty, line},
                 {BoxShape(rect, circle), empty, line, top},
                 {GroupOf({BoxShape(oval, circle)}), oval, oval, BoxShape(oval, circle)},
                 {curve, bez, bez},
                 {angle, arc, empty, ArcShape(circle, -30, 80)}};
    for (const auto& each : cases) {
        const TGObjectSpec given = Given(each.given);
        for (const auto& [snap, pick, kind] :
             {std::tuple(TGSnapType::tangent, &PickaTangentObject, each.touched),
              {TGSnapType::perpendicular, &PickaPerpObject, each.stoodOn}}) {
            SCOPED_TRACE(int(each.given.ObjectType()));
            TGObject picked;
            EXPECT_FALSE(pick(db, {150, 100}, picked)) << "the snap is off";
            SetSnapKeyHeld(snap, true);
            EXPECT_EQ(pick(db, {150, 100}, picked), kind != empty);
            SetSnapKeyHeld(snap, false);
            // This is checked for misses too: `picked` must then still be empty.
            EXPECT_EQ(picked.ObjectType(), kind);
            EXPECT_TRUE(kind == empty || SameShapes({picked}, {each.shape}));
            // For the oval and the curve the second snap finds the same object again and compares
            // it with `shape`, which would fail if this move had reached the drawing.
            picked.Offset(db, {500, 500}); // a copy that the caller may change
        }
        // All cases pass through the same point, so this one must be gone before the next is
        // picked.
        given->SetDeleted(true);
    }
}

TEST_F(Picking, OnlyWhatHasTwoEndsCanBeJoined)
{
    const struct
    {
        TGObject given; ///< passes through (150, 100)
        std::optional<TGLine> ends;
    } cases[] = {{LineShape({200, 100}, {100, 100}), TGLine({200, 100}, {100, 100})},
                 {ArcShape({150, 150}, 50, 90, -180), TGLine({200, 150}, {100, 150})},
                 {PolyShape({{100, 100}, {200, 100}, {120, 180}}), TGLine({100, 100}, {120, 180})},
                 {PolyShape({{100, 100}, {200, 100}, {120, 180}, {100, 100.4}}), {}},
                 {ArcShape({150, 150}, 50, 90, 360), {}},
                 {BoxShape(rect, {100, 100, 200, 200}), {}}};
    for (const auto& each : cases) {
        const TGObjectSpec given = Given(each.given);
        TGObjectSpec picked;
        TGLine ends;
        EXPECT_EQ(PickGoodJoinObj(db, {150, 100}, picked, ends.p1, ends.p2), each.ends.has_value());
        if (each.ends) {
            EXPECT_EQ(picked, given);
            // The direction matters: the first line runs from right to left, and its ends must
            // come back in that order.
            EXPECT_TRUE(Runs(ends, each.ends->p1, each.ends->p2));
        }
        given->SetDeleted(true);
    }
}
