/*
 * Draws a field of sample cells with randomly varied colors and lets the user drag a thumb over it
 * to set two noise amounts. The view holds references to the caller's mode and amounts, so a drag
 * writes straight into them and then reports through mChanged. Chart gives the area that both
 * Thumb and FollowPointer use to convert between amounts and positions, so the two must stay
 * inverse to each other.
 */
#include "TessagramProTools/Jiggle/NoiseChart.h"

#include "TessagramPro/Dialogs/FWDialog.h"

#include <QMouseEvent>
#include <QPainter>

namespace {

constexpr int kColumns = 20;
constexpr int kRows = 8;
// Larger than the thumb's radius plus half its outline, 6.5 + 0.75 = 7.25, so the thumb is not cut
// off at the ends.
constexpr double kMargin = 7.5;
constexpr double kThumbRadius = 6.5;
constexpr double kRange = kMostNoiseAmount - kLeastNoiseAmount;

QColor ForScreen(FernColor color)
{
    return QColor(color.Red8Bit(), color.Green8Bit(), color.Blue8Bit());
}

} // namespace

// The mode and the amounts are kept by reference and must outlive the view.
JiggleColorView::JiggleColorView(const aColorNoiseMode& mode, short& noiseAmount, short& brightnessAmount,
                                 std::function<void()> changed, std::function<FernColor()> fill)
    : mMode(mode), mNoiseAmount(noiseAmount), mBrightnessAmount(brightnessAmount),
      mChanged(std::move(changed)), mFill(std::move(fill))
{
    setFixedSize(JiggleColorView::sizeHint());
}

QRectF JiggleColorView::Chart() const
{
    return QRectF(rect()).adjusted(kMargin, kMargin, -kMargin, -kMargin);
}

QPointF JiggleColorView::Thumb() const
{
    const QRectF chart = Chart();
    // Amount 2 lies at the left or bottom edge, 100 at the right or top. In a view 240 wide,
    // amount 51 is halfway, at 7.5 + 0.5 * 225 = 120. The vertical term is subtracted because y
    // grows downwards.
    return {chart.left() + (mNoiseAmount - kLeastNoiseAmount) / kRange * chart.width(),
            chart.bottom() - (mBrightnessAmount - kLeastNoiseAmount) / kRange * chart.height()};
}

void JiggleColorView::paintEvent(QPaintEvent*)
{
    // The colors are drawn anew at each repaint, so the cells flicker to other samples even if the
    // amounts stay the same.
    const JiggleNoiseJob noise(mMode, mNoiseAmount, mBrightnessAmount);
    const FernColor pen(193, 0, 76), fill = mFill();
    const QSizeF cell(width() / double(kColumns), height() / double(kRows));
    QPainter painter(this);
    painter.fillRect(rect(), Qt::white);
    for (int row = 0; row < kRows; ++row) {
        for (int column = 0; column < kColumns; ++column) {
            QRectF place({column * cell.width(), row * cell.height()}, cell);
            const bool hasPen = noise.Varies(aColorNoiseMode::pen);
            // Leaves room for the outline, which is 2 wide and so reaches 1 beyond the rectangle.
            if (hasPen)
                place.adjust(1, 1, -1, -1);
            painter.setPen(hasPen ? QPen(ForScreen(noise.Vary(pen)), 2) : QPen(Qt::NoPen));
            const bool isPlain = !noise.UseColorNoise();
            painter.setBrush(isPlain                               ? QBrush(ForScreen(fill))
                             : noise.Varies(aColorNoiseMode::fill) ? QBrush(ForScreen(noise.Vary(fill)))
                                                                   : QBrush(Qt::NoBrush));
            painter.drawRect(place);
        }
    }
    // With no noise the cells show the plain fill, and there is no thumb, as FollowPointer ignores
    // drags then.
    if (!noise.UseColorNoise())
        return;
    painter.setRenderHint(QPainter::Antialiasing); // not earlier, since the cells would have gaps
    painter.setPen(QPen(QColor(123, 123, 123), 1.5));
    painter.setBrush(QColor(240, 240, 240));
    painter.drawEllipse(Thumb(), kThumbRadius, kThumbRadius);
}

void JiggleColorView::FollowPointer(QMouseEvent* event)
{
    // Asks for buttons(), not button(), because a move event names no single button.
    if (!(event->buttons() & Qt::LeftButton) || mMode == aColorNoiseMode::none)
        return;
    const QRectF chart = Chart();
    const double across = std::clamp((event->position().x() - chart.left()) / chart.width(), 0.0, 1.0);
    const double upwards = std::clamp((chart.bottom() - event->position().y()) / chart.height(), 0.0, 1.0);
    // The fraction is cut off, not rounded: halfway gives 51, and 100 is reached only at the very
    // edge. The clamping above keeps a drag outside the chart at the nearest end.
    mNoiseAmount = short(kLeastNoiseAmount + across * kRange);
    mBrightnessAmount = short(kLeastNoiseAmount + upwards * kRange);
    mChanged();
}

void AddNoiseChart(FWDialog& dialog, const aColorNoiseMode& mode, short& noiseAmount, short& brightnessAmount,
                   const std::function<FernColor()>& fill)
{
    // The action is empty because the view has already stored the new amounts; the dialog only has
    // to learn that something changed.
    auto* const chart = new JiggleColorView(
        mode, noiseAmount, brightnessAmount, [&dialog] { dialog.Act([] {}); }, fill);
    dialog.custom({"mSampleColorView", {}}, chart, [chart] { chart->update(); })
        .Tip("Drag right for more similar colors, up for more similar brightness");
    // Captures the caller's variables by reference, so the text follows the present amounts. They
    // have to live as long as the dialog uses it.
    dialog.label({"mNoiseText", "Similarity:"}, [&] {
        return mode == aColorNoiseMode::none ? u"–"_qs : u"%1 × %2"_qs.arg(noiseAmount).arg(brightnessAmount);
    });
}
