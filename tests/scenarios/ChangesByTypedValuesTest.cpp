// Changes to the selection with typed values, or by choosing from a list.

#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Platform/Defaults.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/DialogScenario.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QLabel>
#include <QListWidget>

namespace {

using T = TGObjectType;

// A centimetre in drawing units of 72 to the inch, about 28.35, so that 2 cm typed into a dialog
// is compared with 2 * kCm, about 56.7.
constexpr double kCm = 72 / 2.54;

struct ChangesByTypedValues : DialogScenario
{
    void GivenSelected(const std::vector<TGObject>& objects)
    {
        Given(objects);
        db->SelectAll();
    }
    // Finds the button by its Qt object name. findChild returns null for a name or type that does
    // not fit, so a misspelt name crashes the test instead of failing it, and click() does nothing
    // on a disabled button.
    static void Press(BMDialogBase& dialog, const char* button)
    {
        dialog.findChild<QAbstractButton*>(button)->click();
    }
    // Builds the work that is done while a dialog is open. The lists are captured by value,
    // because the braces at the call are gone when the dialog appears. The names inside are plain
    // pointers and must be string literals.
    static std::function<void(BMDialogBase&)>
    Filling(const std::vector<const char*>& buttons,
            const std::vector<std::pair<const char*, QString>>& fields)
    {
        return [=](BMDialogBase& dialog) {
            // Buttons are pressed before the fields are filled, so that the kind of array or axis
            // is already chosen when its numbers are typed.
            for (const char* const button : buttons)
                Press(dialog, button);
            for (const auto& [field, text] : fields)
                Typing(text, field)(dialog);
        };
    }
    /// The change must be a single undo step. Selects all objects afterwards.
    void ExpectStep(const std::vector<TGObject>& before, const std::vector<TGObject>& after)
    {
        // The result is compared first, then a single Undo has to lead back to `before`. A command
        // that recorded two steps would stop halfway and fail the second comparison. Selecting all
        // again lets the next command in a test start from the same state.
        EXPECT_TRUE(SameShapes(Objects(), after));
        Undo();
        EXPECT_TRUE(SameShapes(Objects(), before));
        db->SelectAll();
    }
};

} // namespace

TEST_F(ChangesByTypedValues, TheSelectionIsTurnedMirroredShearedAndRepeated)
{
    const std::vector<TGObject> line{LineShape({100, 100}, {200, 100})};
    GivenSelected(line);
    // The run with false as its last argument must leave the undo position where it was, although
    // 30 has been typed into the field.
    const quint64 place = UndoPlace();
    Run(cmdModalRotate, Filling({}, {{"angleField", u"30"_qs}}), false);
    EXPECT_EQ(UndoPlace(), place);

    // The line turns about its middle (150, 100). As v grows downwards, the left end goes down to
    // (150, 150) and the right end up to (150, 50), which is counterclockwise on the screen.
    Run(cmdModalRotate, Filling({}, {{"angleField", u"90"_qs}}));
    ExpectStep(line, {LineShape({150, 150}, {150, 50})});

    // The mirror axis is at the right edge, so that a half becomes a whole.
    Run(cmdModalMirror, [](BMDialogBase&) {});
    // With the axis at h = 200 the start at 100 lands on 300, while the end at 200 stays in place.
    // The original is kept and the mirrored line is added after it.
    ExpectStep(line, {LineShape({100, 100}, {200, 100}), LineShape({300, 100}, {200, 100})});

    // Shearing also keeps the middle at h = 150. The tangent of 45° is 1, so an end 50 to the left
    // sinks by 50 and an end 50 to the right rises by 50.
    Run(cmdShear, Filling({}, {{"verticalField", u"45"_qs}}));
    ExpectStep(line, {LineShape({100, 150}, {200, 50})});

    // Two columns and two rows make four lines, the original included. The expected list runs
    // along the first row and then along the second, 1 cm lower.
    Run(cmdModalDuplicate, Filling({"arrayControl1"}, {{"columnsField", u"2"_qs},
                                                       {"rowsField", u"2"_qs},
                                                       {"stepXField", u"2"_qs},
                                                       {"stepYField", u"1"_qs}}));
    ExpectStep(line,
               {LineShape({100, 100}, {200, 100}), LineShape({100 + 2 * kCm, 100}, {200 + 2 * kCm, 100}),
                LineShape({100, 100 + kCm}, {200, 100 + kCm}),
                LineShape({100 + 2 * kCm, 100 + kCm}, {200 + 2 * kCm, 100 + kCm})});

    // The copies turn about the last click, so it has to be set before the command runs. It lies
    // on the start of the line, which therefore stays, while the end goes to (100, 0) after 90°
    // and to (0, 100) after 180°. Here the 2 counts the copies without the original.
    db->SetLastClick({100, 100});
    Run(cmdModalDuplicate, Filling({"arrayControl2"}, {{"copiesField", u"2"_qs}, {"angleField", u"90"_qs}}));
    ExpectStep(line, {LineShape({100, 100}, {200, 100}), LineShape({100, 100}, {100, 0}),
                      LineShape({100, 100}, {0, 100})});
}

