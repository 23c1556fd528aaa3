#pragma once

#include "Kitextras/RGBColor.h"

#include <QWidget>

#include <functional>
#include <vector>

/// A strip with a band for each colour of a list, and a thumb under the chosen one. The button, the wheel and
/// the arrow keys choose.
class FrameColorPicker : public QWidget
{
public:
    explicit FrameColorPicker(std::function<void(short index)> choose);

    void Show(std::vector<RGBColor> colors, short chosen);
    short Chosen() const { return mChosen; }
    short maxX() const { return short(mColors.size()); }

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    QRectF Strip() const;
    QRectF Band(short index) const;
    void MouseToX(const QMouseEvent& event);
    /// Beyond the ends, the first or the last.
    void Choose(int index);

    std::function<void(short)> mChoose;
    std::vector<RGBColor> mColors;
    short mChosen = 0;
    int mWheel = 0;
};

/// Whole notches, 1 for each turned away from the user or to the left; `rest` keeps what is left over.
int TakeNotches(const QWheelEvent& event, int& rest);
