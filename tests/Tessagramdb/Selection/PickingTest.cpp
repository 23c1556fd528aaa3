/*
 * Checks which object a click finds. Builders make one object each, Draw appends it to a layer's
 * list and PickedAt runs PickObject on a point, so a test draws, picks and compares specs. Between
 * picks the tests change zoom, layer flags, kind filters, preferences or snap state to see how the
 * answer shifts. Preferences and gSnapIndOn are shared by the whole process, so a test that
 * changes them puts them back.
 */
#include "QuorCommon/TGBezier.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/HitTests.h"
#include "Tessagramdb/Lines.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Selection/PickedShape.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/SnapRecord.h"

#include <QScopedValueRollback>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numbers>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;

// Rectangles, ovals and publishers are placed by their data rectangle, the other kinds by the
// rectangle they have before rotation. The fill matters to picking: an unfilled rectangle or oval
// is hit on its outline but not in its middle.
TGObject Make(T type, const TGRect& rect, bool filled = false)
{
    TGObject object(type);
    if (type == T::rect || type == T::oval || type == T::publisher)
        object.SetDataRect(rect);
    else
        object.SetUnRtRect(rect);
    object.SetFillPattern(filled ? kBlackPat() : kNonePat());
    return object;
}

TGObject Turned(TGObject object, double angle)
{
    object.SetRotationAngle(angle);
    return object;
}

TGObject Shape(T type, const std::vector<TGPoint>& points, bool filled = false)
{
    TGObject object(type);
    object.SetPolygonRef(TGPolygonRef(points));
    object.SetFillPattern(filled ? kBlackPat() : kNonePat());
    return object;
}

TGObject Group(const std::vector<TGObject>& members)
{
    TGObject group(T::grp);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}

// A member's point p is seen at place + scale * p. With place {100, 100} and scale 2, a line at v
// = 5 appears at v = 110.
TGObject Symbol(const std::vector<TGObject>& members, const TGPoint& place, double scale)
{
    TGSymbolDataRef definition;
    definition.SetList(TGObjectList(nullptr, members));
    TGObject symbol(T::user);
    symbol.UserData().SetSymbolData(definition);
    symbol.SetSymbolPt(place);
    symbol.SetSymHScale(scale);
    symbol.SetSymVScale(scale);
    return symbol;
}

class Picking : public testing::Test
{
protected:
    // Appends at the end of the list, so what is drawn later lies in front. Without a layer the
    // current list is used.
    TGObjectSpec Draw(const TGObject& object, const std::shared_ptr<TGLayer>& layer = nullptr)
    {
        TGObjectList list = layer ? layer->LayerList() : db.CurrentList();
        list.Append(&db, object);
        return list.LastObject();
    }

    // Drops the result of PickObject, because a miss already shows in the returned spec, which
    // then tests false.
    TGObjectSpec PickedAt(const TGPoint& point)
    {
        TGObjectSpec found;
        PickObject(&db, point, found);
        return found;
    }

    TGDB db;
};

} // namespace

