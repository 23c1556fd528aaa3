/*
 * Builds the window around a canvas and keeps its view in step with the drawing.
 * synchronizeScrollViewToDB reads zoom, position and limits from the drawing and gives them to the
 * scroll view; the scroll view's boundsDidChange signal brings the resulting values back and
 * stores them. Changes of size or ruler visibility arrive as notifications of the drawing and
 * enter the same path. showView and zoomAbout also go through the scroll view, then paint at once,
 * while the inval methods only ask for a later repaint. flipDrawingVertically changes the drawing
 * itself, so it records the undo state before it touches an object.
 */
#include "Tessagram/Window/TGDrawingWindowController.h"

#include "Platform/MainWindow.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/EditTextWindow/TGTextInspectorController.h"
#include "Tessagram/Inspectors/InspectorSidebar.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagram/Window/Bars/TGSnapIndicatorView.h"
#include "Tessagram/Window/Bars/TGToolbar.h"
#include "Tessagram/Window/Bars/WindowIndicators.h"
#include "Tessagram/Window/CanvasSplitViewController.h"
#include "Tessagram/Window/SidebarsSplitViewController.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/DB/DrawingReport.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScreen>
#include <QWindowStateChangeEvent>

#include <algorithm>
#include <ranges>

namespace {

constexpr QSize kLargestNewWindow(1440, 960);
// There are six places, numbered 0 to 5, but only five windows count, so at least one place is
// free.
constexpr int kLargestCascade = 6;

/// The place for a new window from which those in front can still be seen: one step from the last of them.
/// Only five count. With all, each new window would be smaller than the one before.
QPoint PlaceBesideOthers(const QPoint& first, int step)
{
    const auto windows = Platform::MainWindow::FrontToBack();
    const auto inFront = windows | std::views::take(kLargestCascade - 1);
    const auto place = [&](int steps) { return first + QPoint(steps, steps) * step; };
    // Neighbouring places are two steps apart in Manhattan length, so one window can take no more
    // than one of them.
    const auto isTaken = [&](int steps) {
        return std::ranges::any_of(inFront, [&](const QWidget* window) {
            return (window->pos() - place(steps)).manhattanLength() < step; // desktops may add a few pixels
        });
    };
    // Searches from the far end for a free place just after a taken one. With places 0, 1 and 2
    // taken, it returns place 3. With 1 to 5 taken, no pair fits, and the new window starts again
    // at the first place.
    for (int steps = kLargestCascade - 1; steps > 0; --steps)
        if (isTaken(steps - 1) && !isTaken(steps))
            return place(steps);
    return first;
}

/// Places the window on the screen that the user works on, beside the palette, and offset from the open
/// windows.
void PlaceNewWindow(QWidget& window)
{
    // The size of the window's frame is unknown until the window is shown.
    const int titleBar = 2 * window.fontMetrics().height();
    const bool isMaximized = TGUserDefaults::NewWindowsMaximized();
    const QWidget* const front = Platform::MainWindow::Current();
    const QWidget* const palette = TGToolWindow() ? TGToolWindow()->window() : &window;
    // A new window opens on the screen of the current window, or of the palette if there is none.
    // Without either, its own screen is used.
    const QScreen& screen = *(front ? front : palette)->screen();
    QRect room = RoomBesidePalette(screen.availableGeometry());
    // Only the top left corner moves and the bottom right one stays, so each step also makes the
    // room smaller.
    if (!isMaximized)
        room.setTopLeft(PlaceBesideOthers(room.topLeft(), titleBar));
    // Leaves space for the frame. With a font height of 20, titleBar is 40, and a room of 1880 by
    // 1000 gives 1860 by 940. A window that is not maximized then becomes 1440 by 940.
    const QSize largest = room.size() - QSize(titleBar / 2, titleBar * 3 / 2);
    // The drawing is zoomed to fit before the desktop maximizes the window.
    window.resize(isMaximized ? largest : largest.boundedTo(kLargestNewWindow));
    window.move(room.topLeft());
    if (isMaximized)
        window.setWindowState(Qt::WindowMaximized);
}

} // namespace

