/*
 * Drives a real drawing window through played events and direct calls, then examines the grabbed
 * canvas, the count of drawn objects or the state of the drawing. The fixture opens a drawing of
 * 2000 by 1500 with its point (100, 100) at the canvas's top left and zoom 1, so until a test
 * moves the view, canvas point (x, y) shows drawing point (x + 100, y + 100). Many expected values
 * rest on this offset. Painting may lag behind changes, so Picture and DrawnDuring call redrawNow
 * before they measure, while tests of unfinished painting grab the canvas directly.
 */
#include "Tessagram/Window/TGDrawingWindowController.h"

#include "Harness/EventPlayer.h"
#include "Harness/PaintedRegion.h"
#include "Harness/Pictures.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/CanvasSplitViewController.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/COverlayBuffer.h"
#include "Tessagramdb/Drawing/CanvasLayerNotifications.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Drawing/TGCanvasLayerFW.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QMenu>
#include <QScrollBar>

#include <random>

namespace {

// Opens a window on a new drawing for each test. Strokeworks is initialized before the document
// exists, and grid snapping is off so that dragged points arrive where the events put them.
class DrawingWindow : public testing::Test
{
protected:
    DrawingWindow()
    {
        InitStrokeworks();
        document = std::make_unique<TGDrawingDocument>();
        db = document->DB().Get();
        db->SetDrawingSize({2000, 1500});
        db->SetGridSnap(false);
        document->makeWindowControllers();
        window = document->drawingWindowController();
        canvas = window->drawingCanvas();
        window->resize(1300, 700);
        window->show();
        window->showView({100, 100}, 1);
        // Starts each test with a canvas that has nothing left to paint.
        canvas->redrawNow();
    }

    TGObjectSpec Add(TGObject object)
    {
        // The state for undo is taken before the list changes.
        db->SetUndo();
        TGObject* const added = db->CurrentList().Append(db, object);
        db->InvalObject(added);
        // The result refers to the object in the drawing's list, not to the argument, so later
        // changes through it show on the canvas.
        return db->CurrentList().LastObject();
    }
    TGObjectSpec AddLine(const TGPoint& from, const TGPoint& to)
    {
        TGObject line(TGObjectType::line);
        line.SetLine({from, to});
        return Add(line);
    }

    QImage Picture()
    {
        canvas->redrawNow();
        return canvas->grab().toImage();
    }

    /// The number of objects that are drawn until the canvas is up to date.
    std::uint64_t DrawnDuring(const std::function<void()>& step)
    {
        // Paints what is still pending, so that it is not counted as an effect of the step.
        canvas->redrawNow();
        const std::uint64_t before = gLastPreviewUpdateCount;
        step();
        canvas->redrawNow();
        return gLastPreviewUpdateCount - before;
    }

    QColor At(const QImage& picture, const TGPoint& point)
    {
        // A grabbed image is measured in device pixels, so the canvas point is multiplied by the
        // pixel ratio.
        return picture.pixelColor((canvas->fromDrawing(point) * canvas->devicePixelRatioF()).toPoint());
    }

    std::unique_ptr<TGDrawingDocument> document;
    // These three are obtained through the document and are not used once a test has deleted it.
    TGDB* db;
    TGDrawingWindowController* window;
    TGDrawingCanvas* canvas;
};

void ExpectNear(const TGPoint& point, const TGPoint& expected, double tolerance = 1e-6)
{
    EXPECT_TRUE(EqualTPt(point, expected, tolerance))
        << point.h << ", " << point.v << " instead of " << expected.h << ", " << expected.v;
}

} // namespace