TEST_F(ChangesByTypedValues, ASymbolThatIsNotShearedIsSaid)
{
    GivenSelected({BoxShape(TGObjectType::rect, {100, 100, 200, 150})});
    db->CreateSymbolFromSelection();
    // The selection now consists of a placed symbol alone, so the command finds nothing to shear
    // and has to say so in its remark.
    Run(cmdShear, Filling({}, {{"verticalField", u"30"_qs}}));
    EXPECT_EQ(RemarkOfLastPress(),
              "Symbols stay as they are: undo, select them, and choose Object ▸ Convert ▸ To Objects");
}

TEST_F(ChangesByTypedValues, WhatWouldLieBeyondEveryDrawingIsTakenBackWithAWord)
{
    const std::vector<TGObject> line{LineShape({100, 100}, {200, 100})};
    GivenSelected(line);
    // Taken once before the loop, because each entry must come back to this same position and
    // leave no undo step behind.
    const quint64 place = UndoPlace();
    // Each entry names a command and numbers that throw the line far out. A step of 2000000000 cm,
    // for example, is about 5.7e10 drawing units, and that is repeated three times.
    const std::pair<qint64, std::function<void(BMDialogBase&)>> entries[] = {
        {cmdModalDuplicate,
         Filling({"arrayControl0"}, {{"copiesField", u"3"_qs}, {"stepXField", u"2000000000"_qs}})},
        {cmdModalMirror, Filling({"axisControl0"}, {{"xField", u"3000000000"_qs}})},
        {cmdScale, Filling({}, {{"mX", u"1234567890123"_qs}})},
    };
    for (const auto& [command, work] : entries) {
        db->SelectAll();
        // Created anew in each round and before the command, so that it answers the alert and its
        // list of texts counts the alerts of this command only. Exactly one may appear.
        const AlertAnswers answers({u"OK"_qs});
        Run(command, work);
        EXPECT_EQ(answers.Texts().size(), 1) << command;
        EXPECT_TRUE(SameShapes(Objects(), line));
        EXPECT_EQ(UndoPlace(), place);
    }
    // The duplicate offset is a user default and not part of the drawing, so clearing the drawing
    // would not remove the huge step typed above.
    TGUserDefaults::SetDupFPt({});
    Run(cmdScale, Filling({}, {{"mX", u"1"_qs}}));
}

TEST_F(ChangesByTypedValues, CopiesStandAsFarApartAsTheScaleOfTheOriginalSays)
{
    // With this default on, the commands reach objects on layers other than the current one. The
    // line lies on the first layer, while the layer added below is current when it is duplicated.
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    const auto detail = db->CurrentLayer();
    Given({LineShape({100, 100}, {200, 100})});
    db->AddLayer();
    // The current layer gets five times the scale of the layer with the line. A step converted
    // with the scale of the wrong layer would be off by the factor 5, whereas the copy is expected
    // exactly 2 cm and 1 cm away.
    db->SetEffectiveScale(5 * detail->EffectiveScale());
    db->SelectAll();
    Run(cmdModalDuplicate,
        Filling({"arrayControl0"},
                {{"copiesField", u"1"_qs}, {"stepXField", u"2"_qs}, {"stepYField", u"1"_qs}}));
    EXPECT_TRUE(SameShapes(LiveObjects(detail->LayerList()),
                           {LineShape({100, 100}, {200, 100}),
                            LineShape({100 + 2 * kCm, 100 + kCm}, {200 + 2 * kCm, 100 + kCm})}));

    db->UnselectAll();
    Given({LineShape({100, 200}, {200, 200})});
    // Selecting an object directly does not go through a command, so the stored facts about the
    // selection are declared stale before the dialog reads them.
    db->CurrentList()[0].Select();
    db->InvalSelectionInfo();
    // The line now selected lies on the layer with the larger scale, and still the field must show
    // the 2 cm typed before, not a converted value.
    const auto saysTheSame = [](BMDialogBase& dialog) {
        EXPECT_EQ(dialog.findChild<QLineEdit*>("stepXField")->text(), "2 cm");
    };
    Run(cmdModalDuplicate, saysTheSame, false);
}

