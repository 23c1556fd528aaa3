/*
 * Tells windows and palettes what changed in a drawing, and which areas to repaint. State changes
 * are posted immediately, one at a time. Areas are merged into two pending rectangles, one for the
 * drawing and one for the selection, which are posted at once or after a short gathering time.
 * Most requests about objects end in InvalDrawingRect(), which also updates the preview picture,
 * whereas InvalSelectionBuffer() only concerns the handles. Moving and winking build on these
 * functions and depend on what they measure or copy before the change.
 */
#include "Platform/Clock.h"
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/ChangedArea.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"

#include <QScopedValueRollback>

#include <chrono>
#include <limits>

namespace {

constexpr std::chrono::milliseconds kGatheringTime(100);
// Half of the largest double, so that the width from -kInfinity to kInfinity is still finite.
constexpr double kInfinity = std::numeric_limits<double>::max() / 2;

} // namespace

// State changes

void TGDB::PostStateChangeNotification(const QString& name)
{
    if (ValidScribble())
        PostStateChangeNotification__(name);
}

void TGDB::PostStateChangeNotification__(const QString& name)
{
    // A state change that an observer causes while it is being notified is logged and dropped, not
    // queued. Observers can't rely on a second notification from within the first.
    if (mImpl->notificationInProgress) {
        TGLog("Nested notification suppressed: %s", qUtf8Printable(name));
        return;
    }
    const TGPtr<TGDB> self = this; // an observer may destroy the drawing
    // Also runs if an observer throws. A flag that stayed set would suppress all later state
    // changes of this drawing.
    const auto ended = qScopeGuard([&self] {
        if (self)
            self->mImpl->notificationInProgress = false;
    });
    mImpl->notificationInProgress = true;
    Platform::NotificationCenter::Default().Post(name, DBValue(),
                                                 {{QStringLiteral("TGDB"), QVariant::fromValue(self)}});
}

void TGDB::CompleteDocumentSetup()
{
    // Each post ends before the next begins, so they don't suppress one another. Called from
    // within an observer of the same drawing, however, all of them would be dropped as nested.
    for (const QString& name : TGDBNotificationList())
        PostStateChangeNotification(name);
}

// Rectangles to redraw

bool TGDB::DeferInvalNotifications() const
{
    // True means that rectangles are posted at once, false that they are collected. An invalid
    // drawing also gives false.
    return ValidScribble() && mImpl->invalAtOnce;
}

void TGDB::SetDeferInvalNotifications(bool atOnce)
{
    if (ValidScribble())
        mImpl->invalAtOnce = atOnce;
}

bool TGDB::SetInvalEnabled(bool enabled)
{
    // Returns the previous setting, so that a caller can restore it afterwards.
    return ValidScribble() && std::exchange(mImpl->invalEnabled, enabled);
}

bool TGDB::AlwaysInvalidateUI() const
{
    return ValidScribble() && mImpl->alwaysInvalidateUI;
}

bool TGDB::SetAlwaysInvalidateUI(bool always)
{
    return ValidScribble() && std::exchange(mImpl->alwaysInvalidateUI, always);
}

void TGDB::impl::PostGathered(TGRect& pending, QTimer& timer, const QString& name) const
{
    // This post covers everything that is pending, so a timer that is still running has nothing
    // left to do.
    timer.stop();
    // Emptied before posting. If an observer asks for another redraw, its rectangle starts a new
    // collection and is not erased afterwards.
    const TGRect rect = std::exchange(pending, TGRect());
    if (!rect.Empty())
        Platform::NotificationCenter::Default().Post(name, db.Get(),
                                                     {{QStringLiteral("invalidRect"), QRectF(rect)}});
}

