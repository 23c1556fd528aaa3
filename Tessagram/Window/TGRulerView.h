#pragma once

#include <QWidget>

class TGCanvasScrollView;

namespace Platform {
struct Event;
}

/// A ruler beside the canvas. Dragging from it adds a guide line.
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
    void trackGuideline(const Platform::Event& press);

    const Qt::Orientation mOrientation;
    TGCanvasScrollView& mScrollView;
};
