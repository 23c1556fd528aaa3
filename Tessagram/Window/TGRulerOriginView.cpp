#include "Tessagram/Window/TGRulerOriginView.h"

#include "BMUtilities/Cursors.h"
#include "Kitextras/Colors.h"
#include "Platform/Input/NextEvent.h"
#include "Strokeworks/StandardColors.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGRulerView.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QMouseEvent>
#include <QPainter>
#include <QPointer>

namespace {

constexpr long kRulerOriginCursor = 634;

} // namespace

TGRulerOriginView::TGRulerOriginView(TGCanvasScrollView& scrollView) : mScrollView(scrollView)
{
    setFixedSize(int(RulerWidth()), int(RulerHeight()));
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

void TGRulerOriginView::trackRulerOrigin(Platform::Event event)
{
    using Type = Platform::Event::Type;
    const QPointer<TGDrawingCanvas> canvas = mScrollView.documentView();
    const TGPtr<TGDB> db = canvas->db();
    if (!db)
        return;
    const TGPoint before = db->GetRuler()->ZeroPt();
    TGObjectList& shown = canvas->snapView().objects();
    TGPoint point = before;
    while (event.type != Type::LeftMouseUp) {
        // Snap keys may be pressed on the way.
        event = *Platform::NextEvent(Platform::kKeyEvents |
                                     Platform::MaskOf(Type::LeftMouseDragged, Type::LeftMouseUp));
        if (!canvas || !db)
            return; // closed meanwhile
        const TGRect visible = canvas->VisibleRect();
        point = canvas->dbSnappedPtFromEvent(event);
        if (point.h < visible.left)
            point.h = before.h;
        if (point.v < visible.top)
            point.v = before.v;

        shown.clear();
        for (const Qt::Orientation orientation : {Qt::Horizontal, Qt::Vertical}) {
            TGObject line(TGObjectType::guideLine);
            line.SetLine(LineAcross(visible, orientation, point));
            shown.Append(db, line);
        }
        canvas->update();
    }
    shown.clear();
    canvas->update();
    if (point == before)
        return;
    db->GetRuler()->SetZeroPt(point);
    db->NoteChange();
    db->SetLastClick(point);
    db->InvalWindow();
}
