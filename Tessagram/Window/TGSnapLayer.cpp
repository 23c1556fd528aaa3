/*
 * Holds the snap, the crosshair state and the temporary objects that a canvas draws on top, and
 * asks for repaints when the indicators change. The areas to repaint are computed from the current
 * state, so a change that moves or hides something must invalidate before and after it. Drawing
 * reads the same state but changes none of it. Changes to the temporary objects are not
 * invalidated here.
 */
#include "Tessagram/Window/TGSnapLayer.h"

#include "Platform/MainWindow.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

/// A canvas that is not in a drawing window always counts as in front.
bool IsInFront(const QWidget& canvas)
{
    const QWidget* const front = Platform::MainWindow::Current();
    return !front || front == canvas.window();
}

} // namespace

// The indicators are drawn only in the front window, so they need a repaint when a main window
// steps back.
TGSnapLayer::TGSnapLayer(TGDrawingCanvas& canvas)
    : mCanvas(canvas), mWindowObserver(Platform::NotificationCenter::Default().Observe(
                           Platform::MainWindow::kDidResignMainNotification,
                           [this](const Platform::Notification&) { invalidateIndicators(); }))
{
}

void TGSnapLayer::setSnap(const SnapRecord& snap)
{
    // The extra comparisons matter for drawing: unsnappedPt places the crosshair when its snapping
    // is off, and keyMissed decides whether a miss is drawn.
    if (snap == mSnap && snap.providedType == mSnap.providedType && snap.unsnappedPt == mSnap.unsnappedPt &&
        snap.keyMissed == mSnap.keyMissed)
        return;
    // Must be compared before mSnap is overwritten. The signal goes out last, so its receivers
    // find the new snap in place.
    const bool isOtherKind = snap.providedType != mSnap.providedType;
    invalidateIndicators();
    mSnap = snap;
    invalidateIndicators();
    if (isOtherKind)
        emit mCanvas.snapTypeChanged(snap.providedType);
}

TGPoint TGSnapLayer::crosshairPt() const
{
    return TGUserDefaults::SnapCrosshair() ? mSnap.snappedPt : mSnap.unsnappedPt;
}

void TGSnapLayer::setCrosshairVisible(bool visible)
{
    if (visible == mCrosshairIsVisible)
        return;
    // When hiding, this first call covers the crosshair lines; when showing, the second call does.
    invalidateIndicators();
    mCrosshairIsVisible = visible;
    invalidateIndicators();
}

void TGSnapLayer::setMarkVisible(bool visible)
{
    // One call is enough, because the invalidated areas do not depend on this flag.
    if (std::exchange(mMarkIsVisible, visible) != visible)
        invalidateIndicators();
}

bool TGSnapLayer::showsCrosshair() const
{
    return mCrosshairIsVisible && TGUserDefaults::CrosshairOn();
}

void TGSnapLayer::invalidateIndicators()
{
    if (mSnap.Drawable())
        mCanvas.setNeedsDisplayInRect(mSnap.Bounds(nullptr, mCanvas.zoom()));
    // Without a drawing environment, DrawMiss is called here for the area it returns; draw()
    // passes a real one.
    if (mSnap.keyMissed)
        mCanvas.setNeedsDisplayInRect(mSnap.DrawMiss(nullptr, mCanvas.zoom()));
    if (!showsCrosshair())
        return;
    const TGRect view = mCanvas.VisibleRect();
    const TGPoint point = crosshairPt();
    mCanvas.setNeedsDisplayInRect({view.left, point.v, view.right, point.v});
    mCanvas.setNeedsDisplayInRect({point.h, view.top, point.h, view.bottom});
}

void TGSnapLayer::draw(TGStrokeworks* env) const
{
    if (AppIsModal() || !IsInFront(mCanvas))
        return;
    if (showsCrosshair())
        drawCrosshair(env);
    DrawList(env, mObjects, nullptr);
    // The guides need the pointer over the canvas, a visible mark and a snap that was not turned
    // away. A missed key is shown even when the mark is hidden, and temporary objects need none of
    // these.
    const bool isMarked = mMarkIsVisible && mCanvas.db() && !mCanvas.db()->LastSnap().turnedAway;
    if (mCrosshairIsVisible && isMarked && mSnap.Drawable())
        mSnap.DrawGuides(env, mCanvas.zoom());
    if (mCrosshairIsVisible && mSnap.keyMissed)
        mSnap.DrawMiss(env, mCanvas.zoom());
}

void TGSnapLayer::drawCrosshair(TGStrokeworks* env) const
{
    constexpr double kWidth = 0.5; // logical pixels
    const StGraphicsState state(env);
    const TGRect view = mCanvas.VisibleRect();
    const TGPoint point = crosshairPt();
    env->SetStrokeColor(TG_DMA_Color::DarkGrayColor());
    // Dividing by the zoom keeps the width constant on the screen: at zoom 4 the line is 0.125
    // units wide in the drawing, which is again 0.5 pixels.
    env->SetLineWidth(kWidth / mCanvas.zoom());
    env->MoveTo(TGPoint(view.left, point.v));
    env->LineTo(TGPoint(view.right, point.v));
    env->MoveTo(TGPoint(point.h, view.top));
    env->LineTo(TGPoint(point.h, view.bottom));
}
