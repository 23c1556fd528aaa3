/*
 * Draws a list of colors as equal bands with a thumb below the chosen one, and turns mouse, wheel
 * and arrow keys into an index. Input goes through Choose, which clamps the index and reports it
 * to the callback, but leaves mChosen alone. The owner has to call Show with the new choice to
 * move the thumb.
 */
#include "TessagramProTools/Colors/FrameColorPicker.h"

#include <QMouseEvent>
#include <QPainter>

namespace {

constexpr QSize kSize(289, 30);
constexpr double kThumbHeight = 8, kThumbHalfWidth = 5;
constexpr double kDisabledOpacity = 0.44;

} // namespace

FrameColorPicker::FrameColorPicker(std::function<void(short)> choose) : mChoose(std::move(choose))
{
    setFixedSize(kSize);
    setFocusPolicy(Qt::TabFocus);
}

void FrameColorPicker::Show(std::vector<RGBColor> colors, short chosen)
{
    mColors = std::move(colors);
    mChosen = chosen;
    update();
}

QRectF FrameColorPicker::Strip() const
{
    // The widget of 289 x 30 leaves a strip of 288 x 20. The half pixels center the one-pixel
    // outlines on pixels, and the space below is for the thumb.
    return QRectF(rect()).adjusted(0.5, 0.5, -0.5, -kThumbHeight - 1.5);
}

QRectF FrameColorPicker::Band(short index) const
{
    const QRectF strip = Strip();
    // Needs at least one color. With 12 colors a band is 24 wide, and band 2 starts at 48.5.
    const double width = strip.width() / maxX();
    return {strip.left() + index * width, strip.top(), width, strip.height()};
}

void FrameColorPicker::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setOpacity(isEnabled() ? 1 : kDisabledOpacity);
    painter.setPen(Qt::darkGray);
    for (short index = 0; index < maxX(); ++index) {
        const RGBColor color = mColors[size_t(index)];
        painter.setBrush(QColor::fromRgba64(color.red, color.green, color.blue));
        painter.drawRect(Band(index));
    }
    // Also covers an empty list, for which Band would divide by zero.
    if (mChosen >= maxX())
        return;

    const QPointF tip(Band(mChosen).center().x(), height() - kThumbHeight);
    painter.setPen(Qt::NoPen);
    painter.setBrush(hasFocus() ? palette().highlight() : palette().windowText());
    painter.drawPolygon(QPolygonF(
        {tip, tip + QPointF(kThumbHalfWidth, kThumbHeight), tip + QPointF(-kThumbHalfWidth, kThumbHeight)}));
}

void FrameColorPicker::Choose(int index)
{
    // With an empty list the upper bound would be -1, and std::clamp is undefined when it is below
    // the lower bound.
    if (maxX() > 0)
        mChoose(short(std::clamp(index, 0, maxX() - 1)));
}

void FrameColorPicker::MouseToX(const QMouseEvent& event)
{
    // Tests buttons(), because button() is empty in move events. With 12 colors, x = 60 gives 59.5
    // / 288 * 12 = 2.48, so band 2.
    if (event.buttons() & Qt::LeftButton)
        Choose(int((event.position().x() - Strip().left()) / Strip().width() * maxX()));
}

void FrameColorPicker::mousePressEvent(QMouseEvent* event)
{
    MouseToX(*event);
}

void FrameColorPicker::mouseMoveEvent(QMouseEvent* event)
{
    MouseToX(*event);
}

void FrameColorPicker::wheelEvent(QWheelEvent* event)
{
    if (const int notches = TakeNotches(*event, mWheel); notches != 0)
        Choose(mChosen + notches);
}

void FrameColorPicker::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Left || event->key() == Qt::Key_Right)
        Choose(mChosen + (event->key() == Qt::Key_Left ? -1 : 1));
    else
        QWidget::keyPressEvent(event);
}

int TakeNotches(const QWheelEvent& event, int& rest)
{
    const QPoint turn = event.angleDelta();
    // A vertical turn takes precedence over a horizontal one. Smooth devices send parts of a
    // notch: three turns of 50 add up to 150, which gives one notch of 120 and leaves 30. Division
    // truncates toward zero, so -150 leaves -30.
    rest += turn.y() != 0 ? turn.y() : -turn.x();
    const int notches = rest / QWheelEvent::DefaultDeltasPerStep;
    rest %= QWheelEvent::DefaultDeltasPerStep;
    return notches;
}
