/*
 * Plays mouse and key gestures on a drawing and compares the shapes that result with the expected
 * ones, mostly for linearMoveToolID. Steps such as Clicking and Dragging take effect when the
 * player runs, so a check in the middle of a gesture goes into Do. The fixture fixes the tool for
 * ExpectOfAll and supplies a slanted line at a given offset, so that scene and result differ by
 * exactly the expected move. Lengths are in points, and v grows downwards.
 */
#include "TessagramPro/ProceduralScenario.h"

namespace {

class MoveTool : public ProceduralScenario
{
protected:
    void ExpectOfAll(const Shapes& scene, const std::function<void()>& gesture, const Shapes& result)
    {
        ProceduralScenario::ExpectOfAll(scene, linearMoveToolID, gesture, result);
    }

    static TGObject LineAt(const TGPoint& offset)
    {
        return LineShape(TGPoint(100, 100) + offset, TGPoint(160, 120) + offset);
    }
};

TEST_F(MoveTool, MovesByADragByTwoClicksAndByTypedValues)
{
    ExpectOfAll({LineAt({})}, [&] { Dragging({300, 300}, {340, 270}); }, {LineAt({40, -30})});
    ExpectOfAll({LineAt({})}, [&] { Clicking({300, 300}), Clicking({340, 270}); }, {LineAt({40, -30})});
    // At 72 points to the inch, 0.01" is 0.72 points, and 90 degrees points up, so v falls by
    // 0.72.
    ExpectOfAll({LineAt({})}, [&] { Clicking({300, 300}), Typing({"0.01\"", "90"}); }, {LineAt({0, -0.72})});
}

TEST_F(MoveTool, MovesPerpendicularToALineBesideTheGrid)
{
    SnapToGridOf(18);
    const auto gesture = [&] {
        // The height 297 is 16.5 grid steps of 18, so the line lies between grid lines. P is held
        // round the first click alone. The second click is 20 to the right and 81 up, of which
        // only the upward part counts: 297 - 81 = 216.
        player->Move(At({250, 297})).KeyDown(Qt::Key_P, "p").Click(At({250, 297})).KeyUp(Qt::Key_P);
        Clicking({270, 216});
    };
    ExpectOfAll({LineShape({100, 297}, {400, 297})}, gesture, {LineShape({100, 216}, {400, 216})});
}

TEST_F(MoveTool, AWallComesToTheSamePlaceOnTheNextGuideLineWhateverMovesIt)
{
    for (const TGLine& guide : {TGLine({0, 100}, {2000, 100}), TGLine({0, 240}, {2000, 240}),
                                TGLine({100, 0}, {100, 1500}), TGLine({300, 0}, {300, 1500})})
        db->GuideLineList().Append(db, LineShape(guide.p1, guide.p2, TGObjectType::guideLine));
    db->SetGuidelinesVisible(true);
    db->SetObjectSnap(true);
    const auto wall = [](double v) { return BoxShape(TGObjectType::rect, {94, v - 6, 250, v + 6}); };
    // Encloses the whole wall, so that the point tools move it entirely instead of some of its
    // corners.
    const auto frame = [&] { Dragging({60, 60}, {280, 130}); };
    const std::pair<TGToolID, std::function<void()>> tools[] = {
        {selectionToolID, [] {}},
        {linearMoveToolID, [&] { db->SelectAll(); }},
        {kMovePointsToolID, frame},
        {fwMovePointsToolID, frame},
    };
    for (const auto& [tool, begin] : tools)
        for (const TGPoint& place : {TGPoint(130, 106), TGPoint(94, 106)}) { // by its face, by its corner
            const auto gesture = [&] {
                begin();
                // The hand stops 2 short of the 140 between the guide lines and strays 1 to the
                // side. The wall must still reach 240 exactly, with no sideways shift.
                Dragging(place, place + TGPoint(1, 138)).Run();
            };
            Expect({wall(100)}, tool, gesture, {wall(240)});
        }
    // A column stays in its row, even if the hand goes off it on a long way.
    const auto column = [](double h) { return BoxShape(TGObjectType::rect, {h - 9, 91, h + 9, 109}); };
    Expect({column(100)}, selectionToolID, [&] { Drag({100, 100}, {295, 107}); }, {column(300)});
    // Furniture beside a guide line moves to any side.
    const auto table = [](double h, double v) {
        return BoxShape(TGObjectType::rect, {h, v, h + 50, v + 35});
    };
    Expect({table(130, 115)}, selectionToolID, [&] { Drag({145, 115}, {168, 120}); }, {table(153, 120)});
    Expect({table(130, 115)}, selectionToolID, [&] { Drag({145, 115}, {225, 122}); }, {table(210, 122)});
    // It comes onto the next guide line, or to the face of a thinner wall there.
    Expect({table(130, 107)}, selectionToolID, [&] { Drag({145, 107}, {145, 243}); }, {table(130, 240)});
    const TGObject thin = BoxShape(TGObjectType::rect, {110, 235, 290, 245});
    const auto move = [&] { Drag({145, 107}, {145, 247}); };
    // The top edge would come to 247. It goes to the lower face of the wall at 245, not to the
    // guide line at 240 inside it.
    Expect({thin, table(130, 107)}, selectionToolID, move, {thin, table(130, 245)});
    const auto moveByBack = [&] { Drag({145, 100}, {145, 234}); }; // from a guide line
    // The lower edge starts at 100 and would come to 234. It meets the upper face at 235, so the
    // top is at 235 - 35 = 200.
    Expect({thin, table(130, 65)}, selectionToolID, moveByBack, {thin, table(130, 200)});
    // Moved a little along a guide line, it stays in line, wherever it is held.
    Expect({table(130, 85)}, selectionToolID, [&] { Drag({130, 109}, {136, 109}); }, {table(136, 85)});
}

TEST_F(MoveTool, CopiesWithOptionAndMovesByALine)
{
    ExpectOfAll({LineAt({})},
                [&] {
                    Pressing({300, 300}).KeyDown(Qt::Key_Alt);
                    Releasing({340, 270}).KeyUp(Qt::Key_Alt);
                },
                {LineAt({}), LineAt({40, -30})});
    ExpectOfAll({LineAt({})},
                [&] {
                    // If Alt is down before a click on a line, that line gives the move: from
                    // (100, 100) to (160, 120) is (60, 20).
                    player->KeyDown(Qt::Key_Alt);
                    Clicking({130, 110}).KeyUp(Qt::Key_Alt);
                },
                {LineAt({60, 20})});
}

TEST_F(MoveTool, ACancelledGestureChangesNothingAndKeepsRedo)
{
    const std::function<void()> gestures[] = {
        [&] {
            Pressing({300, 300}).Move(At({340, 270})), Tapping(Qt::Key_Escape), Releasing({340, 270});
        },
        [&] {
            Clicking({300, 300}).Move(At({340, 270})), Tapping(Qt::Key_Escape);
        },
        [&] {
            Clicking({300, 300}).Move(At({340, 270})), Typing({"1"}, Qt::Key_Escape);
        },
    };
    Given({LineAt({})});
    // Undoing this second line leaves a step to redo. A gesture that recorded a change would drop
    // that step.
    Given({LineAt({0, 50})});
    Undo();
    Choose(linearMoveToolID);
    db->SelectAll();
    for (const auto& gesture : gestures) {
        gesture();
        player->Run();
        EXPECT_FALSE(InEntry());
        EXPECT_TRUE(SameShapes(Objects(), {LineAt({})}));
        EXPECT_TRUE(db->RedoAvailable());
    }
}

TEST_F(MoveTool, ShowsACrowdWhereItWouldGo)
{
    Shapes crowd; // too many to draw one by one; they fill an area of 70 × 100
    for (int row = 0; row < 100; ++row) {
        for (int column = 0; column < 60; ++column)
            crowd.push_back(LineShape(TGPoint(50 + column, 50 + row), TGPoint(60 + column, 50 + row)));
    }
    Given(crowd);
    db->SelectAll();
    Choose(linearMoveToolID);
    Clicking({300, 400}).Move(At({500, 450})).Do([&] {
        // Moved by (200, 50), the crowd fills 250 to 319 by 100 to 199. Two points are tested
        // inside this area, one left of it and one below.
        const QImage seen = Seen();
        const auto isInked = [&](TGPoint point) { return qGray(seen.pixel(At(point).toPoint())) < 128; };
        EXPECT_TRUE(isInked({255, 105}) && isInked({305, 195}));
        EXPECT_FALSE(isInked({245, 105}) || isInked({305, 205}));
    });
    Tapping(Qt::Key_Escape).Run();
}

TEST_F(MoveTool, BeginsNothingWhenAllIsLocked)
{
    Given({LineAt({})});
    db->SelectAll();
    db->LockSelected();
    Choose(linearMoveToolID);
    Clicking({300, 300}).Do([] { EXPECT_FALSE(InEntry()); });
    Tapping(Qt::Key_Escape).Run();
}

TEST_F(MoveTool, SelectsWhileNothingIsSelected)
{
    Expect({LineAt({}), LineAt({0, 50})}, linearMoveToolID,
           [&] {
               // This click hits the middle of the second line and selects it, so the drag leaves
               // the first line alone.
               Clicking({130, 160});
               Dragging({300, 300}, {340, 300}).Run();
           },
           {LineAt({}), LineAt({40, 50})});
}

} // namespace
