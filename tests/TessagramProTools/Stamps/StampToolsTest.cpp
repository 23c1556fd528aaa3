/*
 * Stamps holes and polygons at various drawing scales and checks their size on paper. Sizes are
 * stored as real measures, so a stamped shape measures the setting divided by the scale. The
 * fixture first stores known sizes, because settings are shared between tests, and the tests then
 * change them through Set or by gestures. Polygons have two modes on their tool card, stamping a
 * set size or drawing up to the pointer, and each polygon test chooses its own.
 */
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/SettingScenario.h"

namespace {

using T = TGObjectType;

class StampTools : public SettingScenario
{
protected:
    StampTools()
    {
        Set("FCCircleDia", 54.0);
        Set("FCCircleDiaIsChanged", false);
        Set("RgPlyChoices",
            QVariantMap{{"TheDia", 54.0}, {"NbrSides", 6}, {"FlipPoly", false}, {"PolyByDia", false}});
    }
    void Stamp(const TGPoint& point)
    {
        // The button is held for a moment without moving, unlike in a plain click.
        Pressing(point).After(0.2);
        Releasing(point).Run();
    }
};

TEST_F(StampTools, AHoleHasTheSetDiameterAtAnyScale)
{
    Choose(fwFixedCircleToolID);
    Stamp({200, 300});
    EXPECT_TRUE(SameShapes(Objects(), {CircleShape({200, 300}, 27)}));
    Given({CircleShape({400, 300}, 80)});
    SetScale(50);
    // An Alt-click on a circle takes over its diameter: 160 on paper at scale 50 is stored as 160
    // * 50 = 8000.
    With({Qt::Key_Alt}, [&] { Clicking({480, 300}); });
    EXPECT_EQ(Setting("FCCircleDia"), 8000);
    Stamp({200, 100});
    EXPECT_TRUE(SameShapes({Last()}, {CircleShape({200, 100}, 80)}));
}

TEST_F(StampTools, ASizeThatNobodyHasChangedIsAsLargeOnPaperAtEachScale)
{
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 1));
    // The change of units has turned the grid snap on again.
    db->SetGridSnap(false);
    const double radius = Millimeters2Points(10);
    const auto expectHole = [&](double expected) {
        Stamp({200, 300});
        EXPECT_TRUE(SameShapes({Last()}, {CircleShape({200, 300}, expected)}));
    };
    for (const double scale : {50, 1, 100}) {
        // Leaving the tool and choosing it again lets it adapt the unchanged diameter to the new
        // scale.
        Choose(selectionToolID);
        SetScale(scale);
        Choose(fwFixedCircleToolID);
        EXPECT_NEAR(Setting("FCCircleDia").toDouble(), 2 * radius * scale, 1e-9);
        expectHole(radius);
    }
    // A diameter other than the standard one is kept when the scale changes: 1000 / 10 = 100 on
    // paper, hence a radius of 50.
    Set("FCCircleDia", 1000.0);
    Choose(selectionToolID);
    SetScale(10);
    Choose(fwFixedCircleToolID);
    expectHole(50);
}

TEST_F(StampTools, ABoltHeadHasItsSizeAcrossFlatsAtAnyScale)
{
    FindToolCard(fwRegularPolygonToolID)->mode->SetMode(0);
    Choose(fwRegularPolygonToolID);
    SetScale(50);
    Set("RgPlyChoices", QVariantMap{{"TheDia", 1000.0}});
    Stamp({200, 300});
    // 1000 / 50 = 20, measured between the flats at the top and bottom.
    EXPECT_NEAR(Last().Bounds().Height(), 20, 1e-6);
    // Rotated by half a side, it has its flats on the left and right.
    Pressing({200, 200}).After(0.2).KeyDown(Qt::Key_Alt).KeyUp(Qt::Key_Alt).Move(At({200, 210}));
    Releasing({200, 210}).Run();
    EXPECT_NEAR(Last().Bounds().Width(), 20, 1e-6);
    // The head follows the pointer until the release, so its centre is at 210, not at the 200 of
    // the press.
    EXPECT_NEAR(Last().Bounds().MidPt().v, 210, 1e-6);
}

TEST_F(StampTools, APolygonIsDrawnUpToThePointer)
{
    FindToolCard(fwRegularPolygonToolID)->mode->SetMode(1);
    Choose(fwRegularPolygonToolID);
    Set("RgPlyChoices", QVariantMap{{"NbrSides", 4}, {"PolyByDia", true}});
    Dragging({200, 300}, {200, 350}).Run();
    // With PolyByDia a corner lies at the pointer, 50 from the centre.
    const TGObject square = PolyShape({{250, 300}, {200, 250}, {150, 300}, {200, 350}, {250, 300}});
    EXPECT_TRUE(SameShapes({Last()}, {square}));
    Pressing({400, 300}).Move(At({400, 340}));
    Typing({"2"});
    Releasing({400, 340}).Run();
    // The typed 2 inches, 144 points, count as the diameter and override the 80 that the pointer
    // would give.
    EXPECT_NEAR(Last().Bounds().Height(), 144, 1e-6);
    // With Shift, the polygon rotates with the pointer. Here, a side faces the pointer.
    Set("RgPlyChoices", QVariantMap{{"PolyByDia", false}});
    Pressing({400, 300}).KeyDown(Qt::Key_Shift).Move(At({450, 300}));
    Releasing({450, 300}).KeyUp(Qt::Key_Shift).Run();
    EXPECT_TRUE(
        SameShapes({Last()}, {PolyShape({{450, 250}, {450, 350}, {350, 350}, {350, 250}, {450, 250}})}));
}

} // namespace
