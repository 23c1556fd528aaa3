/*
 * Checks the conversion of straight lines into waves, and the tool that draws them, fills
 * rectangles with them or puts them in place of lines. WaveLineJob is called directly for the
 * number of points and the bounds of the forms, with sizes given on paper. The tests on
 * WavyLineTool share the global settings with the tool, which reads them and also writes the
 * height of a filled rectangle back.
 */
#include "Platform/Defaults.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Freehand/WaveLineJob.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"

using T = TGObjectType;

namespace {

aWaveSet OnPaper(WaveForm form, double length, double height)
{
    aWaveSet set;
    set.TheWave = form;
    // With ToScale off, the sizes on paper set below are used, whatever the scale of the document.
    set.ToScale = false;
    set.OnPWaveL = length;
    set.OnPWaveA = height;
    set.OnPTopL = 4;
    set.OnPBotL = 8;
    return set;
}

TEST(WaveLineJob, TheFormsFillTheLineWithWholeWaves)
{
    struct Row
    {
        WaveForm form;
        double length;
        int points;
        TGRect bounds; ///< of the nodes; the line runs to the right from (0, 0)
    };
    // The number of waves is the length divided by the wave length, rounded down, and the waves
    // are stretched to fill the line. A frieze of 100 with waves of 40 has 2 waves of 6 points and
    // a starting point. Wave and zigzag swing to both sides of the line, while the other forms
    // stand on it.
    const Row rows[] = {
        {WaveForm::wave, 200, 3 * 41, {0, -5, 200, 5}},
        {WaveForm::wave, 15, 3 * 5, {0, -5, 15, 5}}, // never less than two half waves
        {WaveForm::zigZag, 200, 22, {0, -5, 200, 5}},
        {WaveForm::rack, 210, 1 + 5 * 4 + 1, {0, -10, 210, 0}},
        {WaveForm::frieze, 100, 1 + 2 * 6, {0, -10, 100, 0}},
        {WaveForm::oWave, 100, 3 * 11, {0, -10, 100, 0}},
        {WaveForm::tile, 100, 3 * 9, {0, -10, 100, 0}},
        {WaveForm::scallop, 100, 3 * 5, {0, -10, 100, 0}},
    };
    for (const Row& row : rows) {
        // The comparison relies on wave and zigZag coming first in the enumeration.
        const double wave = row.form <= WaveForm::zigZag ? 20 : 40;
        const TGObject result = WaveLineJob(nullptr, OnPaper(row.form, wave, 10))
                                    .ConvertLineToWave(LineShape({0, 0}, {row.length, 0}), false);
        const std::vector<TGPoint> points = result.PolygonRef().Points();
        EXPECT_EQ(points.size(), row.points) << int(row.form);
        TGRect nodes;
        // A Bézier polygon stores three points per node with the node in the middle, so the loop
        // starts at index 1 and takes every third. An ordinary polygon starts at 0.
        const size_t step = result.ObjectType() == T::bez ? 3 : 1;
        for (size_t i = step / 2; i < points.size(); i += step)
            nodes |= TGRect(points[i].h, points[i].v, points[i].h + 1e-9, points[i].v);
        for (const double difference : {nodes.left - row.bounds.left, nodes.top - row.bounds.top,
                                        nodes.right - row.bounds.right, nodes.bottom - row.bounds.bottom})
            EXPECT_NEAR(difference, 0, 1e-6) << int(row.form);
    }
}

/// Due to rounding, 15 mm at 30° are slightly less than three times 5 mm.
TEST(WaveLineJob, RoundingCostsNoWaveAndTinyWavesAreBounded)
{
    constexpr double kMM = 72 / 25.4;
    TGPoint end(15 * kMM, 0);
    end.Rotate(-std::numbers::pi / 6);
    const auto points = [](const TGObject& object) { return object.PolygonRef().size(); };
    EXPECT_EQ(points(WaveLineJob(nullptr, OnPaper(WaveForm::frieze, 5 * kMM, 5))
                         .ConvertLineToWave(LineShape({0, 0}, end), false)),
              1 + 3 * 6);
    // 400 / 0.001 would be 400000 waves; the job stops at 32767.
    EXPECT_EQ(points(WaveLineJob(nullptr, OnPaper(WaveForm::frieze, 0.001, 5))
                         .ConvertLineToWave(LineShape({0, 0}, {400, 0}), false)),
              1 + 32767 * 6);
    // A wave length of zero gives an empty object instead of a division without end.
    EXPECT_TRUE(WaveLineJob(nullptr, OnPaper(WaveForm::frieze, 0, 5))
                    .ConvertLineToWave(LineShape({0, 0}, {400, 0}), false)
                    .EmptyObject());
}

class WavyLineTool : public ProceduralScenario
{
protected:
    WavyLineTool()
    {
        // The settings are in place before the tool is chosen, and the destructor resets them for
        // other tests.
        g2DWaveSet = OnPaper(WaveForm::zigZag, 40, 10);
        Choose(fwWavyLineToolID);
    }
    ~WavyLineTool() override { g2DWaveSet = {}; }

