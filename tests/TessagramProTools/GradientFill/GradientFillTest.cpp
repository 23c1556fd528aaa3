/*
 * Tests the editing of gradients on two levels. GradientEditor works through the tool, with
 * clicks, drags and typed angles on objects in the drawing and with its options dialog; the
 * GradientDrag tests call the dragging logic directly, with a layout function in place of a
 * window. The gradients are built so that each stop is a gray equal to its position, which lets
 * colors and places be checked against each other. Expected percentages follow from the pointer's
 * place along the gradient line.
 */
#include "TessagramPro/Operations/GradientEditing.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramProTools/GradientFill/GradientDrag.h"
#include "Tessagramdb/Attributes/TGPattern.h"

using T = TGObjectType;

namespace {

// The default stops are cleared first. The stop at 0.25 gets 0.25 for red, green and blue, so an
// interpolated color reveals where it was taken.
TGGradientData Gradient(const std::vector<double>& places)
{
    TGGradientData gradient;
    gradient.Colors().clear();
    for (const double place : places)
        gradient.Colors().emplace_back(place, place, place, 1, place);
    return gradient;
}

TGObject Filled(TGObject shape, const TGGradientData& gradient)
{
    shape.SetFillPattern(kBlackPat());
    shape.SetGradient(TGSharedResource<TGGradient>(TGGradient(gradient)));
    return shape;
}

class GradientEditor : public ProceduralScenario
{
protected:
    /// The positions of the gradient's stops, in percent.
    std::vector<int> Stops(size_t index = 0) const
    {
        std::vector<int> stops;
        for (const TGGradientColor& stop : Objects()[index].Gradient()->GetGradientData().Colors())
            stops.push_back(qRound(100 * stop.Percent()));
        return stops;
    }
};

using Places = std::vector<int>;
// The box is 500 wide with its middle at a height of 250, so a linear gradient runs from (100,
// 250) to (600, 250) and 5 units make one percent. A stop at 50 % lies at (350, 250).
const TGObject kBox = BoxShape(T::rect, {100, 100, 600, 400});

} // namespace

TEST_F(GradientEditor, BeginsWithAGradientThatIsSeenOnTheSheetAndInItsOptions)
{
    Given({BoxShape(T::rect, {100, 100, 200, 200})});
    Choose(fwGradientFillToolID);
    QImage sample;
    ChangeOptions(-14,
                  [&](QDialog& dialog) { sample = dialog.findChild<QWidget*>("sample")->grab().toImage(); });
    // Counts the different colors along one row of the sample; a plain fill would give very few.
    std::set<QRgb> colors;
    for (int x = 0; x < sample.width(); ++x)
        colors.insert(sample.pixel(x, sample.height() / 3));
    EXPECT_GT(colors.size(), 10);

    Click({100, 150});
    ASSERT_TRUE(Objects()[0].Gradient());
    const std::vector<TGGradientColor>& stops = Objects()[0].Gradient()->GetGradientData().Colors();
    EXPECT_NE(stops.front().ColorRGB(), stops.back().ColorRGB());
}

TEST_F(GradientEditor, DragsAddsAndDeletesStopsWhereTheyAre)
{
    Given({Filled(kBox, Gradient({0, 0.5, 1}))});
    Choose(fwGradientFillToolID);
    const quint64 before = UndoPlace();
    Drag({350, 250}, {250, 250});
    // (250 - 100) / 500 is 30 %.
    EXPECT_EQ(Stops(), Places({0, 30, 100}));
    // A click on the line between stops adds one, here at (450 - 100) / 500, or 70 %.
    Click({450, 250});
    EXPECT_EQ(Stops(), Places({0, 30, 70, 100}));
    // Pulling a stop 30 units off the line and letting go deletes it.
    Drag({250, 250}, {250, 220});
    EXPECT_EQ(Stops(), Places({0, 70, 100}));
    // Escape during the drag puts the stop back to 70 %, and the release afterwards changes
    // nothing.
    Pressing({450, 250}).Move(At({400, 250})).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape);
    player->Release(At({400, 250})).Run();
    EXPECT_EQ(Stops(), Places({0, 70, 100}));
    // Three steps for three completed edits: the move, the new stop and the deletion. The drag
    // ended by Escape leaves none.
    for (int step = 0; step < 3; ++step)
        Undo();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Stops(), Places({0, 50, 100}));
    Drag({350, 250}, {250, 250});
    EXPECT_EQ(Stops(), Places({0, 30, 100})) << "after undo it edits what is there";
}

