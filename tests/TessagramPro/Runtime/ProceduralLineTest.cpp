/*
 * Draws lines with the plug-in's tool by replaying mouse and key events, and compares the objects
 * in the drawing with the expected ones. Helpers such as Clicking and Typing add events to a queue
 * that takes effect when it is run, so checks in the middle of a gesture stand in Do callbacks.
 * The tests cover dragging, clicking, typing, snapping, modifier keys, zooming, and the ways in
 * which an unfinished line is given up. The last ones check zoom calculations without a gesture.
 */
#include "Platform/Defaults.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "TessagramPro/LinePlugIn/LinePlugIn.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolZoom.h"
#include "TessagramPro/Runtime/Zoomer.h"
#include "Tessagramdb/External/PlugIns.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QMouseEvent>
#include <QUrl>

namespace {

// Puts the line tool in hand for each test. kA and kB are the usual ends, 80 points apart across
// and 60 down.
class ProceduralLine : public ProceduralScenario
{
protected:
    ProceduralLine()
    {
        // A registered tool outlives the fixture that loaded it, so the plug-in is loaded only
        // when its tool can't be found.
        if (!TGPickboard::GetToolByToolID(kProceduralLineID))
            loadXTNLWithURL(QUrl::fromLocalFile(QCoreApplication::applicationDirPath() + "/LinePlugIn.so"));
        Choose(kProceduralLineID);
    }

    // The gesture only has to fill the queue, because Run is called here after it. A scene that
    // should remain must be repeated in the result.
    void ExpectLine(const std::function<void()>& gesture, const Shapes& result, const Shapes& scene = {})
    {
        Expect(
            scene, kProceduralLineID, [&] { gesture(), player->Run(); }, result);
    }
    /// Whether feedback is seen within two pixels of the point.
    bool ShowsFeedbackAt(const TGPoint& point, const QImage& empty)
    {
        // Compares a square of 5 by 5 pixels around the point. The empty picture must show the
        // same view, or a shifted sheet would pass for feedback.
        const QRect around(At(point).toPoint() - QPoint(2, 2), QSize(5, 5));
        return Seen().copy(around) != empty.copy(around);
    }

