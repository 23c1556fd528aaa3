/*
 * Draws the gradient editor over the drawing: first the chart, if it is shown, and then the line
 * with its stops, so that the handles stay on top. Chart works in a frame of its own, which is
 * rotated with the line and measured in screen pixels; its methods convert the layout's positions
 * with At() and Pixels(). The line, the bounds and the hot spot are drawn in the drawing's
 * coordinates instead. Nothing here changes the gradient, and without a context the Draw functions
 * of the header return at once.
 */
#include "TessagramProTools/GradientFill/GradientEditorLook.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Operations/GradientEditing.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <array>

namespace {

using Side = std::array<ColorSlider, 3>;
constexpr Side kLeftSliders{ColorSlider::hue, ColorSlider::saturation, ColorSlider::brightness};
constexpr Side kRightSliders{ColorSlider::red, ColorSlider::green, ColorSlider::blue};

constexpr FernColor kBalloon(237, 237, 237);
constexpr FernColor kNoHue(180, 180, 180);
constexpr FernColor kGrid(210, 210, 210);

/// The distance between the numbers and the chart.
constexpr double kBesideChart = 7;

// Pairs a component's getter with the color of its curve. The order is the drawing order, so where
// curves or numbers coincide, blue ends up on top.
const struct
{
    double (TGGradientColor::*component)() const;
    RGBColor color;
} kProfiles[] = {{&TGGradientColor::Red, kRedRGB},
                 {&TGGradientColor::Green, kGreenRGB},
                 {&TGGradientColor::Blue, kBlueRGB}};

/// Draws the chart, horizontally and in pixels relative to its center of rotation.
class Chart
{
public:
    // Keeps references to info, gradient and look, so a Chart must not outlive them. mState is
    // declared before the other members and so exists before Concat() changes the context.
    Chart(TGStrokeworks* strokeworks, const GradientEditInfo& info, const TGGradientData& gradient,
          const GradientEditorLook& look)
        : mState(strokeworks), mEnv(strokeworks->Context()), mInfo(info), mGradient(gradient), mLook(look)
    {
        const TGPoint centre = info.ChartCentre();
        // A point is scaled first, then rotated, then moved to the center. With Pixel() at 0.5, an
        // offset of 10 in this frame covers 5 units of the drawing, which is 10 pixels on screen.
        QTransform frame = QTransform::fromTranslate(centre.h, centre.v);
        frame.rotate(-info.ChartAngle());
        frame.scale(info.Pixel(), info.Pixel());
        strokeworks->Context()->Concat(frame);
        GetGradientColor(gradient, look.selected, mColor);
        // The array follows the order of ColorSlider, so that DrawSlider() can use a slider as its
        // index. The channels of an RGBColor go up to 65535 and are brought to the range from 0 to
        // 1.
        mColor.GetHSB(mComponents[0], mComponents[1], mComponents[2]);
        const RGBColor rgb = mColor.RGB();
        mComponents[3] = rgb.red / 65535.0;
        mComponents[4] = rgb.green / 65535.0;
        mComponents[5] = rgb.blue / 65535.0;
    }

    void Draw()
    {
        // The balloon and the white plot cover what lies beneath them, so they have to come first,
        // and the values come last to stay readable on top of the curves.
        DrawBalloon();
        DrawGrid();
        DrawStops();
        DrawProfiles();
        for (const Side& side : {kLeftSliders, kRightSliders})
            for (const ColorSlider slider : side)
                DrawSlider(slider);
        Write(AngleToStringR(mInfo.LineAngle(), GetUnitsSafe(mLook.db)),
              {At(mInfo.PlotRect().MidPt().h, 0).h, Pixels(mInfo.ChartRect()).bottom + kBesideChart});
        DrawValues();
    }

private:
    TGPoint At(double h, double v) const { return (TGPoint(h, v) - mInfo.ChartCentre()) / mInfo.Pixel(); }
    TGRect Pixels(const TGRect& rect) const { return {At(rect.left, rect.top), At(rect.right, rect.bottom)}; }
    void Write(const QString& text, TGPoint centre)
    {
        DrawCentredText(mEnv, text, {Platform::Font::Message(8), Platform::Colors::Black}, centre);
    }

