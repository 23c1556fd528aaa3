// Tools for details that repeat many times in an elevation and its street, and tools that make lines look
// drawn by hand.

#include "Tessagram/Application/Commands.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/Tools/Freehand/SketchSettings.h"
#include "TessagramPro/Tools/Freehand/SquiggleSettings.h"
#include "TessagramPro/Tools/Freehand/WaveSettings.h"
#include "TessagramPro/Tools/Patterns/LinePatSettings.h"

#include <QPointingDevice>
#include <QTabletEvent>

using T = TGObjectType;

namespace {

// Drives the tools with pointer, key, pen and dialog input and checks the geometry left in the
// drawing. The tools take their options from globals, which the constructor resets and the tests
// then set directly or type into the tool's dialog. Input is queued as steps on the player and
// takes place when Run is called, so whatever a step refers to must live until then. A tool has to
// be chosen before its dialog is opened, because TypeOption works on the current tool.
class DecoratingAnElevation : public ProceduralScenario
{
protected:
    DecoratingAnElevation()
    {
        // These globals outlive a test, so without the reset the options of one test would carry
        // over into the next.
        g2DLinPatSetting = {};
        g2DWaveSet = {};
        gSquiggleSet = {};
        gSketch = {};
        db->SetDefaultUnits(TGUnitRecord(kInches, 3));
    }

    /// Types a value in inches into a field of the tool's options.
    void TypeOption(const QString& outlet, const QString& text)
    {
        // Opening and filling in are separate steps, so that the second can run while the dialog
        // of the first is open. Run finishes both before the arguments go out of scope.
        player->Do([this] { CallCurrentToolDialog(db); })
            .Do([&] {
                Enter(OpenDialog(), outlet, text);
                OpenDialog().accept();
            })
            .Run();
    }
    void AltClick(TGPoint point)
    {
        // Alt is pressed before the click and released after it within one queue, so it is held
        // during the whole click and does not affect later input.
        player->KeyDown(Qt::Key_Alt);
        Clicking(point).KeyUp(Qt::Key_Alt).Run();
    }

    // Sends an event of a tablet pen, then the mouse event that follows if the canvas ignores the first.
    void SendPen(const QPointingDevice& device, QEvent::Type type, QEvent::Type mouse, TGPoint point,
                 double pressure)
    {
        const QPointF at = At(point), global = canvas->mapToGlobal(at);
        const bool isDown = type != QEvent::TabletRelease;
        // In Qt, the buttons of an event are those still down after it, so a release carries none.
        const Qt::MouseButtons buttons = isDown ? Qt::LeftButton : Qt::NoButton;
        QTabletEvent pen(type, &device, at, global, pressure, 0, 0, 0, 0, 0, Qt::NoModifier, Qt::LeftButton,
                         buttons);
        QCoreApplication::sendEvent(canvas, &pen);
        // Sent after each pen event, whatever became of that one. A move is caused by no button,
        // hence NoButton, while `buttons` still tells that the left one is held.
        QMouseEvent event(mouse, at, global, mouse == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                          buttons, Qt::NoModifier, &device);
        QCoreApplication::sendEvent(canvas, &event);
    }
    /// Draws a horizontal stroke with increasing pressure.
    void Sketch(const QPointingDevice& pen)
    {
        player->Do([&] { SendPen(pen, QEvent::TabletPress, QEvent::MouseButtonPress, {100, 200}, 0); });
        // Forty moves of 10 lead from h = 100 to 500 while the pressure grows to 1, so the
        // pressure at h is (h - 100) / 400. `step` is captured by value because the loop is over
        // when the steps are played.
        for (int step = 1; step <= 40; ++step)
            player->Do([&, step] {
                SendPen(pen, QEvent::TabletMove, QEvent::MouseMove, {100. + 10 * step, 200}, step / 40.);
            });
        player->Do([&] {
                  SendPen(pen, QEvent::TabletRelease, QEvent::MouseButtonRelease, {500, 200}, 0);
              })
            .Run();
    }

