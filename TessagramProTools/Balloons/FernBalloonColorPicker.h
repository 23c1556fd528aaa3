#pragma once

#include <QVariantList>
#include <QWidget>

/// A strip with a band for each colour of a list, and a thumb under the chosen one. The button, the wheel and
/// the arrow keys choose.
class FernBalloonColorPicker : public QWidget
{
public:
    explicit FernBalloonColorPicker(std::function<void(short index)> choose);

    /// A list as in BalloonColors.h.
    void Show(const QVariantList& colors, short chosen);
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
    QVariantList mColors;
    short mChosen = 0;
    int mWheel = 0;
};