void TGDB::PostInvalDrawingRectNotification(const TGRect& rect)
{
    if (!ValidScribble())
        return;
    // Merged before the checks, so a rectangle that arrives while redrawing is disabled goes out
    // with the next one that is posted. Enabling alone does not post it.
    mImpl->pendingDrawingRect |= rect;
    if (rect.Empty() || !mImpl->invalEnabled)
        return;
    if (mImpl->invalAtOnce)
        mImpl->PostGathered(mImpl->pendingDrawingRect, mImpl->drawingTimer, kInvalDrawingRectNotification);
    else
        ScheduleInvalDrawingTimer();
}

void TGDB::PostInvalSelectionRectNotification(const TGRect& rect)
{
    if (!ValidScribble())
        return;
    mImpl->pendingSelectionRect |= rect;
    if (rect.Empty() || !mImpl->invalEnabled)
        return;
    if (mImpl->invalAtOnce)
        mImpl->PostGathered(mImpl->pendingSelectionRect, mImpl->selectionTimer,
                            kInvalSelectionRectNotification);
    else
        ScheduleInvalSelectionTimer();
}

void TGDB::ScheduleInvalDrawingTimer()
{
    // A running timer is not restarted, so the wait counts from the first request. Requests at 0
    // and 60 ms are both due at about 100 ms, and a steady stream of them can't put off the
    // redraw.
    if (ValidScribble() && !mImpl->drawingTimer.isActive())
        mImpl->drawingTimer.start(kGatheringTime);
}

void TGDB::ScheduleInvalSelectionTimer()
{
    if (ValidScribble() && !mImpl->selectionTimer.isActive())
        mImpl->selectionTimer.start(kGatheringTime);
}

void TGDB::InvalDrawingRect(const TGRect& rect)
{
    if (!ValidScribble())
        return;
    ++mImpl->redrawCount;
    // Without redrawing, the changed area is not tracked, so the whole preview is dropped instead
    // of a part of it.
    if (!mImpl->invalEnabled)
        return ForgetPreviewPicture();
    if (rect.Null())
        return;
    mImpl->previewPicture.Invalidate(rect);
    PostInvalDrawingRectNotification(rect);
    PostInvalSelectionRectNotification(rect);
}

void TGDB::ForgetPreviewPicture()
{
    if (ValidScribble())
        mImpl->previewPicture = {};
}

void TGDB::InvalObject(const TGObjectSpec& object)
{
    InvalObject(static_cast<const TGObject*>(static_cast<TGObject*>(object)));
}

void TGDB::InvalObject(const TGObject* object)
{
    // While redrawing is disabled, the area is not calculated. The empty rectangle still gets the
    // request counted and the preview dropped.
    if (ValidScribble() && object)
        InvalDrawingRect(mImpl->invalEnabled ? CalcInvalRectOne(*object, Zoom()) : TGRect());
}

void TGDB::InvalWindow()
{
    InvalDrawingRect(TGRect(-kInfinity, -kInfinity, kInfinity, kInfinity));
    InvalRuler();
}

void TGDB::InvalRuler()
{
    if (!ValidScribble())
        return;
    // The ruler is brought up to date before the delegate is told to redraw the rulers.
    mImpl->ruler->Validate();
    TGDBDelegate::Current()->InvalRulersForDB(this);
}

namespace {

TGRect AreaOfSelection(const TGDB& db)
{
    constexpr double kMargin = 10;
    TGRect area = db.SelectedPixelBounds();
    // An empty selection has to stay null, because the callers use that to see that there is
    // nothing to repaint.
    if (!area.Null())
        area.Outset(kMargin);
    return area;
}

} // namespace

void TGDB::InvalSelection()
{
    if (const TGRect area = AreaOfSelection(*this); !area.Null())
        InvalDrawingRect(area);
}

void TGDB::InvalSelectionBuffer()
{
    InvalSelectionBuffer(SelectedPixelBounds());
}

void TGDB::InvalSelectionBuffer(const TGRect& rect)
{
    // Rectangles that arrive here while redrawing is disabled are dropped, not kept for later as
    // in PostInvalSelectionRectNotification().
    if (ValidScribble() && mImpl->invalEnabled && !rect.Null())
        PostInvalSelectionRectNotification(rect);
}