    static QPointingDevice PenThatTells(QInputDevice::Capabilities capabilities)
    {
        // Built directly in the caller's variable, since a QObject can be neither copied nor
        // moved. With empty capabilities the pen tells its position and nothing else.
        return {u"Pen"_qs,
                7,
                QInputDevice::DeviceType::Stylus,
                QPointingDevice::PointerType::Pen,
                QInputDevice::Capability::Position | capabilities,
                1,
                1};
    }
};

} // namespace

// Marks are repeated every 36 units along a line, an arc and a polygon. For each row both their
// number and their direction are checked, as a mark turned backwards would still be counted
// correctly.
TEST_F(DecoratingAnElevation, BoltsTreesAndLampsFollowWallArcAndKerb)
{
    const std::vector<TGPoint> kerb = {{50, 450}, {350, 450}, {350, 300}};
    // The objects to repeat: lines that must point forward along their path.
    const Shapes seeds = {LineShape({600, 50}, {606, 50}), LineShape({600, 100}, {612, 100}),
                          LineShape({600, 150}, {618, 150})};
    Shapes scene = seeds;
    scene.push_back(LineShape({50, 50}, {50, 350}));
    scene.push_back(ArcShape({300, 200}, 100, 270, 180));
    scene.push_back(PolyShape(kerb));
    Given(scene);

    Choose(fwLinearPatterningToolID);
    g2DLinPatSetting.PatMode = PatternSeed::clone;
    g2DLinPatSetting.SpacingMode = PatternSpacing::fixed;
    g2DLinPatSetting.PlaceGroup = false;
    TypeOption(u"Distance:Global"_qs, u"0.5"_qs);
    EXPECT_NEAR(g2DLinPatSetting.TheSpacing, 36, 1e-6);

    // The counts follow from length over spacing: 300 / 36 is 8.3 for the wall, 314 / 36 is 8.7
    // for the arc and 450 / 36 is 12.5 for the kerb. Whether a mark also stands at the very end is
    // left open by a tolerance of one.
    const struct
    {
        TGPoint seed, press, to;
        size_t count;
        std::function<TGPoint(TGPoint)> ahead; ///< the direction of the path at a place
    } rows[] = {
        {{600, 50}, {50, 200}, {80, 50}, 9, [](TGPoint) { return TGPoint(0, 1); }},
        {{600, 100},
         {300, 100},
         {201, 196},
         8,
         [](TGPoint place) {
             // The tangent is the radius turned by a quarter. At the top of the arc the arm is (0,
             // -1), which gives (1, 0), so the path runs to the right there.
             const TGPoint arm = (place - TGPoint(300, 200)).Normalized();
             return TGPoint(-arm.v, arm.h);
         }},
        {{600, 150},
         {100, 450},
         {52, 430},
         12,
         [](TGPoint place) { return place.v > 449.9 && place.h < 349.9 ? TGPoint(1, 0) : TGPoint(0, -1); }},
    };
    for (const auto& row : rows) {
        // Objects made from here on lie behind this index in the list, so the seeds, the paths and
        // the earlier rows are not examined again.
        const size_t before = Objects().size();
        AltClick(row.seed);
        Drag(row.press, row.to);
        const Shapes all = Objects();
        EXPECT_NEAR(double(all.size() - before), double(row.count), 1) << row.seed.v;
        for (size_t i = before; i < all.size(); ++i) {
            const TGLine mark = all[i].Line();
            // The dot product of two unit vectors is the cosine of their angle, so 0.98 allows
            // about 11 degrees. A mark across the path would give 0 and a reversed one -1.
            EXPECT_GT(mark.Delta().Normalized().Dot(row.ahead(mark.p1)), 0.98) << row.seed.v << ", " << i;
        }
    }
}

