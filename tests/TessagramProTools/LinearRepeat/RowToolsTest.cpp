/*
 * Plays mouse and key events to the tools that set copies in a row and compares the drawing with
 * rows of lines that the fixture computes. The globals gNumberDups, gDistNbr and gRepeat steer the
 * tools, so tests set them before the gesture. The fixture resets gRepeat and the favourites file
 * but not the two counts. Gestures are queued and take effect when the player runs.
 */
#include "Harness/AlertAnswers.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "TessagramProTools/FernworksDRec.h"
#include "TessagramProTools/LinearDuplicate/LinearDuplicateTools.h"
#include "TessagramProTools/LinearRepeat/LinearRepeatDialog.h"
#include "TessagramProTools/LinearRepeat/LinearRepeatDraw.h"
#include "Tessagramdb/Commands/ToolRemark.h"

#include <QFile>
#include <QPushButton>

namespace {

const QString kFavoritesFile = u"org.tessagram.FernworksFavoriteRepeats.plist"_qs;

class RowTools : public ProceduralScenario
{
protected:
    RowTools()
    {
        // Both outlive a test, so leftovers would change the spacing or the favourites that the
        // next one finds.
        gRepeat = {};
        QFile::remove(UserLibraryPreferencesPath(kFavoritesFile));
    }

    /// A line, followed by this number of copies.
    static Shapes Row(const TGPoint& step, int copies)
    {
        Shapes row;
        // Starts at 0 for the original, so there are copies + 1 lines; the first has its middle at
        // (130, 140).
        for (int number = 0; number <= copies; ++number)
            row.push_back(LineShape(TGPoint(100, 100) + step * number, TGPoint(160, 180) + step * number));
        return row;
    }

    void ExpectRow(const TGToolID& tool, const std::function<void()>& gesture, const TGPoint& step,
                   int copies)
    {
        ExpectOfAll(Row({}, 0), tool, gesture, Row(step, copies));
    }
    void OptionClicking(const TGPoint& point)
    {
        player->KeyDown(Qt::Key_Alt);
        Clicking(point).KeyUp(Qt::Key_Alt);
    }

    static long SavedFavorites()
    {
        FavoriteRepeats favorites;
        favorites.ReadIn();
        return favorites.Count();
    }
};

TEST_F(RowTools, DuplicateStepsByTheVectorAndDistributeDividesIt)
{
    // The drag is (40, -20); the Option-click takes the original's own vector, (60, 80). Duplicate
    // steps by all of it 3 times, distribute by a quarter of it: (10, -5) and (15, 20).
    gNumberDups = 3;
    gDistNbr = 4;
    const auto drag = [&] { Dragging({300, 300}, {340, 280}); };
    const auto byLine = [&] { OptionClicking({130, 140}); };
    ExpectRow(linearDuplicateToolID, drag, {40, -20}, 3);
    ExpectRow(linearDuplicateToolID, byLine, {60, 80}, 3);
    ExpectRow(linearDistributeToolID, drag, {10, -5}, 4);
    ExpectRow(linearDistributeToolID, byLine, {15, 20}, 4);
}

TEST_F(RowTools, RepeatBeginsWithASpacingOnPaper)
{
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 1));
    db->SetEffectiveScale(50);
    FernworksDRec().Read({{"RepeatSetIsChanged", false}});
    Choose(linearRepeatToolID);
    EXPECT_NEAR(gRepeat.Length, Millimeters2Points(1000), 1e-9);
    EXPECT_NEAR(gRepeat.Spacing(db, db->CurrentList()), gRepeat.OnPaperL, 1e-9);
}

TEST_F(RowTools, CopiesStandBehindTheirOriginalAndAreSelectedInItsPlace)
{
    gNumberDups = 2;
    Given(Row({}, 0));
    db->SelectAll();
    Choose(linearDuplicateToolID);
    Dragging({300, 300}, {340, 300}).Run();
    // The comparison follows list order, original first. The two selected objects are then the
    // copies, since entry 0 is not selected.
    EXPECT_TRUE(std::ranges::equal(Objects(), Row({40, 0}, 2), {}, &TGObject::Line, &TGObject::Line));
    EXPECT_EQ(db->CalcSelectNum(), 2);
    EXPECT_FALSE(db->CurrentList()[0].Selected());
}

