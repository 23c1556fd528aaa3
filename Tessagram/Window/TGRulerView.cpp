/*
 * Paints a ruler in the scrolled coordinates of the canvas and makes guide lines from drags. Each
 * repaint reads the scroll origin, zoom, drawing and echo from the canvas; the ruler keeps no copy
 * that could go stale. A left press runs trackGuideline, which updates one line during the drag
 * and adds it to the drawing if the drop is accepted.
 */
#include "Tessagram/Window/TGRulerView.h"

#include "BMUtilities/Cursors.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/StandardColors.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/RulerDrag.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Commands/ContextMenus.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Edit/GuideLineAiming.h"
#include "Tessagramdb/Edit/ShowInfo.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QContextMenuEvent>
#include <QMenu>

namespace {

constexpr long kHorizontalRulerCursor = 636;
constexpr long kVerticalRulerCursor = 635;

// A strip one unit thick on the side that touches the canvas: for a horizontal ruler with bounds
// from v 0 to 20, it covers v 19 to 20.
TGRect EdgeAtCanvas(const TGRect& bounds, bool isHorizontal)
{
    return isHorizontal ? TGRect(bounds.left, bounds.bottom - 1, bounds.right, bounds.bottom)
                        : TGRect(bounds.right - 1, bounds.top, bounds.right, bounds.bottom);
}

} // namespace

TGRulerView::TGRulerView(Qt::Orientation orientation, TGCanvasScrollView& scrollView)
    : mOrientation(orientation), mScrollView(scrollView)
{
    const bool isHorizontal = orientation == Qt::Horizontal;
    if (isHorizontal)
        setFixedHeight(int(RulerHeight()));
    else
        setFixedWidth(int(RulerWidth()));
    Describe(*this, WindowText("Ruler: drag from here to add a guide line"));
    if (const auto cursor = GetTessagramCursor(isHorizontal ? kHorizontalRulerCursor : kVerticalRulerCursor))
        setCursor(*cursor);
}

/// The ruler scrolls with the drawing.
void TGRulerView::paintEvent(QPaintEvent*)
{
    const TGDrawingCanvas& canvas = *mScrollView.documentView();
    // The origin is divided by the pixel ratio to match the logical units of the widget: 300 at a
    // ratio of 2 gives 150.
    const QPointF scrolled = QPointF(canvas.view().Origin()) / canvas.view().pixelRatio;
    const bool isHorizontal = mOrientation == Qt::Horizontal;
    const QPointF origin = isHorizontal ? QPointF(scrolled.x(), 0) : QPointF(0, scrolled.y());
    // The ruler has no marks beside the scroll bars.
    const QSize measured = isHorizontal ? QSize(canvas.width(), height()) : QSize(width(), canvas.height());
    const TGRect bounds = QRectF(origin, measured);

    Platform::GraphicsContext context(this);
    // With a horizontal origin of 150, a mark at 170 lands 20 units from the left edge of the
    // widget.
    context.Concat(QTransform::fromTranslate(-origin.x(), -origin.y()));
    const auto env = TGStrokeworks::Create(&context, 1, false, 0.01);
    env->SetFillColor(TG_DMA_Color::WhiteColor(0.9375));
    // The background fills the whole widget, so it must come before the clip, which leaves out the
    // part beside the scroll bar.
    env->FillRect(QRectF(origin, size()));
    env->ClipToIntersection(bounds);
    const TGPtr<TGDB> db = canvas.db();
    if (!db)
        return;
    if (isHorizontal)
        db->GetRuler()->DrawHRuler(env.get(), bounds);
    else
        db->GetRuler()->DrawVRuler(env.get(), bounds);
    env->SetFillColor(TG_DMA_Color::LightGrayColor());
    env->FillRect(EdgeAtCanvas(bounds, isHorizontal));

    const TGRect echo = canvas.rulerEcho();
    if (echo.Null())
        return;
    env->SetFillColor(TGUserDefaults::GuidelineColor());
    // Marks the start, middle and end of the echo. With left 10, width 5 and zoom 2, they fall at
    // 20, 25 and 30; rounding down puts each on a whole unit.
    for (const double share : {0.0, 0.5, 1.0}) {
        const double h = std::floor((echo.left + share * echo.Width()) * canvas.zoom());
        const double v = std::floor((echo.top + share * echo.Height()) * canvas.zoom());
        env->FillRect(isHorizontal ? TGRect(h, bounds.top, h + 1, bounds.bottom)
                                   : TGRect(bounds.left, v, bounds.right, v + 1));
    }
}

void TGRulerView::contextMenuEvent(QContextMenuEvent* event)
{
    auto menu = std::make_unique<QMenu>(this);
    BuildContextMenu(mScrollView.documentView()->db(), menu.get(), TGContextType::ruler);
    PopUpContextMenu(std::move(menu), event->globalPos());
}

void TGRulerView::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        trackGuideline(Platform::EventFrom(*event));
}

void TGRulerView::trackGuideline(const Platform::Event& press)
{
    TGDrawingCanvas& canvas = *mScrollView.documentView();
    const TGPtr<TGDB> db = canvas.db();
    if (!db)
        return;
    TGLine line = LineAcross(db->DrawingRect(), mOrientation, {});
    TGPoint point;
    // Stays off during the drag. It must be switched on again before the check of the drop, which
    // can return early.
    SetOKtoSnapTan(false);
    // The callback changes point and line by reference, so the values of its last call are the
    // ones that are checked and stored after the drop.
    const bool wasDropped = DragOutOfRuler(canvas, press, [&](const TGPoint& snapped) {
        point = snapped;
        bool turnToAngle = false;
        double angle = line.Angle();
        ChangeLinePts(db, point, turnToAngle, angle, line);
        return std::vector{line};
    });
    SetOKtoSnapTan(true);
    // Both rectangles are needed: the view can show space outside the drawing, and the drawing can
    // extend beyond the view.
    if (!wasDropped || !canvas.VisibleRect().Contains(point) || !db->DrawingRect().Contains(point))
        return; // it was dropped back on the ruler
    TGObject guideline(TGObjectType::guideLine);
    guideline.SetLine(line);
    TGDrawingToolBase::besideEntry(*db, [&] {
        db->SetUndo();
        // The steps below need the object that the list returns, since the local guideline ends
        // with this function.
        TGObject* const added = db->GuideLineList().Append(db, guideline);
        db->InvalObject(added);
        // Otherwise a line added while guide lines are hidden would not appear.
        db->SetGuidelinesVisible(true);
        ShowInfo(db, added, nullptr);
    });
}