    static constexpr TGPoint kA{220, 220}, kB{300, 280};
};

TEST_F(ProceduralLine, IsDraggedClickedOrTypedInEveryViewAndBesideAnotherDrawing)
{
    const TGPtr<TGDB> other = db;
    Show(NewDocument());
    db->SetGridSnap(false);
    // The ends are fixed in pixels and converted for each view: the 320 pixels between them across
    // are 320 points at zoom 1 but 80 at zoom 4. Typed lengths stay the same in both.
    for (const auto& [corner, zoom] : {std::pair{TGPoint(0, 0), 1.0}, {{200, 190}, 4}}) {
        window->showView(corner, zoom);
        const TGPoint a = canvas->toDrawing({80, 120}), b = canvas->toDrawing({400, 360});
        ExpectLine([&] { Dragging(a, b); }, {LineShape(a, b)});
        ExpectLine([&] { Clicking(a), Clicking(b); }, {LineShape(a, b)});
        // One inch is 72 points, and 90 degrees points up, where y gets smaller.
        ExpectLine([&] { Clicking(a), Typing({"1\"", "90"}); }, {LineShape(a, a + TGPoint(0, -72))});
        // Values can be typed while the mouse button is pressed. A press on the canvas accepts them.
        ExpectLine(
            [&] {
                // The release at b must not pull the end there: the typed inch at 0 degrees wins.
                Pressing(a).Move(At(b)), Typing({"", "", "1\"", "0"}), Releasing(b);
            },
            {LineShape(a, a + TGPoint(72, 0))});
        // The click at b only accepts the entry. The line gets its typed 144 points and doesn't
        // end at b.
        ExpectLine([&] { Clicking(a), Tapping(Qt::Key_Tab).Type("2\""), Clicking(b); },
                   {LineShape(a, a + TGPoint(144, 0))});
    }
    EXPECT_EQ(other->CountWindow(), 0u);
}

TEST_F(ProceduralLine, BeginsAtATypedPointThatSnapsToNothing)
{
    // The object begins one point to the right of and below the typed start, near enough to
    // attract a click. The typed point has to stay at exactly (72, 144).
    const TGObject there = LineShape({73, 145}, {300, 145});
    const TGPoint start(72, 144);
    // The start must be typed before any button is pressed, and this has to work in either drawing
    // mode. The second case types the end as well: 72 + 72 = 144.
    for (const int mode : {kClickOrDrag, kClickDrag}) {
        const Platform::TemporaryDefault preference("TX10_DrawingMode", mode);
        const auto begin = [&] { player->Move(At(kB)), Typing({"1\"", "2\""}); };
        ExpectLine([&] { begin(), Clicking(kA); }, {there, LineShape(start, kA)}, {there});
        ExpectLine([&] { begin(), Typing({"1\"", "0"}); }, {there, LineShape(start, {144, 144})}, {there});
        ExpectLine([&] { begin(), Tapping(Qt::Key_Escape); }, {there}, {there});
    }
}

TEST_F(ProceduralLine, SnapsHoldsTheAngleAndGrowsFromItsMiddle)
{
    // The press is less than two points from the object's end. The fractions show that the line
    // takes over the exact end and no rounded one.
    const TGObject there = LineShape({100, 100}, {200.25, 150.25});
    ExpectLine([&] { Dragging({202, 151}, kB); }, {there, LineShape({200.25, 150.25}, kB)}, {there});
    ExpectLine(
        [&] {
            Pressing(kA).KeyDown(Qt::Key_Shift), Releasing({320, 220}).KeyUp(Qt::Key_Shift);
        },
        {LineShape(kA, {320, 220})});
    // Shift may be released a moment before the button.
    ExpectLine(
        [&] {
            // The pointer is five points below the horizontal through kA. Shift was down at the
            // press, so the end is still held at y = 220 although the key is up at the release.
            Clicking(kA).KeyDown(Qt::Key_Shift), Pressing({320, 225}).KeyUp(Qt::Key_Shift),
                Releasing({320, 225});
        },
        {LineShape(kA, {320, 220})});
    // Alt switches only once, however long it is held.
    ExpectLine(
        [&] {
            // Three moves follow while the key is down, and none of them may switch again. The
            // line then grows both ways from kA: its other end is 2 * (220, 220) - (300, 280) =
            // (140, 160).
            Pressing(kA).KeyDown(Qt::Key_Alt).Move(At({250, 250})).Move(At({260, 250})).Move(At({270, 250}));
            Releasing(kB).KeyUp(Qt::Key_Alt);
        },
        {LineShape(kA * 2 - kB, kB)});
}

TEST_F(ProceduralLine, NoStarMarksACornerThatTheAngleMisses)
{
    // The corner lies 200 points across and 40 down from the start, so a line held to the
    // horizontal passes well above it. A star there would promise a snap that doesn't happen.
    const TGPoint corner(300, 240), beside = corner + TGPoint(2, 1);
    Given({LineShape(corner, {340, 400})});
    Clicking({100, 200}).Move(At(beside)).Do([&] { EXPECT_TRUE(IsStarred(corner)); });
    player->KeyDown(Qt::Key_Shift).Move(At(beside + TGPoint(1, 0))).Do([&] {
        EXPECT_FALSE(IsStarred(corner));
    });
    player->KeyUp(Qt::Key_Shift).Move(At(beside)).Do([&] { EXPECT_TRUE(IsStarred(corner)); });
    Tapping(Qt::Key_Escape).Run();
}

TEST_F(ProceduralLine, EndsPerpendicularWhileThatSnapKeyIsHeld)
{
    // The foot of the perpendicular from (220, 220) on the wall is (400, 220), although the button
    // is released at y = 330.
    const TGObject wall = LineShape({400, 100}, {400, 400});
    ExpectLine(
        [&] {
            Pressing(kA).KeyDown(Qt::Key_P, "p"), Releasing({400, 330}).KeyUp(Qt::Key_P);
        },
        {wall, LineShape(kA, {400, 220})}, {wall});
}

TEST_F(ProceduralLine, StandsOnAnObjectAlsoWhenItsLengthIsTypedAtOnce)
{
    // Neither an angle nor a second pointer position is given. The direction has to come from the
    // wall alone, and the end is at 300 - 72 = 228.
    const TGObject wall = LineShape({100, 300}, {400, 300});
    ExpectLine(
        [&] {
            player->Move(At({250, 300})).KeyDown(Qt::Key_P, "p").Click(At({250, 300})).KeyUp(Qt::Key_P);
            Typing({"1\""});
        },
        {wall, LineShape({250, 300}, {250, 228})}, {wall});
}

TEST_F(ProceduralLine, StandsOnTheCornerEndOfACurveWhenItsLengthIsTyped)
{
    // The end is repeated three times, so the points next to it give no direction. It has to come
    // from the handle, which lies down and to the right at 45 degrees. P turns this direction
    // upwards and T follows it.
    const TGPoint end(250, 250), far(400, 400), handle(350, 350);
    const TGObject curve = PolyShape({end, end, end, handle, far, far}, TGObjectType::bez);
    // Each leg of the diagonal is about 50.9 points, which makes the line itself 72 long.
    const double diagonal = 72 * std::sqrt(0.5);
    for (const auto& [key, result] :
         {std::pair(Qt::Key_P, TGPoint(diagonal, -diagonal)), {Qt::Key_T, TGPoint(diagonal, diagonal)}})
        ExpectLine(
            [&] {
                player->Move(At(end)).KeyDown(key, QChar(char16_t(key)).toLower()).Click(At(end)).KeyUp(key);
                Typing({"1\""});
            },
            {curve, LineShape(end, end + result)}, {curve});
}

TEST_F(ProceduralLine, StandsOnAnObjectBesideTheGrid)
{
    SnapToGridOf(18);
    for (const TGObject& base :
         {LineShape({100, 297}, {400, 297}), BoxShape(TGObjectType::rect, {100, 297, 400, 400})})
        ExpectLine(
            [&] {
                player->Move(At({250, 297})).KeyDown(Qt::Key_P, "p").Click(At({250, 297})).KeyUp(Qt::Key_P);
                Clicking({270, 216});
            },
            {base, LineShape({270, 297}, {270, 216})}, {base});
}

TEST_F(ProceduralLine, IsNotPlacedAfterEscapeOrAChangeOfTool)
{
    // The release comes after Escape and must not place the line that the press began.
    ExpectLine([&] { Pressing(kA).Move(At(kB)), Tapping(Qt::Key_Escape), Releasing(kB); }, {});
    ExpectLine([&] { Clicking(kA).Move(At(kB)), Tapping(Qt::Key_Escape); }, {});
    ExpectLine([&] { Clicking(kA).Move(At(kB)), Typing({"1"}, Qt::Key_Escape); }, {});
    ExpectLine([&] { Clicking(kA).Move(At(kB)).Do([] { Choose(selectionToolID); }); }, {});
    // Here the tool changes while its fields are open for typing.
    ExpectLine([&] { Clicking(kA), Tapping(Qt::Key_Tab).Do([] { Choose(selectionToolID); }); }, {});
    // No action may remain marked as running after any of these endings.
    EXPECT_EQ(gTGAction, 0);
}

TEST_F(ProceduralLine, BeginsAtTheCentreThatThePressSnappedTo)
{
    // The press on the circle's edge at (201, 151) snaps to its center. The nearby circle passes
    // through (151, 153), two points from there, and would attract the start if it were snapped a
    // second time. The typed inch leads to 151 + 72 = 223.
    const TGObject circle = CircleShape({151, 151}, 50);
    const TGObject nearby = CircleShape({101, 153}, 50); // passes close to that center
    player->Move(At({201, 151})).KeyDown(Qt::Key_C, "c");
    Expect({circle, nearby}, kProceduralLineID,
           [&] {
               Clicking({201, 151}).KeyUp(Qt::Key_C), Typing({"1\"", "0"}).Run();
           },
           {circle, nearby, LineShape({151, 151}, {223, 151})});
}

/// Both hands let go at about the same time.
TEST_F(ProceduralLine, ASnapKeyReleasedJustBeforeTheButtonCountsForAClickAndNeverSticks)
{
    const TGPoint center(350, 200), edge(400, 200);
    const TGObject circle = CircleShape(center, 50);
    // The key is let go while the button is still down, so the press alone has seen it.
    const auto pressAt = [&](const TGPoint& place, int key) -> EventPlayer& {
        return player->Move(At(place)).KeyDown(key, "c").Press(At(place)).KeyUp(key);
    };
    // Besides the lines, each gesture has to leave no snap request behind, or the next click would
    // snap to a center that nobody asked for.
    const auto expect = [&](const std::function<void()>& gesture, const Shapes& lines) {
        Shapes result{circle};
        result.insert(result.end(), lines.begin(), lines.end());
        ExpectLine([&] { gesture(); }, result, {circle});
        EXPECT_EQ(RequestedSnapTypeFromKeys(), TGSnapType::none);
    };
    expect([&] { Clicking(kA), pressAt(edge, Qt::Key_C).Release(At(edge)); }, {LineShape(kA, center)});
    expect([&] { pressAt(edge, Qt::Key_C).Release(At(edge)), Clicking(edge); }, {LineShape(center, edge)});
    // In a drag the end is decided by the release. The key is up by then, and the line ends on the
    // edge and not at the center.
    expect([&] { Pressing(kA).Move(At(edge)).KeyDown(Qt::Key_C, "c").KeyUp(Qt::Key_C).Release(At(edge)); },
           {LineShape(kA, edge)});
    // Here the gesture ends between the press and the release, by Escape and then by another tool.
    // The remembered key must be forgotten in both cases.
    expect([&] { Clicking(kA), pressAt(edge, Qt::Key_C), Tapping(Qt::Key_Escape).Release(At(edge)); }, {});
    expect([&] { Clicking(kA), pressAt(edge, Qt::Key_C).Do([] { Choose(selectionToolID); }); }, {});
}

TEST_F(ProceduralLine, IsPutDownByAFlickButNotByACancelledEdit)
{
    // Tools are set to fall out after use, but a cancelled entry is no use of the tool, so it
    // stays in hand.
    TGUserDefaults::SetToolsFallOut(true);
    ExpectLine([&] { Clicking(kA).Move(At(kB)), Typing({"1"}, Qt::Key_Escape); }, {});
    EXPECT_EQ(CurrentTool()->ToolID(), kProceduralLineID);
    TGUserDefaults::SetToolsFallOut(false);
    // A press released after 0.03 seconds on the same spot puts the tool down even with that
    // setting off.
    ExpectLine([&] { Pressing(kA).After(0.03).Release(At(kA)); }, {});
    EXPECT_EQ(CurrentTool()->ToolID(), selectionToolID);
}

TEST_F(ProceduralLine, GoesOnAfterTheZoomersChord)
{
    // This is the middle of the rectangle dragged from (200, 200) to (320, 300), and the view has
    // to be centered there afterwards.
    const TGPoint aim(260, 250);
    const QPointF from = At({200, 200}), to = At({320, 300});
    Clicking(kA).KeyDown(Qt::Key_Control).KeyDown(Qt::Key_Alt);
    // The pixel read here lies outside the dragged rectangle. Its gray shows that the surroundings
    // are dimmed while the rectangle is drawn.
    player->Move(from).Press(from).Move(to).Do([&] {
        const int shaded = qGray(Seen().pixel(At({403, 403}).toPoint()));
        EXPECT_TRUE(shaded > 200 && shaded < 250) << shaded;
    });
    player->Release(to).KeyUp(Qt::Key_Alt).KeyUp(Qt::Key_Control);
    player->Do([&] {
        EXPECT_GT(db->Zoom(), 2);
        EXPECT_LT(LineLength(db->ViewRect().MidPt(), aim), 1);
    });
    // The line is still waiting for its second end, and its first one is still kA in the new view.
    Typing({"1\"", "0"}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {LineShape(kA, kA + TGPoint(72, 0))}));
}

