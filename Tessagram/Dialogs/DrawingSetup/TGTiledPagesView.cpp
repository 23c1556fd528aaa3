#include "Tessagram/Dialogs/DrawingSetup/TGTiledPagesView.h"

#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"

#include <QMouseEvent>
#include <QPainter>

#include <algorithm>
#include <cmath>

double PagesToCover(double length, double page)
{
    // Fifteen pages, divided by one, may come out as a hair more than 15.
    constexpr double kRounding = 1e-9;
    return page > 0 ? std::max(1.0, std::ceil(length / page * (1 - kRounding))) : 1;
}

TGPoint WholePages(TGPoint size, TGPoint page)
{
    for (const auto axis : {&TGPoint::h, &TGPoint::v}) {
        if (page.*axis > 0)
            size.*axis = PagesToCover(size.*axis, page.*axis) * page.*axis;
    }
    return size;
}

TGTiledPagesView::TGTiledPagesView()
{
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    setCursor(Qt::SizeFDiagCursor);
}

QSize TGTiledPagesView::sizeHint() const
{
    return QSize(20, 8) * fontMetrics().height();
}

void TGTiledPagesView::setDb(TGPtr<TGDB> db)
{
    mDB = db;
    update();
}

void TGTiledPagesView::setViewScale(double scale)
{
    mViewScale = scale;
    update();
}

// Dragging

TGPoint TGTiledPagesView::nearestPageSize(TGPoint size, bool wholePages) const
{
    if (wholePages)
        size = WholePages(size, mDB->PrintableSize());
    return {std::clamp(size.h, kSmallestDrawingSide, kLargestDrawingSide),
            std::clamp(size.v, kSmallestDrawingSide, kLargestDrawingSide)};
}

void TGTiledPagesView::trackPageRect(const QMouseEvent& event)
{
    const bool wholePages = !event.modifiers().testAnyFlags(Qt::AltModifier | Qt::MetaModifier);
    const TGPoint pointer(event.position().x() / mViewScale, event.position().y() / mViewScale);
    mDB->SetWholePrintPages(wholePages);
    mTrackedSize = wholePages && mDB->MarginsOn() ? mDB->PaperSize() : nearestPageSize(pointer, wholePages);
    update();
    if (didTrack)
        didTrack();
}

void TGTiledPagesView::mousePressEvent(QMouseEvent* event)
{
    if (mDB && event->button() == Qt::LeftButton)
        trackPageRect(*event);
}

void TGTiledPagesView::mouseMoveEvent(QMouseEvent* event)
{
    if (mDB && mTrackedSize)
        trackPageRect(*event);
}

void TGTiledPagesView::mouseReleaseEvent(QMouseEvent* event)
{
    if (!mDB || !mTrackedSize || event->button() != Qt::LeftButton)
        return;
    trackPageRect(*event);
    const TGPoint size = *std::exchange(mTrackedSize, std::nullopt);
    if (didChoose)
        didChoose(size);
}

// Painting, in the colours of paper on a table whatever the desktop's are

void TGTiledPagesView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(rect(), Qt::lightGray);
    if (mDB) {
        const TGPoint size = mTrackedSize.value_or(mDB->DrawingSize()) * mViewScale;
        const QRectF sheet = QRectF(0, 0, size.h, size.v) & QRectF(rect());
        drawPageGrid(painter, rect(), Qt::gray);
        painter.fillRect(sheet, Qt::white);
        if (mTrackedSize || !FillsItsPaper(*mDB))
            drawPageGrid(painter, sheet, Qt::darkGray);
    }
    painter.setPen(Qt::black);
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
    if (mTrackedSize)
        painter.drawText(rect().adjusted(0, 0, -4, -2), Qt::AlignRight | Qt::AlignBottom,
                         LocalizedText(u"Hold Alt for partial pages"_qs));
}

void TGTiledPagesView::drawPageGrid(QPainter& painter, const QRectF& area, const QColor& color) const
{
    constexpr double kClosestLines = 2;
    const TGPoint step = mDB->PrintableSize() * mViewScale;
    painter.setPen(color);
    for (double x = 0; step.h >= kClosestLines && x <= area.right(); x += step.h)
        painter.drawLine(QLineF(x, 0, x, area.bottom()));
    for (double y = 0; step.v >= kClosestLines && y <= area.bottom(); y += step.v)
        painter.drawLine(QLineF(0, y, area.right(), y));
}
