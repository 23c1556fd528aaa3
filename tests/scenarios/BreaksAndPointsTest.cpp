/*
 * Plays gestures with tools that break lines, stamp shapes and set out points, and checks the
 * objects they leave. Gestures are queued on the player and take effect when it runs, either at
 * the end of a step or inside InOptions(). Along() queues a drag, Choosing() a click on one of the
 * tool's buttons, and InOptions() opens a dialog through such a button, changes it and accepts it.
 * Distances typed in inches come out as 72 units each at scale 1, from which most expected
 * coordinates follow.
 */
#include "Harness/Controls.h"
#include "Story.h"

namespace {

using T = TGObjectType;

constexpr double kGear = -14; ///< the options button, next to the help button

/// Advanced tools have their own event loop, so a whole gesture is queued and played at once.
class BreaksAndPoints : public Story
{
protected:
    BreaksAndPoints()
    {
        db->SetDefaultUnits(TGUnitRecord(kInches, 3));
        // Otherwise the points of the gestures could be pulled away from the exact coordinates
        // that the tests expect.
        db->SetGridSnap(false);
    }

    /// Drags along these points. On an empty part of the drawing, the press needs a pause before the drag.
    void Along(const std::vector<TGPoint>& points, double pause = 0.2)
    {
        // With a single point, the press, the move and the release all happen at one place, so
        // this also serves as a click with a pause.
        player->Move(At(points.front())).Press(At(points.front())).After(pause);
        for (const TGPoint& point : points)
            player->After(0.06).Move(At(point));
        player->Release(At(points.back()));
    }

    // The tool's buttons at the bottom of the window, and its options. A button is given by its distance from
    // the center of the window, in pixels.

    void Choosing(double button)
    {
        // The offset is in pixels but is added to a place in the drawing, so it is divided by the
        // zoom. The row of buttons is 25 pixels above the lower edge.
        const QPointF place = At(db->ViewRect().BottomMid() + TGPoint(button, -25) / db->Zoom());
        player->Move(place).Click(place);
    }
    void InOptions(double button, const std::function<void(QDialog&)>& work)
    {
        Choosing(button);
        // The dialog opens while the events are being played, so it is looked up and filled in by
        // a queued step. The functor is captured by value to live as long as that step.
        player->Do([work] {
            QDialog& dialog = OpenDialog();
            work(dialog);
            dialog.accept();
        });
        player->Run();
    }

    static double HeightOf(const TGObject& group)
    {
        TGRect box;
        // The first part sets the box, so that the empty rectangle at the origin isn't merged into
        // it.
        for (const TGObject& part : group.GroupList())
            box = box.Null() ? part.Bounds() : box | part.Bounds();
        return box.Height();
    }
};

} // namespace

TEST_F(BreaksAndPoints, TwentyPipesPassTwoDuctsWithOneFenceEach)
{
    constexpr int kPipes = 20;
    constexpr double kBothSides = -41, kJump = -18;
    Shapes plan{LineShape({250, 40}, {250, 460}), LineShape({450, 40}, {450, 460})};
    for (int pipe = 0; pipe < kPipes; ++pipe)
        plan.push_back(LineShape({100, 60 + 19.0 * pipe}, {600, 60 + 19.0 * pipe}));
    Step(selectionToolID, [&] { Given(plan); });

    const auto passOver = [&](double duct) {
        // The fence runs 60 to the left of the duct, from 50 to 440, and so crosses all pipes,
        // which lie between 60 and 421. The duct is then clicked at 450, below the last pipe.
        Along({{duct - 60, 50}, {duct - 60, 200}, {duct - 60, 440}});
        player->Move(At({duct, 450})).Click(At({duct, 450})).Run();
    };
    Step(fwLineBreakToolID, [&] { passOver(250); });
    // The first two shapes are the ducts, which stay whole.
    Shapes gone(plan.begin() + 2, plan.end()), come;
    for (int pipe = 0; pipe < kPipes; ++pipe) {
        const double v = 60 + 19.0 * pipe;
        // The gap reaches 9 to each side of the duct at 250, from 241 to 259.
        come.push_back(LineShape({100, v}, {241, v}));
        come.push_back(LineShape({259, v}, {600, v}));
    }
    EXPECT_TRUE(Replaced(gone, come));

    Step(fwLineBreakToolID, [&] {
        Choosing(kJump);
        passOver(450);
        Choosing(kBothSides);
        player->Run();
    });
    // All arcs bulge to the same side.
    const Shapes pipes = Objects();
    // The two ducts are still whole, and each pipe consists of three pieces after two breaks.
    EXPECT_EQ(std::ranges::count(pipes, T::line, &TGObject::ObjectType), 2 + 3 * kPipes);
    EXPECT_EQ(std::ranges::count(pipes, T::arc, &TGObject::ObjectType), kPipes);
    for (const TGObject& arc : pipes)
        if (arc.ObjectType() == T::arc)
            EXPECT_NEAR(std::remainder(arc.Bounds().top - 60, 19), 0, 1e-6);

    UndoAndRedoEverything();
}

