#pragma once

#include "TessagramProTools/Jiggle/ColorNoise.h"

#include <QWidget>

class FWDialog;

/// Shows on a field of cells how much colors will vary. The user can drag the amounts: horizontally for hue
/// and saturation, vertically for brightness.
class JiggleColorView : public QWidget
{
public:
    JiggleColorView(const aColorNoiseMode& mode, short& noiseAmount, short& brightnessAmount,
                    std::function<void()> changed, std::function<FernColor()> fill);

    QSize sizeHint() const override { return {240, 110}; }

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override { FollowPointer(event); }
    void mouseMoveEvent(QMouseEvent* event) override { FollowPointer(event); }

private:
    QRectF Chart() const;
    QPointF Thumb() const;
    void FollowPointer(QMouseEvent* event);

    const aColorNoiseMode& mMode;
    short& mNoiseAmount;
    short& mBrightnessAmount;
    std::function<void()> mChanged;
    std::function<FernColor()> mFill;
};

inline constexpr FernColor kSampleFill{76, 0, 255};

/// Adds the chart, followed by fields for the amounts. The chart varies the color that `fill` returns.
void AddNoiseChart(
    FWDialog& dialog, const aColorNoiseMode& mode, short& noiseAmount, short& brightnessAmount,
    const std::function<FernColor()>& fill = [] { return kSampleFill; });
