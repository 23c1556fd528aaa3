// The first quarter of an hour with the program, from an empty drawing to a saved file that is opened again.

#include "Tessagram/Window/Bars/TGSnapIndicatorView.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Story.h"

#include <QTemporaryDir>

namespace {

using T = TGObjectType;

// The walls reach this far to both sides of the line that is drawn, so they are 12 thick.
constexpr double kHalfWall = 6;
constexpr TGRect kRoom(100, 100, 388, 316); // 4 by 3 inches
constexpr TGPoint kTable(200, 200);

// A right triangle with two sides of 150, closed by repeating its start. An offset of (0, 300)
// makes it begin at (450, 400).
TGObject Triangle(const TGPoint& offset = {})
{
    const TGPoint start = TGPoint(450, 100) + offset;
    return PolyShape({start, start + TGPoint(150, 0), start + TGPoint(150, 150), start});
}

// A curve with two ends, each given as three points: handle, end, handle. The handles lie 50 above
// and below their end, so Arch(600, 350) ends with (600, 300), (600, 350), (600, 400).
TGObject Arch(double right, double bottom)
{
    return PolyShape(
        {{450, 400}, {450, 350}, {450, 300}, {right, bottom - 50}, {right, bottom}, {right, bottom + 50}},
        T::bez);
}

// Each method draws on what the earlier ones have left, at fixed coordinates, so neither their
// order nor a shape can be changed alone.
class FirstDrawing : public Story
{
protected:
    TGSnapType LitLetter() const
    {
        return dynamic_cast<TGSnapIndicatorView&>(*window->findChild<QWidget*>("snapIndicatorView")).nowOn();
    }
    size_t Selected() const { return std::ranges::count_if(Objects(), &TGObject::Selected); }
    // The text of the newest object, without the carets in it.
    QString Says() const { return TextOf(Objects().back()).remove('^'); }

    void DrawWalls()
    {
        db->ToolSettings().SetLeftOffset(kHalfWall);
        db->ToolSettings().SetRightOffset(kHalfWall);
        TGUserDefaults::SetParallelPlaceCenterPts(false);
        Step(parallelLineToolID, [&] {
            Click(kRoom.TopLeft());
            // The pointer only goes roughly along each wall; the typed length and angle decide.
            // 270 degrees point down, so the corners are (100, 100), (388, 100), (388, 316) and
            // (100, 316).
            const std::pair<TGPoint, QStringList> walls[] = {
                {{200, 104}, {"4\"", "0"}}, {{380, 200}, {"3\"", "270"}}, {{300, 330}, {"4\"", "180"}}};
            for (const auto& [roughly, typed] : walls) {
                Move(roughly);
                TypeValues(typed);
                Click(roughly);
            }
            // Close enough to the first corner to snap to it and close the room.
            Click({101, 99});
        });
        Shapes faces;
        // The outer faces run from (94, 94) to (394, 322), the inner ones from (106, 106) to (382,
        // 310). Each rectangle gives four lines, which makes eight.
        for (const double outwards : {kHalfWall, -kHalfWall}) {
            TGRect face = kRoom;
            face.Outset(outwards);
            for (const TGPoint& corner : {face.TopRight(), face.BottomLeft()})
                faces.insert(faces.end(),
                             {LineShape(face.TopLeft(), corner), LineShape(corner, face.BottomRight())});
        }
        ASSERT_TRUE(Added(faces));
    }

    void DrawShapes()
    {
        Step(ovalByRadiusToolID, [&] {
            Click(kTable);
            Move({260, 200});
            // Half an inch is 36 points, which wins over the distance of 60 to the pointer.
            TypeValues({"0.5\""});
            Key(Qt::Key_Return);
        });
        ASSERT_TRUE(Added({CircleShape(kTable, 36)}));

        Step(arcByRadiusToolID, [&] {
            // The inner face at x = 382 runs from 106 to 310, so its middle is at 208 and the
            // first click snaps there. The second click is 50 above it and sets the radius.
            Clicks({{381, 209}, {382, 158}}); // near the middle of a wall
            Move({340, 180});
            // This is 82 from the centre, yet the radius stays 50.
            Click({300, 208});
        });
        ASSERT_TRUE(Added({ArcShape({382, 208}, 50, 270, 90)}));

        Step(polygonToolID, {{450, 100}, {600, 100}, {600, 250}, {451, 101}});
        ASSERT_TRUE(Added({Triangle()}));

        Step(bezierToolID, [&] {
            // Pressing sets the end and dragging pulls out a handle; the opposite handle mirrors
            // it.
            Drag({450, 350}, {450, 300});
            Drag({600, 350}, {600, 400});
            Key(Qt::Key_Return);
        });
        ASSERT_TRUE(Added({Arch(600, 350)}));
    }