TEST_F(DrawingWindow, ShowsAPlacedPageSharpAsSoonAsItIsRendered)
{
    TGObject page;
    ASSERT_TRUE(CreatePDF("%PDF-1.4\n1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj\n"
                          "2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 300 200]>> endobj\n"
                          "3 0 obj <</Type /Page /Parent 2 0 R /Contents 4 0 R /Resources <<>> >> endobj\n"
                          "4 0 obj <</Length 27>> stream\n1 0 0 rg 100 50 100 100 re f\nendstream endobj\n"
                          "trailer <</Root 1 0 R>>\n%%EOF\n",
                          page));
    // The red square covers 100 to 200 across and 50 to 150 down on the page, so after the shift
    // its left edge lies at 300. The samples at 301 and 299 are next to that edge, where a blurred
    // page would mix red and white.
    page.Offset(db, {200, 200});
    Add(page);
    for (const double zoom : {1.0, 2.5}) {
        window->showView({100, 100}, zoom);
        const auto isSharp = [&] {
            const QImage picture = canvas->grab().toImage();
            return At(picture, {301, 300}) == Qt::red && At(picture, {299, 300}) == Qt::white;
        };
        // The page is rendered in the background, so events have to be processed until a repaint
        // brings the sharp version. The second zoom needs a rendering of its own.
        while (!isSharp())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
}

TEST_F(DrawingWindow, TheWheelScrollsAndWithAltZoomsAboutThePointer)
{
    const QPointF pointer(300, 200);
    EventPlayer player(*canvas);
    player.Wheel(pointer, -1).Run();
    // One notch scrolls by 60, and with Shift the same notch goes sideways.
    ExpectNear(canvas->topLeft(), {100, 160});
    player.KeyDown(Qt::Key_Shift).Wheel(pointer, -1).KeyUp(Qt::Key_Shift).Run();
    ExpectNear(canvas->topLeft(), {160, 160});
    player.KeyDown(Qt::Key_PageDown).KeyUp(Qt::Key_PageDown).Run();
    EXPECT_GT(canvas->topLeft().v, 160 + canvas->height() / 2);
    player.KeyDown(Qt::Key_PageUp).KeyUp(Qt::Key_PageUp).Run();
    ExpectNear(canvas->topLeft(), {160, 160});

    const TGPoint fixed = canvas->toDrawing(pointer);
    player.KeyDown(Qt::Key_Alt).Wheel(pointer, 3).Run();
    EXPECT_GT(canvas->zoom(), 1.2);
    EXPECT_LE(canvas->zoom(), 1.5);
    // The tolerance is one canvas point expressed in drawing units, which leaves room for a view
    // that is rounded to whole pixels.
    ExpectNear(canvas->toDrawing(pointer), fixed, 1 / canvas->zoom());
    player.Wheel(pointer, -100).Run(); // a single event changes the zoom by a limited factor
    EXPECT_GT(canvas->zoom(), 0.8);

    // The drawing knows which part of it is visible.
    EXPECT_EQ(db->Zoom(), canvas->zoom());
    ExpectNear(db->GetWindowPos(), canvas->topLeft());
    EXPECT_NEAR(db->ViewRect().Width() * db->Zoom(), canvas->width(), 1e-6);

    // With this setting the roles are swapped: Alt, still held down from above, no longer zooms,
    // and the plain wheel does.
    TGUserDefaults::SetScrollWheelBehavior(0);
    const double zoom = canvas->zoom();
    player.Wheel(pointer, -1).Run();
    EXPECT_EQ(canvas->zoom(), zoom);
    player.KeyUp(Qt::Key_Alt).Wheel(pointer, -1).Run();
    EXPECT_LT(canvas->zoom(), zoom);
    // The setting is global, so it is put back for the tests that follow.
    TGUserDefaults::ResetScrollWheelBehavior();
}

/// A drawing that fits the window is centered, so the point under the pointer changes at first. Zooming in
/// further must return to that point.
TEST_F(DrawingWindow, StepsOfZoomAtARestingPointerLeadToWhatWasUnderItAtTheFirst)
{
    // At this zoom the drawing is about 600 by 450 and smaller than the window.
    window->showView({}, 0.3);
    const TGPoint corner(400, 300);
    const QPointF pointer = canvas->fromDrawing(corner);
    EventPlayer player(*canvas);
    player.KeyDown(Qt::Key_Control).Move(pointer);
    // The pointer alternates between two positions one point apart, which has to count as resting.
    // If each event took its own fixed point, the centering at the start would make the view drift
    // away from the corner.
    for (int step = 0; step < 12; ++step)
        player.Wheel(pointer + QPointF(step % 2, 0), 3);
    player.Run();
    EXPECT_GT(canvas->zoom(), 1.5);
    ExpectNear(canvas->toDrawing(pointer), corner, 1 / canvas->zoom());

    for (int step = 0; step < 12; ++step)
        player.Wheel(pointer, -3);
    player.Run();
    EXPECT_LT(canvas->zoom(), 0.3);
    // Moving by 30 points ends the rest, so the next steps have to hold on to the point that is
    // under the pointer now, not to the corner remembered before.
    player.Move(pointer + QPointF(30, 0)).Run();
    const TGPoint other = canvas->toDrawing(pointer);
    EXPECT_GT(LineLength(other, corner), 20);
    for (int step = 0; step < 16; ++step)
        player.Wheel(pointer, 3);
    player.Run();
    ExpectNear(canvas->toDrawing(pointer), other, 1 / canvas->zoom());
}

TEST_F(DrawingWindow, FingersThatPinchApartAndBackLeaveTheZoomAsItWas)
{
    window->showView({100, 100}, 0.91);
    const auto report = [this](Qt::NativeGestureType type, double change) {
        const QPointF pointer(300, 200);
        QNativeGestureEvent event(type, QPointingDevice::primaryPointingDevice(), 2, pointer, pointer,
                                  canvas->mapToGlobal(pointer), change, {});
        QApplication::sendEvent(canvas, &event);
    };
    // Starts the gesture to which the following changes belong.
    report(Qt::BeginNativeGesture, 0);
    for (const double change : {0.25, 0.25, 0.25, 0.25})
        report(Qt::ZoomNativeGesture, change);
    // The changes of one gesture are summed: 1 + 4 * 0.25 = 2, and 0.91 * 2 = 1.82. Multiplying by
    // 1.25 four times would give about 2.22, and the way back would not end at 0.91.
    EXPECT_NEAR(canvas->zoom(), 1.82, 1e-6);
    for (const double change : {-0.5, -0.25, -0.25})
        report(Qt::ZoomNativeGesture, change);
    EXPECT_NEAR(canvas->zoom(), 0.91, 1e-6);
}

TEST_F(DrawingWindow, ThePreviousViewIsTheOneBeforeTheWheelZoomed)
{
    const QPointF pointer(300, 200);
    EventPlayer player(*canvas);
    player.KeyDown(Qt::Key_Control);
    const auto zoom = [&](double notches) {
        // Three events in quick succession count as one change of view, so going back skips the
        // views between them.
        player.Wheel(pointer, notches).Wheel(pointer, notches).Wheel(pointer, notches).Run();
        return db->Zoom();
    };
    EXPECT_GT(zoom(3), 1.2);
    document->previousView();
    EXPECT_EQ(db->Zoom(), 1);
    ExpectNear(db->GetWindowPos(), {100, 100});

    // Going back has to end the running series, or this zoom would be joined to the one before and
    // leave no view to return to.
    const double far = zoom(-3); // immediately afterwards, but from another view
    document->previousView();
    EXPECT_EQ(db->Zoom(), 1);

    window->showView({100, 100}, db->MaxZoom());
    zoom(3); // the zoom is already at its maximum
    document->previousView();
    // Going back exchanges the two views, so the far one became the previous view. It still is,
    // because neither showView nor a wheel that could not zoom any further has replaced it.
    EXPECT_EQ(db->Zoom(), far);

    // A pause separates two series of wheel events, so the second one starts from the nearer view
    // and that is the one to return to.
    player.After(5);
    const double nearer = zoom(3);
    player.After(5);
    zoom(3);
    document->previousView();
    EXPECT_EQ(db->Zoom(), nearer);
    player.KeyUp(Qt::Key_Control).Run();
}

TEST_F(DrawingWindow, ZoomAndPlaceStayWithinTheirLimits)
{
    window->showView({0, 0}, 1e9);
    EXPECT_EQ(db->Zoom(), db->MaxZoom());
    window->showView({-5000, 1e7}, 2);
    // A place outside the drawing is moved to the nearest one allowed, here the bottom left
    // corner.
    EXPECT_TRUE(canvas->VisibleRect().Contains(TGPoint(0, 1500)));
    window->showView({0, 0}, 0);
    EXPECT_EQ(db->Zoom(), db->MinZoom());
    const TGRect visible = canvas->VisibleRect(); // the drawing is centered
    EXPECT_NEAR((visible.left + visible.right) / 2, 1000, 1e-6);
    EXPECT_NEAR((visible.top + visible.bottom) / 2, 750, 1e-6);

    window->showView({100, 100}, 4);
    window->drawingScrollView()->horizontalScrollBar()->setValue(2000);
    // The scroll bar counts canvas points from the left edge of the drawing: 2000 / 4 = 500. The
    // vertical position is unaffected.
    ExpectNear(db->GetWindowPos(), {500, 100});
}

TEST_F(DrawingWindow, TakesOverTheViewOfTheDrawingWithoutChangingIt)
{
    db->SetZoom(3.7);
    // The place lies outside the present 2000 by 1500 and becomes valid with the larger size set
    // next. It is no whole number of pixels at zoom 3.7, so the exact comparison below fails if
    // the window writes back a rounded view.
    db->SetWindowPos({2321.123, 1834.567});
    db->SetDrawingSize({3000, 2500}); // notifies the window, which follows
    EXPECT_EQ(canvas->zoom(), 3.7);
    EXPECT_EQ(db->Zoom(), 3.7);
    EXPECT_EQ(db->GetWindowPos(), TGPoint(2321.123, 1834.567));

    db->SetRulerOn(false);
    EXPECT_FALSE(window->canvasSplitViewController()->rulersVisible());
    db->SetRulerOn(true);
    EXPECT_TRUE(window->canvasSplitViewController()->rulersVisible());
}

TEST_F(DrawingWindow, OnlyWhatChangedIsDrawnAgain)
{
    for (int i = 0; i < 20; ++i)
        AddLine({150, 150.0 + 20 * i}, {250, 150.0 + 20 * i});
    const TGObjectSpec first = AddLine({500, 150}, {520, 150});
    const TGObjectSpec last = AddLine({800, 600}, {820, 600});

    EXPECT_EQ(DrawnDuring([] {}), 0u);
    EXPECT_EQ(DrawnDuring([&] {
                  db->InvalObject(first);
                  db->InvalObject(last);
              }),
              2u);
    // Handles lie in a layer of their own, so selecting an object repaints them without drawing
    // the object.
    EXPECT_EQ(DrawnDuring([&] {
                  first->Select();
                  db->InvalSelectionBuffer(first);
              }),
              0u);
    // The counter is global, so samples drawn in the panes would be taken for objects on the
    // canvas.
    EventPlayer(*canvas).Run(); // first, the panes draw their samples of lines
    EXPECT_EQ(DrawnDuring([&] {
                  EventPlayer player(*canvas);
                  player.Move({50, 60}).Move({400, 300}).Run();
              }),
              0u);
    // Scrolling keeps the part of the picture that stays visible. Just the strip of 40 that comes
    // into view is painted, and few objects can touch it.
    EXPECT_LE(DrawnDuring([&] { window->drawingScrollView()->scrollBy({0, 40}); }), 4u);
    EXPECT_GE(DrawnDuring([&] { db->InvalWindow(); }), 20u);
}

TEST_F(DrawingWindow, ShowsTheSamePictureHoweverTheViewWasReached)
{
    std::mt19937 random(3);
    std::uniform_real_distribution<double> place(0, 900);
    for (int i = 0; i < 40; ++i)
        AddLine({place(random), place(random)}, {place(random), place(random)});
    TGObject box(TGObjectType::rect);
    box.SetDataRect(TGRect(50, 50, 1900, 1400));
    // A pattern shows whether pieces painted at different times fit together, as a shifted one
    // would leave a seam.
    box.SetFillPattern(kDarkGrayPat());
    Add(box);

    window->showView({400, 300}, 1);
    for (int step = 0; step < 12; ++step) {
        // The zoom changes at steps 0 and 6, so the later scrolling starts from a picture painted
        // at another zoom.
        if (step % 6 == 0)
            window->drawingScrollView()->setMagnification(canvas->zoom() * 1.3, {333, 222});
        // The shift runs from (-90, 41) at the first step to (97, -102) at the last, so new parts
        // come into view on every side.
        window->drawingScrollView()->scrollBy({17.0 * step - 90, 41.0 - 13 * step});
        canvas->redrawNow();
    }
    const QImage reached = Picture();
    // Discards the picture, so that the second one is painted afresh and not assembled from
    // scrolled parts.
    window->invalCanvasView();
    EXPECT_TRUE(SamePicture(reached, Picture(), "DrawingWindow-reached", {0, 0}));
}

TEST_F(DrawingWindow, WhatIsNotPaintedYetLooksLikeTheEmptySheet)
{
    constexpr int kTooManyForOneFrame = 300;
    TGObject box(TGObjectType::rect);
    box.SetDataRect(TGRect(0, 0, 1800, 1500));
    box.SetFillPattern(kDarkGrayPat());
    for (int i = 0; i < kTooManyForOneFrame; ++i)
        db->CurrentList().Append(db, box);
    db->SetCustomBackgroundColor(kRedColor());
    db->SetUseCustomBackgroundColor(true, true);
    window->drawingScrollView()->scrollBy({1000, 700});
    // Grabbed without redrawNow, which would finish the painting. The assertion below confirms
    // that the canvas was caught halfway.
    const QImage picture = canvas->grab().toImage();
    ASSERT_FALSE(canvas->stale().isEmpty());
    // The boxes end at 1800, so the background shows here both before and after painting.
    EXPECT_EQ(At(picture, {1900, 1300}), Qt::red);
}

TEST_F(DrawingWindow, HandlesLieOverTheDrawing)
{
    const TGObjectSpec line = AddLine({200, 200}, {400, 300});
    const QImage without = Picture();
    // Deals with pending repaints before the recording starts, so the recorded region stems from
    // the selection.
    EventPlayer(*canvas).Run();
    PaintedRegion repainted(*canvas);
    line->Select();
    db->InvalSelectionBuffer(line);
    EventPlayer(*canvas).Run();
    EXPECT_TRUE(repainted.region.contains(canvas->fromDrawing({201, 199}).toPoint()));
    const QImage with = Picture();
    // This point is just beside the end of the line, where the handle covers it. The other sample
    // is far from both ends and 50 above the line, so it has to stay the same.
    EXPECT_NE(At(with, {201, 199}), At(without, {201, 199}));
    EXPECT_EQ(At(with, {300, 200}), At(without, {300, 200}));

    db->UnselectAll();
    db->InvalSelectionBuffer(canvas->VisibleRect());
    EXPECT_TRUE(SamePicture(Picture(), without, "DrawingWindow-unselected", {0, 0}));
}

TEST_F(DrawingWindow, EachCallerHasItsOwnFeedback)
{
    const auto drawSquare = [](TGCanvasLayerFW& layer, const TGPoint& corner, const Platform::Color& color,
                               TGCanvasLayerFW::Place place) {
        TGStrokeworks* const env = layer.BeginDrawing(place);
        env->SetFillColor(color);
        env->FillRect(TGRect(corner.h, corner.v, corner.h + 20, corner.v + 20));
        layer.EndDrawing();
    };
    const QImage before = Picture();
    TGCanvasLayerFW& blue = *db->AddFWCanvasLayer();
    TGCanvasLayerFW& red = *db->AddFWCanvasLayer();
    drawSquare(blue, {200, 200}, Platform::Colors::Blue, TGCanvasLayerFW::Place::drawing);
    drawSquare(red, {10, 10}, Platform::Colors::Red, TGCanvasLayerFW::Place::window);
    QImage picture = Picture();
    EXPECT_EQ(At(picture, {210, 210}), Qt::blue);
    EXPECT_EQ(picture.pixelColor(20, 20), Qt::red);

    // The blue square moves with the drawing, while the red one keeps its position in the window.
    window->showView({150, 150}, 2);
    picture = Picture();
    // At zoom 2 the square covers 100 to 140 in the window, and this point lies at 136. It would
    // be missed if the square had moved but kept its size of 20.
    EXPECT_EQ(At(picture, {218, 218}), Qt::blue);
    EXPECT_EQ(picture.pixelColor(20, 20), Qt::red);
    window->showView({100, 100}, 1);

    drawSquare(blue, {300, 300}, Platform::Colors::Blue, TGCanvasLayerFW::Place::drawing);
    picture = Picture();
    // A new round of drawing on a layer replaces what the layer showed before.
    EXPECT_NE(At(picture, {210, 210}), Qt::blue);
    EXPECT_EQ(At(picture, {310, 310}), Qt::blue);

    db->RemoveFWCanvasLayer(&red);
    picture = Picture();
    EXPECT_EQ(At(picture, {310, 310}), Qt::blue);
    EXPECT_NE(picture.pixelColor(20, 20), Qt::red);
    db->RemoveFWCanvasLayer(&blue);
    EXPECT_TRUE(SamePicture(Picture(), before, "DrawingWindow-feedback", {0, 0}));
}

TEST_F(DrawingWindow, AnOverlayShowsForAsLongAsItLives)
{
    const QImage before = Picture();
    {
        COverlayBuffer overlay(db);
        overlay.RefreshAndBeginDrawing();
        overlay.Strokeworks()->SetFillColor(Platform::Colors::Blue);
        overlay.Strokeworks()->FillRect({200, 200, 260, 220});
        // Clearing removes the part from 240 onwards, so the overlay keeps 200 to 240: the sample
        // at 210 is blue and the one at 250 is not.
        overlay.Clear({240, 190, 270, 230});
        overlay.EndDrawingAndUpdateScreen();
        EXPECT_EQ(At(Picture(), {210, 210}), Qt::blue);
        EXPECT_NE(At(Picture(), {250, 210}), Qt::blue);
    }
    EXPECT_TRUE(SamePicture(Picture(), before, "DrawingWindow-overlay", {0, 0}));
}

TEST_F(DrawingWindow, WhoeverHearsOfALayerCanDrawOnIt)
{
    const auto observer = Platform::NotificationCenter::Default().Observe(
        DrawingCanvasLayerDidDrawNotification, &canvas->handleLayer(),
        [](const Platform::Notification& note) {
            Platform::GraphicsContext& context = *Platform::GraphicsContext::Current();
            context.SetFillPaint(Platform::Colors::Red);
            // The rectangle is in drawing coordinates, as the sample at (210, 210) shows. It is
            // cut to the dirty part, outside which nothing is being repainted.
            context.AddRect(note.info["dirtyRect"].toRectF() & QRectF(200, 200, 20, 20));
            context.DrawPath(Platform::PathMode::Fill);
        });
    EXPECT_EQ(At(Picture(), {210, 210}), Qt::red);

    const Platform::Event click{.type = Platform::Event::Type::LeftMouseDown,
                                .devicePoint = canvas->mapToGlobal(canvas->fromDrawing({210, 230}))};
    EXPECT_EQ(db->CanvasPtFromEvent(click), TGPoint(210, 230));
}

TEST_F(DrawingWindow, AGuideLineIsDraggedOutOfARuler)
{
    const auto drag = [this](const QPointF& from, const QPointF& to) {
        EventPlayer player(*canvas);
        // The stop inside the canvas makes the guide line appear before the drag goes on to its
        // end, even if that end is over the ruler.
        player.Press(from).Move({200, 300}).Move(to).Release(to).Run();
    };
    drag({100, -8}, {250, 150}); // the horizontal ruler is above the canvas
    ASSERT_EQ(db->GuideLineList().size(), 1u);
    // Released at canvas row 150, which is 250 in the drawing. The line spans the full width of
    // the sheet, however little of it is visible.
    EXPECT_EQ(db->GuideLineList()[0].Line().p1, TGPoint(0, 250));
    EXPECT_EQ(db->GuideLineList()[0].Line().p2, TGPoint(2000, 250));
    drag({-8, 100}, {250, 150});
    ASSERT_EQ(db->GuideLineList().size(), 2u);
    // The vertical ruler gives a vertical line, at 250 + 100 = 350.
    EXPECT_EQ(db->GuideLineList()[1].Line().p1.h, 350);

    drag({100, -8}, {250, -8}); // released over the ruler
    EXPECT_EQ(db->GuideLineList().size(), 2u);
    // A line that was dropped must not stay behind as a target for snapping.
    EXPECT_TRUE(canvas->snapView().objects().empty());
}

TEST_F(DrawingWindow, TheZeroPointIsDraggedOutOfTheCorner)
{
    const TGPoint before = db->GetRuler()->ZeroPt();
    EventPlayer player(*canvas);
    player.Press({-8, -8}).Move({30, 30}).Move({150, 80}).Release({150, 80}).Run();
    EXPECT_EQ(db->GetRuler()->ZeroPt(), TGPoint(250, 180));
    player.Press({-8, -8}).Move({30, 30}).Release({60, -8}).Run(); // released over the horizontal ruler
    // Over the horizontal ruler only the horizontal position changes, to 60 + 100 = 160, and 180
    // remains from the drag before.
    EXPECT_EQ(db->GetRuler()->ZeroPt(), TGPoint(160, 180));
    EXPECT_NE(db->GetRuler()->ZeroPt(), before);
    window->showView({-20, -20}, 1);
    // With the view at (-20, -20) this is the drawing's point (3, -2), close enough to the corner
    // to snap to it.
    player.Press({-8, -8}).Move({30, 30}).Move({23, 18}).Release({23, 18}).Run();
    EXPECT_EQ(db->GetRuler()->ZeroPt(), TGPoint()) << "the sheet's corner attracts it";
}

TEST_F(DrawingWindow, RulersOfferTheCommandsOfTheMainMenu)
{
    ASSERT_TRUE(db->RulerOn());
    EventPlayer player(*canvas);
    player.Press({100, -8}, Qt::RightButton)
        .Release({100, -8}, Qt::RightButton)
        .Do([] {
            auto* const menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
            ASSERT_TRUE(menu);
            FindMenuItemMatchingCommand(menu->actions(), cmdToggleRulers)->trigger();
            menu->close();
        })
        .Run();
    EXPECT_FALSE(db->RulerOn());
}

TEST_F(DrawingWindow, StaysOpenWhileTheUserDrags)
{
    EventPlayer player(*canvas);
    player.Press({100, -8})
        .Move({200, 200})
        .Do([this] { EXPECT_FALSE(window->close()); })
        .Release({200, 200})
        .Run();
    EXPECT_TRUE(window->isVisible());
}

TEST_F(DrawingWindow, OutlivesItsDrawing)
{
    // A window is repainted once more while its document is deleted.
    TGDrawingWindowController other{TGPtr<TGDBDocument>(document.get())};
    other.show();
    document.reset();
    other.drawingCanvas()->redrawNow();
    // With no drawing left, painting and changing the view have to do without one, and the
    // controller's pointer to it has become null.
    other.showView({0, 0}, 2);
    EXPECT_FALSE(other.db());
}