TEST_F(GradientEditor, LetsGoOfWhatIsHiddenWithItsLayer)
{
    Given({Filled(kBox, Gradient({0, 0.5, 1}))});
    const std::shared_ptr<TGLayer> plan = db->CurrentLayer();
    db->AddLayer();
    Choose(fwGradientFillToolID);
    // The pointer rests on the stop before the layer is hidden. A tool that held on to what it
    // found here would still edit the invisible box.
    Move({350, 250});
    const quint64 before = UndoPlace();
    plan->SetVisible(false);
    Drag({350, 250}, {250, 250});
    EXPECT_EQ(UndoPlace(), before);
    plan->SetVisible(true);
    Drag({350, 250}, {250, 250});
    EXPECT_NE(UndoPlace(), before);
}

TEST_F(GradientEditor, CarriesAGradientToFreeObjects)
{
    const TGObject plain = BoxShape(T::rect, {100, 420, 200, 480}), line = LineShape({300, 450}, {400, 450});
    Given({Filled(kBox, Gradient({0, 0.2, 1})), plain, line, BoxShape(T::rect, {500, 420, 600, 480})});
    db->CurrentList()[3].SetLocked(true);
    Choose(fwGradientFillToolID);
    player->KeyDown(Qt::Key_Alt);
    // Alt with a click picks up the box's gradient; the later clicks, without Alt, apply it.
    Clicking({150, 150}).KeyUp(Qt::Key_Alt).Run();
    const quint64 before = UndoPlace();
    Click({100, 450});
    EXPECT_EQ(Stops(1), Places({0, 20, 100}));
    Undo();
    Click({350, 450});
    Click({500, 450});
    EXPECT_EQ(UndoPlace(), before) << "a line has no fill, and the last one is locked";
}

TEST_F(GradientEditor, TheCentreOfARadialGradientIsDraggedThoughAStopCoversIt)
{
    TGGradientData gradient = Gradient({0, 0.5, 1});
    gradient.SetType(kRadialGradient);
    gradient.SetStart({0.5, 0.5});
    Given({Filled(kBox, gradient)});
    Choose(fwGradientFillToolID);
    // Start is a fraction of the box, so the new centre is (200 - 100) / 500 = 0.2 across and (340
    // - 100) / 300 = 0.8 down. The stops must keep their places, since the centre wins over the
    // stop on top of it.
    Drag({350, 250}, {200, 340});
    EXPECT_EQ(Stops(), Places({0, 50, 100}));
    const TGPoint centre = Objects()[0].Gradient()->GetGradientData().Start();
    EXPECT_NEAR(centre.h, 0.2, 1e-9);
    EXPECT_NEAR(centre.v, 0.8, 1e-9);
}

TEST_F(GradientEditor, ATypedAngleIsThatOfTheLine)
{
    for (const KGradientType type : {kLinearGradient, kRadialGradient}) {
        TGGradientData gradient = Gradient({0, 1});
        gradient.SetType(type);
        gradient.SetStart({0.3, 0.5});
        // The tool is left before the drawing is cleared and chosen again for the new box, so each
        // type starts afresh.
        Choose(selectionToolID);
        db->Clear();
        Given({Filled(kBox, gradient)});
        Choose(fwGradientFillToolID);
        // The drag takes the end of the line towards (650, 150). The typed 30 replaces the angle
        // given by the pointer, and the release at the same place must not bring that back.
        Pressing({600, 250}).Move(At({650, 150}));
        Typing({"30"}), Releasing({650, 150}).Run();
        const TGObject box = Objects()[0];
        const GradientEditInfo info(box.Gradient()->GetGradientData(), box, 1);
        EXPECT_NEAR(info.LineAngle(), 30, 1e-3) << type;
    }
}

TEST_F(GradientEditor, TwoFingersRotateTheGradientInTheOptions)
{
    Given({Filled(kBox, Gradient({0, 1}))});
    Choose(fwGradientFillToolID);
    ChangeOptions(-14, [&](QDialog& dialog) {
        auto* const angle = dialog.findChild<QLineEdit*>("mAngle");
        const double before = angle->text().remove(u'°').toDouble();
        auto* const view = dialog.findChild<QWidget*>("sample");
        QNativeGestureEvent turn(Qt::RotateNativeGesture, QPointingDevice::primaryPointingDevice(), 2,
                                 QPointF(), QPointF(), QPointF(), -30, QPointF());
        QCoreApplication::sendEvent(view, &turn);
        // The gesture's angle runs opposite to the one in the field: -30 in the event adds 30
        // here.
        EXPECT_NEAR(angle->text().remove(u'°').toDouble(), before + 30, 0.1);
    });
}

