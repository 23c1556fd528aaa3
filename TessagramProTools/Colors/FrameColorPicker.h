#pragma once

#include "Kitextras/RGBColor.h"

#include <QWidget>

#include <functional>
#include <vector>

/// A strip with a band for each color of a list, and a thumb below the selected one. Selects with the mouse,
/// the wheel and the arrow keys.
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
    /// Clamps the index to the list.
    void Choose(int index);

    std::function<void(short)> mChoose;
    std::vector<RGBColor> mColors;
    short mChosen = 0;
    int mWheel = 0;
};

/// Returns the whole notches turned: positive away from the user or to the right. `rest` keeps the remainder
/// for the next event.
int TakeNotches(const QWheelEvent& event, int& rest);
