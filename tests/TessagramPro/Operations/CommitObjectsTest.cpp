/*
 * Checks how results are added to a drawing, how clicks select objects, and what counts as lying
 * inside a shape. The fixture supplies the database db and the helpers that fill and read it.
 * Tests that add objects call SetUndo first, which begins the step that a single Undo takes back.
 */
#include "TessagramPro/Operations/CommitObjects.h"

#include "Platform/Defaults.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/SmartLayer.h"
#include "TessagramPro/Operations/ToolPoints.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Commands/ToolRemark.h"

using CommitObjects = ToolBench;

TEST_F(CommitObjects, AllOfAStepHaveFreshBoundsAndGoWithOneUndo)
{
    const TGObject leg = PolyShape({{0, 0}, {10, 10}});
    const TGObject nest = GroupOf({GroupOf({leg})});
    // Has the bounds worked out before the leg grows to (70, 80). The check below then fails if
    // bounds found earlier are kept in either group.
    nest.Bounds();
    leg.PolygonRef().SetPoint(1, {70, 80});

    db->SetUndo();
    SetTheObject(db, nest);
    AddUnselPoint(db, {5, 5});
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(0, 0, 70, 80));
    EXPECT_FALSE(Objects()[1].Selected());
    db->Undo();
    EXPECT_TRUE(Objects().empty());
}

TEST_F(CommitObjects, ASmartLayerTakesTheObjectAndGivesItsColour)
{
    const auto current = db->CurrentLayer();
    const auto doors = db->AddLayer("Doors");
    // Goes back to the former layer, because the test must tell objects on “Doors” from those on
    // the current layer.
    db->ChangeCurrentLayer(current);
    doors->SetColor(KFernBlue().ColorRef());
    const TGObject door = GroupOf({LineShape({0, 0}, {9, 9})});
    const auto place = [&](bool allLayers, const aSmartLayer& smart) {
        const Platform::TemporaryDefault preference("TX10_AllLayers", allLayers);
        SetSmartObj(db, smart, door);
    };
    db->SetUndo();
    place(true, {true, "Doors"});
    place(true, {false, "Doors"});
    place(true, {true, "doors"});
    EXPECT_EQ(RemarkOfLastPress(), "There is no layer “doors”, so the result is on the current layer");
    place(false, {true, "Doors"});
    doors->SetLocked(true);
    place(true, {true, "Doors"});
    EXPECT_EQ(RemarkOfLastPress(), "The layer “Doors” is locked, so the result is on the current layer");
    // Of the five placings only the first lands on “Doors”. The others go to the current layer,
    // because the smart layer is off, the name has another case, the preference is off, or the
    // layer is locked.
    EXPECT_EQ(Objects().size(), 4u);
    ASSERT_EQ(doors->LayerList().size(), 1u);
    EXPECT_EQ(FernColor(doors->LayerList()[0].GroupList()[0].PenColor()), KFernBlue());
    // The same door is placed five times, so the layer's colour must go to a copy and leave the
    // original black.
    EXPECT_EQ(FernColor(door.GroupList()[0].PenColor()), KFernBlack());
}

TEST_F(CommitObjects, SnapPointsNeverTouchTheUsersPoints)
{
    db->SetUndo();
    AddPoint(db, {5, 5});
    AddSnapPoint(db, {50, 50});
    EXPECT_EQ(db->TemporarySnapPoints().size(), 1u);
    DeleteSnapPoint(db);
    // The second call finds no snap point left and must not take the user's point instead.
    DeleteSnapPoint(db);
    EXPECT_TRUE(db->TemporarySnapPoints().empty());
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(CommitObjects, ClicksSelectDeselectAndCount)
{
    const TGObjectSpec line = Given(LineShape({0, 50}, {99, 50}));
    long count = 0;
    EXPECT_FALSE(SelectAnObject(db, {50, 90}, count));
    EXPECT_TRUE(SelectAnObject(db, {50, 50}, count));
    EXPECT_TRUE(line->Selected() && count == 1);
    // A click on a selected object deselects it. The result is still true, as it tells that
    // something was hit, and the count drops from 1 to 0.
    EXPECT_TRUE(SelectMoreObjects(db, {50, 50}, count));
    EXPECT_TRUE(!line->Selected() && count == 0);
}

TEST_F(CommitObjects, WhatLiesInATriangle)
{
    const TGObject triangle = PolyShape({{0, 0}, {100, 0}, {0, 100}, {0, 0}});
    // The bounds reach to (54, 54), which is beyond the slanted side, where h + v = 100. The
    // circle itself gets no further than 58 + 25 * √2, about 93, so it is inside.
    const TGObjectSpec circle = Given(CircleShape({29, 29}, 25));
    EXPECT_TRUE(RtRectThisObj(triangle, circle));
    EXPECT_FALSE(AnyObjIsIn(triangle, circle)) << "one corner of its bounds is outside";
    EXPECT_TRUE(RectInThisObj(triangle, {5, 5, 40, 40}));
}
