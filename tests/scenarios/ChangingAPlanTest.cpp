/*
 * Replays gestures that move, mirror or lengthen parts of a plan and compares the outcome with
 * objects drawn or computed in their expected final state. DrawnWith makes one object on an
 * emptied drawing, and ExpectMoved puts an object into an emptied drawing, drags a frame around
 * some of its points and then drags by a distance, once with each of the two tools for moving
 * points. Because both clear the drawing, reference objects are kept in variables. Gestures such
 * as Dragging are queued and take effect when the player runs.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"

using T = TGObjectType;

namespace {

class ChangingAPlan : public ProceduralScenario
{
protected:
    /// Moves the points in the area with each of the two tools. The object must become `result`.
    void ExpectMoved(const TGObject& object, const TGRect& area, TGPoint by, const TGObject& result)
    {
        for (const TGToolID& tool : {kMovePointsToolID, fwMovePointsToolID}) {
            SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(tool)->ToolName()));
            db->Clear();
            Given({object});
            Choose(tool);
            // The first drag frames the points to be moved. The second starts at (600, 420), away
            // from the frame, because only its distance counts.
            Dragging(area.TopLeft(), area.BottomRight());
            Dragging({600, 420}, TGPoint(600, 420) + by).Run();
            // Escape ends the work of the tool before the objects are compared.
            Tapping(Qt::Key_Escape).Run();
            EXPECT_TRUE(SameShapes(Objects(), {result}));
        }
    }
    TGObject DrawnWith(const QString& tool, const std::function<void()>& gesture)
    {
        db->Clear();
        ChooseNamed(tool);
        gesture();
        player->Run();
        const Shapes made = Objects();
        EXPECT_EQ(made.size(), 1u) << tool.toStdString();
        // Returns an empty object if nothing was drawn, as front() needs at least one. The count
        // is checked with EXPECT because ASSERT cannot be used in a function that returns a value.
        return made.empty() ? TGObject() : made.front();
    }
    static TGObject Moved(TGObject object, TGPoint by)
    {
        // Shifts a copy, since callers still need the object itself in its old place.
        TGObject moved = object.Copy();
        moved.Offset(nullptr, by);
        return moved;
    }
};

TEST_F(ChangingAPlan, HalfOfItIsFlippedWithItsSymbols)
{
    Given({PolyShape({{120, 120}, {160, 120}, {120, 140}, {120, 120}})});
    db->SelectAll();
    db->CreateSymbolFromSelection();
    db->UnselectAll();
    ASSERT_EQ(Objects().at(0).ObjectType(), T::user);
    Given({BoxShape(T::rect, {100, 100, 220, 200}), LineShape({300, 40}, {300, 300})});
    const Shapes before = Objects();

    Choose(fwMirrorPointsToolID);
    // The frame holds the symbol and the box but not the line at h = 300, which the click then
    // picks as the mirror axis.
    Dragging({80, 80}, {260, 220});
    Clicking({300, 260}).Run();

    const Shapes flipped = Objects();
    ASSERT_EQ(flipped.size(), 3u);
    EXPECT_EQ(flipped[0].ObjectType(), T::user);
    // Mirrored at 300, the symbol from 120 to 160 reaches from 440 to 480, and the box from 100 to
    // 220 reaches from 380 to 500.
    EXPECT_NEAR(flipped[0].Bounds().left, 440, 1e-9);
    EXPECT_NEAR(flipped[0].Bounds().top, 120, 1e-9);
    // A negative product means that one direction is flipped. Two negative scales would only be a
    // half turn.
    EXPECT_LT(flipped[0].SymHScale() * flipped[0].SymVScale(), 0);
    EXPECT_EQ(flipped[1].Bounds(), TGRect(380, 100, 500, 200));
    Undo();
    EXPECT_TRUE(Identical(Objects(), before));
}

TEST_F(ChangingAPlan, ARoomIsLengthenedAndItsDimensionsFollow)
{
    for (DimDefaults& defaults : db->ToolSettings().dimDefaults) {
        defaults.SetUnits(kCentimetres);
        defaults.SetShowUnits(true);
    }
    const auto room = [this](double right) {
        db->Clear();
        Given({BoxShape(T::rect, {100, 100, right, 244})});
        Choose(dimensionFaceToolID);
        Clicks({{170, 100}, {(100 + right) / 2, 60}});
        Clicks({{right, 140}, {right + 40, 170}});
        return Objects();
    };
    // The longer room is drawn first, so that the shorter one is left in the drawing to be
    // changed. They differ by 388 - 316 = 72, the inch typed below.
    const Shapes longer = room(388), before = room(316);
    ASSERT_EQ(before.size(), 3u);

    Choose(fwMovePointsToolID);
    Dragging({290, 30}, {420, 280});
    Typing({"1\""}).Run();

    const Shapes after = Objects();
    EXPECT_TRUE(SameShapes(after, longer));
    EXPECT_EQ(after[0].ObjectType(), T::rect);
    // The distance was typed in inches, but the dimension keeps its own centimetres.
    EXPECT_TRUE(TextOf(after[1]).contains(" cm"));
    EXPECT_NE(TextOf(after[1]), TextOf(before[1]));
    for (const int dimension : {1, 2})
        EXPECT_EQ(TextOf(after[dimension]), TextOf(longer[dimension]));
    Undo();
    EXPECT_TRUE(Identical(Objects(), before));
}

TEST_F(ChangingAPlan, ACornerTakesTheDimensionOfItsEdgeAlong)
{
    // Draws a triangle with a dimension along its upright edge, which runs from v = 100 to
    // `bottom`.
    const auto plan = [this](double bottom) {
        db->Clear();
        Given({PolyShape({{100, 100}, {300, 100}, {300, bottom}, {100, 100}})});
        Choose(extensionLineToolID);
        Clicks({{300, 100}, {300, bottom}, {360, 170}});
        return Objects();
    };
    const Shapes shorter = plan(208);
    for (const TGToolID& tool : {kMovePointsToolID, fwMovePointsToolID}) {
        SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(tool)->ToolName()));
        const Shapes before = plan(244);
        ASSERT_EQ(before.size(), 2u);
        // Makes sure that the two lengths read differently, or the comparison after the move would
        // prove nothing.
        ASSERT_NE(TextOf(before[1]), TextOf(shorter[1]));
        Choose(tool);
        Dragging({285, 230}, {315, 260});
        // Moves the framed corner up by 36, from 244 to 208, the height of the reference plan.
        Dragging({450, 300}, {450, 264}).Run();
        EXPECT_TRUE(SameShapes(Objects(), shorter));
        EXPECT_EQ(TextOf(Objects().at(1)), TextOf(shorter[1]));
        Undo();
        EXPECT_TRUE(Identical(Objects(), before));
    }
}

TEST_F(ChangingAPlan, AChainOfDimensionsStaysInOneLineWhenItsWallMoves)
{
    const TGPoint corner(100, 180); // the corner of a wall that is not moved
    for (const TGToolID& tool : {kMovePointsToolID, fwMovePointsToolID}) {
        SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(tool)->ToolName()));
        db->Clear();
        Given({LineShape({60, 180}, corner), PolyShape({{200, 260}, {300, 260}, {400, 260}})});
        Choose(chainDimensionToolID);
        Clicks({corner, {200, 260}, {150, 330}, {300, 260}, {400, 260}});
        Key(Qt::Key_Return);
        ASSERT_EQ(Objects().size(), 5u);
        Choose(tool);
        // The frame takes in the three points at v = 260 and the dimension line at 330, but not
        // the corner at 180.
        Dragging({80, 220}, {440, 380});
        Dragging({500, 300}, {500, 336}).Run();
        const Shapes after = Objects();
        EXPECT_TRUE(SameShape(after[1], PolyShape({{200, 296}, {300, 296}, {400, 296}})));
        double from = 100;
        for (const size_t piece : {2, 3, 4}) {
            // The line of dimensions goes from 330 to 330 + 36 = 366. The first piece must go
            // along too, although it starts at the corner that stays.
            EXPECT_EQ(after[piece].GroupList()[0].Line(), TGLine({from, 366}, {from + 100, 366}));
            from += 100;
        }
    }
}

TEST_F(ChangingAPlan, WhatSaysSomethingAsAWholeGoesAlongWithItsMiddleOrStays)
{
    constexpr TGPoint kBy(0, 72);
    const std::pair<const char*, std::function<void()>> marks[] = {
        {"Marker",
         [&] {
             Clicking({300, 200});
         }},
        {"Scale Bar",
         [&] {
             Dragging({200, 200}, {400, 200});
         }},
    };
    for (const auto& [tool, gesture] : marks) {
        SCOPED_TRACE(tool);
        const TGObject mark = DrawnWith(tool, gesture);
        const TGRect box = mark.Bounds();
        // The frame ends at this share of the width. At 0.4 the middle lies outside and the mark
        // stays, at 0.6 it lies inside and the whole mark moves.
        for (const double share : {0.1, 0.4, 0.6, 0.9}) {
            const TGRect area(box.left - 20, box.top - 20, box.left + share * box.Width(), box.bottom + 20);
            ExpectMoved(mark, area, kBy, share < 0.5 ? mark : Moved(mark, kBy));
        }
    }
}

TEST_F(ChangingAPlan, ABalloonStaysWholeAndItsTipFollowsWhatItPointsAt)
{
    constexpr TGPoint kTip(200, 300), kBy(36, 0);
    const TGObject balloon = DrawnWith("Balloon Text", [&] { Dragging(kTip, {300, 200}); });
    const TGObjectList members = balloon.GroupList();
    const TGRect ball = members[1].Bounds();
    // Builds the expected balloon: member 0 is the leader from tip to ball, whose ends move
    // separately, and the other members move with the ball.
    const auto with = [&](TGPoint tipBy, TGPoint ballBy) {
        const TGObject moved = balloon.Copy();
        const TGLine leader = members[0].Line();
        moved.GroupList()[0].SetLine({leader.p1 + tipBy, leader.p2 + ballBy});
        for (unsigned long index = 1; index < members.size(); ++index)
            moved.GroupList()[index].Offset(nullptr, ballBy);
        return moved;
    };
    const TGRect round(ball.left - 4, ball.top - 4, ball.right + 4, ball.bottom + 4);
    // A frame over only 3 units of the ball misses its middle, so nothing moves. The next ones
    // hold the middle, the tip, and both.
    ExpectMoved(balloon, {round.left, round.top, ball.left + 3, round.bottom}, kBy, balloon);
    ExpectMoved(balloon, {round.left, round.top, ball.right - 3, round.bottom}, kBy, with({}, kBy));
    ExpectMoved(balloon, {kTip.h - 10, kTip.v - 10, kTip.h + 10, kTip.v + 10}, kBy, with(kBy, {}));
    ExpectMoved(balloon, {kTip.h - 10, round.top, ball.right - 3, kTip.v + 10}, kBy, with(kBy, kBy));
}

TEST_F(ChangingAPlan, ASectionLineGrowsWithThePlan)
{
    const auto upTo = [this](double end) {
        return DrawnWith("Section Line", [&] { Dragging({120, 200}, {end, 200}); });
    };
    // Moving only the right end by 36 must equal a line drawn to 400 + 36 = 436. With both ends
    // framed, the line moves as a whole.
    const TGObject longer = upTo(436), section = upTo(400);
    ExpectMoved(section, {360, 120, 440, 280}, {36, 0}, longer);
    ExpectMoved(section, {80, 120, 440, 280}, {36, 0}, Moved(section, {36, 0}));
}

} // namespace