TEST_F(ChangesByTypedValues, AzimuthsTurnClockwiseAndLeanAsTheWordsSay)
{
    TGUnitRecord units = db->DefaultUnits();
    // The units are a copy taken from the drawing, so the new angle unit counts only after
    // SetDefaultUnits.
    units.SetAngleUnits(kAzimuth);
    db->SetDefaultUnits(units);
    const std::vector<TGObject> line{LineShape({100, 100}, {200, 100})};
    GivenSelected(line);
    Run(cmdModalRotate, [](BMDialogBase& dialog) {
        const QList<QLabel*> labels = dialog.findChildren<QLabel*>();
        EXPECT_TRUE(std::ranges::any_of(labels, [](QLabel* label) { return label->text() == "clockwise"; }));
        Typing(u"90"_qs, "angleField")(dialog);
    });
    // The same 90 as in the first test now gives the opposite turn: the left end goes up to (150,
    // 50) and the right end down to (150, 150).
    ExpectStep(line, {LineShape({150, 50}, {150, 150})});
    Run(cmdShear, Filling({}, {{"verticalField", u"45"_qs}}));
    // Only turning changes its sense with azimuths. The shear by 45 gives the same line as with
    // ordinary angles.
    ExpectStep(line, {LineShape({100, 150}, {200, 50})});
}

TEST_F(ChangesByTypedValues, AGuideGridCoversTheDrawingInOneStep)
{
    db->SetDrawingSize({10 * kCm, 5 * kCm});
    Run(cmdMakeGrid, Filling({}, {{"xField", u"2"_qs}, {"yField", u"1"_qs}}));
    const std::vector<TGObject> grids = LiveObjects(db->GuideLineList());
    ASSERT_EQ(grids.size(), 1u);
    const std::vector<TGObject> lines = LiveObjects(grids[0].GroupList());
    // Steps of 2 cm over 10 cm give 10 / 2 + 1 = 6 lines, and steps of 1 cm over 5 cm give 5 / 1 +
    // 1 = 6.
    EXPECT_EQ(lines.size(), 6u + 6u); // including the lines along the edges
    // A line along the grid has no width or no height, within rounding. A slanted one would have
    // both.
    for (const TGObject& line : lines)
        EXPECT_TRUE(line.Bounds().Width() < 1e-6 || line.Bounds().Height() < 1e-6);
    Undo();
    EXPECT_FALSE(db->HasGuideGrids());
}

TEST_F(ChangesByTypedValues, AGuideGridIsFirstAsWideAsTheGridThatIsSeen)
{
    db->SetDrawingSize({10 * kCm, 5 * kCm});
    Run(cmdMakeGrid, [](BMDialogBase&) {});
    const std::vector<TGObject> grids = LiveObjects(db->GuideLineList());
    ASSERT_EQ(grids.size(), 1u);
    // The limit rules out a needlessly dense grid. A spacing of 1 cm, for instance, would make 11
    // + 6 = 17 lines on this drawing.
    EXPECT_LT(LiveObjects(grids[0].GroupList()).size(), 20u);
}

