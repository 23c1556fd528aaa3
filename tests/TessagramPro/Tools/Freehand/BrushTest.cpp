/*
 * Tests how brush strokes become ink, from the outline of a nib up to the tool used with mouse and
 * keys. A BrushStroke gets its points from Add and turns them into an object, or paints along an
 * existing shape with Along. Many tests draw the result on a page and compare pictures, either
 * with a stored one or with the same ink made in another way. The tool tests play gestures on a
 * canvas and look at the objects that are left. The brush settings are global there, so the
 * fixture resets them before and after each test.
 */
#include "Harness/Pictures.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Freehand/BrushOutline.h"
#include "TessagramPro/Tools/Freehand/BrushStroke.h"
#include "TessagramPro/Tools/Freehand/SquiggleSettings.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Geometry/Cuts.h"

#include <QTabletEvent>

using T = TGObjectType;

namespace {

const TGToolID kBrush = TGUUID::Literal("c0a7f3c2-41b9-4d7e-9d53-6f1f2a9b7e44");

TEST(BrushOutline, ANibIsAsWideAsItStandsAcrossTheStroke)
{
    struct Row
    {
        BrushNib nib;
        double penAngle, strokeAngle, width;
    };
    const Row rows[] = {
        {{BrushNib::flat}, 90, 0, 20},          {{BrushNib::flat}, 60, 30, 10},
        {{BrushNib::ellipse, 0.5}, 30, 30, 20}, {{BrushNib::ellipse, 0.5}, 30, 120, 10},
        {{BrushNib::ellipse}, 0, 75, 20},       {{BrushNib::band}, 0, 75, 20},
    };
    for (const Row& row : rows) {
        // The sine is negated because angles run counterclockwise while the vertical coordinate
        // grows downwards.
        const TGPoint end =
            TGPoint(100 * std::cos(DegToRad(row.strokeAngle)), -100 * std::sin(DegToRad(row.strokeAngle)));
        TGObject outline =
            BrushOutline(BrushPieces({{{}, 10, row.penAngle}, {end, 10, row.penAngle}}, row.nib), false);
        TGPolygonRef points = outline.PolygonRef();
        // Once the stroke lies flat, the height of its bounds is its width.
        points.Rotate(DegToRad(row.strokeAngle), {}); // horizontal again
        EXPECT_NEAR(points.Bounds().Height(), row.width, 0.2) << row.penAngle << ", " << row.strokeAngle;
    }
}

// At the bend of this V, one side of the outline has an outer corner and the other an inner one.
// Drawn as a smooth path, neither may be rounded off, so both pictures must agree almost entirely.
TEST(BrushOutline, KeepsCornersThatTurnEitherWayAsASmoothPathToo)
{
    const auto sheet = [](bool smooth) {
        const std::vector<BrushSample> samples{{{20, 20}, 10, 60}, {{110, 70}, 10, 60}, {{200, 20}, 10, 60}};
        return DrawnOnPage({0, 0, 220, 100}, 2, [&](TGStrokeworks* env) {
            const TGObject ink = BrushOutline(BrushPieces(samples, BrushNib{BrushNib::flat}), smooth);
            DrawItem(env, &ink);
        });
    };
    EXPECT_TRUE(SamePicture(sheet(true), sheet(false), "corners", {.share = 0.0001}));
}

/// Draws a wavy stroke with varying pressure, and a loop, with each kind of brush; then shapes.
TEST(BrushStroke, LooksLikeInk)
{
    std::vector<aSketchRec> sets(8);
    const short brushes[] = {3, 7, 12, 12, 12, 22, 17, 12};
    for (size_t i = 0; i < sets.size(); ++i)
        sets[i].CurrBrushID = brushes[i];
    // CurrentBrush depends on CurrBrushID, so the loop above has to choose the brush first; this
    // changes the settings of the chosen one. Rows 2, 3, 4 and 7 share a brush number and differ
    // by these lines.
    sets[3].CurrentBrush().BrushType = kEllipticalBrush;
    sets[4].CurrentBrush().BrushType = kNarrowEllipticalBrush;
    sets[7].ConvertToBez = true;
    const QImage sheet = DrawnOnPage({0, 0, 560, 640}, 1, [&](TGStrokeworks* env) {
        for (size_t row = 0; row < sets.size(); ++row) {
            BrushStroke stroke(sets[row]);
            for (double t = 0; t <= 1; t += 0.005) {
                const double turn = 4 * std::numbers::pi * t;
                // Rows are 80 apart, so the eight of them fill the height of 640. The pressure
                // follows half a sine wave, from 0 at the start to 1 in the middle and back to 0.
                // Row 6 passes false as the first value of the pen, unlike the others.
                stroke.Add({30 + 230 * t - 30 * std::sin(turn * 1.5), 40 + 80. * row - 26 * std::cos(turn)},
                           {row != 6, std::sin(t * std::numbers::pi), 45}, 2);
            }
            const TGObject ink = stroke.Object();
            DrawItem(env, &ink);
            const TGObject shapes[] = {LineShape({300, 20 + 80. * row}, {340, 60 + 80. * row}),
                                       BoxShape(T::rect, {360, 20 + 80. * row, 410, 60 + 80. * row}),
                                       CircleShape({450, 40 + 80. * row}, 22),
                                       ArcShape({510, 50 + 80. * row}, 26, 270, 180)};
            for (const TGObject& shape : shapes) {
                // The same stroke object paints the shapes after it has drawn its own points, so
                // Along has to work with a stroke that is already in use.
                const TGObject painted = stroke.Along(shape);
                DrawItem(env, &painted);
            }
        }
    });
    EXPECT_TRUE(MatchesPicture(sheet, "Brushes"));
}

// All points lie on one straight slope, so the smooth path has no reason to bend, whatever its
// strength. The object type is checked as well, because two equal pictures would not show whether
// a path was really made.
TEST(BrushStroke, HasStraightSidesAndRoundEndsAsASmoothPathToo)
{
    const auto sheet = [](bool smooth, int strength) {
        return DrawnOnPage({0, 0, 220, 100}, 2, [&](TGStrokeworks* env) {
            aSketchRec set;
            set.ConvertToBez = smooth;
            set.BezSmooth = strength;
            BrushStroke stroke(set);
            for (double h = 20; h <= 200; h += 3)
                stroke.Add({h, 20 + h / 4}, {}, 2);
            const TGObject ink = stroke.Object();
            EXPECT_EQ(ink.ObjectType(), smooth ? T::bez : T::poly);
            DrawItem(env, &ink);
        });
    };
    for (const int strength : {0, 3})
        EXPECT_TRUE(SamePicture(sheet(false, strength), sheet(true, strength), "straight", {.share = 0.001}));
}

TEST(BrushStroke, KeepsTheTipWhereItTurnsBackOnItself)
{
    aSketchRec set;
    set.ShakeyLine = true; // otherwise smoothing shortens so few points
    BrushStroke stroke(set);
    // Goes to 50 and almost all the way back. The tip is a single point between two long
    // stretches, and the bounds show whether it was kept.
    for (const double h : {0, 50, 1})
        stroke.Add({h, 0}, {}, 2);
    EXPECT_GT(stroke.Object().Bounds().right, 49);
}

// A stroke of one point has no direction, so the dab is the shape of the nib itself: with size 20
// around (50, 50), a circle from 40 to 60, an ellipse half as high, or an upright line for the
// nibs that are flat.
TEST(BrushStroke, OfATapIsWhatTheNibCovers)
{
    const struct
    {
        aBrushType brush;
        T type;
        TGRect box;
    } cases[] = {
        {kRoundBrush, T::oval, {40, 40, 60, 60}},
        {kEllipticalBrush, T::rOval, {40, 45, 60, 55}}, // its long axis is perpendicular to the pen's angle
        {kCalligraphicBrush, T::line, {50, 40, 50, 60}},
        {kQuillBrush, T::line, {50, 40, 50, 60}},
    };
    for (const auto& [brush, type, box] : cases) {
        aSketchRec set;
        set.CurrentBrush().BrushType = brush;
        // Keeps the size at 20 regardless of the pressure.
        set.CurrentBrush().VariablePen = false;
        set.CurrentBrush().PenSize = 20;
        set.CurrentBrush().PenAngle = 90;
        BrushStroke stroke(set);
        stroke.Add({50, 50}, {true, 1, 90}, 2);
        const TGObject dab = stroke.Object();
        EXPECT_EQ(dab.ObjectType(), type) << brush;
        // The box of a line is made from its two ends, so that it has no width, as the table
        // expects.
        const TGRect found = type == T::line ? TGRect(dab.Line().p1, dab.Line().p2) : dab.Bounds();
        EXPECT_LT(LineLength(found.TopLeft(), box.TopLeft()), 0.01) << brush;
        EXPECT_LT(LineLength(found.BottomRight(), box.BottomRight()), 0.01) << brush;
    }
}

// One stroke is drawn after each added point, the other gets the same points and is drawn once.
// Both must give the same picture at each length, so asking for the ink in between must not change
// what follows.
TEST(BrushStroke, LooksWhileItGrowsAsItWillBe)
{
    constexpr int kPoints = 48;
    const auto addTo = [](BrushStroke& stroke, int point) {
        // Every fifth point is moved back by the full spacing of 8. Point 5 thus gets h = 10 + 40
        // - 8 = 42, the same as point 4, and is less than 1 away from it.
        const double nudge = point % 5 == 0 ? 8 : 0; // close to the previous point, which it replaces
        stroke.Add({10 + 8. * point - nudge, 50 + 10 * std::sin(point * 0.3)},
                   {point > 8, std::sin(point * 0.12), 45}, 12);
    };
    const auto sheet = [](const std::function<void(TGStrokeworks*)>& draw) {
        return DrawnOnPage({0, 0, 410, 100}, 2, draw);
    };
    for (const short brush : {7, 12, 17, 22}) {
        aSketchRec set;
        set.CurrBrushID = brush;
        set.ShakeyLine = false;
        BrushStroke growing(set);
        for (int last = 0; last < kPoints; ++last) {
            addTo(growing, last);
            BrushStroke atOnce(set);
            for (int point = 0; point <= last; ++point)
                addTo(atOnce, point);
            const auto draw = [](BrushStroke& stroke, TGStrokeworks* env) {
                // The dry parts and the wet one make up the stroke together; either alone would
                // leave a part of it out.
                for (const QPainterPath& part : stroke.Ink().dry)
                    DrawInk(env, part);
                DrawInk(env, stroke.Ink().wet);
            };
            const QImage seen = sheet([&](TGStrokeworks* env) { draw(growing, env); });
            // Compared pixel by pixel, without any tolerance. It is an assertion so that the first
            // difference ends the test, rather than being reported again for each longer stroke.
            ASSERT_TRUE(seen == sheet([&](TGStrokeworks* env) { draw(atOnce, env); }))
                << brush << ", " << last;
            const TGObject ink = growing.Object();
            ASSERT_TRUE(SamePicture(seen, sheet([&](TGStrokeworks* env) { DrawItem(env, &ink); }), "brush",
                                    {.share = 0.01})); // the object's outline has fewer corners
        }
    }
}

TEST(BrushStroke, LeavesOutTheCutToAHole)
{
    TGPolygonRef frame(TGRect(0, 0, 90, 90));
    // Joins the hole to the frame, which makes one polygon with a cut between the two outlines. A
    // brush that followed all its edges would paint the cut as well.
    CombinePolys(frame, TGPolygonRef(TGRect(30, 30, 60, 60)));
    frame.SetClosed(true);
    TGObject region(T::poly);
    region.SetPolygonRef(frame);
    aSketchRec set;
    const TGObject ink = BrushStroke(set).Along(region);
    ASSERT_EQ(ink.ObjectType(), T::grp);
    // One stroke for the frame and one for the hole.
    EXPECT_EQ(ink.GroupList().size(), 2);
    // This brush gives a single polygon instead of a group, so the outlines are counted after
    // removing the cuts.
    set.CurrBrushID = 0;
    EXPECT_EQ(OutlinesWithoutCuts(BrushStroke(set).Along(region).PolygonRef()).size(), 2);
}

// The ink is a filled area, so what was a pen color has to become its fill. The shape has no pen
// pattern, yet its ink must be black and not invisible. Gradient and live area belong to the shape
// and must not pass to the ink.
TEST(BrushStroke, HasTheColorOfThePenAndNoLabelWhateverTheShapeHas)
{
    TGObject shape = CircleShape({50, 50}, 40);
    shape.SetPenPattern(kNonePat());
    shape.SetFillPattern(kBlackPat());
    shape.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    shape.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    const TGObject ink = BrushStroke({}).Along(shape);
    EXPECT_EQ(ink.FillPattern(), kBlackPat());
    EXPECT_FALSE(ink.Gradient());
    EXPECT_FALSE(ink.LiveArea());
}

TEST(BrushStroke, LeavesTheTextAlongAShapeWhereItIs)
{
    for (TGObject shape : {LineShape({0, 0}, {100, 0}), BoxShape(T::rect, {0, 0, 100, 60}),
                           CircleShape({50, 50}, 40), ArcShape({50, 50}, 40, 0, 120)}) {
        TGAttributeRec look = shape.Attributes();
        look.SetTextOnPath(TGSharedResource<TGTextOnPath>(TGTextOnPath()));
        shape.SetAttributes(look);
        std::vector<TGObject> lettered = LiveObjects(BrushStroke({}).Along(shape).GroupList());
        // Keeps the parts that carry text. Exactly one must be left, equal to the original shape,
        // because text set along the wavering outline of the ink would move.
        std::erase_if(lettered, [](const TGObject& part) { return !part.TextOnPath(); });
        EXPECT_TRUE(SameShapes(lettered, {shape}));
    }
}

// Starts each test with default brush settings and the brush chosen, and restores the defaults at
// the end, since gSketch is shared with other tests. The settings are reset before the tool is
// chosen. A test that changes gSquiggleSet has to reset that itself.
class BrushTool : public ProceduralScenario
{
protected:
    BrushTool()
    {
        gSketch = {};
        Choose(kBrush);
    }
    ~BrushTool() override { gSketch = {}; }
};

TEST_F(BrushTool, DrawsWithTheMouseAndGivesUpOnEscape)
{
    Pressing({100, 100}).Move(At({150, 100})).Move(At({200, 100}));
    Releasing({200, 100}).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_NEAR(Objects()[0].Bounds().Height(), 9, 1.5); // its round ends have few corners
    // Remembered to show that a stroke given up leaves nothing to undo, not just no object.
    const quint64 before = UndoPlace();
    // One gesture: the comma operator evaluates the three parts from left to right, and Run comes
    // at the very end. Escape is thus pressed while the mouse button is still down.
    Pressing({100, 200}).Move(At({150, 200})), Tapping(Qt::Key_Escape), Releasing({200, 200}).Run();
    EXPECT_EQ(Objects().size(), 1);
    EXPECT_EQ(UndoPlace(), before);
    Clicking({100, 300}).Run(); // draws a dot
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_EQ(Objects()[1].ObjectType(), T::oval);
    EXPECT_NEAR(Objects()[1].UnRtRect().Width(), 9, 1e-6);
}

// The key is held when the button goes down and released before it comes up. If the press had
// snapped elsewhere, the stroke would lead from there to the release point and would not be a dot.
TEST_F(BrushTool, IgnoresWhatAKeyWouldSnapTo)
{
    Given({CircleShape({150, 100}, 50)});
    player->Move(At({100, 100})).KeyDown(Qt::Key_C, "c").Press(At({100, 100})).KeyUp(Qt::Key_C);
    player->Release(At({100, 100})).Run();
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_EQ(Objects()[1].ObjectType(), T::oval) << "a dot";
}

TEST_F(BrushTool, FollowsMovementsThatArriveLate)
{
    // Sends both movements straight to the canvas, one right after the other, with the left button
    // reported as held. The first leads 60 up and the second back down, so a stroke that kept only
    // the latest position would be flat and fail the height check.
    Pressing({100, 100}).Do([&] {
        for (const TGPoint& way : {TGPoint(150, 40), TGPoint(200, 100)}) {
            QMouseEvent move(QEvent::MouseMove, At(way), canvas->mapToGlobal(At(way)), Qt::NoButton,
                             Qt::LeftButton, {});
            QApplication::sendEvent(canvas, &move);
        }
    });
    Releasing({200, 100}).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_GT(Objects()[0].Bounds().Height(), 40);
}

TEST_F(BrushTool, ShowsTheWholeStrokeWhileItGrows)
{
    constexpr int kStep = 4, kLength = 400;
    Pressing({100, 100});
    for (int way = kStep; way <= kLength; way += kStep)
        player->Move(At({100. + way, 100}));
    // Looks at the canvas before the button is released, when no object exists yet. All 401
    // positions along the middle of the stroke must be dark, so a gap between finished and growing
    // parts would show.
    player->Do([&] {
        const QImage seen = Seen();
        for (int way = 0; way <= kLength; ++way)
            ASSERT_LT(qGray(seen.pixel(At({100. + way, 100}).toPoint())), 50) << way;
    });
    Releasing({500, 100}).Run();
}

TEST_F(BrushTool, EndsASquiggleWithInkBlotsWhereTheyAreAskedFor)
{
    gSketch.CurrBrushID = 1;
    gSquiggleSet.DoBlobs = true;
    Drag({100, 100}, {300, 100});
    Drag({100, 200}, {106, 200}); // too short to be shaky
    // Reset before the assertions, because a failing ASSERT leaves the test at once and the
    // fixture does not restore this setting.
    gSquiggleSet = {};
    ASSERT_EQ(Objects().size(), 2);
    // The long squiggle is a group of three parts because of its blots; the one of 6 points stays
    // a single polygon.
    EXPECT_EQ(Objects()[0].GroupList().size(), 3);
    EXPECT_EQ(Objects()[1].ObjectType(), T::poly);
}

// The click is on the middle of the line. One object is left, now a polygon, so the new ink
// replaces the line instead of being added to it.
TEST_F(BrushTool, DrawsALineAnewWithAltAndShift)
{
    Given({LineShape({100, 100}, {300, 100})});
    player->KeyDown(Qt::Key_Alt).KeyDown(Qt::Key_Shift);
    Clicking({200, 100}).KeyUp(Qt::Key_Shift).KeyUp(Qt::Key_Alt).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_EQ(Objects()[0].ObjectType(), T::poly);
}

// Draws each shape twice, once without an earlier stroke and once with the movement of a hand
// taken from one. The rules are the same for both: the line wavers but stays within 2.1 of the
// bounds, meets the corners exactly, and is closed unless the shape is a line.
TEST_F(BrushTool, DrawsOutlinesAnewWithAWaveringLine)
{
    gSketch.CurrBrushID = 0;
    BrushStroke hand(gSketch);
    // A bend 20 high over a length of 100, far more than the result may waver, so the movement has
    // to be scaled down.
    for (const TGPoint& point : {TGPoint(0, 0), TGPoint(50, 20), TGPoint(100, 0)})
        hand.Add(point, {}, 1);
    const TGObject box = BoxShape(T::rect, {100, 100, 300, 200});
    const TGObject corner =
        PolyShape({{100, 100}, {300, 100}, {300, 200}, {200, 200}, {200, 300}, {100, 300}, {100, 100}});
    // Includes a turned box and a polygon with an inward corner, so the corners are not all
    // upright or outward.
    const TGObject shapes[] = {LineShape({100, 100}, {300, 100}), box, Pose{0.5}(box), corner,
                               CircleShape({200, 200}, 60)};
    for (const TGObject& shape : shapes) {
        for (const bool hasDrawn : {false, true}) {
            BrushStroke brush(gSketch);
            if (hasDrawn)
                brush.TakeHand(hand);
            const TGObject drawn = brush.Along(shape);
            ASSERT_EQ(drawn.ObjectType(), T::poly);
            EXPECT_EQ(drawn.Closed(), shape.ObjectType() != T::line);
            TGRect reach = shape.Bounds();
            reach.Outset(2.1);
            EXPECT_TRUE(reach.Contains(drawn.Bounds()));
            // An oval has no corners, so its list is empty and the loop is skipped.
            for (const TGPoint& sharp :
                 shape.ObjectType() == T::oval ? std::vector<TGPoint>() : Outline(shape))
                EXPECT_LT(DistanceTo(drawn.PolygonRef().Points(), sharp), 1e-6);
            // The bounds of a straight line have no height of their own, so this measures the
            // wavering alone: about 2, with or without a hand.
            if (shape.ObjectType() == T::line)
                EXPECT_NEAR(drawn.Bounds().Height(), 2, 0.3);
        }
    }
}

} // namespace
