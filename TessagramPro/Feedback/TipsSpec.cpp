/*
 * Draws small text balloons whose size does not depend on the zoom. A draw method creates a
 * Screen, which switches the context to pixels and converts the point, then moves that point,
 * paints an outline around it and writes the text. When the Screen goes out of scope, the moved
 * point is converted back into mPoint and the context is restored. A further draw with the same
 * object therefore starts from the moved point. Rounded balloons go through DrawRounded(), the
 * other shapes through DrawWindow().
 */
#include "TessagramPro/Feedback/TipsSpec.h"

#include "Kitextras/Colors.h"
#include "TessagramPro/Feedback/StScreenUnits.h"
#include "TessagramPro/Feedback/TipsShapes.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// The distance of a rounded balloon from its point.
constexpr double kClearBeside = 40;
constexpr double kClearAbove = 40;
constexpr double kClearBelow = 30;
constexpr double kBlackOpacity = 0.77;

constexpr double kWindowBeside = 25;
constexpr double kWindowPadding = 4;
constexpr double kPointerWidth = 14;
constexpr double kCheckWidth = 10;
constexpr double kArrowBelow = 20;

/// Returns the frame around a text that starts at the origin. Its upper or lower edge can be an arrowhead.
QPainterPath ArrowOutline(double width, double top, double bottom, bool up, bool down)
{
    constexpr double kBarb = 10, kBarbThickness = 2, kTip = 10;
    QPolygonF outline;
    // Adds one edge at height v; outward is -1 for the upper edge and 1 for the lower. The barb
    // takes the sign of the direction, so it sticks out at both ends. For an upper edge from -10
    // to 56 at v = -6, the arrow runs from (-20, -6) over (-20, -8) to the tip at (23, -16), then
    // down to (66, -6).
    const auto addEdge = [&](double from, double to, double v, double outward, bool isArrow) {
        const double barb = std::copysign(kBarb, to - from), shoulder = v + outward * kBarbThickness;
        outline << QPointF(from, v);
        if (isArrow)
            outline << QPointF(from - barb, v) << QPointF(from - barb, shoulder)
                    << QPointF((from + to) / 2, v + outward * kTip) << QPointF(to + barb, shoulder)
                    << QPointF(to + barb, v);
        outline << QPointF(to, v);
    };
    // The edges run in opposite directions, so that the points go around the outline once. The
    // width includes kWindowPadding, so width + 6 leaves 10 pixels after the text, as many as
    // before it.
    addEdge(-10, width + 6, top, -1, up);
    addEdge(width + 6, -10, bottom, 1, down);
    return IconShapes::Polygon(outline);
}

} // namespace

/// Switches the context to pixels while one balloon is drawn, and converts the balloon's point.
class TipsSpec::Screen : public FernQuartzEnv
{
public:
    // The order matters: mUnits changes the context before the point is converted with it. The
    // dash that is cleared here comes back when mUnits restores the state.
    Screen(Platform::GraphicsContext* context, TGPoint& userPoint)
        : FernQuartzEnv(context), mUnits(context), mUserPoint(userPoint), point(mUnits.ToScreen(userPoint))
    {
        context->SetDash({});
        RestoreAntiAlias();
        SetupInvertedText();
    }
    ~Screen() override { mUserPoint = mUnits.FromScreen(point); }

    void MoveOntoPixel(double dh, double dv)
    {
        point += TGPoint(dh, dv);
        CenterOnPixel(point);
    }
    void Write(const QString& text, TGPoint baseline, const Platform::Font& font, RGBColor color)
    {
        SetTextPosition(baseline);
        DrawText(text, {font, ColorWithRGBColor(color)});
    }
    /// Draws a black line through these offsets from the point.
    void AddMark(const QPolygonF& offsets)
    {
        // The lines are just added to the path here. The caller then finishes with Fill() or
        // Stroke().
        SetColor(kBlackRGB);
        SetStdPenSize();
        Context()->AddLines(offsets.translated(point));
    }

private:
    StScreenUnits mUnits;
    TGPoint& mUserPoint;

public:
    // Has to stay declared after mUnits, which its initializer uses.
    TGPoint point;
};

TipsSpec::TipsSpec(const QString& line, TGPoint point, aTipsColor scheme) : TipsSpec(line, {}, point, scheme)
{
}

// The palette size is read once here, so a balloon keeps its font size if the preference changes
// later.
TipsSpec::TipsSpec(const QString& line1, const QString& line2, TGPoint point, aTipsColor scheme)
    : mLine1(line1), mLine2(line2), mPoint(point), mIsLarge(TGUserDefaults::PaletteSize() > 1)
{
    SetUpColors(scheme);
}

