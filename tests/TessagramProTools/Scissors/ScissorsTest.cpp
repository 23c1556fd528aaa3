/*
 * Plays cuts with the scissors tool on lines, arcs, ovals, rectangles and regions, and compares
 * the pieces that remain. A drag cuts a stretch out or, in mode 1, turns it into a hidden line; a
 * click merely divides or opens the shape. The mode lives on the shared tool card, so the
 * fixture's destructor sets it back to 0. The last test leaves the tool aside and checks
 * ScissorsOutline, which addresses an outline by positions from 0 to 1 and hands out stretches
 * between two of them.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/Scissors/ScissorsOutline.h"
#include "Tessagramdb/Attributes/TGPattern.h"

namespace {

using T = TGObjectType;

class Scissors : public ProceduralScenario
{
protected:
    // Two tests switch the mode to hidden lines, and the tool card outlasts the fixture, so the
    // next test would otherwise start in that mode.
    ~Scissors() override { FindToolCard(fwScissorsToolID)->mode->SetMode(0); }

    void ExpectOf(const TGObject& object, const std::function<void()>& gesture, const Shapes& result)
    {
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect({object}, fwScissorsToolID, work, result);
    }
    /// Drags along these points.
    void Along(const std::vector<TGPoint>& points)
    {
        // The first point is both pressed and moved to, so a way of two equal points acts as a
        // click. Nothing is played until the caller runs the player.
        Pressing(points.front());
        for (const TGPoint& point : points)
            player->Move(At(point));
        Releasing(points.back());
    }

    const TGObject level = LineShape({100, 200}, {400, 200});
    const TGObject box = BoxShape(T::rect, {100, 100, 200, 200});
    const TGObject circle = CircleShape({300, 200}, 50);
};

TEST_F(Scissors, CutAStretchOutOfAnyKind)
{
    // Around a corner, since SameShapes doesn't notice a gap within a single side.
    const std::vector<TGPoint> way{{180, 100}, {195, 100}, {200, 110}, {200, 120}};
    // What remains runs from the end of the gap at (200, 120) the long way round to its start at
    // (180, 100). Dragging the same way backwards has to give the same rest.
    const TGObject rest = PolyShape({{200, 120}, {200, 200}, {100, 200}, {100, 100}, {180, 100}});
    const std::vector<TGPoint> quarter{{300, 150}, {335, 165}, {350, 200}};
    // Has the same ends as the quarter but passes the left and the bottom. The way of the pointer,
    // not its ends alone, decides which part of a closed shape goes. Arc angles start at the top
    // and run clockwise, as start and extent, so the quarter that stays here is 0, 90.
    const std::vector<TGPoint> longWay{{300, 150}, {265, 165}, {250, 200}, {300, 250}, {350, 200}};
    const struct
    {
        TGObject object;
        std::vector<TGPoint> way;
        Shapes result;
    } cuts[] = {
        {level,
         {{150, 200}, {200, 200}},
         {LineShape({100, 200}, {150, 200}), LineShape({200, 200}, {400, 200})}},
        {level, {{300, 200}, {450, 200}}, {LineShape({100, 200}, {300, 200})}},
        {box, way, {rest}},
        {box, {way.rbegin(), way.rend()}, {rest}},
        {circle, quarter, {ArcShape({300, 200}, 50, 90, 270)}},
        {circle, longWay, {ArcShape({300, 200}, 50, 0, 90)}},
        {ArcShape({300, 200}, 50, 0, 180),
         {{350, 200}, {335, 235}, {290, 250}},
         {ArcShape({300, 200}, 50, 0, 90)}},
    };
    for (const auto& cut : cuts)
        ExpectOf(
            cut.object, [&] { Along(cut.way); }, cut.result);
}

TEST_F(Scissors, AltTakesTheOtherSide)
{
    ExpectOf(box,
             [&] {
                 // Alt is tapped, not held: one press swaps the part that goes with the part that
                 // stays. Here it comes after the pointer has arrived, below before the pointer
                 // has moved, and the outcome must be the same.
                 Pressing({120, 100}).Move(At({180, 100})).KeyDown(Qt::Key_Alt).KeyUp(Qt::Key_Alt);
                 Releasing({180, 100});
             },
             {LineShape({120, 100}, {180, 100})});
    ExpectOf(box,
             [&] {
                 Pressing({120, 100}).KeyDown(Qt::Key_Alt).KeyUp(Qt::Key_Alt).Move(At({150, 100}));
                 Releasing({180, 100});
             },
             {LineShape({120, 100}, {180, 100})});
}

TEST_F(Scissors, AClickCutsAndTakesNothingAway)
{
    const auto click = [this](TGPoint point) {
        // The pointer moves slightly, as in real clicks.
        return [this, point] {
            // One pixel of movement must still count as a click and not cut out a tiny stretch.
            Pressing(point).Move(At(point) + QPointF(1, 0)).Release(At(point) + QPointF(1, 0));
        };
    };
    ExpectOf(level, click({200, 200}),
             {LineShape({100, 200}, {200, 200}), LineShape({200, 200}, {400, 200})});
    ExpectOf(LineShape({250, 200}, {258, 200}), click({254, 200}),
             {LineShape({250, 200}, {254, 200}), LineShape({254, 200}, {258, 200})}); // snaps to the middle
    // A click on the end of a line has nothing to divide, so no piece of zero length may appear.
    ExpectOf(level, click({100, 200}), {level});

    for (const auto& [closed, point] :
         {std::pair(circle, TGPoint(350, 200)), std::pair(box, TGPoint(130, 100))}) {
        db->Clear();
        Given({closed});
        Choose(fwScissorsToolID);
        // At the second click, the shape is already open at this point.
        for (int round = 0; round < 2; ++round) {
            click(point)();
            player->Run();
            ASSERT_EQ(Objects().size(), 1u);
            // An opened oval turns into an arc and an opened rectangle into a polygon; the equal
            // length shows that the opening takes nothing away.
            EXPECT_EQ(Objects()[0].ObjectType(), closed.ObjectType() == T::oval ? T::arc : T::poly);
            EXPECT_NEAR(TotalLength(Objects()), TotalLength({closed}), 1e-6);
        }
    }
}

TEST_F(Scissors, TheStretchCanBecomeAHiddenLine)
{
    FindToolCard(fwScissorsToolID)->mode->SetMode(1);
    TGObject arrow = level;
    arrow.SetArrowAtStart(true);
    arrow.SetArrowAtEnd(true);
    Given({arrow});
    Choose(fwScissorsToolID);
    // Dragged against the direction of the line, to show that the pieces still come in the order
    // of the line.
    Along({{250, 200}, {150, 200}});
    player->Run();
    const Shapes pieces = Objects();
    ASSERT_EQ(pieces.size(), 3u);
    // Each arrow stays with the piece that holds its end of the line, and the dashed piece between
    // them gets none.
    const bool arrows[][2] = {{true, false}, {false, false}, {false, true}};
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(pieces[i].Dashed(), i == 1);
        EXPECT_EQ(pieces[i].ArrowAtStart(), arrows[i][0]);
        EXPECT_EQ(pieces[i].ArrowAtEnd(), arrows[i][1]);
    }
    EXPECT_EQ(pieces[1].Line(), TGLine({150, 200}, {250, 200}));
}

TEST_F(Scissors, TheSelectedObjectComesFirstAndOnlyInItsDrawing)
{
    const TGObject over = LineShape({100, 200}, {300, 200});
    Given({level, over});
    db->CurrentList()[0].SetPenColor(db->CurrentList()[0].PenColor());
    Choose(fwScissorsToolID);
    db->CurrentList()[0].Select();
    // The object was selected directly rather than through the database, so the database has to be
    // told that what it knows of the selection is out of date.
    db->InvalSelectionInfo();
    Along({{150, 200}, {200, 200}});
    player->Run();
    // The pressed stretch lies on both lines. The selected one is cut although the other is drawn
    // above it, and its pieces keep their place below.
    EXPECT_TRUE(
        SameShapes(Objects(), {LineShape({100, 200}, {150, 200}), LineShape({200, 200}, {400, 200}), over}));
}

TEST_F(Scissors, WhatWasOpenedFilledLeavesTheNextCutToTheLineThatIsPressed)
{
    TGObject filled = box;
    filled.SetFillPattern(kBlackPat());
    const TGObject inside = LineShape({120, 150}, {180, 150});
    Given({filled, inside});
    Choose(fwScissorsToolID);
    // The click opens the filled box at its top side. The drag that follows lies inside the box
    // but on the inner line, which has to be the one that is cut.
    Clicking({130, 100}).Run();
    Along({{140, 150}, {160, 150}});
    player->Run();
    // The opened box stays one object at the bottom, followed by the two pieces of the line.
    ASSERT_EQ(Objects().size(), 3u);
    EXPECT_TRUE(SameShapes({Objects()[1], Objects()[2]},
                           {LineShape({120, 150}, {140, 150}), LineShape({160, 150}, {180, 150})}));
}

TEST_F(Scissors, AFilledRoomKeepsItsWholeFloorHoweverManyGapsItGets)
{
    TGObject room = BoxShape(T::rect, {100, 100, 400, 200});
    room.SetFillPattern(kBlackPat());
    ToolModeRec& mode = *FindToolCard(fwScissorsToolID)->mode;
    for (const bool isHidden : {false, true}) {
        db->Clear();
        Given({room});
        Choose(fwScissorsToolID);
        mode.SetMode(isHidden);
        // The first gap leaves one open outline, plus the hidden stretch in mode 1. The second
        // divides the outline in two and sets the floor apart as an object of its own, so the
        // count goes from 1 to 3, or from 2 to 5 with the second hidden stretch.
        size_t pieces = isHidden ? 2 : 1; // the first piece keeps the fill
        for (const double side : {100, 200}) {
            Along({{200, side}, {230, side}});
            player->Run();
            ASSERT_EQ(Objects().size(), pieces);
            pieces += isHidden ? 3 : 2;
            // The filled areas are added up, so this notices a lost floor as well as one that is
            // filled twice.
            double filled = 0;
            for (const TGObject& piece : Objects())
                filled += piece.Filled() ? ObjectArea(&piece) : 0;
            EXPECT_NEAR(filled, ObjectArea(&room), 1e-6);
        }
        // The bool serves as an index: the floor comes first, or second when stretches are hidden.
        // It has no pen, since a line around it would close the gaps again.
        EXPECT_FALSE(Objects()[isHidden].PenPattern()) << "the floor is below its walls";
    }
}

TEST_F(Scissors, HalvesOfAShapeAndPartsOfAWallKeepTheirFill)
{
    TGObject wall = BoxShape(T::rect, {100, 100, 400, 120});
    wall.SetFillPattern(kBlackPat());
    // With gap 0 both drags are clicks and halve the wall at x = 200. With gap 60 the part between
    // the two gaps goes too.
    for (const double gap : {0, 60}) {
        db->Clear();
        Given({wall});
        Choose(fwScissorsToolID);
        for (const double face : {100, 120}) {
            Along({{200, face}, {200 + gap, face}});
            player->Run();
        }
        ASSERT_EQ(Objects().size(), 2u);
        double filled = 0;
        for (const TGObject& piece : Objects())
            filled += piece.Filled() ? ObjectArea(&piece) : 0;
        // The wall covers 300 * 20 = 6000, so a gap of 60 leaves 6000 - 60 * 20 = 4800. In the
        // room above, 100 deep instead of 20, gaps that face each other leave the fill whole.
        EXPECT_NEAR(filled, ObjectArea(&wall) - gap * 20, 1e-6);
    }
}

TEST_F(Scissors, OfARegionOnlyTheOutlineIsCutThatIsPressed)
{
    const std::vector<TGPoint> outer{{100, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 100}},
        hole{{150, 150}, {250, 150}, {250, 250}, {150, 250}, {150, 150}};
    // Both outlines become one polygon: round the outside, across to the hole, round it and back
    // to the first corner. The expected results contain no trace of the two crossings.
    std::vector<TGPoint> corners = outer;
    corners.insert(corners.end(), hole.begin(), hole.end());
    corners.push_back(outer.front());
    TGObject region = PolyShape(corners), filled = region.Copy();
    region.SetFillPattern(kNonePat());
    // Each open outline begins where the gap ends and runs round to where the gap starts.
    const TGObject cutOuter =
                       PolyShape({{300, 160}, {300, 300}, {100, 300}, {100, 100}, {300, 100}, {300, 120}}),
                   cutHole =
                       PolyShape({{250, 210}, {250, 250}, {150, 250}, {150, 150}, {250, 150}, {250, 180}});
    // The outline that was cut comes first and the untouched one follows as a closed polygon.
    ExpectOf(region, [&] { Along({{300, 120}, {300, 160}}); }, {cutOuter, PolyShape(hole)});
    ExpectOf(region, [&] { Along({{250, 180}, {250, 210}}); }, {cutHole, PolyShape(outer)});

    // The filled shape stays unchanged, below the lines.
    filled.SetFillPattern(kBlackPat());
    ExpectOf(filled, [&] { Along({{300, 120}, {300, 160}}); }, {filled, cutOuter, PolyShape(hole)});
}

TEST_F(Scissors, EscapeAndMissesLeaveEverything)
{
    // Taken before the line is placed. If a single Undo at the end leads back here, neither the
    // locked object nor the cancelled drag has left an undo step.
    const quint64 place = UndoPlace();
    Given({level});
    Undo();
    Redo();
    db->CurrentList()[0].SetLocked(true);
    Choose(fwScissorsToolID);
    Along({{150, 200}, {200, 200}});
    player->Run();
    // Unlocked again, so that Escape alone can be what prevents the second cut.
    db->CurrentList()[0].SetLocked(false);
    Pressing({150, 200}).Move(At({200, 200})).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape);
    Releasing({200, 200}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {level}));
    Undo();
    EXPECT_EQ(UndoPlace(), place);
}

/// Two adjoining parts make up the whole object, wherever the cuts are.
TEST(ScissorsOutline, StretchesTogetherAreTheObject)
{
    TGDB db;
    const TGObject shapes[] = {
        LineShape({0, 0}, {90, 30}),
        ArcShape({0, 0}, 50, 20, 200),
        ArcShape({0, 0}, 50, 20, -200),
        BoxShape(T::oval, {0, 0, 80, 40}),
        BoxShape(T::rrect, {0, 0, 80, 40}),
        PolyShape({{0, 0}, {50, 0}, {50, 40}, {0, 0}}),
        PolyShape({{0, 0}, {50, 0}, {50, 40}, {90, 10}}, T::smooth),
    };
    for (const Pose& pose : kPoses) {
        for (const TGObject& shape : shapes) {
            const TGObject posed = pose(shape);
            const ScissorsOutline outline(&db, posed);
            for (const double from : {0.1, 0.45, 0.8}) {
                // Open outlines stay below 1, as 0.8 + 0.15 = 0.95. On closed ones 0.8 + 0.4 = 1.2
                // runs past the starting point, which Stretch has to accept.
                const double to = from + (outline.IsClosed() ? 0.4 : 0.15);
                Shapes parts{*outline.Stretch(from, to)};
                if (outline.IsClosed()) {
                    // The rest of a closed outline goes on to the first cut one turn later: from
                    // 1.2 to 1.8, for instance, which with the 0.4 makes a full turn.
                    parts.push_back(*outline.Stretch(to, from + 1));
                } else {
                    parts.push_back(*outline.Stretch(0, from));
                    parts.push_back(*outline.Stretch(to, 1));
                }
                EXPECT_NEAR(TotalLength(parts), TotalLength({posed}), 0.5) << pose;
                for (const TGObject& part : parts)
                    for (const TGPoint& point : Outline(part))
                        EXPECT_LT(DistanceTo(Outline(posed), point), 0.05) << pose;
                // A stretch starts at its first position, so it keeps the direction of the
                // outline.
                EXPECT_LT(LineLength(Outline(parts[0]).front(), outline.PointAt(from)), 0.05) << pose;
                // PositionOf has to undo PointAt.
                EXPECT_NEAR(outline.PositionOf(outline.PointAt(from)), from, 0.01) << pose;
            }
            // Opens closed outlines at many places, with a step that isn't tied to corners or
            // quarters; a stretch of length 1 has to be the whole outline. For open shapes the
            // condition ends the loop at once.
            for (double cut = 0; outline.IsClosed() && cut < 1; cut += 0.037)
                EXPECT_NEAR(TotalLength({*outline.Stretch(cut, cut + 1)}), TotalLength({posed}), 0.5)
                    << pose << " opened at " << cut;
        }
    }
}

} // namespace
