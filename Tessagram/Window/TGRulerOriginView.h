#pragma once

#include "Platform/Input/Event.h"

#include <QWidget>

class TGCanvasScrollView;

/// The corner between the rulers. The drawing's zero point is dragged out of it: over one of the rulers only
/// the other coordinate moves.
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
