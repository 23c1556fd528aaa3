/*
 * Connects a drawing to its window and controls which part is shown. The zoom commands work out a
 * zoom and the point for the top left corner, save the present view for previousView(), and pass
 * both to showView(), which limits the zoom again. The window belongs to the base class; until it
 * has been made, showing and repainting do nothing.
 */
#include "Tessagram/Documents/TGDrawingDocument.h"

#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/ViewRec.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

/// The margin around a rectangle that is zoomed to, as a fraction of its size.
constexpr double kFitMargin = 0.03;
constexpr double kZoomStep = std::numbers::sqrt2;

/// The next zoom step above the zoom or, if `direction` is -1, below it. One of the steps is 1.
double NextZoom(double zoom, int direction)
{
    constexpr double kNearly = 0.01;
    const double step = std::log(zoom) / std::log(kZoomStep);
    // Zoom 1.5 is step 1.17, so it goes up to step 2 (zoom 2) or down to step 1 (zoom 1.41). The
    // tolerance is for zooms that are already on a step: if rounding turned step 2 into 1.9999,
    // zooming in would otherwise lead to step 2 again.
    const double next = direction > 0 ? std::floor(step + kNearly) + 1 : std::ceil(step - kNearly) - 1;
    return std::pow(kZoomStep, next);
}

} // namespace

TGDrawingDocument::TGDrawingDocument() : TGDocument(Kind::drawing), mOwnID(DB()->ID()) {}

TGDrawingDocument* TGDrawingDocument::Find(TGPtr<TGDB> db)
{
    return dynamic_cast<TGDrawingDocument*>(TGDB::FindDrawingDocument(db).Get());
}

// The window

void TGDrawingDocument::makeWindowControllers()
{
    auto window = std::make_unique<TGDrawingWindowController>(TGPtr<TGDBDocument>(this));
    // setWindow() takes the ownership, so the plain pointer must be fetched before the move.
    mWindowController = window.get();
    setWindow(std::move(window));
}

TGPtr<TGDBCanvas> TGDrawingDocument::DrawingCanvas() const
{
    return mWindowController ? mWindowController->drawingCanvas() : nullptr;
}

TGRect TGDrawingDocument::visibleRect() const
{
    const TGPtr<TGDBCanvas> canvas = DrawingCanvas();
    return canvas ? canvas->VisibleRect() : TGRect();
}

void TGDrawingDocument::synchronizeUIWithDB()
{
    if (!mWindowController)
        return;
    DB()->RestoreWindowPosition();
    if (filePath().isEmpty() || DB()->ID() == mOwnID) // saved drawings keep their position
        mWindowController->uncoverOthers();
    DB()->CompleteDocumentSetup();
    mWindowController->synchronizeScrollViewToDB();
    TGDocument::synchronizeUIWithDB();
}

void TGDrawingDocument::forceRedrawWithLayerMask(unsigned mask)
{
    if (!mWindowController)
        return;
    if (mask & kDrawingLayer) {
        DB()->ForgetPreviewPicture();
        mWindowController->invalRulerView();
        mWindowController->invalCanvasView();
    }
    if (mask & kHandleLayer)
        mWindowController->invalHandleView();
    if (mask & kSnapLayer)
        mWindowController->invalSnapIndicator();
}

void TGDrawingDocument::postWindowInval()
{
    // With `this` as context, Qt drops the call if the document is deleted first.
    QTimer::singleShot(0, this, [this] { forceRedraw(); });
}

// The view

void TGDrawingDocument::showView(TGPoint topLeft, double zoom)
{
    if (mWindowController)
        mWindowController->showView(topLeft, std::clamp(zoom, DB()->MinZoom(), DB()->MaxZoom()));
}

void TGDrawingDocument::zoomToFitRect(const TGRect& rect)
{
    const TGRect visible = visibleRect();
    if (visible.Empty())
        return;
    const double before = DB()->Zoom();
    // The window's size at zoom 1. If 400 units are visible at zoom 2, this is 800, and a
    // rectangle 1600 wide needs zoom 0.5. The zoom is limited before the corner is computed, or
    // the rectangle would be off center.
    const TGPoint window(visible.Width() * before, visible.Height() * before);
    double zoom = before;
    if (rect.Width() > 0 && rect.Height() > 0)
        zoom = std::clamp(std::min(window.h / rect.Width(), window.v / rect.Height()), DB()->MinZoom(),
                          DB()->MaxZoom());
    DB()->SavePreviousView();
    showView(TGPoint((rect.left + rect.right - window.h / zoom) / 2,
                     (rect.top + rect.bottom - window.v / zoom) / 2),
             zoom);
}

void TGDrawingDocument::zoomToFitWithMargin(TGRect rect)
{
    rect.Outset(kFitMargin * std::max(rect.Width(), rect.Height()));
    zoomToFitRect(rect);
}

void TGDrawingDocument::zoomToFitDrawing()
{
    zoomToFitWithMargin(DB()->DrawingRect());
    postWindowInval();
}

void TGDrawingDocument::zoomTo(double zoom)
{
    const double allowed = std::clamp(zoom, DB()->MinZoom(), DB()->MaxZoom());
    const TGRect visible = visibleRect();
    // From zoom 1 to 2 this is 1/4: of 400 visible units, 100 disappear on each side. Zooming out
    // makes it negative, which moves the corner outward.
    const double share = (1 - DB()->Zoom() / allowed) / 2; // of the visible part that disappears on each side
    DB()->SavePreviousView();
    showView(TGPoint(visible.left + share * visible.Width(), visible.top + share * visible.Height()),
             allowed);
}

void TGDrawingDocument::zoomToActualSize()
{
    zoomTo(1);
}

void TGDrawingDocument::zoomIn()
{
    zoomTo(NextZoom(DB()->Zoom(), 1));
}

void TGDrawingDocument::zoomOut()
{
    zoomTo(NextZoom(DB()->Zoom(), -1));
}

void TGDrawingDocument::previousView()
{
    const ViewRec previous = DB()->GetPreviousView();
    if (previous.Zoom() <= 0)
        return;
    // Replaces the stored view, which was copied above, with the present one. Calling the command
    // twice therefore returns to where it started.
    DB()->SavePreviousView();
    showView(previous.Origin(), previous.Zoom());
}
