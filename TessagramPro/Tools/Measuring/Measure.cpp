/*
 * Draws the feedback for a measured line or path: a ruler along it, and balloons with length and
 * angle near its end. The public functions pass their points to DrawRuler, which paints
 * background, line, ticks and numbers in that order, and then show the balloons on top.
 * MeasuredPath supplies the places along the line, and TickInfoRec the ticks and numbers for one
 * of the two unit systems. Sizes are meant for the screen, so distances in the drawing are divided
 * by the zoom, while pen widths are passed as they are.
 */
#include "TessagramPro/Tools/Measuring/Measure.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Tools/Dimensions/MeasureTexts.h"
#include "TessagramPro/Tools/Measuring/MeasuredPath.h"
#include "TessagramPro/Tools/Measuring/TickInfoRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"

namespace {

// On screen.
constexpr double kLineWidth = 0.5;
// Used to widen the view in DrawRuler, so it should be no less than the height of the tallest
// tick.
constexpr double kHighestTick = 15;
constexpr double kNumberSize = 8;
constexpr double kNumberGap = 2;
// Has to hold the gap and the number: beside a horizontal line that takes 2 + 8 = 10.
constexpr double kRoomForNumbers = 14;
constexpr double kRoomWithoutNumbers = 2;

QPainterPath PathThrough(const std::vector<TGPoint>& points)
{
    QPainterPath path;
    path.addPolygon(QPolygonF(points.begin(), points.end()));
    return path;
}

/// Returns black, or a light color on a dark sheet.
Platform::Color Ink(const TGStrokeworks* env, double opacity)
{
    return SheetColor(env, *kBlackColor()).WithAlpha(opacity);
}

/// Returns a position next to the end of the line that doesn't cover the line.
std::pair<TipsSpec::HorizontalPlace, TipsSpec::VerticalPlace> BalloonPlace(TGPoint from, TGPoint to)
{
    bool above = false, onRight = false;
    GetBalloonPositionForLine(from, to, above, onRight);
    return {onRight ? TipsSpec::kRightOfPoint : TipsSpec::kLeftOfPoint,
            above ? TipsSpec::kAbovePoint : TipsSpec::kBelowPoint};
}

} // namespace

Measure::Measure(TGPtr<TGDB> db, const aMeasureSpec& show, const aDimLineRec& settings, double& balloonWidth)
    : mDB(db), mBalloonWidth(balloonWidth), mShow(show), mSettings(settings)
{
}

void Measure::DrawLineRuler(TGStrokeworks* env, const TGObject& line, double length) const
{
    DrawLineRuler(env, line.Line().p1, line.Line().p2, length);
}

void Measure::DrawLineRuler(TGStrokeworks* env, TGPoint from, TGPoint to, double length) const
{
    // The ruler depends on the points alone. The given length appears just in the balloon and has
    // no effect on the ticks.
    DrawRuler(env, std::array{from, to});
    ShowLengthInfo(env, length, from, to);
}

void Measure::DrawLineAngleRuler(TGStrokeworks* env, const TGObject& line, double length, double angle) const
{
    DrawLineRuler(env, line, length);
    // Shows the angle whatever mShow.ShowAngle says, unlike DrawPolyRuler.
    ShowAngleInfo(env, angle, line.Line().p1, line.Line().p2);
}

void Measure::DrawPolyRuler(TGStrokeworks* env, const TGObject& polygon, double length,
                            std::optional<TGPoint> next) const
{
    // A copy, so that the next point can be added without changing the polygon.
    std::vector<TGPoint> points(polygon.PolygonRef().Points().begin(), polygon.PolygonRef().Points().end());
    if (next)
        points.push_back(*next);
    // A single point has no segment, and the index of the last but one point below would wrap
    // around.
    if (points.size() < 2)
        return;
    DrawRuler(env, points);
    // The balloons stand at the last segment, and the angle is that of this segment alone, while
    // the length is the one the caller passed.
    const TGPoint from = points[points.size() - 2], to = points.back();
    ShowLengthInfo(env, length, from, to);
    if (mShow.ShowAngle)
        ShowAngleInfo(env, GetAngle(from, to), from, to);
}

