/*
 * Tests the tools that make one shape, or one set of lines, from a few clicks: rectangles, ovals,
 * arcs, polygons, strokes, points, centre lines and dimensions. Many tests run through a table
 * whose rows name a tool, its clicks and the result. The loop chooses the tool, clicks, compares
 * the whole drawing with the result and then undoes it, since anything left over would spoil the
 * next row. Tools also read settings from TGUserDefaults, which have to be set before the clicks.
 */
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Scenario.h"

#include <QAbstractButton>

#include <numbers>

namespace {

using SimpleTools = Scenario;
using T = TGObjectType;

// The box is that of the shape before it is turned about its middle; the angle is in radians, as
// atan2 gives it.
TGObject Turned(T kind, const TGRect& box, double angle)
{
    TGObject object(kind);
    object.SetUnRtRect(box);
    object.SetRotationAngle(angle);
    return object;
}

TEST_F(SimpleTools, EachBuildsItsShapeFromItsClicks)
{
    // The points that the rows use for this circle lie exactly 50 from its centre, along an axis
    // or by a triangle of 30, 40 and 50.
    const TGObject circle = CircleShape({200, 200}, 50);
    // For the rotated shapes the second click gives only the direction, and the third is the
    // corner opposite the first. From (200, 100) to (250, 200) it is 100 along the slope of 3 to 4
    // and 50 across it, hence a box of 100 by 50 around the midpoint (225, 150).
    const double slant = std::atan2(3, 4);
    // ArcShape takes start and sweep in degrees, clockwise from the top. Around (200, 200), the
    // point (200, 150) is at 0, (250, 200) at 90 and (150, 200) at 270. An arc clicked from the
    // top by the left to the right is therefore expected as 270 degrees from 90.
    const struct
    {
        TGToolID tool;
        std::vector<TGPoint> clicks;
        TGObject shape;
    } rows[] = {
        {rectangleToolID, {{300, 250}, {100, 100}}, BoxShape(T::rect, {100, 100, 300, 250})},
        {ovalToolID, {{100, 100}, {300, 250}}, BoxShape(T::oval, {100, 100, 300, 250})},
        {rotatedRectangleToolID,
         {{200, 100}, {240, 130}, {250, 200}},
         Turned(T::rtRect, {175, 125, 275, 175}, slant)},
        {rotatedOvalToolID,
         {{200, 100}, {240, 130}, {250, 200}},
         Turned(T::rOval, {175, 125, 275, 175}, slant)},
        {ovalByRadiusToolID, {{200, 200}, {230, 240}}, circle},
        {ovalByDiameterToolID, {{170, 160}, {230, 240}}, circle},
        {oval3PtToolID, {{150, 200}, {230, 160}, {200, 250}}, circle},
        {arcByRadiusToolID, {{200, 200}, {200, 150}, {300, 200}}, ArcShape({200, 200}, 50, 0, 90)},
        {arcByDiameterToolID, {{150, 200}, {250, 200}}, ArcShape({200, 200}, 50, 270, 180)},
        {arc3PtToolID, {{200, 150}, {150, 200}, {250, 200}}, ArcShape({200, 200}, 50, 90, 270)},
        {arcByChordToolID, {{150, 200}, {250, 200}, {400, 250}}, ArcShape({200, 200}, 50, 90, 180)},
        {elipticalArcToolID, {{200, 150}, {300, 200}}, ArcShape({100, 150, 300, 250}, 0, 90)},
    };
    for (const auto& row : rows) {
        Choose(row.tool);
        SCOPED_TRACE(qPrintable(CurrentTool()->ToolName()));
        Clicks(row.clicks);
        EXPECT_FALSE(InEntry());
        // Stops here on failure, since the next line needs an object to look at.
        ASSERT_TRUE(SameShapes(Objects(), {row.shape}));
        EXPECT_EQ(Objects()[0].Attributes(), CurrentTool()->Attributes());
        Undo();
    }
}

TEST_F(SimpleTools, WithShiftTheLastClickMakesShapesAsHighAsWide)
{
    const double slant = std::atan2(3, 4);
    constexpr TGRect kSquare(100, 100, 300, 300);
    // The longer side decides, and the shape grows away from the first click. From (100, 100) to
    // (300, 210) it is 200 by 110, which becomes 200 by 200; from (300, 300) to (290, 100) the 10
    // becomes 200 towards the left. The rotated box of 100 by 50 becomes 100 by 100, which moves
    // its middle to (210, 170).
    const struct
    {
        TGToolID tool;
        std::vector<TGPoint> clicks;
        TGObject shape;
    } rows[] = {
        {rectangleToolID, {{100, 100}, {300, 210}}, BoxShape(T::rect, kSquare)},
        {rectangleToolID, {{300, 300}, {290, 100}}, BoxShape(T::rect, kSquare)},
        {ovalToolID, {{300, 100}, {100, 120}}, BoxShape(T::oval, kSquare)},
        {rotatedRectangleToolID,
         {{200, 100}, {240, 130}, {250, 200}},
         Turned(T::rtRect, {160, 120, 260, 220}, slant)},
        {rotatedOvalToolID,
         {{200, 100}, {240, 130}, {250, 200}},
         Turned(T::rOval, {160, 120, 260, 220}, slant)},
        {elipticalArcToolID, {{200, 150}, {300, 200}}, ArcShape({200, 250}, 100, 0, 90)},
    };
    for (const auto& row : rows) {
        Choose(row.tool);
        SCOPED_TRACE(qPrintable(CurrentTool()->ToolName()));
        // The earlier clicks are made without Shift, so that its effect on the last one is tested
        // alone.
        Clicks({row.clicks.begin(), row.clicks.end() - 1});
        Hold(Qt::Key_Shift);
        Click(row.clicks.back());
        LetGo(Qt::Key_Shift);
        ASSERT_TRUE(SameShapes(Objects(), {row.shape}));
        Undo();
    }
}

TEST_F(SimpleTools, ATypedRadiusNeedsNoMoveOfThePointer)
{
    TGUserDefaults::SetRPolyInscribed(true);
    TGUserDefaults::SetRPolyNumberOfSides(4);
    // One inch is 72 points. Without a move of the pointer the length goes to the right, so the
    // oval by diameter has its centre at (272, 200), a typed radius away from the click.
    const std::pair<TGToolID, TGObject> rows[] = {
        {ovalByRadiusToolID, CircleShape({200, 200}, 72)},
        {ovalByDiameterToolID, CircleShape({272, 200}, 72)},
        {regularPolygonToolID, PolyShape({{272, 200}, {200, 272}, {128, 200}, {200, 128}, {272, 200}})},
    };
    for (const auto& [tool, shape] : rows) {
        Choose(tool);
        SCOPED_TRACE(qPrintable(CurrentTool()->ToolName()));
        Click({200, 200});
        Key(Qt::Key_Tab);
        Type("1\"");
        Key(Qt::Key_Return);
        EXPECT_FALSE(InEntry());
        ASSERT_EQ(Objects().size(), 1u);
        // Compares the boxes around the shapes, not their points, so it does not matter at which
        // corner the polygon starts.
        EXPECT_TRUE(
            SameShapes({BoxShape(T::rect, Objects()[0].Bounds())}, {BoxShape(T::rect, shape.Bounds())}));
        Undo();
    }
    TGUserDefaults::ResetRPolyInscribed();
    TGUserDefaults::ResetRPolyNumberOfSides();
}

TEST_F(SimpleTools, ARoundRectangleHasTheRadiusThatWasTyped)
{
    Choose(roundRectangleToolID);
    // The radius is typed before the first click, and the entry that follows must use it.
    Keys({Qt::Key_Shift, Qt::Key_Tab});
    Type("1/4\"");
    Key(Qt::Key_Return);
    Clicks({{100, 100}, {300, 250}});
    ASSERT_EQ(Objects().size(), 1u);
    // A quarter of an inch is 18 points; OvalRad gives the whole width of the rounding, twice the
    // radius.
    EXPECT_EQ(Objects()[0].OvalRad(), 2 * 18);
    TGUserDefaults::ResetRoundRectCornerRadius();
}

TEST_F(SimpleTools, AnArcByRadiusGoesTheWayOfThePointer)
{
    Choose(arcByRadiusToolID);
    Clicks({{200, 200}, {200, 150}});
    // The pointer goes from the top by the left to the bottom before the click on the right, so
    // the arc runs three quarters of the circle anticlockwise: -270 degrees. The same clicks
    // without these moves give 90 degrees, as in the first table.
    for (const TGPoint& way : {TGPoint(120, 190), TGPoint(200, 290)})
        Move(way);
    Click({300, 200});
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_NEAR(Objects()[0].ArcAngle(), -1.5 * std::numbers::pi, 1e-9);
}

TEST_F(SimpleTools, ARegularPolygonHasThreeSidesAtLeast)
{
    TGUserDefaults::SetRPolyNumberOfSides(0);
    Choose(regularPolygonToolID);
    Clicks({{200, 200}, {250, 200}});
    ASSERT_EQ(Objects().size(), 1u);
    // Three corners, with the first repeated at the end to close the outline.
    EXPECT_EQ(Outline(Objects()[0]).size(), 4u);
}

TEST_F(SimpleTools, AStrokeIsOneObjectFromWhereItBegan)
{
    Choose(freehandToolID);
    constexpr Qt::ApplicationAttribute kMergesMovements = Qt::AA_CompressHighFrequencyEvents;
    QCoreApplication::setAttribute(kMergesMovements); // as on most desktops
    Press({0, 0});
    // The tool turns merging off while the button is down, so that no movement of the stroke is
    // lost, and must restore it on release.
    EXPECT_FALSE(QCoreApplication::testAttribute(kMergesMovements));
    for (const TGPoint& way : {TGPoint(20, 3), TGPoint(40, 0), TGPoint(60, 0)})
        Move(way);
    Release({80, 0});
    EXPECT_TRUE(QCoreApplication::testAttribute(kMergesMovements));
    // (60, 0) is dropped because it lies on the straight way from (40, 0) to (80, 0); (20, 3) is
    // off the line and stays.
    EXPECT_TRUE(SameShapes(Objects(), {PolyShape({{0, 0}, {20, 3}, {40, 0}, {80, 0}})}));
}

TEST_F(SimpleTools, APointLiesWhereTheButtonIsReleased)
{
    Choose(pointToolID);
    Click({100, 100});
    // A drag makes one point, at its end, and none where the button went down.
    Drag({200, 200}, {260, 240});
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects()[0].Bounds().MidPt(), TGPoint(100, 100));
    EXPECT_EQ(Objects()[1].Bounds().MidPt(), TGPoint(260, 240));
}