TEST_F(ChangesByTypedValues, WhatNobodyHasTypedFitsTheNextSelectionAndTheNextGrid)
{
    // Starts without a stored offset, as if nobody had ever typed one.
    TGUserDefaults::SetDupFPt({});
    for (const double size : {100, 200}) {
        db->Clear();
        GivenSelected({BoxShape(T::rect, {100, 100, 100 + size, 100 + size})});
        Run(cmdModalDuplicate, Filling({"arrayControl0"}, {{"copiesField", u"1"_qs}}));
        ASSERT_EQ(Objects().size(), 2u);
        // The proposed step is the width of the selection, so the copy starts where the box ends:
        // at 200 for the first size and at 300 for the second. Had the first proposal been stored
        // as if typed, the second copy would start at 200 again.
        EXPECT_NEAR(Objects()[1].Bounds().left, 100 + size, 1e-6);
    }
    // Without a stored spacing the dialog has to propose one from the visible grid.
    Platform::Defaults::Standard().Remove(u"GuidelineGridXincrMetric"_qs);
    QStringList distances;
    for (const double grid : {kCm, 2 * kCm}) {
        TGUnitRecord units = db->DefaultUnits();
        units.SetGridSize({grid, grid});
        db->SetDefaultUnits(units);
        // The dialog is accepted without typing, and the spacing it proposed must not stick. With
        // the visible grid doubled, the next dialog has to show another text.
        Run(cmdMakeGrid,
            [&](BMDialogBase& dialog) { distances << dialog.findChild<QLineEdit*>("xField")->text(); });
    }
    EXPECT_NE(distances[0], distances[1]);
}

TEST_F(ChangesByTypedValues, TheDefaultAnglesHoldOnlyWhileTheyAreTicked)
{
    // The point lies just beyond the diagonal, since 101 is more than 100. With the default angles
    // it is drawn onto the diagonal, keeping v = 101 and getting h = 101. Without them the nearest
    // direction left is the vertical, so h becomes 0.
    const TGPoint slanted(100, 101);
    EXPECT_NEAR(db->RestrictedPt({0, 0}, slanted).h, 101, 1e-6);
    db->SetUseDefaultConstrainAngles(false);
    EXPECT_EQ(db->RestrictedPt({0, 0}, slanted).h, 0);
}

TEST_F(ChangesByTypedValues, ANewLineHatchIsGivenToWhatIsSelected)
{
    GivenSelected({BoxShape(T::rect, {100, 100, 200, 200})});
    Run(cmdCreateLineHatch, [](BMDialogBase&) {});
    // The box must share the very entry that was appended to the table, not merely hold a hatch
    // that looks the same.
    EXPECT_TRUE(Objects()[0].Hatch() && Objects()[0].Hatch() == GHatchTable()->back());
    EXPECT_EQ(RemarkOfLastPress(), "The new hatch is the last one in Format ▸ Hatch");
    Undo();
    EXPECT_FALSE(Objects()[0].Hatch());
    // The table is reached through a global function and not through the drawing, so the test
    // removes its entry itself after the undo.
    GHatchTable()->pop_back();
}