TEST_F(ProceduralLine, TheZoomersChordIsNoPressOfOption)
{
    ChooseNamed(u"Half Circle"_qs);
    // Draws the shape with the given keys pressed and let go between the two clicks. Undo removes
    // it again, so that each call starts from an empty drawing and finds its shape at index 0.
    const auto draw = [&](const std::vector<Qt::Key>& chord) {
        Clicking(kA).Move(At(kB));
        for (const Qt::Key key : chord)
            player->KeyDown(key);
        for (const Qt::Key key : chord)
            player->KeyUp(key);
        Clicking(kB).Run();
        const TGRect bounds = Objects().at(0).Bounds();
        Undo();
        return bounds;
    };
    const TGRect plain = draw({});
    EXPECT_EQ(draw({Qt::Key_Control, Qt::Key_Alt}), plain);
    // Alt alone does change the shape. Without this check, the equality above would prove nothing.
    EXPECT_NE(draw({Qt::Key_Alt}), plain);
}

TEST_F(ProceduralLine, SwitchesItsModeByATapOnShiftAlone)
{
    // The mode belongs to the tool's card and not to the fixture, which is why the test sets it
    // back to 1 at its end.
    ToolModeRec& mode = *FindToolCard(kProceduralLineID)->mode;
    for (const bool endsTheDrag : {false, true}) {
        mode.SetMode(1);
        Pressing(kA).Move(At(kB)).KeyDown(Qt::Key_Shift).After(0.05);
        // When the button goes up first, Shift was part of the drag and its release must leave the
        // mode at 1. Otherwise the tap switches from 1 to 0.
        if (endsTheDrag)
            player->Release(At(kB)).After(0.05);
        player->KeyUp(Qt::Key_Shift);
        if (!endsTheDrag)
            player->Release(At(kB));
        player->Run();
        EXPECT_EQ(mode.TheMode(), endsTheDrag ? 1 : 0);
    }
    mode.SetMode(1);
}