TEST_F(DecoratingAnElevation, SheetSpringAndRackHaveTheirTypedSize)
{
    Choose(fwWavyLineToolID);
    double v = 100;
    for (const WaveForm form : {WaveForm::wave, WaveForm::zigZag, WaveForm::rack}) {
        g2DWaveSet.TheWave = form;
        TypeOption(u"Height:Global"_qs, u"0.25"_qs);
        // The pointer goes 100 units to the right, but 4 inches are typed before the release. The
        // width of 288 checked below shows that the typed value wins over the pointer.
        Pressing({100, v}).Move(At({200, v}));
        Typing({u"4"_qs, u"0"_qs}).Release(At({200, v})).Run();
        v += 60;
    }
    ASSERT_EQ(Objects().size(), 3);
    for (const TGObject& profile : Objects()) {
        EXPECT_NEAR(profile.Bounds().Width(), 4 * 72, 0.5);
        // 0.25 inch typed as the height is 18 units.
        EXPECT_NEAR(profile.Bounds().Height(), 18, 0.5);
    }
}

TEST_F(DecoratingAnElevation, TheFacadeLooksDrawnByHandAndStraightAgainAfterUndo)
{
    Shapes facade = {BoxShape(T::rect, {100, 100, 500, 400}), PolyShape({{80, 100}, {300, 20}, {520, 100}})};
    // Five windows, from h = 140 to 460, which makes seven shapes with the wall and the gable.
    for (double h = 140; h < 480; h += 80)
        facade.push_back(BoxShape(T::rect, {h, 150, h + 40, 220}));
    Given(facade);
    db->SelectAll();
    PerformCommand(cmdSquiggle, document);
    // More than 21 strokes for seven shapes: outlines must be broken into pieces and not merely
    // bent.
    EXPECT_GT(Objects().size(), facade.size() * 3);
    for (const TGObject& stroke : Objects())
        EXPECT_EQ(stroke.ObjectType(), T::poly);
    // All strokes come from one command, so one Undo must bring back the exact shapes.
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), facade));
}

TEST_F(DecoratingAnElevation, ASketchIsAsWideAsThePenPresses)
{
    gSketch.CurrBrushID = 14; // 21 wide at full pressure, 6 at none
    Choose(TGPickboard::GetToolByToolName("Brush")->ToolID());
    const QPointingDevice pen = PenThatTells(QInputDevice::Capability::Pressure);
    Sketch(pen);
    ASSERT_EQ(Objects().size(), 1);
    // Measures the stroke at h by counting samples 0.25 apart from v = 180 to 220, a span that
    // holds the whole stroke about v = 200.
    const auto widthAt = [&](double h) {
        constexpr double kStep = 0.25;
        double width = 0;
        for (double v = 180; v < 220; v += kStep)
            width += Objects()[0].PolygonRef().Contains(TGPoint(h, v)) ? kStep : 0;
        return width;
    };
    // The pressure is 0.1 at h = 140 and 0.9 at 460. Between 6 and 21, that gives 6 + 15 * 0.1 =
    // 7.5 and 6 + 15 * 0.9 = 19.5.
    EXPECT_NEAR(widthAt(140), 7.5, 1);
    EXPECT_NEAR(widthAt(460), 19.5, 1);
}

TEST_F(DecoratingAnElevation, APenThatTellsNeitherPressureNorTiltDrawsAsTheMouse)
{
    Choose(TGPickboard::GetToolByToolName("Brush")->ToolID());
    for (const short brush : {14, 24}) { // round and quill, 21 wide
        gSketch.CurrBrushID = brush;
        // Sketch still sends rising pressure, but this device does not declare that it can measure
        // it. The values must therefore be ignored and the stroke drawn at its full width of 21.
        const QPointingDevice pen = PenThatTells({});
        Sketch(pen);
        ASSERT_EQ(Objects().size(), 1);
        EXPECT_NEAR(Objects()[0].Bounds().Height(), 21, 0.5) << brush;
        Undo();
    }
}