    void DrawSnappedLines()
    {
        // The first click snaps to the centre of the circle. The line is 100 long, as it goes 80
        // across and 60 up.
        Step(lineToolID, {{201, 199}, {280, 140}});
        ASSERT_TRUE(Added({LineShape(kTable, {280, 140})}));

        Step(lineToolID, [&] {
            // The line leaves the circle at 36 of its 100, that is at (200 + 28.8, 200 - 21.6) =
            // (228.8, 178.4). The held key makes the click snap there.
            With(Qt::Key_X, "x", [&] {
                Click({228, 179});
                EXPECT_EQ(LitLetter(), TGSnapType::intersection);
            });
            Click({107, 107});
        });
        ASSERT_TRUE(Added({LineShape({228.8, 178.4}, {106, 106})}));

        // The start is 60 from the centre of a circle of radius 36, so the tangent touches it at
        // 0.6 and 0.8 of the radius: (200 + 21.6, 200 + 28.8).
        Step(lineToolID, [&] {
            Click({260, 200});
            With(Qt::Key_T, "t", [&] {
                Move({226, 225});
                EXPECT_EQ(LitLetter(), TGSnapType::tangent);
                Click({226, 225});
            });
        });
        ASSERT_TRUE(Added({LineShape({260, 200}, {221.6, 228.8})}));
    }

    void Dimension()
    {
        Step(chainDimensionToolID, [&] {
            // The points snap to the outer bottom face: its left corner at 94, its middle at 244
            // and its right corner at 394. The third click sets the height of the dimension lines.
            Clicks({{93, 323}, {245, 323}, {169, 380}, {395, 323}});
            Key(Qt::Key_Return);
        });
        EXPECT_EQ(Objects().rbegin()[1].GroupList()[kMeasuringPart].Line(), TGLine({94, 380}, {244, 380}));
        EXPECT_EQ(Objects().back().GroupList()[kMeasuringPart].Line(), TGLine({244, 380}, {394, 380}));

        Step(radialDimensionToolID, {{175, 226}, {150, 252}});
        EXPECT_EQ(Says(), "1/2\" R");
        // Measures between the top side of the triangle and its slanting side, which falls by 150
        // over 150.
        Step(angularDimension2LineToolID, {{490, 100}, {490, 140}, {540, 130}});
        EXPECT_TRUE(Says().startsWith("45°")) << qPrintable(Says());
    }

    void Select()
    {
        Choose(selectionToolID);
        Click({600, 140});
        EXPECT_EQ(Selected(), 1u);
        // Dragged from right to left, the marquee takes what it merely touches: the triangle and
        // the curve both reach far beyond it.
        Drag({650, 200}, {580, 360});
        EXPECT_EQ(Selected(), 2u);

        Choose(lassoSelectionToolID);
        // Goes around the whole curve but passes below the triangle, which ends at 250. The curve
        // stays selected for Change.
        Press({420, 280});
        for (const TGPoint& way : {TGPoint(640, 280), TGPoint(640, 420), TGPoint(420, 420)})
            Move(way);
        Release({420, 280});
        ASSERT_EQ(Selected(), 1u);
    }

    /// The curve must be selected.
    void Change()
    {
        Step(selectionToolID, [&] {
            Keys({Qt::Key_Control, Qt::Key_R});
            // Both handles go along with the end, by 30 each way.
            Drag({600, 350}, {630, 380});
            Key(Qt::Key_Return);
        });
        ASSERT_TRUE(Replaced({Arch(600, 350)}, {Arch(630, 380)}));

        Step(selectionToolID, [&] {
            Press({600, 140});
            Move({600, 300});
            // The key comes in the middle of the drag and turns it into a copy, so the first
            // triangle must stay where it is.
            Key(Qt::Key_Alt);
            Release({600, 440});
        });
        ASSERT_TRUE(Added({Triangle({0, 300})}));

        Step(selectionToolID, [&] { Drag({600, 440}, {300, 450}); });
        ASSERT_TRUE(Replaced({Triangle({0, 300})}, {Triangle({-300, 310})}));

        // The upper left corner stays at (150, 410) while the other sides move.
        const auto stretched = [](double right) {
            return PolyShape({{150, 410}, {right, 410}, {right, 480}, {150, 410}});
        };
        Step(selectionToolID, [&] { Drag({300, 560}, {350, 480}); });
        ASSERT_TRUE(Replaced({Triangle({-300, 310})}, {stretched(350)}));

        Step(selectionToolID, [&] {
            // 2 inches are 144, so the right side comes to 150 + 144 = 294. The height of 70
            // stays.
            TypeValues({"2\""}); // the width
            Key(Qt::Key_Return);
        });
        ASSERT_TRUE(Replaced({stretched(350)}, {stretched(294)}));
    }

    void ZoomAndScrollInALine()
    {
        Step(lineToolID, [&] {
            Click({395, 93});
            // With Control the wheel zooms, without it the wheel scrolls. The line that has been
            // begun must survive both.
            With(Qt::Key_Control, {}, [&] { player->Wheel(At({420, 200}), 3).Run(); });
            EXPECT_GT(db->Zoom(), 1);
            const double top = canvas->VisibleRect().top;
            player->Wheel(At({420, 200}), -1).Run();
            EXPECT_GT(canvas->VisibleRect().top, top);
            // Snaps to the corner of the triangle at (600, 250), although the view has changed
            // since the first click.
            Click({599, 251});
        });
        ASSERT_TRUE(Added({LineShape({394, 94}, {600, 250})}));
    }