TEST_F(ChangesByTypedValues, OnePlacedSymbolOrAllOfItsKindShowAnother)
{
    std::vector<TGSymbolDataRef> symbols(2);
    for (size_t i = 0; i < 2; ++i) {
        symbols[i].SetName(i == 0 ? u"Lamp"_qs : u"Spot"_qs);
        // The first symbol is a circle of radius 10 and the second of radius 20, so widths of 20
        // and 40 tell later which one is shown.
        symbols[i].List().Append(db, CircleShape({0, 0}, 10.0 + 10 * double(i)));
        db->AddSymbol(symbols[i]);
    }
    std::vector<TGObject> lamps;
    for (const double h : {100, 200, 300}) {
        TGObject lamp = db->SymbolList()[0].Copy();
        lamp.SetSymbolPt({h, 100});
        lamps.push_back(lamp);
    }
    // One lamp stands open, one is hidden and one lies inside a group, so that each way of finding
    // a symbol is covered by one object.
    TGObject group(T::grp);
    group.GroupList().Append(db, lamps[2]);
    lamps[2] = group;
    lamps[1].SetHidden(true);
    Given(lamps);
    // Rounds the widths to whole units, so that the lists can be compared with == in spite of
    // small errors in the bounds.
    const auto widths = [&] {
        std::vector<double> found;
        for (TGObject& object : Objects())
            found.push_back(std::round(object.Bounds(db).Width()));
        return found;
    };
    // Row 1 is the second symbol. The extent button decides whether only the selected symbol or
    // all of its kind are replaced.
    const auto choose = [](const char* extent) {
        return [extent](BMDialogBase& dialog) {
            dialog.findChild<QListWidget*>()->setCurrentRow(1);
            Press(dialog, extent);
        };
    };
    // The click meets the rim of the first lamp, whose middle is at 100 and whose radius is 10.
    Click({110, 100});
    ASSERT_EQ(db->CountSelected(), 1u);
    const quint64 place = UndoPlace();
    Run(cmdReplaceSymbol, [](BMDialogBase&) {}); // the current symbol is chosen by default
    EXPECT_EQ(UndoPlace(), place);
    Run(cmdReplaceSymbol, choose("extentControl0"));
    EXPECT_EQ(widths(), (std::vector<double>{40, 20, 20}));
    Undo();
    Run(cmdReplaceSymbol, choose("extentControl1"));
    EXPECT_EQ(widths(), (std::vector<double>{40, 40, 40}));
    EXPECT_EQ(RemarkOfLastPress(), "3 symbols replaced, 1 of them hidden");
    Undo();
    EXPECT_EQ(widths(), (std::vector<double>{20, 20, 20}));
    // Locks only the group when `locked` is true, and unlocks every object in the list when it is
    // false. The lamp inside the locked group has to be left alone and counted separately.
    const auto lockGroup = [&](bool locked) {
        for (TGObject& object : db->CurrentList())
            object.SetLocked(locked && object.ObjectType() == T::grp);
    };
    lockGroup(true);
    Run(cmdReplaceSymbol, choose("extentControl1"));
    EXPECT_EQ(RemarkOfLastPress(), "2 symbols replaced, 1 of them hidden. Locked and not replaced: 1");
    Undo();
    lockGroup(false);

    // A symbol that was created at another scale is placed in its real size. A symbol without a scale counts
    // as 1 : 1.
    const struct
    {
        // `before` is the scale of the symbol shown, `scale` that of its replacement. Drawn 40
        // wide, a replacement at 5 becomes 40 * 5 = 200, and one at 0 counts as 1 and stays at 40.
        // If the old symbol has no scale, the 200 are divided by the effective scale of the
        // drawing.
        double before, scale, width;
    } cases[] = {{1, 5, 200}, {1, 0, 40}, {0, 5, 200 / db->EffectiveScale()}};
    for (const auto& [before, scale, width] : cases) {
        symbols[0].SetScale(before);
        symbols[1].SetScale(scale);
        db->UnselectAll();
        Click({110, 100});
        Run(cmdReplaceSymbol, choose("extentControl0"));
        EXPECT_EQ(widths(), (std::vector<double>{std::round(width), 20, 20}));
        Undo();
    }

    // A placed symbol that itself contains the group with a lamp. The lamp inside it belongs to
    // the content of another symbol, so it is reported but not replaced.
    TGObject shelf(T::user);
    shelf.SymList().Append(db, lamps[2]);
    shelf.SetSymbolPt({0, 200});
    Given({shelf});
    db->UnselectAll();
    Click({110, 100});
    Run(cmdReplaceSymbol, choose("extentControl1"));
    EXPECT_EQ(RemarkOfLastPress(),
              "3 symbols replaced, 1 of them hidden. Inside other symbols and not replaced: 1");
}

TEST_F(ChangesByTypedValues, ADoorKeepsItsHingeWhenAWiderCopyReplacesIt)
{
    const TGPoint hinge(200, 200);
    TGSymbolDataRef door, wider;
    door.List().Append(db, BoxShape(T::rect, {0, 0, 40, 40}));
    wider.List().Append(db, BoxShape(T::rect, {300, 300, 350, 340}));
    // The door keeps its origin at its corner, but this origin is the middle of the box. Laying
    // origin upon origin would put the hinge in the middle of the wider door, where no corner is.
    wider.SetOrigin({325, 320}); // the middle, as Create sets it
    db->AddSymbol(door);
    db->AddSymbol(wider);
    std::vector<TGObject> doors;
    // The placements are plain, turned by 90°, mirrored horizontally, and halved with a vertical
    // flip.
    for (const auto& [angle, hScale, vScale] :
         {std::tuple(0., 1., 1.), {std::numbers::pi / 2, 1., 1.}, {0., -1., 1.}, {0., 0.5, -0.5}}) {
        TGObject placed = db->SymbolList()[0].Copy();
        placed.SetSymbolPt(hinge);
        placed.SetSymbolAngle(angle);
        placed.SetSymHScale(hScale);
        placed.SetSymVScale(vScale);
        doors.push_back(placed);
    }
    GivenSelected(doors);
    // Replaces the doors by the wider one and then back again, so the hinge has to hold in both
    // directions.
    for (const int row : {1, 0}) {
        Run(cmdReplaceSymbol,
            [row](BMDialogBase& dialog) { dialog.findChild<QListWidget*>()->setCurrentRow(row); });
        for (const TGObject& placed : Objects()) {
            const TGRect box = placed.Bounds(db);
            // The larger side is taken because the turned door has width and height exchanged, and
            // the division undoes the half size: 50 * 0.5 = 25, and 25 / 0.5 = 50, which is 40 +
            // 10 * 1.
            EXPECT_NEAR(std::max(box.Width(), box.Height()) / std::abs(placed.SymHScale()), 40 + 10 * row,
                        0.1);
            // Turning and mirroring bring different corners to the hinge, so any of the four will
            // do.
            EXPECT_TRUE(std::ranges::any_of(std::array{0, 1, 2, 3}, [&](int corner) {
                return SamePoint(box.GetPt(corner), hinge);
            })) << box.Description().toStdString();
        }
    }
}