    void DrawBalloon();
    void DrawGrid();
    void DrawStops();
    void DrawProfiles();
    void DrawValues();
    void DrawSlider(ColorSlider slider);

    const StGraphicsState mState;
    FernQuartzEnv mEnv;
    const GradientEditInfo& mInfo;
    const TGGradientData& mGradient;
    const GradientEditorLook& mLook;
    FernColor mColor;
    double mComponents[6] = {};
};

/// Draws the background, with a tail that points to the selected stop.
void Chart::DrawBalloon()
{
    constexpr double kMargin = 14, kCorner = 20, kTail = 12;
    TGRect box = Pixels(mInfo.ChartRect());
    box.Outset(kMargin, kMargin);
    const double place = mLook.selected < std::ssize(mGradient.Colors())
                             ? mGradient.Colors()[size_t(mLook.selected)].Percent()
                             : 0;
    // The tip is a point on the line, in the drawing's coordinates, so it needs ToChart() before
    // At(); the foot is in the chart already.
    const TGPoint tip = mInfo.ToChart(mInfo.LinePt(place));
    const double foot = At(mInfo.ChartX(place), 0).h;
    QPainterPath tail;
    // The tail starts one pixel inside the box, so that the two shapes overlap and unite into one
    // outline.
    tail.addPolygon(QPolygonF(
        {QPointF(foot - kTail, box.top + 1), QPointF(At(tip.h, tip.v)), QPointF(foot + kTail, box.top + 1)}));
    QPainterPath outline;
    outline.addRoundedRect(QRectF(box), kCorner / 2, kCorner / 2);
    mEnv.SetFillColor(kBalloon.RGB());
    mEnv.AddPath(outline.united(tail));
    mEnv.Fill();
}

void Chart::DrawGrid()
{
    constexpr int kFields = 10;
    const TGRect plot = Pixels(mInfo.PlotRect());
    mEnv.SetFillColor(kWhiteRGB);
    mEnv.PaintRect(QRectF(plot));
    mEnv.SetLineWidth(0.5);
    mEnv.SetPenColor(kGrid.RGB());
    for (int line = 0; line <= kFields; ++line) {
        mEnv.DrawHorzLine({plot.left, plot.bottom - line * plot.Height() / kFields}, plot.Width());
        mEnv.DrawVertLine({plot.left + line * plot.Width() / kFields, plot.top}, plot.Height());
    }
}

void Chart::DrawStops()
{
    constexpr double kAboveChart = 6, kLeastRoom = 16;
    const TGRect plot = Pixels(mInfo.PlotRect());
    const bool isPulledOff =
        mLook.tracking == ColorPtTracking::offChart || mLook.tracking == ColorPtTracking::deleteFromChart;
    double labelled = -1e9;
    for (short index = 0; const TGGradientColor& stop : mGradient.Colors()) {
        const double x = At(mInfo.ChartX(stop.Percent()), 0).h;
        const bool isSelected = index++ == mLook.selected;
        // Moves the bar of a stop that is being pulled off the chart along with the pointer, only
        // up and down: its middle is put at the pointer's height.
        const double pulled =
            isSelected && isPulledOff ? At(0, mInfo.ToChart(mLook.pointer).v).v - plot.MidPt().v : 0;
        // The wider line drawn first leaves a border around the 2 pixels of color: 1 pixel on each
        // side for the selected stop, half a pixel for the others.
        mEnv.SetPenColor(isSelected ? kBlackRGB : kGrayRGB);
        mEnv.SetLineWidth(isSelected ? 4 : 3);
        mEnv.DrawVertLine({x, plot.top - 1 + pulled}, plot.Height() + 2);
        mEnv.SetPenColor(stop.ColorRGB());
        mEnv.SetLineWidth(2);
        mEnv.DrawVertLine({x, plot.top + pulled}, plot.Height());
        // Skips numbers that would run into the last one written. With unselected stops at 0, 10
        // and 20 pixels, only the one at 10 is left out, since 20 is measured from 0. The selected
        // stop keeps its number regardless.
        if (std::abs(x - labelled) < kLeastRoom && !isSelected)
            continue;
        labelled = x;
        Write(QString::number(int(stop.Percent() * 100)), {x, plot.top - kAboveChart});
    }
    if (mLook.tracking == ColorPtTracking::addInChart) {
        mEnv.SetPenColor(mColor.RGB());
        mEnv.DrawVertLine({At(mInfo.ChartX(mLook.newPlace), 0).h, plot.top}, plot.Height());
    }
}

void Chart::DrawProfiles()
{
    const std::vector<TGGradientColor>& stops = mGradient.Colors();
    if (stops.empty())
        return;
    mEnv.SetLineWidth(1);
    for (const auto& [component, color] : kProfiles) {
        const auto at = [&](double place, const TGGradientColor& stop) {
            return QPointF(At(mInfo.ChartX(place), mInfo.ChartY((stop.*component)())));
        };
        // Runs level from place 0 to the first stop and from the last stop to place 1, as
        // HitsProfile() assumes for presses there.
        QPainterPath profile(at(0, stops.front()));
        for (const TGGradientColor& stop : stops)
            profile.lineTo(at(stop.Percent(), stop));
        profile.lineTo(at(1, stops.back()));
        mEnv.SetPenColor(color);
        mEnv.AddPath(profile);
        mEnv.Stroke();
    }
}

/// Writes the components of each stop, from 0 to 255, on the profiles. Where values coincide, only one can be
/// read.
void Chart::DrawValues()
{
    constexpr double kHalfWidth = 8, kHalfHeight = 4;
    for (const TGGradientColor& stop : mGradient.Colors()) {
        for (const auto& [component, color] : kProfiles) {
            const double value = (stop.*component)();
            const TGPoint place = At(mInfo.ChartX(stop.Percent()), mInfo.ChartY(value));
            mEnv.SetFillColor(kWhiteRGB);
            mEnv.PaintRect(QRectF(TGRect(place, kHalfWidth, kHalfHeight)));
            Write(QString::number(std::ceil(value * 255)), place);
        }
    }
}

/// The slider shows the color that each value would result in, from 0 at the bottom.
void Chart::DrawSlider(ColorSlider slider)
{
    constexpr double kHalfSlot = 2, kKnob = 3;
    const bool isGray = mColor.GrayScale();
    // A gray has no hue and no saturation to show, so these two sliders get a neutral color and no
    // knob. The comparison relies on the order of ColorSlider.
    const bool hasValue = !isGray || slider >= ColorSlider::brightness;
    const TGRect chart = Pixels(mInfo.ChartRect());
    const double x = At(mInfo.SliderX(slider), 0).h;
    const auto with = [&](double value) {
        FernColor color = mColor;
        if (slider == ColorSlider::hue)
            color.SetHSB(value, 1, 1);
        else
            SetColorPart(color, slider, value);
        return hasValue ? color : kNoHue;
    };
    constexpr int kSteps = 6; // between two of these, mixed hues are correct
    const double step = chart.Height() / kSteps;
    // Starts at the top with the value 1. The first part runs from 1 to 5/6, the last from 1/6 to
    // 0.
    for (int part = 0; part < kSteps; ++part)
        mEnv.DrawVerticalGradient(QRectF(x - kHalfSlot, chart.top + part * step, 2 * kHalfSlot, step),
                                  with(1 - part / double(kSteps)), with(1 - (part + 1) / double(kSteps)));
    if (!hasValue)
        return;
    const double value = mComponents[int(slider)];
    const bool isRGB = slider >= ColorSlider::red;
    const TGPoint knob(x, chart.bottom - value * chart.Height());
    mEnv.SetFillColor(with(value).RGB());
    mEnv.SetPenColor(kBlackRGB);
    mEnv.SetLineWidth(0.75);
    mEnv.AddEllipseInRect(TGRect(knob, kKnob, kKnob));
    mEnv.StrokeFill();
    // The numbers are wider than the sliders, so they are placed above and below in turns.
    const bool isAbove = slider == ColorSlider::saturation || slider == ColorSlider::green;
    // Red, green and blue are written from 0 to 255, the others in percent: a value of 0.5 reads
    // 128 or 50.
    Write(QString::number(qRound(value * (isRGB ? 255 : 100))),
          {x, isAbove ? chart.top - kBesideChart : chart.bottom + kBesideChart});
}

void DrawLineAndStops(TGStrokeworks* env, const GradientEditInfo& info, const TGGradientData& gradient,
                      const GradientEditorLook& look)
{
    const auto [a, b] = info.Line();
    // During a drag the line isn't highlighted, since the highlight tells that a press would add a
    // stop.
    const bool isOnLine = !look.isDragged && info.HitTest(gradient, look.pointer).part == GradientHit::line;
    DrawScreenLine(env, info.Line(), isOnLine ? TGUserDefaults::HiliteColor() : Platform::Colors::Black);
    if (gradient.Type() == kRadialGradient)
        DrawCenterHndl(env, a);
    if (look.tracking == ColorPtTracking::rotate)
        DrawScreenGuideLine(
            env, {LineLength(look.pointer, a) < LineLength(look.pointer, b) ? a : b, look.pointer});

    const bool isOff =
        look.tracking == ColorPtTracking::offLine || look.tracking == ColorPtTracking::deleteFromLine;
    for (short index = 0; const TGGradientColor& stop : gradient.Colors()) {
        TGPoint place = info.LinePt(stop.Percent());
        const bool isSelected = index++ == look.selected;
        // On a level line at height 0, a pointer at (30, 25) adds (0, 25) to the stop's place, so
        // the offset doesn't shift the stop along the line.
        if (isSelected && isOff) // the stop follows the pointer away from the line
            place += look.pointer - PerpendicularPt(a, b, look.pointer);
        isSelected ? DrawLrgStdHndl(env, place) : DrawStdHndl(env, place);
    }
}

} // namespace