    void SaveAndOpenAgain()
    {
        const QTemporaryDir folder;
        const QString path = folder.filePath("room.tx10");
        // Comes before the view is noted, since the size of the window decides how much of the
        // drawing is visible.
        window->setGeometry(10, 30, 780, 520);
        player->Run();
        const Shapes drawn = Objects();
        const TGRect view = canvas->VisibleRect();
        document->setFile(path, TessagramTranslator());
        Keys({Qt::Key_Control, Qt::Key_S});
        ASSERT_FALSE(document->isEdited());
        // The player must go before the window that it plays on.
        player.reset();
        CloseAll();

        TGDocument* const again = OpenDocument(path);
        ASSERT_TRUE(again);
        QCoreApplication::processEvents();
        // With a tolerance of 0, since saving must not shift anything.
        EXPECT_TRUE(SameShapes(LiveObjects(again->DB()->CurrentList()), drawn, 0));
        EXPECT_EQ(again->Window()->geometry(), QRect(10, 30, 780, 520));
        EXPECT_EQ(again->DrawingCanvas()->VisibleRect(), view);
        EXPECT_EQ(again->DB()->ToolSettings().LeftOffset(), kHalfWall);
    }
};

} // namespace

TEST_F(FirstDrawing, ARoomIsDrawnDimensionedChangedAndFoundAgain)
{
    // An ASSERT inside a method only leaves that method. The macro ends the whole test, as the
    // later steps would fail for want of the earlier shapes.
    ASSERT_NO_FATAL_FAILURE(DrawWalls());
    ASSERT_NO_FATAL_FAILURE(DrawShapes());
    ASSERT_NO_FATAL_FAILURE(DrawSnappedLines());
    ASSERT_NO_FATAL_FAILURE(Dimension());
    ASSERT_NO_FATAL_FAILURE(Select());
    ASSERT_NO_FATAL_FAILURE(Change());
    ASSERT_NO_FATAL_FAILURE(ZoomAndScrollInALine());
    ASSERT_NO_FATAL_FAILURE(UndoAndRedoEverything());
    // Must come last, because it closes the window and gives up the player.
    SaveAndOpenAgain();
}

TEST_F(FirstDrawing, BeginsWithRoundSizesInItsOwnUnits)
{
    // Lengths are in points, 72 to the inch, so a millimetre is about 2.83.
    constexpr double kMillimetre = 72 / 25.4;
    struct Row
    {
        QLocale::Territory territory;
        QString nudgeText;
        double nudge, fillet, witnessExtension, stackHeight;
    };
    // The default locale belongs to the whole process, so it is put back at the end for the tests
    // that follow.
    const QLocale before;
    for (const Row& row : {Row{QLocale::UnitedKingdom, "0.05 cm", 0.5 * kMillimetre, 5 * kMillimetre,
                               3 * kMillimetre, 6 * kMillimetre},
                           Row{QLocale::UnitedStates, "1/64\"", 72 / 64., 18, 8, 16}}) {
        QLocale::setDefault(QLocale(QLocale::English, row.territory));
        TGUserDefaults::ResetFilletRadius(); // it is only read once per run
        const TGPtr<TGDB> fresh = NewDocument()->DB();
        const bool isInches = row.territory == QLocale::UnitedStates;
        EXPECT_EQ(fresh->EffectiveUnits().IsInches(), isInches);
        for (const DimensionKind kind : {kLinearDimension, kRadiusDimension, kDiameterDimension}) {
            const TGUnitRecord units(fresh->ToolSettings().dimDefaults[kind].Units(), 0);
            EXPECT_EQ(units.IsInches(), isInches);
        }
        EXPECT_EQ(fresh->NudgeString(), row.nudgeText);
        EXPECT_NEAR(fresh->NudgeAmount(), row.nudge, 1e-9);
        EXPECT_NEAR(TGUserDefaults::FilletRadius(), row.fillet, 1e-9);
        EXPECT_NEAR(fresh->DimensionSetup().WitnessExtend(), row.witnessExtension, 1e-9);
        EXPECT_NEAR(fresh->DimensionSetup().StackHt(), row.stackHeight, 1e-9);
        // The tools take their dimension settings from a global, which must follow the active
        // drawing.
        SetActiveDrawingWindow(fresh);
        EXPECT_EQ(gDimSettings.StackHt(), fresh->DimensionSetup().StackHt()) << "the tools read these";
        // Filling in the defaults must not make a new drawing look edited.
        EXPECT_FALSE(fresh->ChangedSinceSave());
        // Inches are written without a leading zero, while 0.05 cm keeps it.
        EXPECT_EQ(fresh->StripLeadingZeros(), isInches);
    }
    QLocale::setDefault(before);
}
