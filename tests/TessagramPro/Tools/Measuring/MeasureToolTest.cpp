/*
 * Plays mouse and keyboard input to the measuring tool and checks what it shows and what it leaves
 * in the drawing. A plain measurement changes pixels only, and adds neither an object nor an undo
 * step. With other settings, or with a typed end, texts or a point are added. The options live in
 * the global gMeasureSet, which the tests change and the fixture resets.
 */
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Measuring/MeasureDraw.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;

namespace {

class MeasureTool : public ProceduralScenario
{
protected:
    MeasureTool()
    {
        TGUnitRecord units(kMillimetres, 1);
        units.SetShowUnits(true);
        units.SetGridSnap(false);
        db->SetEffectiveUnits__(units);
        db->SetEffectiveScale(1);
        Choose(kMeasureToolID);
    }
    // The settings are global and would otherwise reach the tests that run later.
    ~MeasureTool() override { gMeasureSet = {}; }

    /// The number of pixels on the canvas that differ from an earlier picture.
    int Changed(const QImage& before)
    {
        const QImage now = Seen();
        int changed = 0;
        for (int y = 0; y < now.height(); ++y)
            for (int x = 0; x < now.width(); ++x)
                changed += now.pixel(x, y) != before.pixel(x, y);
        return changed;
    }
};

TEST_F(MeasureTool, LeavesNothingButItsRulerWhichGoesWithTheNextPressOrTool)
{
    // Pictures are compared with a threshold and not for equality, so a few pixels that differ for
    // other reasons don't count as a ruler.
    constexpr int kRuler = 1000; // pixels
    for (const qint32 alongLines : {0, 1}) {
        gMeasureSet.ClickChoice = alongLines;
        const quint64 before = UndoPlace();
        const QImage empty = Seen();
        Dragging({100, 100}, {300, 100});
        if (alongLines)
            Clicking({300, 250}).Click(At({300, 250}));
        player->Run();
        EXPECT_GT(Changed(empty), kRuler);
        EXPECT_EQ(UndoPlace(), before);
        EXPECT_TRUE(Objects().empty());
        ChangeOptions(61, [=](const QDialog& options) { // only a single length can be added to the drawing
            EXPECT_EQ(Find<QAbstractButton>(options, "mTextBtn").isEnabled(), !alongLines);
        });
        Choose(selectionToolID);
        EXPECT_LT(Changed(empty), kRuler);
        // The second round needs the tool again, since the round ends with the selection tool.
        Choose(kMeasureToolID);
    }
}

TEST_F(MeasureTool, TellsTheScaleWhereLayersDiffer)
{
    const TGHorizontalInspectorView& strip = *window->toolSettingsController();
    db->SetEffectiveScale(5);
    Dragging({100, 100}, {300, 100}).Run();
    EXPECT_TRUE(strip.prompt().startsWith("Drag")) << qPrintable(strip.prompt());
    db->AddLayer();
    db->ChangeCurrentLayer(1ul);
    // The new layer has a scale of 0.5 and the first one keeps 5, so the prompt now has to name
    // the scale that was used: 1 / 0.5 is 2 : 1.
    db->SetEffectiveScale(0.5);
    Dragging({100, 100}, {300, 100}).Move(At({310, 100})).Run();
    EXPECT_TRUE(strip.prompt().startsWith("Measured at 2 : 1. ")) << qPrintable(strip.prompt());
    Choose(selectionToolID);
    EXPECT_FALSE(strip.prompt().contains("Measured"));
}

TEST_F(MeasureTool, WritesLengthAndAngleBesideTheLineWhenAsked)
{
    // The line is 320 - 176 = 144 units long, which is 2 inches or 50.8 mm. The length goes above
    // the line at 300 and the angle below it.
    gMeasureSet.PlaceText = gMeasureSet.DoDualDims = true;
    Dragging({320, 300}, {176, 300}), player->Run();
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_EQ(Objects()[0].TextData()->GetText(), "50.8 mm\n[2\"]");
    EXPECT_LT(Objects()[0].Bounds().bottom, 301);
    EXPECT_GT(Objects()[1].Bounds().top, 299);
    // The line is dragged from right to left, yet the text must not stand on its head. The
    // remainder lets a full turn count as no turn.
    EXPECT_EQ(std::remainder(Objects()[0].RotationAngle(), 6.283185307179586), 0);
    // Both texts go with a single undo.
    Undo();
    EXPECT_TRUE(Objects().empty());
}

TEST_F(MeasureTool, MarksATypedEndAndNothingWhenTypingWasCancelled)
{
    // Escape comes first, so the single object after Return also shows that the cancelled round
    // left nothing. 25.4 mm at 90 degrees is 72 units straight up, from (100, 100) to (100, 28).
    for (const auto last : {Qt::Key_Escape, Qt::Key_Return}) {
        Pressing({100, 100}).Move(At({200, 100}));
        Typing({"25.4", "90"}, last).Release(At({200, 100})).Run();
        ASSERT_EQ(Objects().size(), last == Qt::Key_Return ? 1 : 0);
    }
    EXPECT_EQ(Objects()[0].ObjectType(), T::point);
    EXPECT_NEAR(LineLength(Objects()[0].DataPoint(), TGPoint(100, 28)), 0, 1e-6);

    // The length in the other unit system is shown between the two fields, but skipped when typing.
    gMeasureSet.DoDualDims = true;
    Pressing({100, 100}).Move(At({200, 100}));
    Typing({"25.4", "270"}).Release(At({200, 100})).Run();
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_NEAR(LineLength(Objects()[1].DataPoint(), TGPoint(100, 172)), 0, 1e-6);
}

} // namespace
