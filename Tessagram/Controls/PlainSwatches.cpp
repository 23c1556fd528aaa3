/*
 * Two widgets that paint themselves: one draws its color through ColorWrapper, the other fills a
 * rounded field.
 */
#include "Tessagram/Controls/PlainSwatches.h"

#include "Tessagram/Controls/AttributePictures.h"

#include <QPainter>

void TGColorView::setAttribute(const TGSharedResource<TGColor>& color)
{
    mColor = color;
    // Without this, the old color would stay visible until something else caused a repaint.
    update();
}

void TGColorView::paintEvent(QPaintEvent*)
{
    const TGRect bounds(TGPoint(0, 0), TGPoint(width(), height()));
    const auto draw = [&](TGStrokeworks* env) { ColorWrapper(mColor, 0).drawInRect(bounds, env); };
    QPainter(this).drawImage(0, 0, CreateSampleImage(bounds, draw));
}

// QComboBox::paintEvent is not called, so neither text nor arrow appears.
void TGPopupButton::paintEvent(QPaintEvent*)
{
    constexpr double kCornerRadius = 5;
    constexpr QColor kOrange(255, 128, 0);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(kOrange);
    painter.drawRoundedRect(rect(), kCornerRadius, kCornerRadius);
}