TipsSpec::Colors TipsSpec::ColorsOf(aTipsColor scheme)
{
    switch (scheme) {
    case kCreamTips:
        return {FernColor(255, 255, 198).RGB(), kLtGrayRGB, kBlackRGB, kBlackRGB};
    case kGrayTips:
        return {FernColor(242, 242, 242).RGB(), kLtGrayRGB, kBlackRGB, FernColor(0, 153, 0).RGB()};
    case kSnapTips:
        return {ToRGBColor(TGUserDefaults::SnapIndicatorColor()), kDkGrayRGB, kBlackRGB, kBlackRGB};
    case kYellowTips:
        return {kYellowRGB, kLtGrayRGB, kBlackRGB, kBlackRGB};
    // Leads to the return below, which also serves values outside the enumeration.
    case kBlackTips:
        break;
    }
    return {kBlackRGB, kLtGrayRGB, kWhiteRGB, kBlackRGB};
}

void TipsSpec::SetUpColors(aTipsColor scheme)
{
    // Replaces text colors set earlier, so SetLine1TextColor() and SetLine2TextColor() have to
    // come after it.
    mColors = ColorsOf(scheme);
    mIsBlack = scheme == kBlackTips;
}

void TipsSpec::SetPlace(HorizontalPlace horizontal, VerticalPlace vertical)
{
    mHorizontal = horizontal;
    mVertical = vertical;
}

Platform::Font TipsSpec::Font() const
{
    return Platform::Font::Message(mIsLarge ? 14 : 12);
}

// Rounded balloons

void TipsSpec::DrawRoundedTips(FernQuartzEnv env, double& runningWidth)
{
    DrawRoundedTips(env, false, runningWidth);
}

void TipsSpec::DrawRoundedTips(FernQuartzEnv env, bool italic, double& runningWidth)
{
    Screen screen(env.Context(), mPoint);
    const Colors colors{italic ? kYellowRGB : mColors.background, mColors.frame, mColors.line1,
                        mColors.line1};
    DrawRounded(screen, italic ? OnPaperFont(Font().Size()) : Font(), colors, runningWidth);
}

void TipsSpec::DrawRoundedTipsOld(TGStrokeworks* env, double& runningWidth)
{
    // Screen reads the transform of the context at once, so there has to be one. Otherwise the
    // point and the running width stay as they are.
    if (!env->Context())
        return;
    Screen screen(env->Context(), mPoint);
    DrawRounded(screen, Font(), mColors, runningWidth);
}

void TipsSpec::DrawRounded(Screen& screen, const Platform::Font& face, const Colors& colors,
                           double& runningWidth)
{
    const Platform::Font font = mIsBlack ? face.WithSize(mIsLarge ? 24 : 18) : face;
    const double lineHeight = font.Size() + 2;
    // Also used as half the height of the box. At a font size of 12, one line gives 14 / 2 + 3 =
    // 10 and two lines give 14 + 3 = 17.
    const double radius = mLine2.isEmpty() ? lineHeight / 2 + 3 : lineHeight + 3;
    const double textWidth = std::max(font.Width(mLine1), font.Width(mLine2));
    runningWidth = std::max(runningWidth, textWidth);

    // Relies on the values 0, 1 and 2 of HorizontalPlace; centered gives 0.
    const int side = 1 - mHorizontal; // 1 to the right, -1 to the left
    const double dv = mVertical == kBelowPoint   ? mExtraGap + kClearBelow
                      : mVertical == kAbovePoint ? -mExtraGap - kClearAbove
                                                 : 0;
    // Beside the point, this becomes the near end of the text, and the box reaches one radius
    // beyond it. At a radius of 10, about 30 of the 40 pixels thus stay free.
    screen.MoveOntoPixel(mKeepClear ? side * kClearBeside : 0, dv);

    const TGRect box(screen.point + TGPoint(side * runningWidth / 2, 0), runningWidth / 2 + radius, radius);
    if (mIsBlack) {
        screen.SetFillColor(colors.background, kBlackOpacity);
        // Takes the diameter of the corners, while Box() takes the radius.
        screen.PaintRoundRect(box, 2 * radius);
    } else {
        PaintBalloon(screen, IconShapes::Box(box, radius), colors.background, colors.frame, 1);
    }

    const auto write = [&](const QString& line, int number, RGBColor color) {
        // On the right, the lines start at the point. On the left, they start together so that the
        // longer one ends there. Spare running width is then on the far side. Centered lines are
        // each centered on their own.
        const double indent = side > 0 ? 0 : side < 0 ? -textWidth : -font.Width(line) / 2;
        // Baselines are counted from the top of the box: with one line at size 12, it is at -10 +
        // 14 = 4 below the middle.
        screen.Write(line, {screen.point.h + indent, std::round(box.top + number * lineHeight)}, font, color);
    };
    write(mLine1, 1, colors.line1);
    if (!mLine2.isEmpty())
        write(mLine2, 2, colors.line2);
}

