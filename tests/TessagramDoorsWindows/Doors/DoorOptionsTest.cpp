/*
 * Works the door tool's options pane through its controls and checks the global settings behind
 * it, gDoorSet and gDoorOptions. Values flow both ways: controls write into the globals at once,
 * while changes made to units or settings from outside show only after Refresh or Open. The later
 * tests follow the settings into storage as named setups and saved preferences, including damaged
 * ones, which must fall back to defaults.
 */
#include "TessagramDoorsWindows/Doors/DoorOptions.h"
#include "Tessagram/Pickboard/ToolPopover.h"
#include "TessagramDoorsWindows/DoorWindDRec.h"
#include "TessagramDoorsWindows/Doors/DoorSettings.h"
#include "TessagramDoorsWindows/StartUp.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/PaneScenario.h"

#include <QComboBox>

namespace {

class DoorOptions : public PaneScenario<TGDoorToolXOptionsController>
{
protected:
    // The settings are global and outlive a test, so they are reset here. Both they and the units
    // must be set before Open builds the pane from them.
    DoorOptions()
    {
        gDoorSet = {};
        UseUnits(kMillimetres);
        Open();
    }
};

TEST_F(DoorOptions, LengthsAndStandardSizesFollowTheDrawing)
{
    Enter("mDoorWidthBtn", "900");
    EXPECT_DOUBLE_EQ(gDoorSet.DoorWide, Millimeters2Points(900));
    // A negative width is refused and 900 stays, whereas a negative distance from the wall only
    // loses its sign.
    Enter("mDoorWidthBtn", "-5");
    EXPECT_DOUBLE_EQ(gDoorSet.DoorWide, Millimeters2Points(900));
    Enter("mFromWallText", "-30");
    EXPECT_DOUBLE_EQ(gDoorSet.FromWall, Millimeters2Points(30));
    EXPECT_TRUE(gDoorSet.UseMetric);

    EXPECT_EQ(Control("mWidths6").text(), "885");
    Control("mWidths6").click();
    EXPECT_DOUBLE_EQ(gDoorSet.DoorWide, Millimeters2Points(885));
    EXPECT_TRUE(Control("mWidths6").isChecked());

    UseUnits(kFeetAndInches);
    pane->Refresh();
    EXPECT_FALSE(gDoorSet.UseMetric);
    Control("mWidths16").click();
    Control("mResetFromWall3Btn").click();
    // Sizes are stored in points: 72 inches and 12 inches, at 72 points each.
    EXPECT_EQ(gDoorSet.DoorWide, 72 * 72);
    EXPECT_EQ(gDoorSet.FromWall, 12 * 72);
}

TEST_F(DoorOptions, TheStandardSizesAreInTheDrawingsUnitLikeTheFields)
{
    // Metric units show one size in different notation. Drawings in inches have sizes of their
    // own: the same button says 24, while 885 mm would be almost 35 inches.
    const struct
    {
        EUnits units;
        std::string width, fromWall;
    } cases[] = {{kMillimetres, "885", "37"},
                 {kCentimetres, "88.5", "3.7"},
                 {kMetres, "0.885", "0.037"},
                 {kInches, "24", "2"},
                 {kFeetAndInches, "2' 0\"", "2\""}};
    for (const auto& [units, width, fromWall] : cases) {
        UseUnits(units);
        pane->Refresh();
        EXPECT_EQ(Control("mWidths6").text().toStdString(), width);
        EXPECT_EQ(Control("mResetFromWall1Btn").text().toStdString(), fromWall);
    }
}

TEST_F(DoorOptions, TheTypeDecidesWhatElseCanBeChosen)
{
    EXPECT_FALSE(Control("mNbrDoorsButton2").isEnabled());
    Control("mDoorTypeButton3").click();
    EXPECT_TRUE(Control("mNbrDoorsButton1").isChecked());
    EXPECT_FALSE(Control("mNbrDoorsButton0").isEnabled());
    // The number is 1 although button 1 is checked, so the checked button doesn't tell what is
    // stored. A click on button 2 stores 3.
    EXPECT_EQ(gDoorSet.NbrDoors, 1);
    Control("mNbrDoorsButton2").click();
    EXPECT_EQ(gDoorSet.NbrDoors, 3);

    Control("mDoorTypeButton5").click();
    for (const char* outlet : {"mDoorThicknessBtn", "mStopBtns", "mDoorAngleBtns", "mExistingBtn"})
        EXPECT_FALSE(Control<QWidget>(outlet).isVisible()) << outlet;
}

TEST_F(DoorOptions, TheStripShowsWhatThePopoverHasSet)
{
    Choose(kDoorToolID);
    Control("mDoorTypeButton1").click();
    Control("mWidths6").click();
    // The popover takes over the pane, which is empty from here on.
    ToolPopover::showBeside(*window, {}, std::move(pane));
    QApplication::activePopupWidget()->close();
    QCoreApplication::processEvents();
    // Qt's processEvents doesn't carry out deferred deletions by itself. They are forced here so
    // that the search below finds the strip's controls and not those of the closed popover, which
    // have the same names.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);

    const auto* const type = window->findChild<QAbstractButton*>("mDoorTypeButton1");
    ASSERT_TRUE(type);
    EXPECT_TRUE(type->isChecked());
    EXPECT_TRUE(window->findChild<QLineEdit*>("mDoorWidthBtn")->text().startsWith("885"));
}

TEST_F(DoorOptions, SetupsAreAddedRecalledOverwrittenAndDeletedForGood)
{
    EXPECT_FALSE(SetupItems()[1]->isEnabled());
    // An empty name adds nothing. The menu has three fixed items, so two setups make five, with
    // Plain at index 3 and Pocket at 4.
    AddSetup({});
    AddSetup("Plain");
    gDoorSet.DoorType = kPocketDoor;
    AddSetup("Pocket");

    Open();
    ASSERT_EQ(SetupItems().size(), 5);
    gDoorSet.Existing = true;
    SetupItems()[3]->trigger();
    EXPECT_TRUE(Control("mDoorTypeButton0").isChecked());

    gDoorSet.Frame = kBoxFrame;
    // With Alt held, choosing a setup overwrites it with the current settings. Pocket gets the box
    // frame, as the last check shows.
    Hold(Qt::Key_Alt);
    SetupItems()[4]->trigger();
    LetGo(Qt::Key_Alt);
    // The answer has to be arranged before the item is triggered, because the dialog opens during
    // the trigger.
    Answer([](FWDialog& dialog) {
        auto* const names = dialog.findChild<QComboBox*>();
        names->setCurrentIndex(1);
        // In Qt, setCurrentIndex doesn't emit activated, which comes only from a user's choice.
        emit names->activated(1);
        dialog.OKPressed();
    });
    SetupItems()[1]->trigger();

    gDoorSet = {};
    Open();
    ASSERT_EQ(SetupItems().size(), 4);
    EXPECT_EQ(SetupItems()[3]->text(), "Pocket");
    SetupItems()[3]->trigger();
    EXPECT_EQ(gDoorSet.Frame, kBoxFrame);
}

TEST_F(DoorOptions, DamagedSetupsKeepWhatIsWhole)
{
    constexpr quint32 kCode = FourCharCode("Test");
    // Makes a new object for each call, so every check reads what was really stored.
    const auto stored = [](short version = 1) { return ToolSetup<aDoorSet>(version, kCode, 1); };
    aDoorSet odd;
    odd.DoorAngle = aDoorAngle(9);
    odd.DoorWide = -1;
    stored().AddNSSetup("Odd", odd);
    stored().AddNSSetup("Cut", {});
    EXPECT_TRUE(stored(2).Setups().empty());

    QByteArray bytes = GetDefaultsResource(kCode, 1);
    EXPECT_EQ(bytes.left(14), QByteArray::fromHex("3f3f3f3f 005e 038e 0001 00000002"));
    // Three bytes less cut into the last setup, which is dropped. The first one survives, with its
    // impossible angle and width replaced by the defaults.
    SetDefaultsResource(bytes.chopped(3), kCode, 1);
    ASSERT_EQ(stored().Setups().size(), 1u);
    EXPECT_EQ(stored().Setups()[0].setting, aDoorSet());

    // The four bytes at offset 10 hold the number of setups, 2 until now. A count far beyond the
    // data gives no setups at all.
    SetDefaultsResource(bytes.replace(10, 4, QByteArray::fromHex("7fffffff")), kCode, 1);
    EXPECT_TRUE(stored().Setups().empty());
}

TEST_F(DoorOptions, CancellingTheLayerDialogPutsTheChoiceBack)
{
    gDoorOptions = {false, "Doors"};
    Answer([](FWDialog& dialog) {
        dialog.findChild<QAbstractButton*>("mWhichLayerBtns1")->click();
        // The click changes the global setting at once, so Cancel has to restore it.
        EXPECT_TRUE(gDoorOptions.UseSmartLayer);
        dialog.CancelPressed();
    });
    DoorOptionsDialog().DoRunDoorOptionsDialog();
    EXPECT_FALSE(gDoorOptions.UseSmartLayer);
}

TEST_F(DoorOptions, SettingsAreSavedOnlyWhileRememberIsChecked)
{
    // Saves, clears the settings and reads them back, so the result can only come from storage.
    const auto savedType = [] {
        DoorsWindows_SaveSettings();
        gDoorSet = {};
        DoorWindDRec().ReadIn();
        return gDoorSet.DoorType;
    };
    Control("mDoorTypeButton1").click();
    EXPECT_EQ(savedType(), kBifoldDoor);
    Control("mRememberBtn").click();
    Control("mDoorTypeButton2").click();
    // The third type was chosen after Remember was switched off, so the type saved earlier comes
    // back.
    EXPECT_EQ(savedType(), kBifoldDoor);
    Open();
    EXPECT_FALSE(Control("mRememberBtn").isChecked());
    // The constructor doesn't reset this global, so it is put back for other tests.
    gRememberDoors = true;
}

TEST(DoorSettings, StoredValuesThatTheOptionsWouldRefuseCountAsMissing)
{
    // Most of these lie outside what the options allow and leave the default. A thickness of 0 and
    // a detail of 3 are valid and must be taken, as the expected values show.
    const QVariantMap stored{{"DoorType", 6},  {"NbrDoors", 0}, {"DoorWide", 0},   {"DoorThick", 0},
                             {"FromWall", -1}, {"Frame", "x"},  {"DoorAngle", -1}, {"Detail", 3}};
    gDoorSet = {};
    DoorWindDRec().Read({{"DoorSet", stored}});
    aDoorSet expected;
    expected.DoorThick = 0;
    expected.Detail = kFlushSills;
    EXPECT_EQ(gDoorSet, expected);
    EXPECT_EQ(gDoorOptions.OurLayerName, "Doors");
}

} // namespace
