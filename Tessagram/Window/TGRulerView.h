#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <QWidget>

class TGCanvasScrollView;

namespace Platform {
struct Event;
}

/// The line through the point from one side of the rectangle to the other.
TGLine LineAcross(const TGRect& rect, Qt::Orientation orientation, const TGPoint& point);

/// A ruler beside the canvas. A guide line is dragged out of it onto the drawing.
class TGRulerView : public QWidget
{
public:
    TGRulerView(Qt::Orientation orientation, TGCanvasScrollView& scrollView);

    Qt::Orientation orientation() const { return mOrientation; }

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;

private:
    void trackGuideline(Platform::Event event);

    const Qt::Orientation mOrientation;
    TGCanvasScrollView& mScrollView;
};
