#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/PageGrid.h"

#include <QWidget>

#include <functional>
#include <optional>

class TGDB;

// The limits for the width and height of a drawing, in points.
inline constexpr double kSmallestDrawingSide = 72 * 3;
inline constexpr double kLargestDrawingSide = 72 * 1000;

/// A map of the drawing on the printer's pages. Drag its corner to size the drawing by whole pages, or freely
/// with Alt.
class TGTiledPagesView : public QWidget
{
public:
    TGTiledPagesView();

    void setDb(TGPtr<TGDB> db);
    /// Pixels of the view for each point of the drawing.
    double viewScale() const { return mViewScale; }
    void setViewScale(double scale);

    /// Only set during a drag, which doesn't change the drawing's size yet.
    std::optional<TGPoint> trackedSize() const { return mTrackedSize; }
    std::function<void()> didTrack;
    std::function<void(TGPoint size)> didChoose;

    QSize sizeHint() const override;

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    TGPoint nearestPageSize(TGPoint size, bool wholePages) const;
    void trackPageRect(const QMouseEvent& event);
    using PagePlace = double (PageMeasure::*)(PageMeasure::Side, qint64) const;
    void drawPageGrid(QPainter& painter, const QRectF& area, const QColor& color, PagePlace place) const;

    TGPtr<TGDB> mDB;
    double mViewScale = 0.05;
    std::optional<TGPoint> mTrackedSize;
};
