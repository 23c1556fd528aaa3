/*
 * Shows a list of colors as bands and turns the mouse, the wheel and the arrow keys into an index
 * for the callback. All input ends in Choose, which limits the index to the list. The picker
 * doesn't move its own thumb: the owner has to answer the callback with Show, which sets the
 * chosen index and repaints.
 */
#include "TessagramProTools/Balloons/FernBalloonColorPicker.h"

#include "TessagramProTools/Balloons/BalloonColors.h"
#include "TessagramProTools/Balloons/BalloonViews.h"

#include <QMouseEvent>
#include <QPainter>

namespace {

constexpr QSize kSize(289, 30);
constexpr double kThumbHeight = 8, kThumbHalfWidth = 5;
constexpr double kDisabledOpacity = 0.44;

} // namespace

FernBalloonColorPicker::FernBalloonColorPicker(std::function<void(short)> choose) : mChoose(std::move(choose))
{
    setFixedSize(kSize);
    setFocusPolicy(Qt::TabFocus);
}

void FernBalloonColorPicker::Show(const QVariantList& colors, short chosen)
{
    mColors = colors;
    mChosen = chosen;
    update();
}

QRectF FernBalloonColorPicker::Strip() const
{
    // The half pixels center the outline on the pixels. Of the 289 by 30 widget, this leaves a
    // strip of 288 by 20, with room for the thumb below.
    return QRectF(rect()).adjusted(0.5, 0.5, -0.5, -kThumbHeight - 1.5);
}

QRectF FernBalloonColorPicker::Band(short index) const
{
    const QRectF strip = Strip();
    // Needs at least one color. Eight colors give bands 36 wide, and band 2 starts at 72.5.
    const double width = strip.width() / maxX();
    return {strip.left() + index * width, strip.top(), width, strip.height()};
}

void FernBalloonColorPicker::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setOpacity(isEnabled() ? 1 : kDisabledOpacity);
    painter.setPen(Qt::darkGray);
    for (short index = 0; index < maxX(); ++index) {
        RGBColor color;
        GetBalloonRGBColorsFromList(mColors, index, color);
        painter.setBrush(QColor::fromRgba64(color.red, color.green, color.blue));
        painter.drawRect(Band(index));
    }
    // Covers an empty list, and an index from a longer one.
    if (mChosen >= maxX())
        return;

    const QPointF tip(Band(mChosen).center().x(), height() - kThumbHeight);
    painter.setPen(Qt::NoPen);
    painter.setBrush(hasFocus() ? palette().highlight() : palette().windowText());
    painter.drawPolygon(QPolygonF(
        {tip, tip + QPointF(kThumbHalfWidth, kThumbHeight), tip + QPointF(-kThumbHalfWidth, kThumbHeight)}));
}

void FernBalloonColorPicker::Choose(int index)
{
    // An empty list would give std::clamp an upper limit of -1, below its lower limit, which is
    // undefined.
    if (maxX() > 0)
        mChoose(short(std::clamp(index, 0, maxX() - 1)));
}

void FernBalloonColorPicker::MouseToX(const QMouseEvent& event)
{
    // A move event names no button of its own, so the held buttons are tested. With eight colors,
    // x = 100.5 gives 100 / 288 * 8 = 2.8, thus band 2.
    if (event.buttons() & Qt::LeftButton)
        Choose(int((event.position().x() - Strip().left()) / Strip().width() * maxX()));
}

void FernBalloonColorPicker::mousePressEvent(QMouseEvent* event)
{
    MouseToX(*event);
}

void FernBalloonColorPicker::mouseMoveEvent(QMouseEvent* event)
{
    MouseToX(*event);
}

void FernBalloonColorPicker::wheelEvent(QWheelEvent* event)
{
    if (const int notches = TakeNotches(*event, mWheel); notches != 0)
        Choose(mChosen + notches);
}

void FernBalloonColorPicker::keyPressEvent(QKeyEvent* event)
{
    // Other keys go to the base class, so that the parent widgets still get them.
    if (event->key() == Qt::Key_Left || event->key() == Qt::Key_Right)
        Choose(mChosen + (event->key() == Qt::Key_Left ? -1 : 1));
    else
        QWidget::keyPressEvent(event);
}