TEST_F(SimpleTools, APointLooksAsTheStripSays)
{
    Choose(pointToolID);
    const auto strip = DrawingToolOf(CurrentTool())->toolSettingsViewController();
    for (const int style : {5, 2}) {
        // The buttons count from 0 but the styles from 1.
        strip->findChild<QAbstractButton*>(u"pointStyleControl%1"_qs.arg(style - 1))->click();
        TGUserDefaults::SetPointSize(style * 2);
        Click({style * 50.0, 100});
        EXPECT_EQ(Objects().back().PointStyle(), style);
        EXPECT_EQ(Objects().back().PointSize(), style * 2);
    }
}

TEST_F(SimpleTools, AClickOnACircleGivesOneSetOfCentreLines)
{
    Given({CircleShape({200, 200}, 50)});
    Choose(centerLineToolID);
    const quint64 before = UndoPlace();
    // Nothing lies here, so the click must not leave a step to undo. The next one, at (230, 240),
    // is on the circle.
    Click({400, 400});
    EXPECT_EQ(UndoPlace(), before);
    Click({230, 240});
    ASSERT_EQ(Objects().size(), 3u);
    EXPECT_TRUE(Objects().back().Attributes().Dash());
    // Both centre lines belong to one step, so a single Undo leaves the circle alone.
    Undo();
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(SimpleTools, DimensionsMeasureWhatIsClicked)
{
    // The first line is 144 points long, two inches. The second leaves its start at 45 degrees,
    // and the third is parallel to the first, so those two have no angle between them.
    Given({LineShape({100, 300}, {244, 300}), LineShape({100, 300}, {200, 200}),
           LineShape({100, 400}, {300, 400})});
    const QString twoInches = "^2\"^";
    // For the angle between two lines, the third click chooses which one is measured. Seen from
    // the corner at (100, 300), (210, 260) and (40, 325) lie in the two opposite openings of 45
    // degrees, while (80, 230) and (40, 280) lie in one of 135.
    const struct
    {
        TGToolID tool;
        std::vector<TGPoint> clicks;
        QString says; ///< null if the clicks create no dimension
    } rows[] = {
        {extensionLineToolID, {{300, 100}, {444, 100}, {370, 60}}, twoInches},
        {dimensionFaceToolID, {{170, 300}, {170, 340}}, twoInches},
        {dimensionFaceToolID, {{500, 100}}, {}},
        {angularDimension2LineToolID, {{200, 300}, {150, 250}, {210, 260}}, "45"},
        {angularDimension2LineToolID, {{200, 300}, {150, 250}, {40, 325}}, "45"},
        {angularDimension2LineToolID, {{200, 300}, {150, 250}, {80, 230}}, "135"},
        {angularDimension2LineToolID, {{200, 300}, {150, 250}, {40, 280}}, "135"},
        {angularDimension2LineToolID, {{200, 300}, {200, 400}}, {}},
        {angularDimension4PtToolID, {{400, 300}, {500, 300}, {400, 200}, {460, 240}}, "90"},
    };
    for (const auto& row : rows) {
        Choose(row.tool);
        SCOPED_TRACE(qPrintable(CurrentTool()->ToolName()));
        Clicks(row.clicks);
        EXPECT_FALSE(InEntry());
        ASSERT_EQ(Objects().size(), row.says.isNull() ? 3u : 4u);
        if (row.says.isNull())
            continue;
        EXPECT_TRUE(TextOf(Objects().back()).contains(row.says)) << qPrintable(TextOf(Objects().back()));
        Undo();
    }

    // Shift constrains both sides of an angle.
    Choose(angularDimension4PtToolID);
    Click({400, 300});
    Hold(Qt::Key_Shift);
    // As clicked, the sides would make an angle of about 96 degrees. Shift turns them level and
    // upright, which gives 90.
    Clicks({{500, 306}, {396, 200}});
    LetGo(Qt::Key_Shift);
    Click({460, 240});
    EXPECT_TRUE(TextOf(Objects().back()).contains("90")) << qPrintable(TextOf(Objects().back()));
}

} // namespace
