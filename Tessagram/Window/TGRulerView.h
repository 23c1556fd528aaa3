#pragma once

#include <QWidget>

class TGCanvasScrollView;

namespace Platform {
struct Event;
}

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
    void trackGuideline(const Platform::Event& press);

    const Qt::Orientation mOrientation;
    TGCanvasScrollView& mScrollView;
};