void Measure::DrawRuler(TGStrokeworks* env, std::span<const TGPoint> points) const
{
    if (!mDB)
        return;
    // Ticks and numbers of a line just outside the window can still reach into it, so the view
    // grows by 15 + 14 = 29 screen units, which is 14.5 in the drawing at zoom 2.
    TGRect view = mDB->ViewRect();
    view.Outset((kHighestTick + kRoomForNumbers) / env->Zoom());
    const MeasuredPath path(points, view);
    const bool isCompact = !mShow.ShowTickNumbers;
    const TickInfoRec first(mDB, false, isCompact, mSettings), second(mDB, true, isCompact, mSettings);
    // With two units, the background has the same width on both sides, so the taller ticks decide.
    if (mShow.ShowRuler)
        DrawBackground(env, path,
                       mShow.DoDualDims ? std::max(first.MaxTickHeight(), second.MaxTickHeight())
                                        : first.MaxTickHeight());
    // The line itself is drawn even if the ruler is turned off.
    FeedbackTarget(env).Paint(PathThrough(path.Beside(0)), FeedbackPaint::Pen(Ink(env, 0.5), kLineWidth));
    if (mShow.ShowRuler)
        DrawTickMarks(env, path, first, false);
    if (mShow.ShowRuler && mShow.DoDualDims)
        DrawTickMarks(env, path, second, true);
}

/// Draws the background behind the marks, on both sides of the line if both have marks.
void Measure::DrawBackground(TGStrokeworks* env, const MeasuredPath& path, double tickHeight) const
{
    // With ticks 10 high and numbers, the width is 10 + 14 = 24. For one unit, a band of 24 is
    // shifted by 12, so that it starts at the line and covers the side with the ticks. For two
    // units, a band of 48 stays centred on the line.
    const double width = tickHeight + (mShow.ShowTickNumbers ? kRoomForNumbers : kRoomWithoutNumbers);
    const double shift = mShow.DoDualDims ? 0 : width / 2 / env->Zoom();
    FeedbackTarget(env).Paint(PathThrough(path.Beside(path.IsToLeft() ? -shift : shift)),
                              FeedbackPaint::Pen(Ink(env, 0.05), mShow.DoDualDims ? width * 2 : width));
}

void Measure::DrawTickMarks(TGStrokeworks* env, const MeasuredPath& path, const TickInfoRec& ticks,
                            bool isSecondary) const
{
    // The two units get opposite sides: if the path is to the left, the first gets -1 and the
    // second 1. DrawBackground uses the same sign for the first unit, so both must change
    // together.
    const double side = path.IsToLeft() != isSecondary ? -1 : 1;
    const FernColor unitColor = isSecondary ? CurrentOppositeUnitColor(mDB) : CurrentUnitColor(mDB);
    const Platform::Color color = SheetColor(env, TGColor(unitColor.GetNSColor()));
    // Rows differ in pen width, so each is collected in a path of its own and painted in one go.
    for (const TickInfoRec::Row& row : ticks.Rows()) {
        QPainterPath marks;
        path.ForEachMark(row.first, row.step, [&](double, TGPoint place, TGPoint across) {
            marks.moveTo(place);
            marks.lineTo(place + across * (side * row.height / env->Zoom()));
        });
        FeedbackTarget(env).Paint(marks, FeedbackPaint::Pen(color.WithAlpha(0.8), row.width));
    }
    DrawNumbers(env, path, ticks, side, color);
}