TEST_F(ProceduralLine, GoesOnWhileSpaceDragsTheSheet)
{
    const auto gesture = [&] {
        // The sheet moves by (-30, -20) under the pointer. The same place on the screen then shows
        // kB + (30, 20), where the last click ends the line.
        const QPointF end = At(kB), way(-30, -20);
        Clicking(kA).Move(end).KeyDown(Qt::Key_Space, " ").Press(end).Move(end + way).Release(end + way);
        player->KeyUp(Qt::Key_Space).Move(end).Click(end);
    };
    ExpectLine(gesture, {LineShape(kA, kB + TGPoint(30, 20))});
}

TEST_F(ProceduralLine, IsGivenUpByTheKeyOfUndo)
{
    Dragging(kA, kB).Run();
    ASSERT_EQ(Objects().size(), 1u);
    // A second line is under way when the keys arrive, so they have to give up this one and leave
    // the finished one alone.
    Clicking({400, 100}).Move(At({450, 150})).KeyDown(Qt::Key_Control);
    Tapping(Qt::Key_Z).KeyUp(Qt::Key_Control).Run();
    EXPECT_FALSE(InEntry());
    EXPECT_EQ(Objects().size(), 1u) << "and what was drawn before stays";
}

TEST_F(ProceduralLine, EndsWhenItsDrawingCloses)
{
    // What the tool may be waiting for when its drawing goes away: the next click, typed values,
    // or a zoom rectangle.
    const std::function<void()> kMeanwhile[] = {
        [] {},
        [this] { Tapping(Qt::Key_Tab); },
        [this] { player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_Alt); },
    };
    for (const auto& meanwhile : kMeanwhile) {
        TGDocument* const stays = document;
        Show(NewDocument());
        Clicking(kA).Move(At(kB));
        meanwhile();
        // The document is deleted from inside the event queue, while the tool is still in its
        // entry. The tool has to leave without touching the drawing again.
        player->Do([this] { delete document; }).Run();
        EXPECT_FALSE(InEntry());
        Show(stays);
        // Lets go of the keys that the third case left pressed, so that the line drawn next is
        // free of them.
        player->KeyUp(Qt::Key_Alt).KeyUp(Qt::Key_Control).Run();
        ExpectLine([&] { Dragging(kA, kB); }, {LineShape(kA, kB)});
    }
}