TEST_F(BreaksAndPoints, PartsAreBrokenAtAnyScale)
{
    for (const double scale : {1, 50}) {
        SCOPED_TRACE(scale);
        db->Clear();
        canvas->invalDrawing();
        db->SetEffectiveScale(scale);
        Step(fwBreakLineToolID, [&] {
            Along({{200, 100}, {200, 250}});
            player->Move(At({260, 180})).Click(At({260, 180})).Run();
        });
        Step(fwSBreakToolID, [&] {
            Along({{400, 100}, {400, 180}});
            player->Run();
            InOptions(kGear, [&](QDialog& dialog) {
                Push(dialog, "mInteractiveBtn1");
                Pick(dialog, "mBreakTypeBtn", "Tube");
                Pick(dialog, "mDiaODIDBtn", "Both");
                // The diameter is typed in real inches and grows with the scale, so the part stays
                // 1 inch or 72 units high on the drawing: 1" at 1:1 and 50" at 1:50.
                Enter(dialog, "mODText", QString::number(scale) + u'"');
                Enter(dialog, "mIDText", QString::number(scale / 2) + u'"');
            });
            Along({{500, 300}, {560, 300}});
            player->Run();
            // Restores the break type and the interactive mode, because the next round begins with
            // a freely dragged break again.
            InOptions(kGear, [](QDialog& dialog) {
                Pick(dialog, "mBreakTypeBtn", "Shaft");
                Push(dialog, "mInteractiveBtn0");
            });
        });
        const Shapes broken = Objects();
        ASSERT_EQ(broken.size(), 3u);
        EXPECT_NEAR(broken[0].Bounds().Width(), 60 + 22, 2);
        // This break takes its height from the drag, 180 - 100 = 80, while the tube below takes it
        // from the dialog.
        EXPECT_NEAR(HeightOf(broken[1]), 80, 0.1);
        EXPECT_EQ(broken[2].GroupList().size(), 3u);
        EXPECT_NEAR(HeightOf(broken[2]), 72, 0.1);
    }
}

TEST_F(BreaksAndPoints, AxesAreSetOutAtFavouriteDistancesThatSurviveARestart)
{
    constexpr double kNumber = -64, kOnlyFavorite = 100;
    const TGObject wall = LineShape({100, 250}, {500, 250});
    Step(selectionToolID, [&] { Given({wall}); });
    Choose(fwOffsetLineToolID);
    InOptions(kNumber, [](QDialog& dialog) {
        Enter(dialog, "Offset:Global", "1\"");
        Push(dialog, "mAddSetupBtn");
    });
    Choose(selectionToolID);
    Choose(fwOffsetLineToolID); // reads the favorites from their file
    Choosing(kOnlyFavorite);
    player->Run();
    Step(fwOffsetLineToolID, [&] {
        player->KeyDown(Qt::Key_Alt);
        // No pause is needed, as the drag starts on the wall and not on an empty part of the
        // drawing.
        Along({{200, 250}, {220, 220}}, 0);
        player->KeyUp(Qt::Key_Alt).Run();
    });
    // One inch is 72 units, and with Alt held down the wall is copied to both sides: 250 - 72 =
    // 178 and 250 + 72 = 322.
    EXPECT_TRUE(Added({LineShape({100, 178}, {500, 178}), LineShape({100, 322}, {500, 322})}));
}