TEST_F(ChangesByTypedValues, ADimensionIsEditedInOneStepOrNone)
{
    GivenSelected({MakeDimensionObject(db, TGLine({100, 100}, {300, 100}), {200, 60})});
    // Reads the text through the object list each time, so that it is right even after an edit or
    // undo has exchanged the object.
    const auto text = [this] { return MeasuringPartOf(Objects()[0])->DimText(); };
    const QString before = text();
    const quint64 place = UndoPlace();
    const auto work = [](BMDialogBase& dialog) {
        Typing(u"about "_qs, "prefixField")(dialog);
        Typing(u" clear"_qs, "suffixField")(dialog);
    };
    Run(cmdEdit, work, false);
    EXPECT_EQ(text(), before);
    EXPECT_EQ(UndoPlace(), place);
    Run(cmdEdit, work);
    EXPECT_TRUE(text().startsWith(u"about"_qs) && text().endsWith(u"clear"_qs)) << qPrintable(text());
    // One Undo must take back prefix and suffix together.
    Undo();
    EXPECT_EQ(text(), before);

    // Opening and typing are separate steps, as the second one needs the dialog that the first one
    // has opened.
    player->Do([] { PerformCommand(cmdEdit); });
    player->Do([&] {
        auto& dialog = OpenDialog<BMDialogBase>();
        Typing(u"about "_qs, "prefixField")(dialog);
        EventPlayer(*dialog.findChild<QLineEdit*>("prefixField")).KeyDown(Qt::Key_Return).Run();
        EXPECT_FALSE(dialog.isVisible());
        // Return has already accepted and closed the dialog. Accepting it a second time must do no
        // harm to the edited text.
        dialog.okAction();
    });
    player->Run();
    EXPECT_TRUE(text().startsWith(u"about"_qs)) << qPrintable(text());
}

TEST_F(ChangesByTypedValues, APlacedDimensionTakesFontAndSize)
{
    GivenSelected({MakeDimensionObject(db, TGLine({100, 100}, {300, 100}), {200, 60})});
    const auto size = [this] { return MeasuringPartOf(Objects()[0])->TextSize(); };
    const double before = size();
    EXPECT_TRUE(PerformMenuKeyCommand(TGKeyCommand(cmdSetFontSize, u"24"_qs)));
    EXPECT_EQ(size(), 24);
    EXPECT_EQ(extractCommonAttributes(*document).size, 24);
    PerformCommand(cmdSetFontSizeBigger);
    EXPECT_EQ(size(), 25);
    // Two undos, one for the size 24 and one for the step to 25.
    Undo();
    Undo();
    EXPECT_EQ(size(), before);
    setFontFamily(*document, Platform::Font(u"DejaVu Serif"_qs, 0));
    EXPECT_EQ(MeasuringPartOf(Objects()[0])->TextFont().FamilyName(), u"DejaVu Serif"_qs);
}

TEST_F(ChangesByTypedValues, ALiveAreaIsTickedWhenAllHaveItAndGivenToAll)
{
    GivenSelected({BoxShape(T::rect, {100, 100, 200, 200}), BoxShape(T::rect, {300, 100, 400, 200})});
    // Only the second box gets a live area here, which makes the selection below a mixed one.
    db->CurrentList()[0].Deselect();
    db->InvalSelectionInfo();
    PerformCommand(cmdShowHideLiveArea, document);
    db->SelectAll();
    // A mixed selection counts as not ticked, so the first call gives a live area to both boxes.
    // Now that both have one, the second call takes it from both.
    for (const bool isGiven : {true, false}) {
        PerformCommand(cmdShowHideLiveArea, document);
        for (const TGObject& object : Objects())
            EXPECT_EQ(bool(object.LiveArea()), isGiven);
    }
}