TEST_F(RowTools, TheWheelStepsTheCountWithinItsLimits)
{
    const auto turning = [&](int notches) {
        return [this, notches] {
            Pressing({300, 300}).Move(At({360, 300})).KeyDown(Qt::Key_Control);
            for (int notch = 0; notch < std::abs(notches); ++notch)
                player->Wheel(At({360, 300}), notches > 0 ? 1 : -1);
            player->KeyUp(Qt::Key_Control);
            Releasing({360, 300});
        };
    };
    // The drag is 60 wide. Two notches up make 4 parts of 15; five down stop at the least count,
    // 2, with parts of 30.
    gDistNbr = 2;
    ExpectRow(linearDistributeToolID, turning(2), {15, 0}, 4);
    ExpectRow(linearDistributeToolID, turning(-5), {30, 0}, 2);
    // The wheel turns while a distance is being typed: 2 inches are 144 points, and one notch
    // makes 3 parts of 48. It must not zoom the drawing as well.
    const auto typing = [&] {
        Pressing({300, 300}).Move(At({360, 300}));
        Tapping(Qt::Key_Tab).Type("2\"").KeyDown(Qt::Key_Control).Wheel(At({360, 300}), 1);
        player->KeyUp(Qt::Key_Control);
        Tapping(Qt::Key_Return), Releasing({360, 300});
    };
    ExpectRow(linearDistributeToolID, typing, {48, 0}, 3);
    EXPECT_EQ(db->Zoom(), 1);

    // One more would overflow a short. Escape comes before the release, so that the 32767 copies
    // are not made.
    gNumberDups = SHRT_MAX;
    Choose(linearDuplicateToolID);
    db->SelectAll();
    Pressing({300, 300}).KeyDown(Qt::Key_Control).Wheel(At({300, 300}), 1).KeyUp(Qt::Key_Control);
    Tapping(Qt::Key_Escape), Releasing({300, 300}).Run();
    EXPECT_EQ(gNumberDups, SHRT_MAX);
}

