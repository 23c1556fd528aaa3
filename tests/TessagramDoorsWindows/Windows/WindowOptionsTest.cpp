/*
 * Tests the options panel of the window tool and the settings behind it. The fixture resets the
 * global gWindSet, picks millimetres and opens the panel. The tests type into fields or click
 * buttons by outlet name, then read gWindSet or the enabled state of the controls. Two tests pass
 * a set through storage, and the last one draws sample windows onto a single sheet and compares it
 * with a picture.
 */
#include "TessagramDoorsWindows/Windows/WindowOptions.h"
#include "Harness/Pictures.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramDoorsWindows/DoorWindDRec.h"
#include "TessagramDoorsWindows/StartUp.h"
#include "TessagramDoorsWindows/Windows/WindowJob.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/PaneScenario.h"
#include "TessagramPro/Sheet.h"

namespace {

class WindowOptions : public PaneScenario<TGWindowToolXOptionsController>
{
protected:
    WindowOptions()
    {
        gWindSet = {};
        UseUnits(kMillimetres);
        Open();
    }

    bool Enabled(const char* outlet) const { return Control<QWidget>(outlet).isEnabled(); }
};

TEST_F(WindowOptions, FieldsAreInTheDrawingsUnitsAndRefuseWhatIsOfNoUse)
{
    // The refused entries come last, so the width must still be the 900 typed first and the pane
    // count the 3. The face width drops its sign instead: -30 is stored as 30 mm.
    for (const char* width : {"900", "-5", "0"})
        Enter("mWindowWidthText", width);
    for (const char* panes : {"3", "0"})
        Enter("mNumberPanesText", panes);
    Enter("mFaceWidthText", "-30");
    EXPECT_DOUBLE_EQ(gWindSet.WindWide, Millimeters2Points(900));
    EXPECT_EQ(gWindSet.NbrPanes, 3);
    EXPECT_DOUBLE_EQ(gWindSet.FrameWide, Millimeters2Points(30));
}

TEST_F(WindowOptions, WhatPlaysNoPartIsDisabled)
{
    for (const char* outlet : {"mOverhangText", "mDepthText", "mSetbackText"})
        EXPECT_FALSE(Enabled(outlet)) << outlet;
    for (const char* outlet : {"mSillBtn2", "mDoSetbackBtn", "mInteractiveBtn0"})
        Control(outlet).click();
    for (const char* outlet : {"mOverhangText", "mDepthText", "mSetbackText"})
        EXPECT_TRUE(Enabled(outlet)) << outlet;
    for (const char* outlet : {"mWindowWidthText", "mNumberPanesText", "mFromWallText", "mTrimWallBtn"})
        EXPECT_FALSE(Enabled(outlet)) << outlet;
}

TEST_F(WindowOptions, SetupsAndRememberedSettingsAreKeptWhole)
{
    const aWindSet odd{{}, true, 7, kDoublePane, 1, true, true, 2, 3, 4, 5, kProjectedBothSides, 6, false};
    gWindSet = odd;
    AddSetup("Odd");
    DoorsWindows_SaveSettings();
    // The second save runs with a default set in gWindSet, after the click on the remember button.
    // ReadIn must still bring back the odd set, so that save may not replace the stored one.
    gWindSet = {};
    Control("mRememberBtn").click();
    DoorsWindows_SaveSettings();
    gRememberWindows = true;

    DoorWindDRec().ReadIn();
    EXPECT_EQ(gWindSet, odd);
    gWindSet = {};
    Open();
    SetupItems().back()->trigger();
    EXPECT_EQ(gWindSet, odd);
}

TEST_F(WindowOptions, StoredValuesThatWouldBeRefusedCountAsMissing)
{
    const QVariantMap stored{{"NbrPanes", 0}, {"PaneType", 2},  {"WindWide", 0}, {"Depth", -1},
                             {"SillType", 4}, {"Overhang", -1}, {"FrameWide", 0}};
    gWindSet = {};
    DoorWindDRec().Read({{"WindSet", stored}});
    // A frame width of 0 is accepted and kept, while the other six values fall back to their
    // defaults.
    EXPECT_EQ(gWindSet, aWindSet{.FrameWide = 0});
}

TEST_F(WindowOptions, EveryKindOfWindowLooksRight)
{
    constexpr QSize kCell{260, 100};
    const aWindSet kinds[] = {{},
                              {.NbrPanes = 2, .PaneType = kDoublePane},
                              {.NbrPanes = 3, .DoDepth = true},
                              {.NbrPanes = 9, .PaneType = kDoublePane, .DoSetback = true},
                              {.Intrctive = true}};
    Choose(kWindowToolID);
    Sheet sheet({4 * kCell.width(), int(std::size(kinds)) * kCell.height()});
    const StCurrentContext current(&sheet.context);
    for (int row = 0; row < std::ssize(kinds); ++row) {
        for (const aSillType sill : {kNoWindowSill, kFlushWindowSill, kProjectedSill, kProjectedBothSides}) {
            aWindSet set = kinds[row];
            set.SillType = sill;
            WindowJob job;
            job.GetSampleWindInfo(set, 220);
            TGObjectList sample;
            job.GetOurWindows({130.5, 25.5}, sample);
            // Made anew for each cell, because the translation below counts from the sheet's
            // origin and would add up if the last one were still in force.
            const StContextState state;
            // The sill value itself is the column, so the four sills must be numbered 0 to 3 to
            // land on a sheet four cells wide.
            sheet.context.Concat(QTransform::fromTranslate(sill * kCell.width(), row * kCell.height()));
            sheet.context.ClipToRect(QRectF({2, 0}, kCell - QSize(4, 0)));
            DrawOpeningSample(sample);
        }
    }
    EXPECT_TRUE(MatchesPicture(sheet.image, "Windows", kEveryStroke));
}

} // namespace