    void ClickWith(const std::vector<Qt::Key>& keys, TGPoint point)
    {
        for (const Qt::Key key : keys)
            player->KeyDown(key);
        Clicking(point);
        for (const Qt::Key key : keys)
            player->KeyUp(key);
        player->Run();
    }
};

TEST_F(WavyLineTool, DrawsAWaveAndBeepsWhereTheSizeIsOfNoUse)
{
    Drag({100, 100}, {300, 100});
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(SameShapes(
        {Objects()[0]},
        {WaveLineJob(db, g2DWaveSet).ConvertLineToWave(LineShape({100, 100}, {300, 100}), false)}));
    const quint64 before = UndoPlace();
    g2DWaveSet.OnPWaveL = 0;
    Drag({100, 200}, {300, 200});
    EXPECT_EQ(Objects().size(), 1);
    // A useless size leaves no undo step behind either.
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(WavyLineTool, FillsARectangleAndReplacesALine)
{
    TGObject room = BoxShape(T::rect, {100, 100, 300, 140});
    room.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    room.SetFillPattern(kBlackPat());
    room.SetPenPattern(kNonePat());
    Given({room, LineShape({100, 200}, {300, 200})});
    ClickWith({Qt::Key_Alt}, {100, 120});
    ASSERT_EQ(Objects().size(), 3);
    // The wave lies in front and takes neither the label nor the fill. Its pen is black although
    // the rectangle has none, as it would be invisible otherwise.
    EXPECT_FALSE(Objects()[2].LiveArea() || Objects()[2].Filled());
    EXPECT_EQ(Objects()[2].PenPattern(), kBlackPat());
    EXPECT_NEAR(Objects()[2].Bounds().Height(), 40, 1e-6);
    // Filling sets the stored height from 10 to the 40 of the rectangle.
    EXPECT_EQ(g2DWaveSet.OnPWaveA, 40);
    ClickWith({Qt::Key_Alt, Qt::Key_Shift}, {200, 200});
    ASSERT_EQ(Objects().size(), 3);
    // With Shift, the wave takes the line's place in the list, so the number of objects stays the
    // same.
    EXPECT_EQ(Objects()[1].ObjectType(), T::poly);
}

TEST_F(WavyLineTool, CountsAtTheScaleOfTheRectangleAndLiesBesideIt)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    db->SetEffectiveScale(20);
    Given({BoxShape(T::rect, {100, 100, 300, 140})});
    g2DWaveSet.ToScale = true;
    // A real length of 800 is 40 on paper at scale 20. At scale 50 it would be 16, so the
    // comparison at the end shows which scale was used.
    g2DWaveSet.WaveLgt = 40 * 20;
    ClickWith({Qt::Key_Alt}, {100, 120});
    const Shapes expected = Objects();
    Undo();
    db->AddLayer();
    db->SetEffectiveScale(50);
    ClickWith({Qt::Key_Alt}, {100, 120});
    // The wave belongs on the layer of its rectangle, and the current layer stays empty.
    EXPECT_TRUE(Objects().empty());
    db->SetCurrentLayerIndex(0);
    EXPECT_EQ(Objects().size(), 2);
    EXPECT_TRUE(SameShapes(Objects(), expected));
}

} // namespace