TEST_F(RowTools, ThePreviewFollowsEachTypedValue)
{
    gNumberDups = 1;
    Given(Row({}, 0));
    db->SelectAll();
    Choose(linearDuplicateToolID);
    // The middle of the copy when the step is 2 inches, or 144 points. At the dragged step of 60
    // the copy ends at 220, so it does not reach this pixel until the typed value takes hold.
    const QPoint middleOfCopy = At({130 + 144, 140}).toPoint();
    QColor before, typed;
    Pressing({300, 300}).Move(At({360, 300})).Do([&] { before = Seen().pixelColor(middleOfCopy); });
    Tapping(Qt::Key_Tab).Type("2\"");
    Tapping(Qt::Key_Tab).Do([&] { typed = Seen().pixelColor(middleOfCopy); });
    Tapping(Qt::Key_Escape), Releasing({360, 300}).Run();
    EXPECT_LT(typed.lightness(), before.lightness());
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(RowTools, RepeatPlacesAsManyAsFitAndNoneThatItCannotCount)
{
    gRepeat.ToScale = false;
    // The drag is 70 long: 70 / 20 gives 3 whole steps and 70 / 80 none. A spacing of 0.001 would
    // give 70000, more than a short holds, and 0 has no quotient; both must place nothing.
    for (const auto& [spacing, copies] : {std::pair(20.0, 3), {80.0, 0}, {0.001, 0}, {0.0, 0}}) {
        gRepeat.OnPaperL = spacing;
        ExpectRow(
            linearRepeatToolID,
            [&] {
                Dragging({300, 300}, {370, 300});
            },
            {spacing, 0}, copies);
    }
}

TEST_F(RowTools, RepeatSaysWhyATypedDistanceGivesNoCopy)
{
    gRepeat.ToScale = false;
    gRepeat.OnPaperL = 80;
    // The typed distance replaces the drag: 72 points fall short of the spacing of 80, while 144
    // hold it once. A remark is due exactly when no copy comes.
    for (const auto& [typed, copies] : {std::pair("1\"", 0), {"2\"", 1}}) {
        const auto typing = [&] {
            Pressing({300, 300}).Move(At({360, 300}));
            Typing({typed}), Releasing({360, 300});
        };
        ExpectRow(linearRepeatToolID, typing, {80, 0}, copies);
        EXPECT_EQ(RemarkOfLastPress().isEmpty(), copies > 0) << typed;
    }
}

TEST_F(RowTools, CopiesThatWouldExhaustTheMemoryAreRefused)
{
    // 32767 copies of 3000 points are over 98 million points. The path lies inside a group, so
    // counting top-level objects would miss its size.
    gNumberDups = SHRT_MAX;
    TGObject path(TGObjectType::bez), group(TGObjectType::grp);
    path.SetPolygonRef(TGPolygonRef(std::vector(3000, TGPoint(100, 100))));
    group.GroupList().Append(db, path);
    Given({group});
    const quint64 before = UndoPlace();
    db->SelectAll();
    Choose(linearDuplicateToolID);
    Dragging({300, 300}, {340, 300}).Run();
    EXPECT_EQ(Objects().size(), 1);
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(RowTools, SoManySpacingsGiveSoManyCopiesInEveryDirection)
{
    // 10 mm is about 28.35 points, which has no exact binary form. A distance of n steps can come
    // out a hair under n spacings, and plain truncation would then lose a copy.
    gRepeat.Length = 10 * 72 / 25.4;
    short count = 0;
    const LinearRepeatDraw draw(db, gRepeat, count);
    constexpr TGPoint kFrom(123.4, 567.8);
    for (int angle = 0; angle < 360; angle += 15)
        for (int steps = 1; steps < 12; ++steps)
            ASSERT_EQ(draw.GetRepeatDups(kFrom, RadialPt(kFrom, angle, steps * gRepeat.Length)), steps);
}

TEST_F(RowTools, RepeatAdoptsALengthAlsoOnPaperAndWithNothingSelected)
{
    db->SetEffectiveScale(4);
    gRepeat.ToScale = false;
    Given(Row({}, 0));
    Choose(linearRepeatToolID);
    OptionClicking({130, 140});
    player->Run();
    EXPECT_DOUBLE_EQ(gRepeat.Spacing(db, db->CurrentList()), 100);
    EXPECT_DOUBLE_EQ(gRepeat.Length, 400);
}

TEST_F(RowTools, SizesOnPaperAreInInchesOrMillimetres)
{
    for (const auto& [units, shown] :
         {std::pair(kInches, "0.1\""), {kFeet, "0.1\""}, {kFeetAndInches, "0.1\""}, {kMetres, "2mm"}}) {
        db->SetDefaultUnits(TGUnitRecord(units, 3));
        EXPECT_EQ(LinearRepeatDialog(db).findChild<QPushButton*>("mRepeat2Btn")->text(), shown) << units;
    }
}

TEST_F(RowTools, FavouritesReachTheirFileByOKAloneAndTheDockChoosesThem)
{
    db->SetDefaultUnits(TGUnitRecord(kInches, 3));
    const auto addPreset = [&](bool accept) {
        LinearRepeatDialog dialog(db);
        // Queued before RunDialog, whose event loop then runs it while the dialog is open.
        QTimer::singleShot(0, &dialog, [&] {
            dialog.findChild<QPushButton*>("mRepeat2Btn")->click();
            dialog.findChild<QPushButton*>("mAddSetupBtn")->click();
            EXPECT_FALSE(dialog.findChild<QPushButton*>("mAddSetupBtn")->isEnabled());
            EXPECT_TRUE(dialog.findChild<QPushButton*>("mDeleteSetupBtn")->isEnabled());
            accept ? dialog.OKPressed() : dialog.CancelPressed();
        });
        dialog.RunDialog();
    };
    addPreset(false);
    EXPECT_EQ(SavedFavorites(), 0);
    EXPECT_TRUE(gRepeat.ToScale);
    addPreset(true);
    EXPECT_EQ(SavedFavorites(), 1);

    // Forgets what the dialog set, so the 7.2 points, 0.1 inch, have to come from the favourite
    // clicked in the dock.
    gRepeat = {};
    Show(document);
    Choose(linearRepeatToolID);
    Click({db->ViewRect().MidPt().h + 15, db->ViewRect().bottom - 25});
    EXPECT_DOUBLE_EQ(gRepeat.Spacing(db, db->CurrentList()), 7.2);
}

TEST_F(RowTools, ADamagedFileOfFavouritesIsKept)
{
    FavoriteRepeats favorites;
    favorites.AddSetup(gRepeat.GetBaseOffset(db));
    favorites.WriteOut();
    const QString path = UserLibraryPreferencesPath(kFavoritesFile);
    // Cuts the file short so that it cannot be read. The later WriteOut must leave these 200 bytes
    // under the .damaged name, with one alert in all.
    ASSERT_TRUE(QFile::resize(path, 200));
    const AlertAnswers alerts({"OK"});
    EXPECT_EQ(SavedFavorites(), 0);
    favorites.WriteOut();
    EXPECT_EQ(QFile(path + ".damaged").size(), 200);
    EXPECT_EQ(alerts.Texts().size(), 1);
}

} // namespace
