// Rules for all tools that move, rotate, scale, mirror and repeat.

#include "Tessagram/Application/Commands.h"
#include "TessagramPro/ProceduralScenario.h"

#include <QMenuBar>

namespace {

/// All clicks of an entry.
struct Gesture
{
    // Picks the tool, both to choose it and to name the gesture in failure messages.
    TGToolID tool;
    // Points in the drawing, not on the screen. The last one completes the entry, so a gesture
    // that stops earlier is still open.
    std::vector<TGPoint> clicks;
};

// From the first point to the second is 120 to the right and 20 down.
const std::vector<TGPoint> kWay{{300, 320}, {420, 340}};
// A centre, a point straight to its right, and a third point up and to the right, at (30, -70)
// from the centre.
const std::vector<TGPoint> kSweep{{300, 320}, {400, 320}, {330, 250}};

// Puts two opposite corners of a marquee before the clicks. The area from (170, 120) to (330, 280)
// holds the open polygon and the first line of the fixture, but not the line at x = 360.
std::vector<TGPoint> InAnArea(std::vector<TGPoint> clicks)
{
    clicks.insert(clicks.begin(), {{170, 120}, {330, 280}});
    return clicks;
}

std::vector<Gesture> Gestures()
{
    return {{linearMoveToolID, kWay},
            {linearRepeatToolID, kWay},
            {linearDuplicateToolID, kWay},
            {linearDistributeToolID, kWay},
            {kRotateToolID, kSweep},
            {fwSpinToolID, kSweep},
            {fwStretchToolID, kSweep},
            {radialRepeatToolID, kSweep},
            {radialDuplicateToolID, kSweep},
            {radialDistributeToolID, kSweep},
            {fwMovePointsToolID, InAnArea(kWay)},
            {fwRotatePointsToolID, InAnArea(kSweep)},
            {fwScalePointsToolID, InAnArea(kWay)},
            {fwShearPointsToolID, InAnArea(kWay)},
            {fwMirrorPointsToolID, InAnArea({{360, 200}})}};
}

class EveryTransformation : public ProceduralScenario
{
protected:
    EveryTransformation()
    {
        // The coordinates of the clicks are meant exactly, so the grid must not pull them.
        db->SetGridSnap(false);
        Given({PolyShape({{200, 150}, {290, 150}, {290, 190}}), LineShape({200, 230}, {280, 250}),
               LineShape({360, 100}, {360, 230})});
        // One locked line lies inside the area of InAnArea and one outside.
        for (const int line : {1, 2})
            db->CurrentList()[line].SetLocked(true);
        // Taken after locking, so that the copies are locked too and can be compared with what the
        // tools leave.
        before = Objects();
    }

    /// Queues the first clicks.
    void Begin(const Gesture& gesture, size_t clicks)
    {
        // The tools work on the selection, so it is made before the tool is chosen. The caller
        // still has to run the player.
        db->SelectAll();
        Choose(gesture.tool);
        for (size_t click = 0; click < clicks; ++click)
            Clicking(gesture.clicks[click]);
    }
    static std::string Name(const Gesture& gesture)
    {
        return TGPickboard::GetToolByToolID(gesture.tool)->ToolName().toStdString();
    }

