#pragma once

#include "Tessagram/Controls/Gradients/GradientControl.h"

/// Shows the colors of a gradient as a bar, with a knob for each stop. A click beside the knobs adds a stop.
/// Dragging a knob moves its stop, or removes it when dragged out of the view. A double-click changes the
/// color.
class TGGradientKnobView : public GradientControl
{
protected:
    void paintEvent(QPaintEvent* event) override;
    bool mouseDown(const TGPoint& point, bool isDoubleClick) override;
    bool dragTo(const TGPoint& point, TGGradientData& data) const override;

private:
    QRectF imageableRect() const;
    QRectF gradientRect() const;
    QPointF placeOf(const TGGradientColor& stop) const;
    double findPercent(const TGPoint& point) const;

    void drawCheckeredBackgroundInRect(QPainter& painter, const QRectF& rect) const;
    void drawControlKnobs(QPainter& painter) const;

    void addStop(double position) const;
    void changeItemColor(const Platform::Color& color);
    void changeColor(const QColor& color) const;

    size_t mSelectedSegment = 0; ///< the stop whose knob was clicked last
};
