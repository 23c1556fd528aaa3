/*
 * Draws a sample balloon with the favorites below it, and a diagram that explains the diameter.
 * Both views read gBalloon afresh whenever they draw, so they need only a repaint after a setting
 * has changed. The sample changes no settings itself: it reports clicks and wheel turns through
 * its actions, and keeps just the text favorite under the pointer and the state of the wheel.
 */
#include "TessagramProTools/Balloons/BalloonViews.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramProTools/Balloons/BalloonTextJob.h"
#include "TessagramProTools/Colors/FrameColorPicker.h"

#include <QMouseEvent>

namespace {

using Platform::GraphicsContext;

void DrawCaption(const TGRect& area, const QString& size)
{
    constexpr double kFontSize = 12, kFromTop = 14;
    DrawCentredText(FernQuartzEnv(GraphicsContext::Current()), size + u' ' + gBalloon.BalloonUnitStr(),
                    {Platform::Font(u"Times-Roman"_qs, kFontSize)}, area.TopMid() + TGPoint(0, kFromTop));
}

/// Shows the size of the shape, if one or two numbers can describe it.
void DrawBallInfo(const TGRect& area, const TGRect& shape)
{
    const aBalloonStyle style = gBalloon.BalloonStyle;
    const QString width = gBalloon.SizeStr(shape.Width());
    // Circles and triangles are described by their width alone, the next group by width and
    // height. Other shapes get no caption.
    if (gBalloon.UsesCircleObjRadius() || style == kTriangleUpBall || style == kTriangleDownBall)
        DrawCaption(area, width);
    else if (gBalloon.UsesBasicRectObjRect() || style == kCapsuleBall || style == kWideDiamondBall)
        DrawCaption(area, width + u" x "_qs + gBalloon.SizeStr(shape.Height()));
}

} // namespace

// The sample

BalloonTextView::BalloonTextView(const BalloonSetups& setups, const BalloonTextSetups& textSetups,
                                 Actions actions)
    : FernSampleView({280, 330}), mSetup(setups), mTextSetup(textSetups), mActions(std::move(actions))
{
}

void BalloonTextView::drawMyContent()
{
    const TGRect view = bounds();
    TGRect area = view;
    // The balloon is centered in the space above the text favorites, while the buttons are laid
    // out in the whole view.
    area.bottom = mTextSetup.FirstIconBox(view).top;

    BalloonOnlyTextJob job(db(), gBalloon);
    // The list belongs to the caller and can shrink while the pointer rests on a favorite, so the
    // index is checked at each drawing. The job has its own copy of the setup, so the borrowed
    // text doesn't get into gBalloon.
    if (mMouseInTextSetup >= 0 && mMouseInTextSetup < mTextSetup.Count())
        job.Setup().Txt() = mTextSetup.GetSetup(mMouseInTextSetup);
    TGObject leader, balloon;
    // The leader has to meet the balloon as it is drawn, so it takes the preview bounds. The
    // caption further down asks for the bounds without preview, because it states the real size.
    job.GetSampleLeader(area, job.BallOnlyBounds(area.MidPt(), true), leader);
    job.CreateBallOnlyObj(area.MidPt(), balloon, true);
    if (leader.NotEmptyObject())
        NSFrameItem(leader);
    NSDrawItem(balloon);
    DrawBallInfo(area, job.BallOnlyBounds(area.MidPt(), false));

    const FernQuartzEnv env(GraphicsContext::Current());
    mSetup.DrawBalloonTextButtons(env, view, mSetup.MatchingBalloon(gBalloon));
    mTextSetup.DrawButtons(env, view, mMouseInTextSetup);
}

void BalloonTextView::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    if (const long index = mSetup.PickedSetup(bounds(), event->position()); index >= 0)
        mActions.pickSetup(index);
    if (const long index = mTextSetup.PickedTextSetup(bounds(), event->position()); index >= 0)
        mActions.pickTextSetup(index);
}

void BalloonTextView::mouseMoveEvent(QMouseEvent* event)
{
    // Off the favorites the index is negative, which brings back the balloon's own text.
    Hover(mTextSetup.PickedTextSetup(bounds(), event->position()));
}

void BalloonTextView::leaveEvent(QEvent*)
{
    Hover(-1);
}

void BalloonTextView::Hover(long textSetup)
{
    // The exchange stores the new index and yields the old one, so movement within one favorite
    // causes no redraw.
    if (std::exchange(mMouseInTextSetup, textSetup) != textSetup)
        update();
}

void BalloonTextView::wheelEvent(QWheelEvent* event)
{
    if (const int notches = TakeNotches(*event, mWheel); notches != 0)
        mActions.step(notches > 0 ? -1 : 1);
}

// The diagram

BallTxtOptsView::BallTxtOptsView() : FernSampleView({360, 170}) {}

void BallTxtOptsView::drawMyContent()
{
    constexpr double kMostSteps = 20; // more would look like a gray ring
    const TGRect view = bounds();
    const TGPoint middle = view.MidPt(), aside(0.3 * view.Width(), 0);
    const TGPoint left = middle - aside, right = middle + aside;

    FernQuartzEnv env(GraphicsContext::Current());
    env.SetStdPenSize();
    const auto circle = [&](TGPoint centre, double diameter, FernColor color) {
        env.SetPenColor(color.RGB());
        env.AddEllipseInRect({centre, diameter / 2, diameter / 2});
        env.Stroke();
    };
    // Draws the same circle in the middle and on one side, with marks that lead from one to the other.
    const auto carriedOver = [&](TGPoint side, double diameter, FernColor color) {
        circle(middle, diameter, color);
        circle(side, diameter, color);
        // The marks cover the outer half of the way, level with the top and bottom of the circle.
        // In a view 360 wide, the centers are 108 apart and each mark is 54 long.
        for (const TGPoint edge : {TGPoint(0, diameter / 2), TGPoint(0, -diameter / 2)})
            env.DrawLine((middle + side) / 2 + edge, side + edge);
    };

    const TGRect text({}, gBalloon.XXXSize(db()));
    for (const TGPoint centre : {middle, right})
        DrawCentredText(env, gBalloon.XXXStr(), gBalloon.GetTextAttributes(db()), centre);
    // The diagonal of the text: a text of 30 by 40 gives a circle of 50.
    circle(right, text.Size().Length(), kLtGrayRGB);
    for (short count = 1; count <= gBalloon.BalloonSize; ++count)
        circle(left, count * gBalloon.DiaIncrement, kLtGrayRGB);
    circle(left, gBalloon.MinDia, kRedRGB);

    const double base = gBalloon.BaseDia(), diameter = 2 * gBalloon.GetCircleObjRadius(db(), text);
    // Shows the steps between the base and the final diameter. With a base of 24, a step of 2 and
    // a diameter of 30, these are 26 and 28. From a diameter of 64 on, 20 steps or more would fit
    // and none are drawn. A step of 0 draws none either.
    if (const double step = gBalloon.DiaStep(); diameter - base < kMostSteps * step)
        for (int count = 1; count < kMostSteps && base + count * step < diameter; ++count)
            circle(middle, base + count * step, kLtLtGrayRGB);
    // These come after the gray circles so that they aren't covered, and the resulting diameter
    // goes on top in black.
    carriedOver(right, gBalloon.TextDia(text), KFernGuideline());
    carriedOver(left, base, kFernGreenColor);
    circle(middle, diameter, kBlackRGB);
    DrawCaption(view, gBalloon.SizeStr(diameter));
}
