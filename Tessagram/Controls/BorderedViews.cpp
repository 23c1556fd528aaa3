/*
 * Paints the fills, borders and debugging marks of layout views, and a drawing in a view that
 * shows what is repainted. A bordered view paints its own content first and then lets ViewBorder
 * paint over it, in the order fill, border, diagonals, red tint. The scroll and split views set
 * the debug flag anew at each paint, so a value set from outside doesn't last.
 */
#include "Tessagram/Controls/BorderedViews.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QPaintEvent>
#include <QRandomGenerator>

namespace {

void DrawCrossedFrame(QPainter& painter, const QRect& frame, const QColor& color)
{
    painter.setPen(color);
    painter.drawRect(frame);
    painter.drawLine(frame.topLeft(), frame.bottomRight());
    painter.drawLine(frame.bottomLeft(), frame.topRight());
}

QColor RandomTint()
{
    QColor tint = QColor::fromRgb(QRandomGenerator::global()->generate());
    tint.setAlphaF(0.1f);
    return tint;
}

} // namespace

void ViewBorder::Paint(QWidget& surface) const
{
    QPainter painter(&surface);
    // drawRect() with a thin pen reaches one pixel past the width, so a surface 100 wide needs a
    // frame of 99 to show its right edge.
    const QRect frame = surface.rect().adjusted(0, 0, -1, -1);
    if (fillColor.isValid())
        painter.fillRect(surface.rect(), fillColor);
    if (strokeColor.isValid()) {
        painter.setPen(strokeColor);
        painter.drawRect(frame);
    }
    if (debug)
        DrawCrossedFrame(painter, frame, diagnosticColor.isValid() ? diagnosticColor : Qt::gray);
    if (designTime) {
        painter.fillRect(surface.rect(), QColor::fromRgbF(1, 0, 0, 0.01f));
        DrawCrossedFrame(painter, frame, QColor::fromRgbF(1, 0, 0, 0.1f));
    }
}

void TGScrollView::paintEvent(QPaintEvent*)
{
    debug = true;
    // Qt sends the paint events of the viewport here, so the painter must work on the viewport and
    // not on the scroll area.
    Paint(*viewport());
}

void TGSplitView::paintEvent(QPaintEvent* event)
{
    debug = diagnosticColor.isValid();
    Bordered::paintEvent(event);
}

void RedView::paintEvent(QPaintEvent*)
{
    const QColor pink = QColor::fromRgbF(1, 0.7f, 1, 0.7f);
    QPainter(this).fillRect(rect(), backgroundColor.isValid() ? backgroundColor : pink);
}

void TGClipView::paintEvent(QPaintEvent* event)
{
    if (!mDB)
        return;
    QPainter painter(this);
    const double zoom = mDB->Zoom();
    // From view pixels to drawing units: at zoom 2, an area 60 wide at 100 becomes 30 wide at 50.
    const TGRect dirty = QTransform::fromScale(1 / zoom, 1 / zoom).mapRect(QRectF(event->rect()));
    const auto draw = [&](auto part) {
        Platform::GraphicsContext context(&painter);
        part(TGStrokeworks::Create(&context, zoom, mDB->WYSIWYG(), mDB->MinimumThinLine()).get());
    };
    draw([&](TGStrokeworks* env) { mDB->PreObjectDraw(env, dirty); });
    // Painted between the two passes, so the tint lies over the result of PreObjectDraw() and
    // under that of DrawDB().
    painter.fillRect(event->rect(), RandomTint());
    draw([&](TGStrokeworks* env) { mDB->DrawDB(env, &dirty); });
}