TEST_F(GradientEditor, ATypedAngleKeepsAStopThatIsHeldOffTheLine)
{
    Given({Filled(kBox, Gradient({0, 0.5, 1}))});
    Choose(fwGradientFillToolID);
    // The stop is held 35 units off the line, far enough to be deleted on release. Typing an angle
    // turns the line instead and keeps the stop at 50 %.
    Pressing({350, 250}).Move(At({350, 215}));
    Typing({"30"}), Releasing({350, 215}).Run();
    EXPECT_EQ(Stops(), Places({0, 50, 100}));
    const TGObject box = Objects()[0];
    EXPECT_NEAR(GradientEditInfo(box.Gradient()->GetGradientData(), box, 1).LineAngle(), 30, 1e-3);
}

TEST(GradientDrag, IsTheSameAtEveryZoom)
{
    for (const double zoom : {0.1, 1.0, 8.0}) {
        TGGradientData gradient = Gradient({0, 0.5, 1});
        short selected = 0;
        const TGRect rect(0, 0, 500 / zoom, 300 / zoom);
        // The drag calls this with the gradient as it stands, so the layout follows each change.
        // Sizes are divided by the zoom here and in at, which makes the numbers below screen
        // units.
        const auto layout = [&](const TGGradientData& data) { return GradientEditInfo(data, rect, zoom); };
        const auto at = [zoom](double h, double v) { return TGPoint(h, v) / zoom; };
        // The line runs at a height of 150 with the middle stop at 250. A press 10 units below
        // misses it, while one a single unit off in each direction takes hold.
        EXPECT_FALSE(GradientDrag(gradient, selected, layout, at(250, 160)).IsOnPart()) << zoom;
        GradientDrag drag(gradient, selected, layout, at(251, 149));
        EXPECT_TRUE(drag.IsOnPart()) << zoom;
        EXPECT_EQ(selected, 1);
        // 300 / 500 is exactly 0.6 although the stop was grabbed one unit beside its centre: the
        // pointer's place counts, not the distance moved. At 8 units off the line the stop is
        // still kept; at 20 it is marked for deletion.
        drag.MoveTo(at(300, 158));
        EXPECT_EQ(drag.Tracking(), ColorPtTracking::offLine) << zoom;
        EXPECT_NEAR(gradient.Colors()[1].Percent(), 0.6, 1e-9);
        drag.MoveTo(at(300, 170));
        EXPECT_EQ(drag.Tracking(), ColorPtTracking::deleteFromLine) << zoom;
        // The stop is gone from the gradient once the drag is finished.
        drag.Finish();
        EXPECT_EQ(gradient.Colors().size(), 2);
        const GradientEditInfo info = layout(gradient);
        EXPECT_TRUE(info.Bounds().Contains(info.ChartRect()));
    }
}

TEST(GradientDrag, SlidersChangeTheSelectedStop)
{
    TGGradientData gradient = Gradient({0, 1});
    short selected = 0;
    const auto layout = [](const TGGradientData& data) { return GradientEditInfo(data, {0, 0, 300, 20}, 1); };
    const GradientEditInfo info = layout(gradient);
    const TGPoint red(info.SliderX(ColorSlider::red), info.ChartRect().bottom - 3);
    // The press alone sets the value, since the constructor already changes the gradient it was
    // given. Stop 0 is black, so any red above 0 comes from this.
    GradientDrag drag(gradient, selected, layout, red);
    ASSERT_TRUE(drag.IsOnPart()) << "even a flat object has room for them";
    EXPECT_GT(gradient.Colors()[0].Red(), 0) << "a click is enough";
    // 500 units up is far beyond the slider, and the value stops at 1. Green stays at 0, so the
    // sliders work separately.
    drag.MoveTo(red - TGPoint(0, 500));
    EXPECT_EQ(gradient.Colors()[0].Red(), 1);
    EXPECT_EQ(gradient.Colors()[0].Green(), 0);
}

TEST(GradientDrag, ANewStopHasTheColorOfItsPlace)
{
    TGGradientData gradient = Gradient({0, 1});
    short index = 0;
    // The new stop goes between its neighbors, at index 1, with a quarter of the way from black to
    // white as its color.
    EXPECT_TRUE(AddGradientPointAtPercent(gradient, 0.25, index));
    EXPECT_EQ(index, 1);
    EXPECT_NEAR(gradient.Colors()[1].Red(), 0.25, 1e-4);
    // The place 0.01 is just 0.005 from the stop at 0.015. That is too close, and the call reports
    // that nothing was added.
    gradient = Gradient({0, 0.015});
    EXPECT_FALSE(AddGradientPointAtPercent(gradient, 0.01, index));
}