TEST_F(ProceduralLine, EndsAtAPressThatBringsAnotherDrawingToTheFront)
{
    const TGPtr<TGDB> other = db;
    QWidget* const otherCanvas = canvas;
    Show(NewDocument());
    Clicking(kA).Move(At(kB)).Do([&] {
        TGDrawingToolBase::cancelToolInSession(); // as when another window becomes active
        SetActiveDrawingWindow(other);
        const QPointF point(200, 200);
        QMouseEvent press(QEvent::MouseButtonPress, point, otherCanvas->mapToGlobal(point), Qt::LeftButton,
                          Qt::LeftButton, {});
        // The event goes straight to the other canvas. The entry must be over as soon as this call
        // returns, and the press may not begin or end a line in either drawing.
        QCoreApplication::sendEvent(otherCanvas, &press);
        EXPECT_FALSE(InEntry());
    });
    player->Release(At(kB)).Run();
    EXPECT_EQ(db->CountWindow() + other->CountWindow(), 0u);
}

TEST_F(ProceduralLine, GoesOnWhileKeysAndWheelZoomAboutThePointer)
{
    // The pointer stays on this pixel throughout. The final click yields kB only if both kinds of
    // zooming keep the point under it in place.
    const QPointF pointer = At(kB);
    Clicking(kA).Move(pointer).KeyDown(Qt::Key_1, "1").KeyUp(Qt::Key_1);
    player->Do([&] { EXPECT_EQ(db->Zoom(), 2); });
    player->KeyDown(Qt::Key_Control).Wheel(pointer, 1).KeyUp(Qt::Key_Control);
    player->Do([&] { EXPECT_DOUBLE_EQ(db->Zoom(), 2.1); });
    player->Click(pointer).Run();
    EXPECT_TRUE(SameShapes(Objects(), {LineShape(kA, kB)}));
}

