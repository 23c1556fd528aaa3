/*
 * Cuts objects along a line that is drawn by a drag, by two clicks or from its middle, or that is
 * already in the drawing and is picked with Alt. Most tests play these gestures with the tool and
 * compare the shapes; the one about rooms calls LineCut directly to check closed parts and areas.
 * The last test covers lines that cut nothing, which must leave undo, redo and selection as they
 * were.
 */
#include "TessagramPro/Operations/LineCut.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"

namespace {

using T = TGObjectType;

class KnifeTool : public ProceduralScenario
{
protected:
    void ExpectOf(const Shapes& scene, const std::function<void()>& gesture, const Shapes& result)
    {
        // The gestures only queue input. It is played here by Run, after the last of it has been
        // added, so the gestures passed in leave Run out.
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect(scene, fwKnifeToolID, work, result);
    }

    const TGObject level = LineShape({100, 200}, {400, 200});
    const TGObject box = BoxShape(T::rect, {200, 220, 300, 300});
    const Shapes halves{LineShape({100, 200}, {250, 200}), LineShape({250, 200}, {400, 200})};
};

TEST_F(KnifeTool, CutsAllThatTheLineCrosses)
{
    Shapes both = halves;
    // Each part runs from one cut point around to the other and gets no side along the cut.
    both.push_back(PolyShape({{250, 300}, {200, 300}, {200, 220}, {250, 220}}));
    both.push_back(PolyShape({{250, 220}, {300, 220}, {300, 300}, {250, 300}}));
    // With Shift, a line that is slightly slanted becomes vertical.
    ExpectOf(
        {level, box},
        [&] {
            // The pointer ends 2 units off over a length of 200. Shift is let go only after the
            // release, so the line is still held vertical at h 250 when it cuts.
            Pressing({250, 150}).KeyDown(Qt::Key_Shift).Move(At({251, 250}));
            Releasing({252, 350}).KeyUp(Qt::Key_Shift);
        },
        both);
    ExpectOf(
        {level},
        [&] {
            // The slanted line passes v 200 exactly halfway, at h 250, and so gives the same
            // halves.
            Dragging({240, 150}, {260, 250});
        },
        halves);
    ExpectOf(
        {level},
        [&] {
            Clicking({250, 150}), Clicking({250, 250});
        },
        halves);
    // Drawn from the middle.
    ExpectOf(
        {level},
        [&] {
            // One tap of Alt makes the pressed point the middle: the line then reaches from v 190
            // to 230 and crosses the level at 200. From 210 to 230 it would miss.
            Pressing({250, 210}).Move(At({250, 215})).KeyDown(Qt::Key_Alt).KeyUp(Qt::Key_Alt);
            Releasing({250, 230});
        },
        halves);
}

TEST_F(KnifeTool, ALineThatIsThereCanBeTheBlade)
{
    const TGObject blade = LineShape({250, 150}, {250, 210});
    const auto altClick = [&](TGPoint point) {
        player->KeyDown(Qt::Key_Alt);
        Clicking(point).KeyUp(Qt::Key_Alt);
    };
    ExpectOf({level, blade}, [&] { altClick({250, 165}); }, {halves[0], halves[1], blade});
    // The clicked side runs from v 220 to 300 at h 200. It would meet the level only if prolonged,
    // and nothing may be cut.
    ExpectOf({level, box}, [&] { altClick({200, 260}); }, {level, box});
}

TEST_F(KnifeTool, ClosesThePartsOfARoomButNotItsDoorways)
{
    // The first room is a closed U, which a cut at v 40 divides into the bar and two legs. The
    // second has a doorway from v 60 to 70 in its left side and falls into two parts.
    const Shapes rooms{
        PolyShape({{0, 0}, {90, 0}, {90, 80}, {60, 80}, {60, 20}, {30, 20}, {30, 80}, {0, 80}, {0, 0}}),
        PolyShape({{0, 60}, {0, 0}, {90, 0}, {90, 80}, {0, 80}, {0, 70}})};
    for (TGObject room : rooms) {
        const bool isOpen = !room.Closed();
        room.SetFillPattern(kBlackPat());
        db->Clear();
        Given({room});
        LineCut(db, {-9, 40}, {99, 40}, false, true).DoCut();
        ASSERT_EQ(Objects().size(), isOpen ? 2u : 3u);
        double area = 0;
        for (const TGObject& part : Objects()) {
            EXPECT_TRUE(part.Closed());
            area += ObjectArea(&part);
        }
        // The parts together must cover just what the room covered, with nothing lost or counted
        // twice.
        EXPECT_NEAR(area, ObjectArea(&room), 1e-6);

        db->Clear();
        Given({room});
        // This line meets only the right side, at h 90. One crossing divides nothing, so an open
        // room must stay open and a closed one closed.
        LineCut(db, {80, 10}, {99, 10}, false, true).DoCut();
        EXPECT_EQ(Objects()[0].Closed(), !isOpen);
    }
}

TEST_F(KnifeTool, AMissKeepsSelectionAndRedo)
{
    Given({level});
    Given({box});
    // Leaves a step to redo, which any newly recorded command would discard.
    Undo();
    const quint64 place = UndoPlace();
    Choose(fwKnifeToolID);
    db->CurrentList()[0].Select();
    Dragging({450, 100}, {450, 300}).Run();
    EXPECT_EQ(UndoPlace(), place);
    EXPECT_TRUE(document->UndoManager()->CanRedo());
    EXPECT_TRUE(db->CurrentList()[0].Selected());
    EXPECT_EQ(RemarkOfLastPress(), "The line crosses nothing");
    player->KeyDown(Qt::Key_Alt);
    Clicking({150, 200}).KeyUp(Qt::Key_Alt).Run(); // along the only line
    EXPECT_EQ(RemarkOfLastPress(), "The line crosses nothing");

    // Unlike the misses above, this line is really crossed, at h 450, so the remark has to name
    // the group as the reason.
    Given({GroupOf({LineShape({420, 200}, {480, 200})})});
    Dragging({450, 100}, {450, 300}).Run();
    EXPECT_EQ(RemarkOfLastPress(), "It belongs to a group. Ungroup that first");
}

} // namespace