    Shapes before;
};

TEST_F(EveryTransformation, FindsNoPointsOnALockedLayer)
{
    const auto plan = db->CurrentLayer();
    db->AddLayer();
    SetLayerLocked(db, plan, true);
    for (const Gesture& gesture : Gestures()) {
        // Keeps only the gestures that begin with the marquee. InAnArea({}) yields just its two
        // corners, so a gesture belongs here if it starts at (170, 120).
        if (gesture.clicks.size() < 3 || gesture.clicks[0] != InAnArea({})[0])
            continue;
        SCOPED_TRACE(Name(gesture));
        Begin(gesture, gesture.clicks.size());
        // Ends whatever entry the clicks have left open, so that the next gesture starts afresh.
        Tapping(Qt::Key_Escape);
        player->Run();
        EXPECT_TRUE(Identical(LiveObjects(plan->LayerList()), before));
    }
}

TEST_F(EveryTransformation, IsOneStepInAZoomedAndScrolledViewAndLeavesWhatIsLocked)
{
    // Performs a whole gesture in the given view and returns the result. A single Undo must bring
    // back the start, which proves that it was one step and prepares the next call.
    const auto outcome = [&](const Gesture& gesture, TGPoint corner, double zoom) {
        window->showView(corner, zoom);
        Begin(gesture, gesture.clicks.size());
        player->Run();
        const Shapes after = Objects();
        Undo();
        EXPECT_TRUE(Identical(Objects(), before));
        return after;
    };
    for (const Gesture& gesture : Gestures()) {
        SCOPED_TRACE(Name(gesture));
        Shapes after = outcome(gesture, {0, 0}, 1);
        EXPECT_FALSE(SameShapes(after, before));
        // The same points of the drawing must give the same result when the view is scrolled and
        // enlarged.
        EXPECT_TRUE(SameShapes(outcome(gesture, {150, 110}, 1.5), after));
        // Only locked objects remain in the list. It must then hold exactly the two lines, so a
        // moved line fails, and so does a locked copy made by a repeating tool.
        std::erase_if(after, [](const TGObject& object) { return !object.Locked(); });
        EXPECT_TRUE(SameShapes(after, {before[1], before[2]}));
    }
}

TEST_F(EveryTransformation, IsGivenUpAtEachStageByEscapeOrAnotherTool)
{
    const quint64 place = UndoPlace();
    for (const Gesture& gesture : Gestures()) {
        // Stops before the last click, which would complete the entry. A sweep of three clicks is
        // thus given up after one and after two.
        for (size_t clicks = 1; clicks < gesture.clicks.size(); ++clicks) {
            SCOPED_TRACE(Name(gesture) + " after click " + std::to_string(clicks));
            for (const bool byEscape : {true, false}) {
                Begin(gesture, clicks);
                // Moves to where the next click would go, so that the entry is given up while it
                // follows the pointer.
                player->Move(At(gesture.clicks[clicks])).Do([&] { EXPECT_TRUE(InEntry()); });
                (byEscape ? Tapping(Qt::Key_Escape) : player->Do([] { Choose(selectionToolID); })).Run();
                EXPECT_FALSE(InEntry());
                // An entry that is given up must not leave a step to undo.
                EXPECT_EQ(UndoPlace(), place);
                EXPECT_TRUE(Identical(Objects(), before));
            }
        }
    }
}

TEST_F(EveryTransformation, ACommandInTheMiddleOfAMarqueeFindsTheUsersSnaps)
{
    Choose(fwMovePointsToolID);
    // The second corner is only pointed at, not clicked, so the marquee is still open when the
    // command comes.
    Clicking({170, 120}).Move(At({330, 280})).Do([&] {
        EXPECT_FALSE(db->ObjectSnap());
        PerformCommand(cmdUndo);
        EXPECT_TRUE(db->ObjectSnap());
    });
    player->Run();
    EXPECT_TRUE(db->ObjectSnap() && !db->GridSnap());
}

TEST_F(EveryTransformation, ShiftTabOpensTheOptions)
{
    Choose(kRotateToolID);
    // Shift and Tab together arrive as Backtab in Qt. The check is queued, so it runs while the
    // dialog is open.
    player->KeyDown(Qt::Key_Shift).KeyDown(Qt::Key_Backtab).Do([] {
        QWidget* const dialog = QApplication::activeModalWidget();
        ASSERT_TRUE(dialog);
        dialog->close();
    });
    player->KeyUp(Qt::Key_Backtab).KeyUp(Qt::Key_Shift).Run();
}

TEST_F(EveryTransformation, ThePointerTakesTheKeyboardBackFromTheMenuBar)
{
    Choose(kRotateToolID);
    window->menuBar()->setFocus();
    // Makes sure that the keyboard has really left the canvas, or the last check would prove
    // nothing.
    ASSERT_FALSE(canvas->canvasIsActive());
    player->Move(At({500, 100})).Run();
    EXPECT_TRUE(canvas->canvasIsActive());
}

} // namespace
