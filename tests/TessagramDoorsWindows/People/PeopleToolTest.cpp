/*
 * Plays pointer and key input against the people tool and compares the objects in the drawing with
 * the global settings in gPeople. Placing a figure both adds an object and moves gPeople on to the
 * next figure, so the tests set the index themselves where the shape matters. Input is queued in a
 * player and takes effect when Run is called.
 */
#include "TessagramDoorsWindows/People/PeopleRec.h"
#include "TessagramPro/Dialogs/FernCoverFlow.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/ProceduralScenario.h"

#include <QAbstractButton>
#include <QLabel>

namespace {

class PeopleTool : public ProceduralScenario
{
protected:
    static constexpr double kSixFeet = PeopleRec::kSixFeet / 50;

    PeopleTool()
    {
        // gPeople is global and would carry the last test's choices into this one, so it is reset
        // before the tool is chosen.
        gPeople = {};
        gPeople.TheChoice = 0; // all six feet tall
        db->SetEffectiveScale(50);
        db->SetObjectSnap(false);
        Choose(kPeopleToolID);
    }

    // Needs at least one object in the drawing, since it looks at the last one.
    QRectF LastBox() const { return Objects().back().PolygonRef().Bounds(); }
};

TEST_F(PeopleTool, PlacesTheNextFigureToScaleWhereTheButtonIsReleasedInOneStep)
{
    const quint64 before = UndoPlace();
    Dragging({200, 200}, {300, 250}).Run();
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_NEAR(LastBox().center().x(), 300, 1e-6);
    EXPECT_NEAR(LastBox().bottom(), 250, 1e-6);
    EXPECT_NEAR(LastBox().height(), kSixFeet, 1e-6);
    EXPECT_EQ(gPeople.CurrentPersonIndex(), 1);
    Undo();
    EXPECT_TRUE(Objects().empty());
    // A single Undo leads back to the place noted before the drag, so press, drag and release
    // count as one step.
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(PeopleTool, GoesOnThroughTheGroupsButNotPastAFigureThatWasNotPlaced)
{
    // Group 0 is left at index 4 on purpose. Going on from the last group has to start at the
    // first figure, not at the index remembered here.
    gPeople.SetPersonIndex(4);
    gPeople.TheChoice = 16;
    gPeople.SetPersonIndex(6);
    Pressing({200, 200});
    // Escape comes while the button is down, so the release places nothing and the choice stays at
    // "Special: 7".
    Tapping(Qt::Key_Escape);
    Releasing({200, 200}).Run();
    EXPECT_TRUE(Objects().empty());
    EXPECT_EQ(gPeople.ChoiceName(), u"Special: 7"_qs);

    Choose(kPeopleToolID);
    Clicking({200, 200}).Run();
    EXPECT_EQ(gPeople.ChoiceName(), u"Speakers: 1"_qs);
}

TEST_F(PeopleTool, OnlyAFigureTooLargeForTheDrawingGetsAnotherSize)
{
    // The height on paper follows the drawing's scale and must not change with the zoom. Each
    // click also moves on to another figure, which does no harm because those of group 0 are
    // equally tall.
    for (const double scale : {50, 20}) {
        db->SetEffectiveScale(scale);
        for (const double zoom : {8, 1}) {
            window->showView({0, 0}, zoom);
            Clicking({40, 40}).Run();
            ASSERT_FALSE(Objects().empty());
            EXPECT_NEAR(LastBox().height(), PeopleRec::kSixFeet / scale, 1e-6);
        }
    }

    // At full size a six-foot figure does not fit the drawing, so it is placed 216 high instead.
    db->SetEffectiveScale(1);
    Clicking({60, 40}).Run();
    EXPECT_NEAR(LastBox().height(), 216, 1e-6);
}

TEST_F(PeopleTool, TheFigureShownFacesAsTheOnePlaced)
{
    gPeople.mPeopleStyle = 3;
    const TGPoint point(300, 250), left = point + TGPoint(-22, -62), right = point + TGPoint(22, -62);
    for (int round = 0; round < 8; ++round) {
        // The click at the end of the previous round moved on to another figure, so the index is
        // set back.
        gPeople.SetPersonIndex(0); // an asymmetrical figure
        Move(point + TGPoint(5, 0));
        Move(point);
        const QImage seen = Seen();
        const auto isShown = [&](TGPoint at) { return seen.pixelColor(At(at).toPoint()).lightness() < 100; };
        // The two spots mirror each other about the figure's middle. Exactly one must be dark, or
        // the comparison below could not tell the two directions apart. Either direction is
        // accepted.
        ASSERT_NE(isShown(left), isShown(right));
        Clicking(point).Run();
        EXPECT_EQ(Objects().back().PolygonRef().Contains(left), isShown(left));
        Undo();
    }
}

TEST_F(PeopleTool, TheOptionsChooseGroupStyleAndColor)
{
    // The strip's signal is emitted by hand after its position is set, which stands in for a
    // user's click.
    const auto choose = [](FernCoverFlow* strip, short item) {
        strip->setX(item);
        emit strip->action();
    };
    const TGPoint gear = db->ViewRect().BottomMid() + TGPoint(0, -25);
    Pressing(gear).Release(At(gear));
    // The dialog is modal, so the work on it is queued as a step before Run and finds it as the
    // active modal widget.
    player->Do([&] {
        QWidget* const dialog = QApplication::activeModalWidget();
        ASSERT_TRUE(dialog);
        auto* const colors = dialog->findChild<FernCoverFlow*>("mPeopleColorPicker");
        EXPECT_FALSE(colors->isEnabled());
        dialog->findChild<QAbstractButton*>("mPeopleBtns5")->click();
        choose(dialog->findChild<FernCoverFlow*>("mSampleBox"), 9);
        EXPECT_TRUE(colors->isEnabled());
        EXPECT_EQ(FernColor(gPeople.FillColor), FernColor(64, 65, 51)) << "the one that the strip shows";
        choose(colors, 16);
        EXPECT_EQ(dialog->findChild<QLabel*>("mColorText")->text(), u"Green"_qs);
        dialog->close();
    });
    player->Run();
    EXPECT_EQ(gPeople.TheChoice, 5);

    Clicking({300, 250}).Run();
    ASSERT_EQ(Objects().size(), 1u);
    const Shapes copies = LiveObjects(Objects()[0].GroupList());
    ASSERT_EQ(copies.size(), 3u);
    EXPECT_EQ(FernColor(copies[2].FillColor()), FernColor(101, 140, 114));
    // The copies are not stored from left to right: the first is in the middle, the second to its
    // left and the third to its right. The chosen colour is looked up on the third.
    EXPECT_LT(copies[1].PolygonRef().front().h, copies[0].PolygonRef().front().h);
    EXPECT_GT(copies[2].PolygonRef().front().h, copies[0].PolygonRef().front().h);
}

} // namespace
