/*
 * Operates the balloon options popover through its named child widgets and compares the results
 * with gBalloon, the settings that it shares with the balloon tool. The popover writes a choice
 * into gBalloon at once, so cancelling has to restore what was there when it opened. Favorites are
 * stored apart from that, without waiting for OK. A test calls Open() before Find(), and again for
 * each new round.
 */
#include "TessagramProTools/Balloons/BalloonOptions.h"

#include "BalloonScenario.h"
#include "TessagramProTools/Balloons/BalloonColors.h"
#include "TessagramProTools/Colors/FrameColorPicker.h"

#include <QAbstractButton>
#include <QMouseEvent>

namespace {

class BalloonOptions : public BalloonScenario
{
protected:
    void Open()
    {
        // Assigning a new popover destroys the one before, so references that Find() gave earlier
        // are no longer valid.
        popover = BalloonTxtDialog::controller();
        popover->show();
        QCoreApplication::processEvents();
    }
    template <typename Control = QAbstractButton>
    Control& Find(const char* outlet) const
    {
        // A widget of another type than Control throws std::bad_cast here.
        return dynamic_cast<Control&>(*popover->findChild<QWidget*>(outlet));
    }
    static void PressOn(QWidget& widget, QPointF where)
    {
        QMouseEvent press(QEvent::MouseButtonPress, where, widget.mapToGlobal(where), Qt::LeftButton,
                          Qt::LeftButton, {});
        QCoreApplication::sendEvent(&widget, &press);
    }

    std::unique_ptr<QWidget> popover;
};

// Relative luminance as WCAG defines it, from 0 for black to 1 for white, out of 16-bit sRGB
// parts.
double Luminance(RGBColor color)
{
    const auto linear = [](double part) {
        return part < 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * linear(color.red / 65535.0) + 0.7152 * linear(color.green / 65535.0) +
           0.0722 * linear(color.blue / 65535.0);
}

TEST_F(BalloonOptions, TextIsReadableOnEveryFill)
{
    for (const short whiteText : {0, 1}) {
        const QVariantList list = GetBalloonDataByIndex(GetBalloonData(), whiteText);
        EXPECT_EQ(list.size(), 16);
        for (short index = 0; index < list.size(); ++index) {
            RGBColor fill;
            GetBalloonRGBColorsFromList(list, index, fill);
            // WCAG asks for a contrast of 4.5. White text thus needs a fill of at most 0.183 (1.05
            // / 4.5 - 0.05), black text one of at least 0.175.
            const double brightness = Luminance(fill) + 0.05;
            EXPECT_GE(whiteText ? 1.05 / brightness : brightness / 0.05, 4.5) << index;
        }
    }
}

TEST_F(BalloonOptions, AChosenBandIsShownAgainAndCancelPutsAllBack)
{
    Open();
    auto& picker = Find<FrameColorPicker>("mForBlackColorPicker");
    // 3.5 band widths from the left is the middle of band 3, counted from 0.
    PressOn(picker, {picker.width() * 3.5 / picker.maxX(), 5});
    Find("mLeaderBtn0").click();
    EXPECT_FALSE(Find("mLeaderSmoothBtn0").isEnabled());
    Find("mOKBtn").click();
    EXPECT_NE(gBalloon.FillColor, kWhiteRGB);
    EXPECT_EQ(gBalloon.LeaderType, kNoLeader);

    const QVariant accepted = Setting::To(gBalloon);
    Open();
    EXPECT_EQ(Find<FrameColorPicker>("mForBlackColorPicker").Chosen(), 3);
    Find("mTextColorButton1").click();
    Find("mLargeClearBtn").click();
    EXPECT_EQ(gBalloon.PenColor, kWhiteRGB);
    EXPECT_EQ(gBalloon.TextClearPts, 36);
    Find("mCancelBtn").click();
    EXPECT_EQ(Setting::To(gBalloon), accepted);

    Open();
    Find("mTextColorButton1").click();
    popover->activateWindow();
    // Escape must do the same as the Cancel button, and close the popover.
    EventPlayer(*popover).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Run();
    EXPECT_EQ(Setting::To(gBalloon), accepted);
    EXPECT_FALSE(popover->isVisible());
}

TEST_F(BalloonOptions, FavoritesAreSavedAtOnce)
{
    Open();
    Find("mBallShapeBtns13").click();
    Find("mAddSetupBtn").click();
    EXPECT_FALSE(Find("mAddSetupBtn").isEnabled());

    gBalloon = {};
    // The favorite was saved while the note was empty, so picking it would wipe this text if it
    // set more than the shape.
    gBalloon.NoteStr1 = "stays";
    Open();
    QWidget& sample = Find<QWidget>("mSampleBox");
    PressOn(sample, {sample.width() / 2.0, sample.height() - 24.0});
    EXPECT_EQ(gBalloon.BalloonStyle, kHexagonBall);
    EXPECT_EQ(gBalloon.NoteStr1, "stays");

    Find("mAddTextSetupBtn").click();
    gBalloon.Txt() = {};
    Open();
    // The sample box has to be looked up again, as Open() has replaced the popover.
    QWidget& again = Find<QWidget>("mSampleBox");
    PressOn(again, {again.width() / 2.0, again.height() - 90.0});
    EXPECT_EQ(gBalloon.NoteStr1, "stays");
    EXPECT_EQ(gBalloon.BalloonStyle, kHexagonBall);

    Find("mDeleteSetupBtn").click();
    // Reads the stored favorites afresh, although OK was never clicked.
    BalloonSetups stored;
    stored.ReadIn();
    EXPECT_EQ(stored.Count(), 0);
}

} // namespace
