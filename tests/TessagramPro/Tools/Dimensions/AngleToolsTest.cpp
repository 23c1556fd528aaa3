/*
 * Plays clicks, pointer moves, keys and typed input into the angle and pitch tools and checks the
 * dimensions they leave in the drawing. A test chooses a tool by name, feeds it points in the
 * order the tool expects, then reads Objects(), Measures() or Values(). Vertical coordinates grow
 * downwards, so a smaller second number lies higher on the sheet.
 */
#include "TessagramPro/DimensionScenario.h"
#include "TessagramPro/Tools/Dimensions/DimArcSettings.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"

namespace {

using AngleTools = DimensionScenario;

} // namespace

TEST_F(AngleTools, MeasureWhatIsClickedInOneStep)
{
    // In the angles by points the first click is the vertex: from (100, 300) the next two lie at
    // 0° and 45°. With four points the last picks the side, so (260, 250) inside the wedge gives
    // 45° and (60, 320) outside it gives 315°. The pitched line rises 100 over 200, which is 6 in
    // 12.
    const std::tuple<const char*, std::vector<TGPoint>, QString> cases[] = {
        {"Angle, 3 Clicks", {{100, 300}, {200, 300}, {180, 220}}, "45°"},
        {"Angle, 4 Points", {{100, 300}, {200, 300}, {200, 200}, {260, 250}}, "45°"},
        {"Angle, 4 Points", {{100, 300}, {200, 300}, {200, 200}, {60, 320}}, "315°"},
        {"Angle, 2 Faces", {{450, 300}, {400, 250}, {460, 260}}, "90°"},
        {"Dimension, Pitch", {{600, 250}, {600, 200}}, "6.00"},
    };
    const std::vector<TGObject> scene{LineShape({400, 300}, {500, 300}), LineShape({400, 200}, {400, 290}),
                                      LineShape({500, 300}, {700, 200})};
    Given(scene);
    for (const auto& [name, points, value] : cases) {
        SCOPED_TRACE(name);
        const quint64 before = UndoPlace();
        ChooseNamed(name);
        ClickThrough(points);
        EXPECT_TRUE(Values().contains(value)) << Values().join(u'/').toStdString();
        EXPECT_FALSE(InEntry());
        // A single Undo must take back the whole measurement, however many clicks it took.
        Undo();
        EXPECT_EQ(UndoPlace(), before);
        EXPECT_TRUE(SameShapes(Objects(), scene));
    }
}

TEST_F(AngleTools, ThePitchOfARampIsDrawnTrueAndNoWiderThanTheSheet)
{
    constexpr unsigned long kTriangle = 2;
    Given({LineShape({100, 300}, {600, 290})});
    ChooseNamed("Dimension, Pitch");
    const double textSize = GetToolTextAttributes(db, CurrentTool()).FontSize();
    ClickThrough({{300, 296}, {300, 340}});
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_EQ(Objects()[1].GroupList().size(), 3) << "the triangle stands beside the ramp, not beyond it";
    const TGRect triangle = Objects()[1].GroupList()[kTriangle].Bounds();
    EXPECT_NEAR(triangle.Width(), 10 * textSize, 1);
    // The ramp rises 10 over 500, so a true triangle is 50 times as wide as high.
    EXPECT_NEAR(triangle.Width() / triangle.Height(), 50, 1);
}

TEST_F(AngleTools, ArrowsComeBackInsideWhereThereIsRoom)
{
    ChooseNamed("Angle, 4 Points");
    // The first pass moves the pointer about 22 from the vertex, where the arc is short, before
    // clicking far out; nothing of that short arc may linger.
    for (const TGPoint& passed : {TGPoint(120, 290), TGPoint(300, 200)}) {
        Clicking({100, 300});
        Clicking({200, 300});
        Clicking({200, 200});
        player->Move(At(passed));
        ClickThrough({{300, 200}});
        ASSERT_EQ(Objects().size(), 1);
        EXPECT_TRUE(Objects()[0].GroupList()[kFirstOutsideArrowPart].EmptyObject());
        Undo();
    }
}

TEST_F(AngleTools, ATypedRadiusPlacesTheArc)
{
    ChooseNamed("Angle, 4 Points");
    Clicking({100, 300});
    Clicking({200, 300});
    Clicking({200, 200});
    player->Move(At({260, 250}));
    // Two inches at 72 units each make a radius of 144 and a width of 288, although the pointer is
    // about 168 from the vertex.
    Typing({"2\""}).Run();
    ASSERT_EQ(Measures().size(), 1);
    EXPECT_NEAR(Measures()[0].UnRtRect().Width(), 288, 1e-6);
}

TEST_F(AngleTools, ATextAlongTheArcStandsInItsLine)
{
    const QScopedValueRollback settings(gDimArcSet);
    gDimArcSet.RotText = true;
    Given({ArcShape({400, 300}, 144, 0, 90)});
    ChooseNamed("Angle, 3 Clicks");
    ClickThrough({{100, 300}, {200, 300}, {180, 220}});
    ChooseNamed("Dual Dimension, Face"); // measures the length of the arc
    ClickThrough({{400 + 144 * std::sqrt(0.5), 300 - 144 * std::sqrt(0.5)}, {540, 160}});
    ASSERT_EQ(Measures().size(), 2);
    for (TGObject arc : Measures()) {
        InitDimArcTxtLoc(arc); // as after each change
        // The middle of the unrotated rectangle is the centre of the arc, so the text must lie one
        // radius away from it.
        EXPECT_NEAR(LineLength(arc.TextRect().MidPt(), arc.UnRtRect().MidPt()), arc.UnRtRect().Width() / 2,
                    1e-6);
    }
}

TEST_F(AngleTools, AClickWithAltAndShiftMeasuresAnArc)
{
    Given({ArcShape({400, 300}, 100, 0, 90)});
    ChooseNamed("Angle, 2 Faces");
    player->KeyDown(Qt::Key_Alt).KeyDown(Qt::Key_Shift);
    Clicking({400 + 100 * std::sqrt(0.5), 300 - 100 * std::sqrt(0.5)});
    player->KeyUp(Qt::Key_Shift).KeyUp(Qt::Key_Alt).Run();
    EXPECT_EQ(Values(), QStringList{"90°"});
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(Measures()[0].Attributes().ArrowAtStart() && Measures()[0].Attributes().ArrowAtEnd());
}