TEST_F(ChangesByTypedValues, AreaLabelsInAGroupChangeWithTheOthers)
{
    GivenSelected({BoxShape(T::rect, {100, 100, 200, 200}), BoxShape(T::rect, {300, 100, 400, 200})});
    PerformCommand(cmdShowHideLiveArea, document);
    // With the first box deselected, the group holds only the second, and the labels to change lie
    // at two depths.
    db->CurrentList()[0].Deselect();
    PerformCommand(cmdGroup, document);
    db->SelectAll();
    Run(cmdLiveAreaSubMenu, [](BMDialogBase& dialog) {
        EXPECT_EQ(dialog.findChild<QComboBox*>("fontControl")->currentText(), "Helvetica");
        Typing(u"20"_qs, "sizeField")(dialog);
    });
    for (const TGObject& object : Objects()) {
        // Looks into the group for its box, since the live area belongs to the box and not to the
        // group.
        const TGObject& room = object.ObjectType() == T::grp ? object.GroupList()[0] : object;
        EXPECT_EQ(room.LiveArea()->TextSize(), 20);
    }
}

TEST_F(ChangesByTypedValues, ANewSizeOfAreaLabelsLeavesTheRestOfTheirLooks)
{
    // Makes a room whose label differs from the other in units, font and colour, so that anything
    // copied from one to the other shows up.
    const auto labelled = [](double left, EAreaUnits units, const char* font,
                             const TGSharedResource<TGColor>& color) {
        TGLiveArea label(units, units == kHectares ? 4 : 2);
        label.SetShowArea(true);
        label.SetTextFont(Platform::Font(QString::fromLatin1(font), 12));
        label.SetColor(color);
        TGObject room = BoxShape(T::rect, {left, 100, left + 100, 200});
        room.SetLiveArea(TGSharedResource<TGLiveArea>(label));
        return room;
    };
    GivenSelected({labelled(100, kSquareMetres, "Helvetica", kBlackColor()),
                   labelled(300, kHectares, "DejaVu Serif", kRedColor())});
    // Taken before the dialog opens and changed only in its size. If the dialog wrote all its
    // fields to both rooms, the second would lose its hectares, font or colour.
    TGLiveArea expected = *Objects()[1].LiveArea();
    expected.SetTextSize(20);
    Run(cmdLiveAreaSubMenu, Typing(u"20"_qs, "sizeField"));
    EXPECT_EQ(Objects()[0].LiveArea()->TextSize(), 20);
    EXPECT_EQ(*Objects()[1].LiveArea(), expected);
    EXPECT_EQ(Objects()[1].LiveArea()->Color(), kRedColor());

    Run(cmdLiveAreaSubMenu, [](BMDialogBase& dialog) { Pick(dialog, u"unitsControl"_qs, 0); });
    // The unit picked is read from the first room, as the test does not fix which unit comes first
    // in the list. The check against kHectares proves that the pick changed something.
    expected.SetAreaUnits(Objects()[0].LiveArea()->AreaUnits());
    EXPECT_NE(expected.AreaUnits(), kHectares);
    EXPECT_EQ(*Objects()[1].LiveArea(), expected);
}

TEST_F(ChangesByTypedValues, TheSidebarShowsNumbersAsTheUserHasJustChosen)
{
    // At a scale of 1000 the box 2 cm wide measures 2 * 1000 = 2000 cm, long enough to need a
    // separator.
    db->SetDefaultDrawingScale(1000);
    GivenSelected({BoxShape(T::rect, {100, 100, 100 + 2 * kCm, 200})});
    player->Run();
    const auto* const width = window->findChild<QLineEdit*>(u"field4"_qs);
    const QString plain = width->text();
    EXPECT_TRUE(plain.startsWith(u"2000")) << plain.toStdString();
    TGUserDefaults::SetShowThousandsSeperators(true);
    // Running the player lets the sidebar catch up. The selection is not touched, so the same
    // field has to show the new format by itself.
    player->Run();
    EXPECT_TRUE(width->text().startsWith(u"2,000")) << width->text().toStdString();
    TGUserDefaults::ResetShowThousandsSeperators();
    player->Run();
    EXPECT_EQ(width->text(), plain);
}
