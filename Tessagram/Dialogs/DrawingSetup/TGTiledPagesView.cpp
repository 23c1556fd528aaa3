#include "Tessagram/Dialogs/DrawingSetup/TGTiledPagesView.h"

#include "Tessagramdb/DB/PageGrid.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"

#include <QMouseEvent>
#include <QPainter>

#include <algorithm>
#include <vector>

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
        size = MeasurePages(*mDB).WholePages(size);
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
    constexpr double kClosestLines = 2, kPixel = 1;
    const PageMeasure pages = MeasurePages(*mDB);
    // Where each page begins, and the last one ends if it does so within the area.
    const auto breaks = [&](PageMeasure::Side side, double end) {
        std::vector<double> places;
        const double step = pages.step.*side * mViewScale;
        if (step < kClosestLines)
            return places;
        const qint64 count = pages.PagesAlong(side, end / mViewScale);
        for (qint64 page = 0; page < count; ++page)
            places.push_back(double(page) * step);
        const double lastEnd = pages.LengthOfPages(side, count) * mViewScale;
        if (lastEnd < end + kPixel)
            places.push_back(lastEnd);
        return places;
    };
    painter.setPen(color);
    for (const double x : breaks(&TGPoint::h, area.right()))
        painter.drawLine(QLineF(x, 0, x, area.bottom()));
    for (const double y : breaks(&TGPoint::v, area.bottom()))
        painter.drawLine(QLineF(0, y, area.right(), y));
}