// Members are initialized in the order of their declaration in the class. The scroll view must
// stay before the canvas split view, and both that and the Tool Settings before the sidebars split
// view, which receive them as arguments.
TGDrawingWindowController::TGDrawingWindowController(TGPtr<TGDBDocument> document)
    : DocumentWindow(document), mDrawingScrollView(new TGCanvasScrollView),
      mCanvasSplitViewController(new CanvasSplitViewController(*mDrawingScrollView)),
      mTabbedInspectorController(new InspectorSidebar(db())),
      mToolSettingsController(new TGHorizontalInspectorView),
      mSidebarsSplitViewController(
          new SidebarsSplitViewController(mToolSettingsController, mCanvasSplitViewController)),
      mToolbar(new TGToolbar(db()))
{
    setCentralWidget(mSidebarsSplitViewController);
    PlaceNewWindow(*this);

    drawingCanvas()->completeInitializationWithDocument(document);
    // Must be connected before synchronizeScrollViewToDB runs below. Otherwise the first view,
    // after its limits are applied, would not reach the drawing, the rulers and the toolbar.
    connect(mDrawingScrollView, &TGCanvasScrollView::boundsDidChange, this,
            &TGDrawingWindowController::boundsDidChange);
    addBars();
    addTopInspectors();
    addSideInspectors();
    // Needs the text bar, which addBars creates; until then its pointer is null.
    showBarsAsChosen();
    observeDrawing();
    synchronizeScrollViewToDB();
    makeCanvasFirstResponder();
}

TGDrawingWindowController::~TGDrawingWindowController() = default;

TGDrawingCanvas* TGDrawingWindowController::drawingCanvas() const
{
    return mDrawingScrollView->documentView();
}

void TGDrawingWindowController::addBars()
{
    addToolBar(mToolbar);
    setContextMenuPolicy(Qt::NoContextMenu); // the Window menu shows and hides the bars
    const auto validate = [this] { mToolbar->Refresh(); };
    connect(mCanvasSplitViewController, &CanvasSplitViewController::sidebarVisibilityChanged, this, validate);
    // Queued, so the toolbar is refreshed from the event loop, after the code that changes the
    // tabs has returned.
    connect(mTabbedInspectorController, &InspectorSidebar::tabsChanged, this, validate, Qt::QueuedConnection);

    mTextInspectorController = new TGTextInspectorController(document());
    mSidebarsSplitViewController->addBarOnTop(mTextInspectorController);

    auto* const indicators = new WindowIndicators(db());
    setStatusBar(indicators);
    mPositionReadout = indicators->locationIndicatorView();
    connect(drawingCanvas(), &TGDrawingCanvas::snapTypeChanged, indicators->snapIndicatorView(),
            &TGSnapIndicatorView::setNowOn);
}

/// The user's last choice in the menu, in any window. The Tool Settings are there in each new window, since
/// all remarks are shown in them.
void TGDrawingWindowController::showBarsAsChosen()
{
    mToolbar->setVisible(TGUserDefaults::DisplayToolbar());
    mTextInspectorController->setVisible(TGUserDefaults::DisplayTextBar());
}

void TGDrawingWindowController::toggleTextBar()
{
    // isHidden tells whether the bar itself was hidden. isVisible would also be false while the
    // whole window is not shown, and the toggle would then go wrong.
    mTextInspectorController->setVisible(mTextInspectorController->isHidden());
    TGUserDefaults::SetDisplayTextBar(!mTextInspectorController->isHidden());
}

void TGDrawingWindowController::observeDrawing()
{
    const void* const drawing = db()->DBValue();
    // The handler is captured by value because it is called long after this function has returned.
    // The drawing is passed as the sender, since each open drawing posts notifications of the same
    // names.
    const auto observe = [&](const char* name, auto handler) {
        mObservers.push_back(Platform::NotificationCenter::Default().Observe(
            QString::fromLatin1(name), drawing, [handler](const Platform::Notification&) { handler(); }));
    };
    observe("TGDBSizeChangedNotification", [this] { synchronizeScrollViewToDB(); });
    observe("TGDBCanvasSizeChangedNotification", [this] { synchronizeScrollViewToDB(); });
    observe("TGDBRulerVisibilityChangedNotification",
            [this] { mCanvasSplitViewController->setRulersVisible(db()->RulerOn()); });
    observe("TGDBLayerStateChangedNotification", [this] { synchronizeWindowTitleWithDocumentName(); });
}

