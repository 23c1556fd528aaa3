/*
 * Paints the lengths as alternating black and white bars with diamond handles, and turns sideways
 * drags into new lengths. Bars, handles and hit tests all take their positions from StartOf(), so
 * they agree at any scale. A press records the length and mouse position, and each move is
 * measured from that record instead of the previous move, so rounding and limits do not add up
 * during a drag.
 */
#include "Tessagram/Dialogs/Managers/TGDashEditView.h"

#include <QMouseEvent>
#include <QPainter>

#include <numbers>
#include <numeric>

namespace {

constexpr QSize kLeastSize(560, 96);
constexpr double kHalfStrip = 3;
constexpr double kHandleFromMiddle = 7;
// Half the diagonal of a square with sides of 6 pixels.
constexpr double kHandleReach = 3 * std::numbers::sqrt2;
constexpr double kShortest = 1;
constexpr double kLongest = 100;

bool IsGap(size_t index)
{
    return index % 2 == 1;
}

} // namespace

TGDashEditView::TGDashEditView(Dragged dragged) : mDragged(std::move(dragged))
{
    setMinimumSize(kLeastSize);
}

void TGDashEditView::Show(std::vector<double> lengths, double scale, bool rulerInInches)
{
    mLengths = std::move(lengths);
    mScale = scale;
    mRulerInInches = rulerInInches;
    update();
}

// Adds up the lengths before the index. Lengths of 6, 3 and 2 at a scale of 3 put index 2 at 27
// pixels; an index equal to the count gives the end of the last length.
double TGDashEditView::StartOf(size_t index) const
{
    return mScale * std::accumulate(mLengths.begin(), mLengths.begin() + qsizetype(index), 0.0);
}

QPolygonF TGDashEditView::grabHandleForDash(size_t index) const
{
    if (mLengths.empty())
        return {};
    // An index past the end gets the last handle, which also keeps StartOf() within the list.
    index = std::min(index, mLengths.size() - 1);
    const QPolygonF diamond{{-kHandleReach, 0}, {0, -kHandleReach}, {kHandleReach, 0}, {0, kHandleReach}};
    // Dashes have their handles above the strip and gaps below it, so neighbors stay apart even
    // when a length is only 1 point. In a height of 96 they are centered at 41 and 55.
    return diamond.translated(StartOf(index + 1),
                              height() / 2.0 + (IsGap(index) ? 1 : -1) * kHandleFromMiddle);
}

void TGDashEditView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(rect(), Qt::white);
    painter.setPen(Qt::black);
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
    PaintRuler(painter);
    for (size_t i = 0; i < mLengths.size(); ++i) {
        painter.setBrush(IsGap(i) ? Qt::white : Qt::black);
        painter.setRenderHint(QPainter::Antialiasing, false);
        painter.drawRect(
            QRectF(StartOf(i), height() / 2.0 - kHalfStrip, mScale * mLengths[i], 2 * kHalfStrip));
        painter.setRenderHint(QPainter::Antialiasing);
        painter.drawPolygon(grabHandleForDash(i));
    }
}

void TGDashEditView::PaintRuler(QPainter& painter) const
{
    constexpr double kClosestTicks = 3;
    constexpr double kClosestNumbers = 24;
    constexpr int kTick = 3;
    const double unit = mScale * (mRulerInInches ? 72 : 72 / 2.54);
    const int parts = mRulerInInches ? 16 : 10;
    // At a scale of 0.5 a centimeter is about 14 pixels wide, so only every fifth one gets a
    // number.
    const int numberedEvery = unit < kClosestNumbers ? 5 : 1;
    for (int i = 1; i * unit / parts < width(); ++i) {
        const int x = qRound(i * unit / parts);
        const bool isWhole = i % parts == 0, isHalf = i % (parts / 2) == 0;
        // Whole units count as halves too, which gives ticks of about 3, 6 and 9 pixels. The
        // smallest are left out when crowded: sixteenths of an inch at a scale of 0.5 would be
        // 2.25 pixels apart.
        if (isHalf || unit / parts >= kClosestTicks)
            painter.drawLine(x, height(), x, height() - 1 - kTick * (1 + isHalf + isWhole));
        if (i % (parts * numberedEvery) == 0)
            painter.drawText(x + kTick, height() - 3 * kTick, QString::number(i / parts));
    }
}

void TGDashEditView::mousePressEvent(QMouseEvent* event)
{
    mGrip.reset();
    for (size_t i = 0; i < mLengths.size() && !mGrip; ++i) {
        // Tests the square around the diamond, which is easier to hit. The first match wins, and a
        // press elsewhere leaves no grip.
        if (grabHandleForDash(i).boundingRect().contains(event->position()))
            mGrip = {i, event->position().x(), mLengths[i]};
    }
}

void TGDashEditView::mouseMoveEvent(QMouseEvent* event)
{
    if (!mGrip || !(event->buttons() & Qt::LeftButton))
        return;
    // Converts pixels back to points: at a scale of 3, moving 9 pixels to the right makes a length
    // of 6 into 9.
    const double length = mGrip->length + (event->position().x() - mGrip->x) / mScale;
    mDragged(mGrip->index, std::clamp(length, kShortest, kLongest));
}