/// Draws the numbers horizontally, beyond the highest ticks.
void Measure::DrawNumbers(TGStrokeworks* env, const MeasuredPath& path, const TickInfoRec& ticks, double side,
                          const Platform::Color& color) const
{
    const double pixel = 1 / env->Zoom();
    // The font size is in units of the drawing: at zoom 2 it is 4, which appears as 8 on screen.
    const TGTextAttributes look{Platform::Font::Message(kNumberSize * pixel), color};
    path.ForEachMark(0, ticks.NumberStep(), [&](double distance, TGPoint place, TGPoint across) {
        const QString number = ticks.NumberAt(distance);
        const TGPoint half = TGPoint(look.font.Width(number), kNumberSize * pixel) / 2;
        // Half the extent of the number in the direction away from the line. For a number 12 wide
        // and 8 high, that is 4 beside a horizontal line and 6 beside a vertical one, so wide
        // numbers don't run into the ticks.
        const double reach = std::abs(across.h) * half.h + std::abs(across.v) * half.v;
        const TGPoint middle =
            place + across * (side * ((ticks.MaxTickHeight() + kNumberGap) * pixel + reach));
        // Goes from the middle to the left end of the text, and a little down to center the digits
        // vertically.
        env->DrawStringAtPoint(number, middle + TGPoint(-half.h, kNumberGap * pixel), look);
    });
}

// Balloons

void Measure::ShowLengthInfo(TGStrokeworks* env, double length, TGPoint from, TGPoint to) const
{
    const auto [horizontal, vertical] = BalloonPlace(from, to);
    DrawLengthWindow(env, horizontal, vertical, length, to);
}

void Measure::ShowAngleInfo(TGStrokeworks* env, double angle, TGPoint from, TGPoint to) const
{
    // Level with the point, whereas the length balloon is above or below it, so the two don't
    // cover each other.
    TipsSpec tips(AngleStr(mDB, angle), ForceIntoView(to), kGrayTips);
    tips.SetPlace(BalloonPlace(from, to).first, TipsSpec::kLevelWithPoint);
    tips.DrawRoundedTipsOld(env, mBalloonWidth);
}

void Measure::DrawLengthWindow(TGStrokeworks* env, TipsSpec::HorizontalPlace horizontal,
                               TipsSpec::VerticalPlace vertical, double length, TGPoint anchor) const
{
    // Without a second unit this is empty. The two text colors match the tick colors of their
    // units.
    const QString other = mShow.DoDualDims ? DualMeasureStr(mDB, mSettings, length, mAccurate) : QString();
    TipsSpec tips(MeasureStr(mDB, length, mAccurate), other, ForceIntoView(anchor), kGrayTips);
    tips.SetPlace(horizontal, vertical);
    tips.SetLine1TextColor(CurrentUnitColor(mDB).RGB());
    tips.SetLine2TextColor(CurrentOppositeUnitColor(mDB).RGB());
    tips.DrawRoundedTipsOld(env, mBalloonWidth);
}

TGPoint Measure::ForceIntoView(TGPoint anchor) const
{
    // At zoom 1 in a view from 0 to 600, v may range from 40 to 560. An anchor at 10 moves to 40 +
    // 20 = 60, and one at 590 to 560 - 20 = 540. Horizontally, the anchor is just kept within the
    // view.
    constexpr double kEdge = 40, kInside = 20;
    if (!mDB)
        return anchor;
    const double pixel = 1 / mDB->Zoom();
    TGRect view = mDB->ViewRect();
    view.top += kEdge * pixel;
    view.bottom -= kEdge * pixel;
    if (anchor.v < view.top)
        anchor.v = view.top + kInside * pixel;
    else if (anchor.v > view.bottom)
        anchor.v = view.bottom - kInside * pixel;
    return {std::max(view.left, std::min(anchor.h, view.right)), anchor.v};
}

void BubbleMeasure::DrawLengthWindow(TGStrokeworks* env, TipsSpec::HorizontalPlace, TipsSpec::VerticalPlace,
                                     double length, TGPoint) const
{
    // The balloon is centred on mBubble, so the place and the anchor that ShowLengthInfo works out
    // are ignored, and there is no second unit.
    TipsSpec tips(MeasureStr(mDB, length, false), mBubble, kGrayTips);
    tips.SetPlace(TipsSpec::kCenteredOnPoint, TipsSpec::kLevelWithPoint);
    tips.SetKeepClear(false);
    tips.SetLine1TextColor(CurrentUnitColor(mDB).RGB());
    tips.DrawRoundedTipsOld(env, mBalloonWidth);
}
