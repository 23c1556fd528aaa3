/*
 * Draws the corner between the rulers and turns a left-button drag from it into a new zero point.
 * The press runs trackRulerOrigin, whose callback works out a candidate point for each pointer
 * position and returns two lines that cross there. The ruler record is written after the drag has
 * ended, and then only for a real drop at a changed point, so an abandoned drag leaves the drawing
 * as it was.
 */
#include "Tessagram/Window/TGRulerOriginView.h"

#include "BMUtilities/Cursors.h"
#include "Kitextras/Colors.h"
#include "Strokeworks/StandardColors.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/RulerDrag.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QMouseEvent>
#include <QPainter>
#include <QScopedValueRollback>

namespace {

constexpr long kRulerOriginCursor = 634;

} // namespace

TGRulerOriginView::TGRulerOriginView(TGCanvasScrollView& scrollView) : mScrollView(scrollView)
{
    setFixedSize(int(RulerWidth()), int(RulerHeight()));
    Describe(*this,
             WindowText("Drag from here to move the zero point, where the colored grid lines meet. To reset "
                        "it, release it on the corner of the sheet"));
    if (const auto cursor = GetTessagramCursor(kRulerOriginCursor))
        setCursor(*cursor);
}

void TGRulerOriginView::paintEvent(QPaintEvent*)
{
    constexpr double kInset = 5;
    QPainter painter(this);
    painter.fillRect(rect(), LightModeColorToCurrentMode(Platform::Colors::White).ToQColor());
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(LightModeColorToCurrentMode(TGDkGrayColor()).ToQColor(), 0.5));
    painter.drawLine(QPointF(kInset, height() - kInset), QPointF(width(), height() - kInset));
    painter.drawLine(QPointF(width() - kInset, kInset), QPointF(width() - kInset, height()));
}

void TGRulerOriginView::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        trackRulerOrigin(Platform::EventFrom(*event));
}

void TGRulerOriginView::trackRulerOrigin(const Platform::Event& press)
{
    TGDrawingCanvas& canvas = *mScrollView.documentView();
    const TGPtr<TGDB> db = canvas.db();
    if (!db)
        return;
    // For the length of the drag, gEndOfPath holds a default point. The guard puts the earlier
    // value back on each way out, including the early return after the drag.
    const QScopedValueRollback<std::optional<TGPoint>> cornerOfSheet(gEndOfPath, TGPoint());
    const TGPoint before = db->GetRuler()->ZeroPt();
    TGPoint point;
    const bool wasDropped = DragOutOfRuler(canvas, press, [&](const TGPoint& snapped) {
        // Checks the pointer itself: from a ruler, it may snap to a point in the visible part.
        const TGRect visible = canvas.VisibleRect();
        // Each coordinate is decided separately. With the old zero at (2, 3), a visible area that
        // begins at (10, 0) and the pointer at (8, 20), snapped to (10, 20), the result is (2,
        // 20).
        point = {canvas.dbPt().h < visible.left ? before.h : snapped.h,
                 canvas.dbPt().v < visible.top ? before.v : snapped.v};
        return std::vector{LineAcross(visible, Qt::Horizontal, point),
                           LineAcross(visible, Qt::Vertical, point)};
    });
    // A release above and to the left of the visible area keeps both old coordinates, so it ends
    // here too.
    if (!wasDropped || point == before)
        return;
    db->GetRuler()->SetZeroPt(point);
    if (!TGDrawingToolBase::toolInSession()) // a line that is being drawn continues from its own last point
        db->SetLastClick(point);
    db->InvalRuler();
    db->UpdatePosition();
}
