#pragma once

#include "Platform/Input/Event.h"

#include <QWidget>

class TGCanvasScrollView;

/// The corner between the rulers. Dragging from it moves the drawing's zero point. Over a ruler, the drag
/// changes only one coordinate.
class TGRulerOriginView : public QWidget
{
public:
    explicit TGRulerOriginView(TGCanvasScrollView& scrollView);

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;

private:
    void trackRulerOrigin(const Platform::Event& press);

    TGCanvasScrollView& mScrollView;
};