TEST_F(BreaksAndPoints, HolesAndBoltHeadsAreStampedBySize)
{
    constexpr double kInteractive = -64, kFixed = -41, kSides = -14;
    Step(fwFixedCircleToolID, [&] {
        InOptions(kGear, [](QDialog& dialog) { Pick(dialog, "Large drills:", "1/2\""); });
        for (int hole = 0; hole < 4; ++hole)
            Along({{100 + 60.0 * hole, 100}});
        player->Run();
    });
    Shapes holes;
    // A drill of 1/2" has a diameter of 36 units, hence the radius of 18.
    for (int hole = 0; hole < 4; ++hole)
        holes.push_back(CircleShape({100 + 60.0 * hole, 100}, 18));
    EXPECT_TRUE(Added(holes));

    Step(fwRegularPolygonToolID, [&] {
        Choosing(kFixed);
        InOptions(kSides, [](QDialog& dialog) { Enter(dialog, "mSizeText", "0.75\""); });
        Along({{100, 100}});
        // Leaves the tool in its interactive mode, so the fixed size doesn't carry over to later
        // use.
        Choosing(kInteractive);
        player->Run();
    });
    ASSERT_EQ(Objects().size(), 5u);
    // 0.75 * 72 = 54.
    EXPECT_NEAR(Objects().back().Bounds().Height(), 54, 1e-6);
}

TEST_F(BreaksAndPoints, ALengthIsDividedAndStretchedAndAContourSketched)
{
    constexpr double kEqual = -76, kCount = 47;
    const auto places = [this] {
        std::vector<double> row;
        // The points form one group, the newest object. Rounding removes small deviations that
        // come from placing them with the mouse.
        for (const TGObject& point : Objects().back().GroupList())
            row.push_back(std::round(point.DataPoint().h));
        return row;
    };
    Step(pointsOnLineToolID, [&] {
        InOptions(kCount, [](QDialog& dialog) { Enter(dialog, "mNumberText", "4"); });
        Along({{100, 400}, {300, 400}, {500, 400}});
        player->Run();
    });
    // The number entered counts the intervals, so 4 gives five points, 100 apart.
    EXPECT_EQ(places(), (std::vector<double>{100, 200, 300, 400, 500}));
    // Dragging the last point spreads the others evenly again: 200 / 4 = 50.
    Step(selectionToolID, [&] { Drag({500, 400}, {300, 400}); });
    EXPECT_EQ(places(), (std::vector<double>{100, 150, 200, 250, 300}));
    Step(pointsOnLineToolID, [&] {
        InOptions(kCount, [](QDialog& dialog) {
            Pick(dialog, "mModeBtn", "Growing");
            Enter(dialog, "mNumberText", "3");
            Enter(dialog, "mScaleText", "2");
        });
        Along({{100, 300}, {300, 300}, {450, 300}});
        Choosing(kEqual);
        player->Run();
    });
    // Each interval is twice the one before. The length of 350 is split 1 : 2 : 4, so the steps
    // are 50, 100 and 200.
    EXPECT_EQ(places(), (std::vector<double>{100, 150, 250, 450}));

    const std::vector<TGPoint> shore{{100, 100}, {140, 80}, {180, 100}, {220, 140}};
    Step(fwFreehandToolID, [&] {
        player->Move(At(shore[0])).Press(At(shore[0]));
        for (const TGPoint& point : {shore[1], shore[2], TGPoint(240, 40), TGPoint(300, 40)})
            player->After(0.06).Move(At(point));
        // While Alt is held, going back over the path takes its points away. The detour over (240,
        // 40) and (300, 40) is undone as far as shore[2], and the contour goes on from there to
        // shore[3].
        player->KeyDown(Qt::Key_Alt);
        for (const TGPoint& point : {TGPoint(300, 40), TGPoint(240, 40), shore[2]})
            player->After(0.06).Move(At(point));
        player->KeyUp(Qt::Key_Alt).After(0.06).Move(At(shore[3])).Release(At(shore[3])).Run();
    });
    EXPECT_TRUE(Added({PolyShape(shore)}));
    UndoAndRedoEverything();
}