TEST_F(ProceduralLine, StepsOfZoomLeadToThePointerFromAViewOfTheWholeSheetToo)
{
    window->showView({}, 0.2);
    const QPointF pointer = canvas->fromDrawing(kB);
    player->Click(canvas->fromDrawing(kA)).Move(pointer);
    for (int step = 0; step < 4; ++step)
        player->KeyDown(Qt::Key_1, "1").KeyUp(Qt::Key_1);
    // The distance is measured in the drawing. Multiplying it by the zoom gives screen pixels, of
    // which less than one may be lost over the four steps.
    player->Do([&] { EXPECT_LT(LineLength(canvas->toDrawing(pointer), kB) * canvas->zoom(), 1); });
    player->KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Run();
}

TEST_F(ProceduralLine, ShowsHoverFeedbackBeforeAndAfterALineUntilThePointerLeaves)
{
    const QImage empty = Seen();
    for (int round = 0; round < 2; ++round) {
        // The feedback looked for is halfway between this last click and the pointer, at (200,
        // 400). It has to give way to the line while that is drawn, and come back in the second
        // round.
        db->SetLastClick({100, 400});
        Move({300, 400});
        EXPECT_TRUE(ShowsFeedbackAt({200, 400}, empty));
        Pressing(kA).Move(At(kB)).Do([&] {
            EXPECT_TRUE(ShowsFeedbackAt((kA + kB) / 2, empty));
            EXPECT_FALSE(ShowsFeedbackAt({200, 400}, empty));
        });
        Releasing(kB).Run();
        // Without its selection marks, only the line itself can change the pixels at its middle.
        db->UnselectAll();
        EXPECT_TRUE(ShowsFeedbackAt((kA + kB) / 2, empty)) << "the line itself is not seen";
        Undo();
    }
    db->SetLastClick({100, 400});
    Move({300, 400});
    QEvent leave(QEvent::Leave);
    QCoreApplication::sendEvent(canvas, &leave);
    EXPECT_FALSE(ShowsFeedbackAt({200, 400}, empty));
}

TEST_F(ProceduralLine, ZoomingByPointingNeedsNoTool)
{
    Choose(selectionToolID);
    const TGPoint aim(400, 350);
    // Zooming waits for a click, so it is started from a timer and the player can go on to deliver
    // that click.
    player->Move(At(aim))
        .Do([] { QTimer::singleShot(0, [] { FernZoomIn(); }); })
        .Do([] {})
        .Click(At(aim))
        .Run();
    EXPECT_EQ(db->Zoom(), 2);
    EXPECT_LT(LineLength(db->ViewRect().MidPt(), aim), 1);
}

TEST_F(ProceduralLine, TwelvePixelsAreADragAtAnyZoom)
{
    // At zoom 8 the twelve pixels are only 1.5 points. The limit between click and drag must
    // therefore be measured on the screen.
    window->showView({200, 200}, 8);
    const TGPoint a = canvas->toDrawing({80, 120}), b = canvas->toDrawing({92, 120});
    ExpectLine([&] { Dragging(a, b); }, {LineShape(a, b)});
}

TEST_F(ProceduralLine, ADrawingWithoutASizeFitsAtThePresentZoom)
{
    db->SetDrawingSize({0, 0});
    EXPECT_EQ(CalcFitZoom(db), db->Zoom());
}

TEST(WheelZoom, WalksALadderOfFamiliarZooms)
{
    double zoom = 1;
    // Each result is the start of the next step. Above 2 the step changes from 0.25 to 0.1.
    for (const double next : {1.25, 1.5, 1.75, 2.0, 2.1})
        EXPECT_DOUBLE_EQ(zoom = DoZoomInOp(zoom, WheelSpeed::slow, 1000), next);
    zoom = 2;
    // The last value repeats because the lower limit of 0.5 has been reached.
    for (const double next : {1.75, 1.5, 1.25, 1.0, 0.75, 0.625, 0.5, 0.5})
        EXPECT_DOUBLE_EQ(zoom = DoZoomOutOp(zoom, WheelSpeed::slow, 0.5), next);
    EXPECT_EQ(DoZoomInOp(1, CalcScrollSpeed(0.02), 1000), 2);
    EXPECT_EQ(DoZoomInOp(1, CalcScrollSpeed(0.01), 1000), 1);
}

} // namespace
