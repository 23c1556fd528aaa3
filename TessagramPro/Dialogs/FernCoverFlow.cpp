/*
 * Draws a scroll bar below a sample and turns the mouse, the wheel and the arrow keys into the
 * number of a current item. User input that changes the item ends in Choose, which stores it and
 * emits `action`. `mPress` records where a press began and so decides what later moves and the
 * release do. Drags across the view and the wheel go through CreepBy, which collects small steps
 * in `mXStep`. A single timer repeats the end buttons.
 */
#include "TessagramPro/Dialogs/FernCoverFlow.h"

#include "Platform/ThemedIcon.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Docks/DockLook.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Runtime/LibraryResources.h"

#include <QMouseEvent>

#include <algorithm>

namespace {

constexpr double kStripHeight = 15;
constexpr double kEndWidth = 20;
constexpr double kThumbWidth = 50;
constexpr std::chrono::milliseconds kBeforeRepeats{500}, kRepeatInterval{200};

QIcon Picture(const char* name)
{
    return Platform::ThemedIcon(GetTessagramProResourceString(u"/%1.svg"_qs.arg(QLatin1String(name))));
}

} // namespace

FernCoverFlow::FernCoverFlow(QSize size)
    : FernSampleView(size), mThumbImage(Picture("CoverFlowThumb")), mLeftEndImage(Picture("LeftScrollEnd")),
      mRightEndImage(Picture("RightScrollEnd"))
{
    setFocusPolicy(Qt::StrongFocus);
    // The first timeout comes after 500 ms; from then on the interval is 200 ms. It is set before
    // the step, which may stop the timer.
    connect(&mTimer, &QTimer::timeout, this, [this] {
        mTimer.setInterval(kRepeatInterval);
        doEndButton();
    });
}

// Layout

QRectF FernCoverFlow::CoverFlowRect() const
{
    constexpr double kAboveBottom = 30.5;
    return {width() / 8.0, height() - kAboveBottom, width() * 0.75, kStripHeight};
}

QRectF FernCoverFlow::CoverFlowTrackRect() const
{
    return CoverFlowRect().adjusted(kEndWidth, 0, -kEndWidth, 0);
}

QRectF FernCoverFlow::CoverFlowLeftEndRect() const
{
    return {CoverFlowRect().topLeft(), QSizeF(kEndWidth, kStripHeight)};
}

QRectF FernCoverFlow::CoverFlowRightEndRect() const
{
    return {CoverFlowTrackRect().topRight(), QSizeF(kEndWidth, kStripHeight)};
}

QRectF FernCoverFlow::ThumbRectAt(short x) const
{
    const QRectF track = CoverFlowTrackRect();
    // The steps share the track less one thumb: with a track of 260 and 8 items, (260 − 50) / 7 =
    // 30, so the last thumb ends exactly at the track's end. One item or none would divide by zero
    // or less, hence the 0.
    const double step = mMaxX > 1 ? (track.width() - kThumbWidth) / (mMaxX - 1) : 0;
    return {track.left() + x * step, track.top(), kThumbWidth, kStripHeight};
}

QRectF FernCoverFlow::ObjectRect() const
{
    constexpr double kRaised = 20;
    constexpr double kMargin = 60;
    // A view 200 high gives a radius of 40 and a square from y = 40 to 120, clear of the bar,
    // which starts at 169.5.
    const double radius = height() / 2.0 - kMargin;
    return {width() / 2.0 - radius, height() / 2.0 - kRaised - radius, 2 * radius, 2 * radius};
}

void FernCoverFlow::DrawCoverFlow()
{
    constexpr double kTint = 0.1;
    const StContextState state;
    FernQuartzEnv env(Platform::GraphicsContext::Current());
    env.SetStdPenSize();
    env.SetPenColor(hasFocus() ? DockLook::kBlue : Platform::Colors::DarkGray);
    env.SetFillColor(Platform::Colors::DarkGray, kTint);
    env.PaintRoundRect(CoverFlowRect(), kStripHeight);
    env.FrameRoundRect(CoverFlowRect(), kStripHeight);
    env.FrameRoundRect(CoverFlowTrackRect(), kStripHeight);
    env.DrawPicture(mLeftEndImage, CoverFlowLeftEndRect());
    env.DrawPicture(mRightEndImage, CoverFlowRightEndRect());
    env.DrawPicture(mThumbImage, ThumbRect());
    env.FrameRoundRect(ThumbRect(), kStripHeight);
}

// Stepping

void FernCoverFlow::setMaxX(short count)
{
    // The current item is not adjusted. After making the list shorter, the caller must set an item
    // that still exists.
    mMaxX = count;
    update();
}

void FernCoverFlow::setX(short x)
{
    mX = x;
    // A part of a step belongs to the previous item.
    mXStep = 0;
    update();
}

void FernCoverFlow::Choose(short x)
{
    // Stored first, so that receivers of the signal read the new item with getX.
    setX(x);
    emit action();
}

