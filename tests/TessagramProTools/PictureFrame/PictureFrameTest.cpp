/*
 * Checks picture frames at three levels: the group that PictureFrameJob builds from a record and a
 * rectangle, the tool that builds one from a drag, and the dialog that keeps favorites. The tool
 * and the dialog work on the global gPictureFrame, and the favorites go to a preferences file, so
 * the fixture clears both before a test. The tests of the job pass a record of their own and leave
 * the global alone.
 */
#include "Harness/Pictures.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "TessagramProTools/PictureFrame/PictureFrameDialog.h"
#include "TessagramProTools/PictureFrame/PictureFrameJob.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"

#include <QFile>
#include <QPushButton>

using T = TGObjectType;

namespace {

class PictureFrame : public ProceduralScenario
{
protected:
    PictureFrame()
    {
        // Favorites left by an earlier run would change the counts and the state of the add
        // button, so the file goes along with the global.
        gPictureFrame = {};
        QFile::remove(UserLibraryPreferencesPath(u"org.tessagram.FernworksPictureFrames.plist"_qs));
    }
    ~PictureFrame() override { gPictureFrame = {}; }

    static PictureFrameRec Small(int style, bool core, short lines)
    {
        PictureFrameRec frame;
        frame.FrameStyle = style;
        frame.MatSize = 24;
        frame.CoreSize = 6;
        frame.UseCore = core;
        frame.NbrRuledLines = lines;
        return frame;
    }
};

TEST_F(PictureFrame, EveryStyleLooksAsItShouldWithAndWithoutCore)
{
    constexpr double kPitch = 130;
    const QImage sheet = DrawnOnPage({0, 0, 8 * kPitch, 6 * kPitch}, 1, [&](TGStrokeworks* env) {
        // The first kFrameStyleCount frames have a core, the rest repeat the styles without one.
        // Eight go in a row: index 9 is centred at (195, 195). The sheet has 48 cells, so more
        // than 24 styles would need a taller one.
        for (int index = 0; index < 2 * kFrameStyleCount; ++index) {
            const int style = index % kFrameStyleCount;
            const bool hasCore = index < kFrameStyleCount;
            const TGPoint centre((index % 8 + 0.5) * kPitch, (index / 8 + 0.5) * kPitch);
            const TGObject frame =
                PictureFrameJob(Small(style, hasCore, 2)).CreateObj(TGRect(centre, 32, 24));
            DrawItem(env, &frame);
        }
    });
    EXPECT_TRUE(MatchesPicture(sheet, "Frames"));
}

TEST_F(PictureFrame, IsBuiltFromThePictureOutwardsAndStaysWithinItsOuterEdge)
{
    const TGObject frame = PictureFrameJob(Small(kRectFrame, true, 2)).CreateObj({0, 0, 200, 100});
    EXPECT_EQ(frame.GroupList().size(), 10);
    EXPECT_NEAR(frame.GroupList()[0].Shadow()->Offset().h, 3, 1e-9);
    // The corners of a narrow molding must not stick out.
    PictureFrameRec narrow = Small(kFirstMoulding, false, 1);
    // A mat of 5 around a picture of 200 by 100 puts the outer edge at -5 and 205 across, -5 and
    // 105 down.
    narrow.MatSize = 5;
    const TGRect bounds = PictureFrameJob(narrow).CreateObj({0, 0, 200, 100}).Bounds();
    EXPECT_TRUE(TGRect(-5, -5, 205, 105).Contains(bounds));
}

TEST_F(PictureFrame, TheToolFramesWhatIsDraggedInOneStep)
{
    gPictureFrame.UseCore = false;
    gPictureFrame.MatSize = 50;
    Choose(fwPictureFrameToolID);
    Drag({200, 200}, {300, 250});
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_EQ(Objects()[0].ObjectType(), T::grp);
    // The drag marks the picture, 100 wide, and a mat of 50 on both sides makes 200.
    EXPECT_NEAR(Objects()[0].Bounds().Width(), 200, 0.01);
    EXPECT_EQ(Objects()[0].GroupList()[0].Shadow()->Blur(), 5);
    Undo();
    EXPECT_TRUE(Objects().empty());
}

TEST_F(PictureFrame, FavoritesDifferInTheColorOfTheirCoreAndReachTheDock)
{
    const auto run = [this](const std::function<void(PictureFrameDialog&)>& work, bool accept) {
        PictureFrameDialog dialog(db);
        // RunDialog returns when the dialog is closed, so the work that closes it has to be queued
        // first and runs from the event loop.
        QTimer::singleShot(0, &dialog, [&] {
            work(dialog);
            accept ? dialog.OKPressed() : dialog.CancelPressed();
        });
        dialog.RunDialog();
    };
    const auto add = [](PictureFrameDialog& dialog) {
        auto* const button = dialog.findChild<QPushButton*>("mAddSetupBtn");
        button->click();
        EXPECT_FALSE(button->isEnabled());
    };
    run(add, true);
    // The red core makes this frame differ from the first favorite. The add button must be enabled
    // for it, since Qt ignores click() on a disabled button.
    gPictureFrame.CoreColor = kRedRGB;
    run(add, true);
    // Cancel must take back both the deletion and the wider mat: two favorites stay on file and
    // the mat returns to 144.
    run(
        [](PictureFrameDialog& dialog) {
            dialog.findChild<QPushButton*>("mDeleteSetupBtn")->click();
            dialog.findChild<QPushButton*>("mMatWiderBtn")->click();
            EXPECT_NE(gPictureFrame.MatSize, 144);
        },
        false);
    EXPECT_EQ(gPictureFrame.MatSize, 144);
    PictureFrameSetups saved;
    saved.ReadIn();
    EXPECT_EQ(saved.Count(), 2);
    // Places count from 0, so the red frame is the second favorite.
    EXPECT_EQ(saved.MatchingPictureFrame(gPictureFrame), 1);

    Show(document);
    Choose(fwPictureFrameToolID);
    Click(OnDock(-43)); // the first of the two favorites
    // The click loads the favorite with the earlier core color and draws nothing yet.
    EXPECT_NE(gPictureFrame.CoreColor, kRedRGB);
    EXPECT_TRUE(Objects().empty());
}

} // namespace