void DrawGradientEditor(TGStrokeworks* env, const GradientEditInfo& info, const TGGradientData& gradient,
                        const GradientEditorLook& look)
{
    if (!env->Context())
        return;
    // The temporary Chart is gone before the line is drawn, which needs the drawing's own
    // coordinates again.
    if (look.showsChart)
        Chart(env, info, gradient, look).Draw();
    DrawLineAndStops(env, info, gradient, look);
}

void DrawGradientBounds(TGStrokeworks* env, const GradientEditInfo& info)
{
    if (!env->Context())
        return;
    const StGraphicsState state(env);
    // Radius() and Pixel() shrink as the zoom grows, so the corners and the frame keep their size
    // on screen.
    const double corner = 20 * info.Radius();
    FernQuartzEnv area(env->Context());
    area.SetFillColor(kDkGrayRGB, 0.05);
    area.PaintRoundRect(QRectF(info.Bounds()), corner);
    area.SetPenColor(kDkGrayRGB);
    area.SetLineWidth(info.Pixel());
    area.FrameRoundRect(QRectF(info.Bounds()), corner);
}

void DrawGradientHotSpot(TGStrokeworks* env, const GradientEditInfo& info, TGPoint pointer)
{
    if (!env->Context())
        return;
    const StGraphicsState state(env);
    const double radius = info.HotSpotRadius();
    // Responds at twice the radius, while a press counts only within the radius itself
    // (InHotSpot), so the spot lights up before the pointer reaches it.
    const bool isNear = LineLength(pointer, info.HotSpot()) < 2 * radius;
    FernQuartzEnv spot(env->Context());
    spot.SetFillColor(kLtLtGrayRGB, isNear ? 1 : 0.6);
    spot.SetPenColor(kDkGrayRGB);
    spot.SetLineWidth((isNear ? 2 : 1) * info.Pixel());
    spot.AddEllipseInRect(TGRect(info.HotSpot(), radius, radius));
    spot.StrokeFill();
}

QCursor CursorOver(const GradientHit& hit)
{
    const bool wouldAdd = hit.part == GradientHit::line || hit.part == GradientHit::profile;
    return wouldAdd                           ? Fernworks::penAdd()
           : hit.part == GradientHit::nothing ? Fernworks::whitePenDrag()
                                              : Fernworks::penDrag();
}