// Windows

double TipsSpec::WindowTextWidth() const
{
    return Font().Width(mLine1) + kWindowPadding;
}

/// The outline is relative to the point.
void TipsSpec::DrawWindow(Screen& screen, const QPainterPath& outline, double textIndent) const
{
    PaintBalloon(screen, outline.translated(screen.point), mColors.background, mColors.frame, 0.5);
    screen.Write(mLine1, screen.point + TGPoint(textIndent, 0), Font(), mColors.line1);
}

void TipsSpec::DrawBox(Screen& screen, double textIndent) const
{
    const TGRect box(-kWindowPadding, -Font().Size(), std::ceil(WindowTextWidth() + textIndent), 6);
    DrawWindow(screen, IconShapes::Box(box), textIndent);
}

void TipsSpec::DrawTipsWindow(TGStrokeworks* env, bool withPointer)
{
    if (!env->Context())
        return;
    Screen screen(env->Context(), mPoint);
    const double indent = withPointer ? kPointerWidth : 0;
    // On the left, the width of the box is subtracted too, so that its right edge is about 25
    // pixels before the point.
    const double dh = mHorizontal == kRightOfPoint  ? kWindowBeside
                      : mHorizontal == kLeftOfPoint ? -(kWindowBeside + WindowTextWidth() + indent)
                                                    : 0;
    screen.MoveOntoPixel(dh, 2);
    DrawBox(screen, indent);
    if (withPointer) {
        screen.AddMark(
            QPolygonF({{0, 0}, {5, 0}, {5, -2}, {9, 2}, {5, 7}, {5, 5}, {0, 5}}).translated(1, -6));
        screen.Fill();
    }
}

void TipsSpec::DrawCheckedTipsWindow(TGStrokeworks* env, bool checked)
{
    if (!env->Context())
        return;
    Screen screen(env->Context(), mPoint);
    // SetPlace() has no effect here: the window goes to the right of the point.
    screen.MoveOntoPixel(kWindowBeside, -2);
    DrawBox(screen, checked ? kCheckWidth : 0);
    if (checked) {
        screen.AddMark(QPolygonF({{0, -5}, {2, 0}, {7, -9}}));
        screen.Stroke();
    }
}

void TipsSpec::DrawSnapTipsWindow(TGStrokeworks* env)
{
    if (!env->Context())
        return;
    Screen screen(env->Context(), mPoint);
    const double width = WindowTextWidth(), height = Font().Size() + 1;
    screen.point -= TGPoint(width, height - 5) / 2;
    DrawWindow(screen, IconShapes::Box(TGRect(-10, -height, width + 6, 5), 9));
}

void TipsSpec::DrawArrowTipsWindow(TGStrokeworks* env, bool up)
{
    if (!env->Context())
        return;
    Screen screen(env->Context(), mPoint);
    const double width = WindowTextWidth(), height = Font().Size() + 1;
    screen.point += TGPoint(-width / 2, kArrowBelow);
    // At size 12, the upward tip is 6.5 + 10 = 16.5 above the baseline, which is 20 below the
    // point, so the tip is 3.5 below the point.
    DrawWindow(screen, up ? ArrowOutline(width, -height / 2, 5, true, false)
                          : ArrowOutline(width, -height, 0, false, true));
}

void TipsSpec::DrawArrowUpDownTipsWindow(TGStrokeworks* env)
{
    if (!env->Context())
        return;
    Screen screen(env->Context(), mPoint);
    const double width = WindowTextWidth(), height = Font().Size() + 1;
    // With kArrowBelow added, the baseline is about 30 pixels below the point for kBelowPoint, 20
    // above it for kAbovePoint and 20 below it when level.
    const double dv = mVertical == kBelowPoint ? 10 : mVertical == kAbovePoint ? -kClearAbove : 0;
    screen.MoveOntoPixel(-width / 2 + (mHorizontal - 1) * kClearBeside, kArrowBelow + dv);
    DrawWindow(screen, ArrowOutline(width, -height / 2 - 2, 0, true, true));
}