/// Returns false at the end.
bool FernCoverFlow::StepBy(int direction)
{
    const bool hasRoom = direction > 0 ? mX < mMaxX - 1 : mX > 0;
    if (hasRoom)
        Choose(short(mX + direction));
    return hasRoom;
}

void FernCoverFlow::CreepBy(int direction)
{
    // The product is the progress in the given direction. From 0, three calls bring `mXStep` to 3,
    // and the fourth changes the item, which resets it to 0. A call the other way first takes back
    // progress. At the last item StepBy does nothing, and `mXStep` stays at 3.
    if (mXStep * direction < kMaxXStep)
        mXStep = short(mXStep + direction);
    else
        StepBy(direction);
    update();
}

void FernCoverFlow::MouseToX()
{
    const QRectF track = CoverFlowTrackRect();
    // Divides the track into equal parts, one for each item. With a track of 260 and 4 items, 140
    // from the left gives 2.15, so item 2. The right edge would give 4 and is capped at 3; places
    // left of the track give 0.
    const double place = std::min((mMousePt.h - track.left()) / track.width() * mMaxX, mMaxX - 1.0);
    Choose(place > 0 ? short(place) : 0);
}

void FernCoverFlow::mousePickX()
{
    // Thumb places overlap if the steps are shorter than a thumb, and then the lowest item wins.
    // If the steps are longer, a click in a gap changes nothing.
    for (short x = 0; x < mMaxX; ++x)
        if (ThumbRectAt(x).contains(mMousePt.h, mMousePt.v))
            return Choose(x);
}

// The end buttons repeat while they are held

void FernCoverFlow::HoldEndButton(Press end)
{
    // doEndButton reads `mPress`, and at the end of the list it stops the timer. Started after
    // that call, the timer would keep running with nothing to repeat.
    mPress = end;
    mTimer.start(kBeforeRepeats);
    doEndButton();
}

void FernCoverFlow::doEndButton()
{
    if (!StepBy(mPress == Press::rightEnd ? 1 : -1))
        LetGoOfEndButton();
}

void FernCoverFlow::LetGoOfEndButton()
{
    mTimer.stop();
    // Not `none`, because the mouse button is still down.
    mPress = Press::other;
}

// The mouse

void FernCoverFlow::getMouseFromEvent(const QMouseEvent& event)
{
    // During a drag Qt also reports places outside the view.
    mMousePt = {std::clamp<double>(event.position().x(), 0, width()),
                std::clamp<double>(event.position().y(), 0, height())};
}

void FernCoverFlow::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    getMouseFromEvent(*event);
    const auto isIn = [this](const QRectF& rect) { return rect.contains(mMousePt.h, mMousePt.v); };
    if (isIn(CoverFlowLeftEndRect()))
        return HoldEndButton(Press::leftEnd);
    if (isIn(CoverFlowRightEndRect()))
        return HoldEndButton(Press::rightEnd);
    // Set before the subclass is asked, so that MouseIsDown is already true in mouseInOther.
    mPress = Press::other;
    if (mouseInOther())
        return;
    // The thumb lies on the track and must be tested first. After a click on the track the press
    // stays `other`, so a drag from there does not move the thumb.
    if (isIn(ThumbRect()))
        mPress = Press::thumb;
    else if (isIn(CoverFlowTrackRect()))
        mousePickX();
    else
        mPress = Press::view;
}

void FernCoverFlow::mouseMoveEvent(QMouseEvent* event)
{
    if (!MouseIsDown() || !(event->buttons() & Qt::LeftButton))
        return;
    const TGPoint previous = mMousePt;
    getMouseFromEvent(*event);
    if (mPress == Press::leftEnd || mPress == Press::rightEnd) {
        const QRectF held = mPress == Press::leftEnd ? CoverFlowLeftEndRect() : CoverFlowRightEndRect();
        // Once the pointer has left the button, the repeating is over, even if it comes back.
        if (!held.contains(mMousePt.h, mMousePt.v))
            LetGoOfEndButton();
        return;
    }
    if (mouseDraggedOther(previous))
        return;
    if (mPress == Press::thumb)
        MouseToX();
    else if (mPress == Press::view && mMousePt.h != previous.h)
        CreepBy(mMousePt.h > previous.h ? -1 : 1);
}

void FernCoverFlow::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    getMouseFromEvent(*event);
    // Called while `mPress` still holds the press, so the subclass can rely on MouseIsDown.
    mouseUpOther();
    if (mPress == Press::thumb)
        MouseToX();
    mTimer.stop();
    mPress = Press::none;
}

void FernCoverFlow::wheelEvent(QWheelEvent* event)
{
    if (scrollWheelOther(event))
        return;
    const QPoint turn = event->angleDelta();
    // Only the direction counts: each event is one part of a step, however large its delta.
    if (turn.y() > 0 || turn.x() < 0)
        incrementXDown();
    else if (!turn.isNull())
        incrementXUp();
}

void FernCoverFlow::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Left)
        setXDown();
    else if (event->key() == Qt::Key_Right)
        setXUp();
    else
        FernSampleView::keyPressEvent(event);
}
