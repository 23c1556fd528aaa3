/*
 * Works a tool that takes out of a line the stretch between the two edges nearest to the click,
 * one on either side. The tests lay out a scene, play a click or a stroke and compare what is
 * left; one calls BuildHatchetJob directly to see which points it marks. With an edge on one side
 * only, the line is cut back to it, and with no edge the line stays and a remark gives the reason.
 * The shared wall and edges are constants, so tests copy the wall before changing it.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "TessagramProTools/Hatchet/HatchetJob.h"
#include "Tessagramdb/Commands/ToolRemark.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

class HatchetTool : public ProceduralScenario
{
protected:
    void ExpectChop(const Shapes& scene, const TGPoint& where, const Shapes& result)
    {
        Expect(
            scene, fwHatchetToolID, [&] { Click(where); }, result);
    }
};

// Both edges cross kWall, at h 200 and h 400, so a click at h 300 has one on each side and 100
// units of wall to either of them.
const TGObject kLeft = LineShape({200, 100}, {200, 300}), kRight = LineShape({400, 100}, {400, 300});
const TGObject kWall = LineShape({100, 200}, {600, 200});

} // namespace

TEST_F(HatchetTool, ChopsOutWhatLiesBetweenTwoEdges)
{
    const TGObject first = LineShape({100, 200}, {200, 200}), last = LineShape({400, 200}, {600, 200});
    ExpectChop({kWall, kLeft, kRight}, {300, 200}, {first, last, kLeft, kRight});
    // With no edge to the right of the click, the chop runs on to the end of the wall and only 100
    // to 200 is left.
    ExpectChop({kWall, kLeft}, {300, 200}, {first, kLeft});
    ExpectChop({kWall}, {300, 200}, {kWall});
    EXPECT_EQ(RemarkOfLastPress(), u"Nothing crosses the line here"_qs);
    // The upper side of this polygon runs exactly where the wall does and crosses both edges, so
    // the refusal comes from the kind of object and not from its place.
    const TGObject plate = PolyShape({{100, 200}, {600, 200}, {600, 280}, {100, 200}});
    ExpectChop({plate, kLeft, kRight}, {300, 200}, {plate, kLeft, kRight});
    EXPECT_EQ(RemarkOfLastPress(), u"Works on lines"_qs);
    // Clicks on an edge.
    ExpectChop({kLeft, kRight, kWall}, {200, 200}, {first, last, kLeft, kRight});
    // An edge right under the click bounds the chop on its left. At 200 the part up to 400 goes,
    // and at 400 the part up to the wall's end at 600. The wall stands last in these scenes, and
    // it is the wall that gets cut, not the edge at the same point.
    ExpectChop({kLeft, kRight, kWall}, {400, 200}, {LineShape({100, 200}, {400, 200}), kLeft, kRight});
    // One object can give both edges: with radius 100 around h 300 the circle meets the wall at
    // 200 and at 400.
    const TGObject circle = CircleShape({300, 200}, 100);
    ExpectChop({circle, kWall}, {300, 200}, {circle, first, last});
    const TGObject group = GroupOf({kLeft, kRight});
    ExpectChop({kWall, group}, {300, 200}, {first, last, group});
    // The right side of this polygon crosses the wall at 200, though its ends are thousands of
    // units away. The slanted side passes v 200 at h -60, beyond the start of the wall, and so
    // bounds nothing.
    const TGObject farSide = PolyShape({{200, -5000}, {200, 5000}, {-300, 5000}, {200, -5000}});
    ExpectChop({kWall, farSide}, {300, 200}, {first, farSide});
    // It starts 40 units below the wall and never touches it, yet the chop stops at 200, where its
    // extension would meet the wall.
    const TGObject shortOne = LineShape({200, 240}, {200, 300});
    ExpectChop({kWall, shortOne}, {300, 200}, {first, shortOne});
}

TEST_F(HatchetTool, EdgesOutOfViewCountWhereTheyReallyCross)
{
    // Before the turn the arc passes v 200 at h 220, after it at h 180. The expected cut at 180
    // therefore shows that the rotation is taken into account.
    TGObject turned = ArcShape({180, 100, 220, 300}, 0, 180); // the right half, which becomes the left one
    turned.Rotate(nullptr, DegToRad(180), {200, 200});
    // The extension of the first would meet the wall at 250, nearer to the click than the real
    // crossing, and must not win over it. The second also stops short of the wall and lies behind
    // kRight.
    const TGObject missed = LineShape({250, 0}, {250, 150}), beyond = LineShape({450, 210}, {450, 300});
    for (const auto& [left, from] : {std::pair(kLeft, 200), {turned, 180}, {GroupOf({kLeft}), 200}}) {
        // The view begins right of the left edges and is enlarged so much that kRight is outside
        // as well.
        window->showView({290, 190}, 8);
        ExpectChop({kWall, left, missed, kRight, beyond}, {300, 200},
                   {LineShape({100, 200}, {double(from), 200}), LineShape({400, 200}, {600, 200}), left,
                    missed, kRight, beyond});
    }
    // Guards the premise of the test: if h 400 were in view, the right edge would no longer be one
    // out of sight.
    ASSERT_LT(db->ViewRect().right, 400);
}

TEST_F(HatchetTool, WhatIsNotSeenIsNoEdge)
{
    TGObject hidden = LineShape({250, 100}, {250, 300});
    hidden.SetHidden(true);
    // The hidden member at 250 is nearer to the click than kLeft. The wall must still be cut back
    // to 200, so members of a group are judged one by one.
    const TGObject group = GroupOf({kLeft, hidden, kRight});
    const TGObject first = LineShape({100, 200}, {200, 200}), last = LineShape({400, 200}, {600, 200});
    ExpectChop({kWall, group}, {300, 200}, {first, last, group});
    // A square with a small hole. The outline reaches the hole with a cut along v = 250.
    const TGObject region = PolyShape({{200, 100},
                                       {500, 100},
                                       {500, 400},
                                       {200, 400},
                                       {200, 250},
                                       {300, 250},
                                       {304, 250},
                                       {304, 254},
                                       {300, 250},
                                       {200, 250},
                                       {200, 100}});
    // Clicked at v 200, it lies inside the square, which it enters at v 100 and leaves at v 400.
    // The cut at v 250 is run through there and back and is no visible border, so the chop must
    // pass over it.
    const TGObject upright = LineShape({250, 50}, {250, 450});
    ExpectChop({region, upright}, {250, 200},
               {LineShape({250, 50}, {250, 100}), LineShape({250, 400}, {250, 450}), region});
}

TEST_F(HatchetTool, KeepsDirectionAndShortPieces)
{
    TGObject arrow = kWall;
    arrow.SetArrowAtEnd(true);
    // The left edge leaves a piece only one unit long, from 100 to 101, which must not be dropped
    // as too small.
    Given({arrow, LineShape({101, 100}, {101, 300}), kRight});
    Choose(fwHatchetToolID);
    Click({300, 200});
    // Two pieces and two edges. The pieces are expected first in the list, where the wall was.
    ASSERT_EQ(Objects().size(), 4);
    EXPECT_EQ(Objects()[0].Line(), TGLine({100, 200}, {101, 200}));
    EXPECT_EQ(Objects()[1].Line(), TGLine({400, 200}, {600, 200}));
    // The head stays with the piece that has the wall's original end. The other piece ends at a
    // cut and gets none.
    EXPECT_FALSE(Objects()[0].ArrowAtEnd());
    EXPECT_TRUE(Objects()[1].ArrowAtEnd());
}

TEST_F(HatchetTool, AnArrowThatIsOnlyShortenedKeepsItsHead)
{
    TGObject arrow = kWall;
    arrow.SetArrowAtEnd(true);
    Given({arrow, kLeft});
    Choose(fwHatchetToolID);
    Click({300, 200});
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_EQ(Objects()[0].Line(), TGLine({100, 200}, {200, 200}));
    // Here no second piece could carry the head, so it moves along with the end from 600 to 200.
    EXPECT_TRUE(Objects()[0].ArrowAtEnd());
}

TEST_F(HatchetTool, StrikesThroughManyAndLengthensWithAlt)
{
    const TGObject second = LineShape({100, 250}, {600, 250});
    Expect({kWall, second, kLeft, kRight}, fwHatchetToolID,
           [this] {
               // The stroke passes v 200 and v 250 at h 300, so both walls are hit in one go and
               // each is chopped between the same edges.
               Dragging({300, 180}, {300, 270}).Run();
           },
           {LineShape({100, 200}, {200, 200}), LineShape({400, 200}, {600, 200}),
            LineShape({100, 250}, {200, 250}), LineShape({400, 250}, {600, 250}), kLeft, kRight});
    const TGObject stub = LineShape({250, 200}, {300, 200});
    Expect({stub, kLeft, kRight}, fwHatchetToolID,
           [this] {
               // Alt has to be down before the click and up only after it. The click at 290 is
               // nearer to the end at 300, so that end grows to the edge at 400 while the one at
               // 250 stays.
               player->KeyDown(Qt::Key_Alt);
               Clicking({290, 200}).KeyUp(Qt::Key_Alt).Run();
           },
           {LineShape({250, 200}, {400, 200}), kLeft, kRight});
}

TEST_F(HatchetTool, AStrokeLeavesOneDualDimensionOnEachSide)
{
    // The dimension settings are global; the rollback restores them when the test ends, even after
    // a failure, so that later tests don't draw dual dimensions.
    const QScopedValueRollback dimensions(gDimLineSet);
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    Clicking({100, 200}), Clicking({600, 200}).Run();
    Given({kLeft, kRight});
    Choose(fwHatchetToolID);
    Dragging({300, 170}, {300, 230}).Run();
    // A dual dimension consists of two dimLine objects, one for each value, and the stroke leaves
    // a pair on either side: 2 * 2 = 4.
    EXPECT_EQ(std::ranges::count(Objects(), T::dimLine, &TGObject::ObjectType), 2 * 2);
}

TEST_F(HatchetTool, MarksTheEndsThatLieOnAnEdge)
{
    const TGObject between = LineShape({200, 200}, {400, 200}), stub = LineShape({250, 200}, {400, 200});
    const std::vector<TGPoint> both{{200, 200}, {400, 200}};
    Given({between, kLeft, kRight});
    // The edges are gathered from the drawing, so this must come after Given. The same set then
    // serves for the stub, which is never put into the drawing.
    const HatchetEdges edges(db, ChopChoice::crossingOnly, ChopVision::fine);
    const auto marked = [&](const TGObject& line, bool extends) {
        const HatchetResult result = BuildHatchetJob(db, edges, line, {300, 200}, extends);
        EXPECT_FALSE(result.isChopped);
        return result.chops;
    };
    EXPECT_EQ(marked(between, false), both);
    EXPECT_EQ(marked(between, true), both);
    // The stub starts at 250, where no edge is, so only its end at 400 is marked.
    EXPECT_EQ(marked(stub, false), std::vector<TGPoint>{both[1]});
}

TEST_F(HatchetTool, LeavesLockedLinesAlone)
{
    Given({kWall, kLeft, kRight});
    db->CurrentList()[0].SetLocked(true);
    Choose(fwHatchetToolID);
    // An unchanged undo place shows that the click recorded no command at all, not merely that the
    // shapes look the same.
    const quint64 before = UndoPlace();
    Click({300, 200});
    EXPECT_EQ(UndoPlace(), before);

    const std::shared_ptr<TGLayer> walls = db->CurrentLayer();
    // The new layer must be current before the second wall is given, so that the wall is free
    // while the edges lie on the layer locked next.
    db->ChangeCurrentLayer(db->AddLayer());
    Given({kWall});
    walls->SetLocked(true);
    Click({300, 200});
    // Two pieces on the new layer mean that the edges of the locked layer were used; without them
    // the wall would have stayed one object.
    EXPECT_EQ(Objects().size(), 2) << "but they are edges";
}