/// New windows are maximized if the user left the last one so. Before a window is active, its state comes
/// from the file of its drawing, or from a desktop that maximizes large windows.
void TGDrawingWindowController::changeEvent(QEvent* event)
{
    DocumentWindow::changeEvent(event);
    if (event->type() != QEvent::WindowStateChange || !isActiveWindow())
        return;
    const Qt::WindowStates before = static_cast<QWindowStateChangeEvent*>(event)->oldState();
    // Reacts only if the maximized bit itself has changed. Minimizing a maximized window sets
    // another bit and keeps this one, so the stored choice stays as it is.
    if ((before ^ windowState()) & Qt::WindowMaximized)
        TGUserDefaults::SetNewWindowsMaximized(isMaximized());
}

// The view

void TGDrawingWindowController::uncoverOthers()
{
    if (isMaximized())
        return;
    const int step = 2 * fontMetrics().height();
    const auto isCovered = [this](const QWidget* other) {
        return other != this && other->isVisible() && other->geometry().topLeft() == geometry().topLeft();
    };
    const auto windows = Platform::MainWindow::FrontToBack();
    // Each round moves the top left corner and keeps the bottom right one, so the window shrinks
    // by a step. It never returns to an earlier position, and so leaves each of the five windows
    // behind after at most one round.
    while (std::ranges::any_of(windows | std::views::take(kLargestCascade - 1), isCovered))
        setGeometry(geometry().adjusted(step, step, 0, 0));
}

void TGDrawingWindowController::showView(const TGPoint& topLeft, double zoom)
{
    mDrawingScrollView->showView(topLeft, zoom);
    repaintView();
}

void TGDrawingWindowController::zoomAbout(const TGPoint& fixed, double zoom)
{
    // The point is converted to canvas coordinates with the old view, since arguments are
    // evaluated before setMagnification changes the zoom.
    mDrawingScrollView->setMagnification(zoom, drawingCanvas()->fromDrawing(fixed));
    repaintView();
}

void TGDrawingWindowController::repaintView()
{
    // repaint paints before it returns, whereas update would wait for the event loop.
    drawingCanvas()->repaint();
    mCanvasSplitViewController->repaint();
}

void TGDrawingWindowController::synchronizeScrollViewToDB()
{
    const TGPtr<TGDB> drawing = db();
    if (!drawing)
        return;
    // The scroll view reports each change back to the drawing at once, so read everything first.
    const TGPoint position = drawing->GetWindowPos();
    const double zoom = drawing->Zoom();
    TGRect canvas = drawing->CanvasRect();
    canvas |= drawing->DrawingRect(); // when a drawing grows, its canvas is updated later
    mCanvasSplitViewController->setRulersVisible(drawing->RulerOn());
    mCanvasSplitViewController->setSidebarVisible(drawing->SidebarVisible());
    // The limits come before the view, so that position and zoom are checked against the present
    // size of the drawing and not against former limits.
    mDrawingScrollView->setLimits(canvas, drawing->MinZoom(), drawing->MaxZoom());
    mDrawingScrollView->showView(position, zoom);
}

void TGDrawingWindowController::boundsDidChange()
{
    // After the drawing is closed nothing is stored, but the rulers and the zoom display still
    // follow the view.
    if (const TGPtr<TGDB> drawing = db()) {
        // The result of SetZoom is compared with the zoom just passed in. If they differ, the
        // ruler data is updated, but only after the visible part and the position are stored too.
        const bool zoomed = drawing->SetZoom(drawingCanvas()->zoom()) != drawingCanvas()->zoom();
        drawing->SetViewRect(drawingCanvas()->VisibleRect());
        drawing->SetWindowPos(mDrawingScrollView->place());
        if (zoomed)
            drawing->UpdateRulerRec();
    }
    mCanvasSplitViewController->invalidateRulers();
    mToolbar->showZoom(drawingCanvas()->zoom());
}