TEST_F(Picking, EveryKindIsHitWhereItIsSeen)
{
    // The flat oval is 1000 by 10 around {600, 105}. At h = 1000 its upper edge is at 105 - 5 *
    // 0.6 = 102, so a click at v = 100 is 2 away and hits, while v = 105 is 3 away and misses.
    const TGRect wide(100, 100, 200, 150), flat(100, 100, 1100, 110);
    TGObject dimension(T::dimLine);
    dimension.SetLine({{100, 100}, {200, 100}});
    dimension.SetTextRect({130, 104, 170, 116});
    // With flag 1 the line between the two ends can be hit, at {120, 101}. With 0 that stretch
    // misses, and the target is a stub beyond each end, tested halfway along its length.
    dimension.SetDimFlags(1);
    TGObject outside = dimension.Copy();
    outside.SetDimFlags(0);
    const double stub = gDimSettings.OSLen();
    TGObject round = Make(T::rrect, wide);
    round.SetOvalRad(40);
    // Angles are in radians from the top of the circle towards the right, so this arc runs from
    // {150, 100} to {200, 150}. A click 1 before its start still hits, one 4 before it misses.
    TGObject quarter = Make(T::arc, {100, 100, 200, 200});
    quarter.SetStartAngle(0);
    quarter.SetArcAngle(kPi / 2);
    TGObject marker(T::point);
    marker.SetDataPoint({100, 100});
    // Half of 9 is 4.5, so a click 4 away in both directions hits and one 5 to the side misses.
    marker.SetPointSize(9);
    TGObject hatch(T::vector);
    // The points are taken in pairs, as two separate lines. The missed point {150, 115} is the
    // middle of {200, 100} and {100, 130}, so it would hit if the points were joined into one run.
    hatch.VectorData().Points() = {{100, 100}, {200, 100}, {100, 130}, {200, 130}};
    TGPath path;
    path.MoveTo({100, 100});
    path.LineTo({200, 100});
    TGObject pathObject(T::kPath);
    // Starts a second contour. The missed point {150, 120} lies halfway between the end of the
    // first and the start of this one, which shows that the jump is no part of the outline.
    path.MoveTo({100, 140});
    path.LineTo({200, 140});
    pathObject.SetPath(path);
    pathObject.SetFillPattern({});
    TGObject picture(T::bits);
    // Turned a quarter about its middle {150, 125}, the picture covers 125 to 175 across and 75 to
    // 175 down. So {130, 80} hits, and {110, 125}, which only the unturned rectangle covers,
    // misses.
    picture.SetCropRect(wide);
    picture.SetRotationAngle(kPi / 2);

    // Left open on purpose: {150, 150} is the middle of the missing third side and has to miss
    // while the polygon is unfilled.
    const std::vector<TGPoint> corner{{100, 100}, {200, 100}, {200, 200}};
    // The end points are doubled, so the curve proper is points 1 to 4. Its lowest point is 100 *
    // 0.25 + 200 * 0.75 = 175 at h = 150, well short of the control points at 200.
    const std::vector<TGPoint> curve{{100, 100}, {100, 100}, {100, 200}, {200, 200}, {200, 100}, {200, 100}};
    const struct
    {
        const char* what;
        TGObject object;
        TGPoint hit;
        TGPoint missed;
    } cases[] = {
        {"line", LineAt(100), {5, 102}, {5, 103}},
        {"dimension line", dimension, {120, 101}, {120, 104}},
        {"its text", dimension, {132, 114}, {128, 114}},
        {"arrows from outside", outside, {100 - stub / 2, 100}, {120, 100}},
        {"rectangle", Make(T::rect, wide), {102, 120}, {104, 120}},
        {"filled rectangle", Make(T::rect, wide, true), {150, 125}, {150, 155}},
        {"publisher", Make(T::publisher, wide), {150, 125}, {150, 155}},
        {"turned rectangle", Turned(Make(T::rtRect, wide), kPi / 2), {125, 80}, {101, 125}},
        {"filled turned rectangle", Turned(Make(T::rtRect, wide, true), kPi / 2), {150, 80}, {110, 125}},
        {"round rectangle", round, {150, 101}, {101, 101}},
        {"oval", Make(T::oval, wide), {150, 101}, {150, 125}},
        {"filled oval", Make(T::oval, wide, true), {150, 125}, {104, 104}},
        {"beside a flat oval's side", Make(T::oval, flat), {1000, 100}, {1000, 105}},
        {"turned oval", Turned(Make(T::rOval, wide), kPi / 2), {150, 76}, {101, 125}},
        {"arc", quarter, {150 + 50 * std::sin(1), 150 - 50 * std::cos(1)}, {100, 150}},
        {"the end of an arc", quarter, {149, 100}, {146, 100}},
        {"turned arc",
         Turned(
             [&] {
                 // Works on a copy because the cases above use the same arc unturned. Half a turn
                 // brings it to the lower left, from {150, 200} to {100, 150}, so {100, 151} hits
                 // and {200, 149}, on the old place, misses.
                 TGObject arc = quarter.Copy();
                 arc.SetObjectType(T::rtArc);
                 return arc;
             }(),
             kPi),
         {100, 151},
         {200, 149}},
        {"polygon", Shape(T::poly, corner), {150, 101}, {150, 150}},
        {"filled polygon", Shape(T::poly, corner, true), {180, 120}, {120, 180}},
        {"smooth polygon", Shape(T::smooth, corner), {175, 125}, {200, 100}},
        {"straight smooth polygon", Shape(T::smooth, {{100, 100}, {200, 100}}), {150, 101}, {150, 104}},
        {"filled smooth polygon", Shape(T::smooth, corner, true), {170, 130}, {120, 180}},
        {"Bezier", Shape(T::bez, curve), {150, 175}, {150, 150}},
        {"filled Bezier", Shape(T::bez, curve, true), {150, 150}, {150, 180}},
        {"path", pathObject, {150, 101}, {150, 104}},
        {"between its contours", pathObject, {150, 139}, {150, 120}},
        {"hatch", hatch, {150, 129}, {150, 115}},
        {"point", marker, {104, 104}, {105, 100}},
        {"turned bitmap", picture, {130, 80}, {110, 125}},
        {"group", Group({LineAt(100), LineAt(130)}), {5, 101}, {5, 115}},
        {"symbol", Symbol({LineAt(5)}, {100, 100}, 2), {110, 109}, {110, 114}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        const TGObjectSpec object = Draw(each.object);
        EXPECT_TRUE(PickedAt(each.hit) == object);
        EXPECT_FALSE(PickedAt(each.missed));
        // Without this the object would still be there to answer the picks of the next case.
        object.Delete();
    }
}

// The reach of a click is constant on the screen, so in drawing units it shrinks as the zoom
// grows: 1.5 pixels are 6 units at 1/4 and about 0.05 at 32. The same must hold inside groups and
// scaled symbols, whose scale may not stretch the reach.
TEST_F(Picking, TheAimIsAsEasyAtEveryZoom)
{
    // Points 1 to 4 are the curve, as the ends are doubled. At 0.4 it passes through {140.8, 288}.
    std::vector<TGPoint> arch{{0, 0}, {0, 0}, {0, 400}, {400, 400}, {400, 0}, {400, 0}};
    const struct
    {
        const char* what;
        TGObject object;
        TGPoint point;
    } cases[] = {
        {"line", LineAt(0), {5, 0}},
        {"Bezier", Shape(T::bez, arch), TGBezier(arch[1], arch[2], arch[3], arch[4]).TPt(0.4)},
        {"smooth", Shape(T::smooth, {{0, 0}, {200, 400}, {400, 0}}), {200, 200}},
        {"group", Group({LineAt(0)}), {5, 0}},
        {"group in a group", Group({Group({LineAt(0)})}), {5, 0}},
        {"small symbol", Symbol({LineAt(0)}, {0, 0}, 0.7), {3.5, 0}},
        {"large symbol", Symbol({LineAt(0)}, {0, 0}, 100), {500, 0}},
    };
    for (const auto& each : cases)
        for (const double zoom : {1.0 / 4, 1.0, 32.0}) {
            SCOPED_TRACE(testing::Message() << each.what << " at " << zoom);
            db.SetZoom(zoom);
            TGObject thin = each.object;
            thin.SetLineWidth(0);
            const TGObjectSpec object = Draw(thin);
            EXPECT_TRUE(PickedAt(each.point + TGPoint(0, 1.5 / zoom)) == object);
            EXPECT_FALSE(PickedAt(each.point + TGPoint(0, 60 / zoom + 60)));
            object.Delete();
        }
}

TEST_F(Picking, WhatIsTooSmallToBeDrawnIsNotHit)
{
    const TGObjectSpec speck = Draw(LineAt(0));
    const TGObjectSpec marker = Draw(Group({LineAt(0)}));
    db.SetZoom(0.2);
    EXPECT_TRUE(PickedAt({5, 0}) == marker);
    db.SetZoom(0.1);
    EXPECT_FALSE(PickedAt({5, 0}));
}

// The values are 2 pixels plus half the line width. With WYSIWYG the width grows with the zoom,
// giving 2 / 2 + 1.5 = 2.5. Without it the width counts in pixels too, giving (2 + 1.5) / 2 =
// 1.75. Without a database no zoom applies, which leaves 3.5.
TEST_F(Picking, TheLineWidthWidensTheTarget)
{
    TGObject line = LineAt(0);
    line.SetLineWidth(3);
    db.SetZoom(2);
    db.SetWYSIWYG(true);
    EXPECT_EQ(PickAperture(&db, &line), 2.5);
    db.SetWYSIWYG(false);
    EXPECT_EQ(PickAperture(&db, &line), 1.75);
    EXPECT_EQ(PickAperture(nullptr, &line), 3.5);
}

TEST_F(Picking, TheFrontmostObjectOfTheRequestedLayersWins)
{
    const auto back = db.CurrentLayer();
    // Declarators are evaluated from left to right, so lower is drawn first and lies behind upper.
    const TGObjectSpec lower = Draw(LineAt(10)), upper = Draw(LineAt(10));
    EXPECT_TRUE(PickedAt({5, 10}) == upper);
    upper->SetHidden(true);
    EXPECT_TRUE(PickedAt({5, 10}) == lower);

    const auto front = db.AddLayer("Front");
    const TGObjectSpec other = Draw(LineAt(10), front);
    EXPECT_TRUE(PickedAt({5, 10}) == other);
    // Tells the layer of the latest pick, so it has to be asked before the next one.
    EXPECT_EQ(PickedObjectLayer(), front);
    front->SetLocked(true);
    EXPECT_TRUE(PickedAt({5, 10}) == lower);
    EXPECT_EQ(PickedObjectLayer(), back);
    lower->VirtualDelete(&db);
    // Nothing is left to find: upper is hidden, other is on a locked layer and lower is deleted.
    // The empty spec still refers to the current list.
    const TGObjectSpec nothing = PickedAt({5, 10});
    EXPECT_FALSE(nothing);
    EXPECT_EQ(nothing.List(), db.CurrentList());

    // A search while the pointer moves specifies its own layers.
    TGObjectSpec found;
    EXPECT_TRUE(PickOnLayers(&db, {5, 10}, AllLayers, found));
    EXPECT_TRUE(found == other);
}

TEST_F(Picking, AToolChoosesTheKinds)
{
    const TGObjectSpec box = Draw(Make(T::rect, {0, 0, 20, 20})), line = Draw(LineAt(0));
    TGObjectSpec found;
    EXPECT_TRUE(PickObject(&db, {0, 0}, found, SelDiscrimT(T::rect, true)));
    EXPECT_TRUE(found == box);
    // Both objects are under the point, but neither is an oval.
    EXPECT_FALSE(CanPickFirst(&db, {0, 0}, SelDiscrimT(T::oval, true)));
    // A filter passed as an argument must not stay behind in the global one.
    EXPECT_EQ(gSelDiscrim, discrimAllOn);
    // Turning every kind off still finds something, unlike asking for ovals alone.
    EXPECT_TRUE(CanPickFirst(&db, {0, 0}, discrimAllOff));
    EXPECT_TRUE(PickObjMask(&db, short(T::rect), {0, 0}, found));
    EXPECT_TRUE(found == box);
    EXPECT_TRUE(PickedAt({0, 0}) == line);
}

TEST_F(Picking, InGroupsTheMemberIsFoundToo)
{
    const TGObjectSpec group = Draw(Group({LineAt(10), Group({LineAt(20), LineAt(30)})}));
    TGObjectSpec outer, inner;
    // A group can be found even if the kinds of its members can't.
    ASSERT_TRUE(PickObject(&db, {5, 20}, outer, inner, SelDiscrimT(T::grp, true)));
    EXPECT_TRUE(outer == group);
    EXPECT_EQ(inner->Line().p1.v, 20);
    // The globals mirror the two results: one holds the innermost member, the other the object
    // that lies on the layer.
    EXPECT_EQ(gCurrentPickedObject.UUID(), inner->UUID());
    EXPECT_EQ(gCurrSelObj.UUID(), group->UUID());

    const TGObjectSpec line = Draw(LineAt(50));
    ASSERT_TRUE(PickObject(&db, {5, 50}, outer, inner));
    // For an object that is no group, both specs are the same.
    EXPECT_TRUE(outer == line && inner == line);
}

TEST_F(Picking, OfWhatCoversAWallTheGroupIsFoundUntilItIsUngrouped)
{
    TGObject cover = Make(T::rect, {0, 0, 20, 20});
    SetCover(cover);
    const TGObjectSpec door = Draw(Group({cover, LineAt(40)}));
    TGObjectSpec outer, inner;
    ASSERT_TRUE(PickObject(&db, {20, 10}, outer, inner));
    // The click is on the right edge of the cover, yet the inner spec is the group and not the
    // member. PickedShape still gives the rectangle that was hit.
    EXPECT_TRUE(outer == door && inner == door);
    EXPECT_EQ(PickedShape(&db, outer).ObjectType(), T::rect) << "its edges can be measured";

    // Drawn in front of the group, so the same click now reaches the cover that stands by itself.
    const TGObjectSpec alone = Draw(cover);
    ASSERT_TRUE(PickObject(&db, {20, 10}, outer, inner));
    EXPECT_TRUE(outer == alone && inner == alone);
    EXPECT_EQ(PickedShape(&db, outer).ObjectType(), T::rect);
}

TEST_F(Picking, ASymbolsObjectsAreSeenButNotHandedOut)
{
    const TGObjectSpec symbol = Draw(Symbol({Group({LineAt(10)}), LineAt(10), LineAt(30)}, {100, 0}, 1));
    TGObjectSpec outer, inner;
    ASSERT_TRUE(PickObject(&db, {105, 10}, outer, inner));
    EXPECT_TRUE(outer == symbol && inner == symbol);
    TGObject seen;
    // No point is passed here, so the pick above settles which member is meant. The copy is in
    // drawing coordinates: the line's start {0, 10} is moved by the symbol's place to {100, 10}.
    GetSelUserObject(&db, *symbol.operator->(), seen);
    EXPECT_EQ(seen.Line().p1, TGPoint(100, 10));
}

TEST_F(Picking, OfASymbolsObjectsTheOneInFrontIsSeen)
{
    TGObject front = LineAt(10);
    // Both lines lie in the same place, so the width is what tells them apart afterwards.
    front.SetLineWidth(3);
    const TGObjectSpec symbol = Draw(Symbol({LineAt(10), front}, {100, 0}, 1));
    ASSERT_TRUE(PickedAt({105, 10}) == symbol);
    TGObject seen;
    GetSelUserObject(&db, *symbol.operator->(), seen);
    EXPECT_EQ(seen.PenSize(), 3);
}

TEST_F(Picking, AMissFindsWhatLiesUnderTheSnappedPoint)
{
    // The rollback restores the global even if a failed ASSERT leaves the test early.
    const QScopedValueRollback shown(gSnapIndOn, true);
    const TGObjectSpec line = Draw(LineAt(0));
    db.SetGridSnap(true);
    db.SetObjectSnap(false);
    db.SnapOrGridPt({0.2, 0.2}); // to the grid, where the line starts, without an indicator
    EXPECT_FALSE(PickedAt({500, 500}));
    db.SetObjectSnap(true);
    db.SnapOrGridPt({0.2, 0.2});
    ASSERT_EQ(db.LastSnap().snappedPt, TGPoint(0, 0));
    // The click itself hits nothing, so the pick is tried again at the snapped point {0, 0}, where
    // the line starts.
    EXPECT_TRUE(PickedAt({500, 500}) == line);
    // As long as this object lives, only the clicked point counts and the snapped one is ignored.
    const StPickAtPoint atPoint;
    EXPECT_FALSE(PickedAt({500, 500}));
}

TEST_F(Picking, GuideLinesAndHiddenDimensionsFollowThePreferences)
{
    TGObject guide(T::guideLine);
    guide.SetLine({{0, 50}, {500, 50}});
    db.GuideLineList().Append(&db, guide);
    // Guide lines have their own list and are passed over until trimming to them is switched on.
    EXPECT_FALSE(PickedAt({100, 50}));
    TGUserDefaults::SetTrimToGuide(true);
    EXPECT_TRUE(PickedAt({100, 50}) == db.GuideLineList().LastObject());
    db.SetGuidelinesVisible(false);
    EXPECT_FALSE(PickedAt({100, 50}));
    TGUserDefaults::ResetTrimToGuide();

    TGObject dimension = Group({LineAt(10)});
    // This mark makes the group count as a dimension, so the preference for hiding dimensions
    // applies to it.
    dimension.SetSpecialGroupKind(TGGroupType::linearDim);
    Draw(dimension);
    EXPECT_TRUE(PickedAt({5, 10}));
    TGUserDefaults::SetHideDimensions(true);
    EXPECT_FALSE(PickedAt({5, 10}));
    TGUserDefaults::ResetHideDimensions();
}

TEST_F(Picking, OfAReferenceOnlyWhatItShows)
{
    // Has the name that the reference lists. Hiding this layer in the drawing also hides the
    // reference's objects under that name.
    const auto walls = db.AddLayer("Walls");
    TGReferenceDataRef site;
    site.SetLayerNames({"Walls"});
    site.SetObjList(TGObjectList(nullptr, Group({LineAt(10), LineAt(30)})));
    // The mask keeps the line at 10 and cuts off the one at 30.
    site.SetClipMask(TGPolygonRef(TGRect(0, 0, 20, 20)));
    TGObject object(T::kRef);
    object.SetReferenceData(site);
    const TGObjectSpec reference = Draw(object);
    EXPECT_TRUE(PickedAt({5, 10}) == reference);
    EXPECT_FALSE(PickedAt({5, 30}));
    walls->SetVisible(false);
    EXPECT_FALSE(PickedAt({5, 10}));
}

TEST(HitTests, SegmentsAreCountedFromOneOnBeziersAndFromZeroOnSmoothPolygons)
{
    long segment;
    // Each anchor sits between its two control points, so the anchors are points 1, 4 and 7. The
    // click at {50, 30} is on the stretch from {50, 0} to {50, 50}, the second.
    const TGPolygonRef bezier(
        {{0, 0}, {0, 0}, {0, 0}, {50, 0}, {50, 0}, {50, 0}, {50, 50}, {50, 50}, {50, 50}});
    EXPECT_TRUE(CurvePicked(bezier, {50, 30}, 1, segment));
    EXPECT_EQ(segment, 2);
    const TGPolygonRef smooth({{0, 0}, {100, 0}, {100, 100}, {200, 100}});
    EXPECT_TRUE(SmoothPicked(smooth, {199, 100}, 1, segment));
    // The click is next to the end of the curve, so 1 is the last segment and the four points make
    // two.
    EXPECT_EQ(segment, 1);
    // A corner only pulls the curve towards it and is not on it.
    EXPECT_FALSE(SmoothPicked(smooth, {100, 0}, 1, segment));
}
