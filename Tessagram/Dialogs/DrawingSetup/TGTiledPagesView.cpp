/*
 * Draws the drawing as a white sheet on a grid of pages, with mViewScale converting between points
 * and pixels, and turns drags into a new size. A left press sets mTrackedSize, moves replace it,
 * and the release clears it and hands the last size to didChoose. The size itself is left to that
 * callback, but the database's setting for whole pages already changes during the drag. While a
 * size is tracked, it is painted instead of the drawing's own. Without a database the mouse does
 * nothing, and only the background and the frame appear.
 */
#include "Tessagram/Dialogs/DrawingSetup/TGTiledPagesView.h"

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
    // Rounding to pages comes first, so the limits have the last word, and a clamped side need not
    // be a whole number of pages. A pointer left of the view gives a negative width, which becomes
    // 216.
    if (wholePages)
        size = MeasurePages(*mDB).WholePages(size);
    return {std::clamp(size.h, kSmallestDrawingSide, kLargestDrawingSide),
            std::clamp(size.v, kSmallestDrawingSide, kLargestDrawingSide)};
}

void TGTiledPagesView::trackPageRect(const QMouseEvent& event)
{
    // Read from each event, so pressing or releasing the key during a drag counts from the next
    // mouse event on.
    const bool wholePages = !event.modifiers().testAnyFlags(Qt::AltModifier | Qt::MetaModifier);
    const TGPoint pointer(event.position().x() / mViewScale, event.position().y() / mViewScale);
    mDB->SetWholePrintPages(wholePages);
    // With margins on and whole pages, the size is one sheet of paper wherever the pointer is.
    // Otherwise the pointer decides: at a scale of 0.05, pixel 50 is 1000 points.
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
    // Cleared before the callback runs, so didChoose finds no drag in progress and the next
    // painting uses the drawing's own size.
    const TGPoint size = *std::exchange(mTrackedSize, std::nullopt);
    if (didChoose)
        didChoose(size);
}

// Painting: the colors of paper on a table, whatever the desktop's colors are

void TGTiledPagesView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(rect(), Qt::lightGray);
    if (mDB) {
        const TGPoint size = mTrackedSize.value_or(mDB->DrawingSize()) * mViewScale;
        const QRectF sheet = QRectF(0, 0, size.h, size.v) & QRectF(rect());
        // The order matters: this grid covers the whole view, the white sheet then hides it where
        // the drawing lies, and the sheet gets its own page lines last.
        drawPageGrid(painter, rect(), Qt::gray, &PageMeasure::LengthOfPages); // where the drawing could end
        painter.fillRect(sheet, Qt::white);
        if (mTrackedSize || !FillsItsPaper(*mDB))
            drawPageGrid(painter, sheet, Qt::darkGray, &PageMeasure::StartOfPage);
    }
    painter.setPen(Qt::black);
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
    if (mTrackedSize)
        painter.drawText(rect().adjusted(0, 0, -4, -2), Qt::AlignRight | Qt::AlignBottom,
                         LocalizedText(u"Hold Alt for partial pages"_qs));
}

void TGTiledPagesView::drawPageGrid(QPainter& painter, const QRectF& area, const QColor& color,
                                    PagePlace place) const
{
    constexpr double kClosestLines = 2;
    const PageMeasure pages = MeasurePages(*mDB);
    const auto places = [&](PageMeasure::Side side, double end) {
        std::vector<double> found;
        if (pages.step.*side * mViewScale >= kClosestLines)
            for (qint64 page = 1; page < pages.PagesAlong(side, end / mViewScale); ++page)
                found.push_back((pages.*place)(side, page) * mViewScale);
        return found;
    };
    painter.setPen(color);
    painter.drawRect(area);
    for (const double x : places(&TGPoint::h, area.right()))
        painter.drawLine(QLineF(x, 0, x, area.bottom()));
    for (const double y : places(&TGPoint::v, area.bottom()))
        painter.drawLine(QLineF(0, y, area.right(), y));
}