// Repainting

void TGDrawingWindowController::invalRulerView()
{
    mCanvasSplitViewController->invalidateRulers();
}

void TGDrawingWindowController::invalCanvasView()
{
    drawingCanvas()->invalDrawing();
}

void TGDrawingWindowController::invalHandleView()
{
    drawingCanvas()->invalHandles();
}

void TGDrawingWindowController::invalSnapView()
{
    // Marks neither cached image as stale, so the drawing and the handles are not drawn again.
    drawingCanvas()->update();
}

void TGDrawingWindowController::resetSnapView()
{
    drawingCanvas()->snapView().reset();
    invalSnapView();
}

void TGDrawingWindowController::toggleHandleView()
{
    drawingCanvas()->toggleLayer(kHandleLayer);
}

void TGDrawingWindowController::toggleSnapView()
{
    drawingCanvas()->toggleLayer(kSnapLayer);
}

// Other actions

void TGDrawingWindowController::showPalette()
{
    for (TGPickboardWindow* window : TGPickboardWindow::All())
        window->orderFront();
}

void TGDrawingWindowController::dumpDrawingToConsole() const
{
    // The report is an argument and not the format, so percent signs in it are printed as they
    // are.
    TGTrace("dump: %s", DumpObjects(db(), TGReportScope::entireDrawing).c_str());
}

void TGDrawingWindowController::dumpLayerSummaryToConsole() const
{
    TGTrace("dump: %s", DrawingLayerSummary(db()).c_str());
}

void TGDrawingWindowController::flipDrawingVertically()
{
    const TGPtr<TGDB> drawing = db();
    if (!drawing)
        return;
    // Flips locked layers too: they would otherwise not match the others.
    const TGPoint size = drawing->DrawingSize();
    // The two rectangles differ only in that the vertical limits are exchanged. In a drawing 100
    // high, a point at 30 is mapped to 70, and its horizontal position stays.
    const TGRect sheet(0, 0, size.h, size.v), flipped(0, size.v, size.h, 0);
    const auto flip = [&](TGObject& object) {
        if (object.Deleted())
            return;
        FlipContentBeforeMap(drawing, object, sheet, flipped);
        object.Map(drawing, sheet, flipped);
        ReflectGradient(object, 0);
        // For the objects inside a reference, only the gradients are reflected here; Map is called
        // just for the reference itself.
        if (object.ObjectType() == TGObjectType::kRef)
            for (TGObject& layer : object.ReferenceData().ObjList())
                ReflectGradient(layer, 0);
    };
    // Must come before the first change. It has the same filter and layers as the loop below, so
    // that every object the loop flips is covered by undo.
    drawing->SetFilteredUndo(&TGObject::AllObjectTest, AllLayers);
    for (TGObjectIterator each(drawing, false, &TGObject::AllObjectTest, AllLayers); each.Next();) {
        // Needs a name although nothing reads it: an unnamed object would be destroyed before flip
        // is called.
        const StLayerOfList layer(drawing, each.Spec().List());
        flip(*each.Object());
    }
    // Guide lines are in a list of their own, so they need a separate undo copy and a separate
    // loop. Here too the copy is made before the flip.
    const TGObjectList guides = drawing->GuideLineList();
    DuplicateUndoUsingFilter(drawing, guides, &TGObject::AllObjectTest);
    for (TGListIterator each(guides, false, &TGObject::AllObjectTest); each.Next();)
        flip(*each.Object());
    drawing->NoteChange();
    drawing->InvalWindow();
}

// Focus

void TGDrawingWindowController::makeCanvasFirstResponder()
{
    // If the window is not active yet, as in the constructor, Qt remembers the canvas and gives it
    // the focus on activation.
    drawingCanvas()->setFocus();
}