void TGDB::InvalSelectionBuffer(const TGObject* object)
{
    if (object)
        InvalSelectionBuffer(object->PixelBounds(Zoom()));
}

TGRect TGDB::SelectedPixelBounds() const
{
    ChangedArea area(Zoom());
    TGObjectIterator selected(const_cast<TGDB*>(this), false, &TGObject::SelectedObjectTest, RequestedLayers);
    while (ValidScribble() && selected.Next())
        area.Add(*selected.Spec().List().Sequence(), (unsigned long)selected.Spec().Index());
    return area.Rect();
}

TGRect TGDB::SelectedExtents() const
{
    return ObjectExtents(RequestedLayers, &TGObject::SelectedObjectTest);
}

// Functions that use these

void InvalLayerContents(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer)
{
    TGRect rect = TGListPixelBounds(layer->LayerList(), db->Zoom());
    // References to this layer show its contents elsewhere, so their areas must be repainted too.
    rect |= AccumulateLayerRefInval(db, layer->Name());
    if (rect.Null())
        return;
    rect.Outset(1);
    db->InvalDrawingRect(rect);
}

namespace {

bool OnlyDimensionsAreSelected(const TGPtr<TGDB>& db)
{
    TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
    bool isAnySelected = false;
    // The flag is set only after an object has passed the test, so an empty selection gives false.
    for (; selected.Next(); isAnySelected = true)
        if (!CanMoveSideways(*selected.Object()))
            return false;
    return isAnySelected;
}

/// Says it once after each start, since users may also move dimensions to measure something else. Each key
/// that nudges them removes the remark, so moves in quick succession count as one.
void SayThatDimensionsMayStay(const TGPtr<TGDB>& db)
{
    constexpr double kPause = 2; // seconds
    // Starting far in the future makes the first difference negative, which lets the first remark
    // through. Afterwards only moves less than two seconds after the last remark repeat it: at 50,
    // 51.5 and 53 it is said, at 56 it is not. From then on the difference only grows, so it stays
    // silent.
    static double lastSaid = kInfinity;
    const double now = Platform::SystemUptime();
    if (now - lastSaid >= kPause || !OnlyDimensionsAreSelected(db))
        return;
    lastSaid = now;
    SayUntilNextPress(
        u"These dimensions may no longer follow what they measure. To move only their lines, undo, "
        "and drag an end of each"_qs);
}

} // namespace

void MoveSelection(TGPtr<TGDB> db, const TGPoint& offset)
{
    // Measured before the move, since afterwards the old position could no longer be found. Both
    // the old area and the shifted one are repainted.
    const TGRect area = AreaOfSelection(*db);
    db->SetSelectUndo();
    db->OffsetSelection(offset);
    SayThatDimensionsMayStay(db);
    if (area.Null())
        return;
    db->InvalDrawingRect(area);
    db->InvalDrawingRect(area + offset);
}

void WinkObject(TGPtr<TGDB> db, TGObjectSpec object)
{
    // The copy has to be taken before the object is replaced by an empty one. RedrawNow() shows
    // the drawing without it, then the copy is put back and its area is marked for the next
    // redraw.
    const TGObject copy = *object.operator->();
    db->InvalObject(object);
    object = TGObject();
    db->InvalWindow();
    db->RedrawNow();
    object = copy;
    db->InvalObject(object);
}

void PostInvalDrawingWindowsNotification()
{
    Platform::NotificationCenter::Default().Post(QStringLiteral("TGInvalDrawingWindowsNotification"));
}

void ResetRefreshCounters()
{
    gLastPreviewDrawItemIterations = gLastPreviewOutsideDirtyRect = 0;
    gLastPreviewTooSmallUpdateCount = gLastPreviewUpdateCount = 0;
}
