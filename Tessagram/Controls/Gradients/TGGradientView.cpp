/*
 * Paints a gradient with an indicator over it, and turns mouse input into a changed
 * TGGradientData. Dragging and double-clicking both go through AimGradient, which gives a linear
 * gradient an angle and the other types an origin in fractions of the bounds. A double-click makes
 * its result the current gradient by itself, while dragTo just edits the data it is handed.
 */
#include "Tessagram/Controls/Gradients/TGGradientView.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kLongestArrow = 25;
constexpr double kArmOfCross = 4;

/// Draws the line in black with a white outline, to be visible on any color.
void DrawOutlined(TGStrokeworks* env, TGObject line, double outlineWidth)
{
    // The wide white stroke has to come first. The black line of width 1 then covers its middle,
    // and an outline width of 2 leaves 0.5 of white on either side.
    line.SetLineWidth(outlineWidth);
    line.SetPenColor(kWhiteColor());
    DrawItem(env, &line);
    line.SetLineWidth(1);
    line.SetPenColor(kBlackColor());
    DrawItem(env, &line);
}

TGObject LineThrough(const TGPoint& middle, const TGPoint& arm)
{
    TGObject line(TGObjectType::line);
    line.SetLinePts(middle - arm, middle + arm);
    return line;
}

void SetOrigin(TGGradientData& data, const TGPoint& origin)
{
    data.SetStart(origin);
    data.SetEnd(origin);
}

/// `offset` as a fraction of the side; 0.5 if the side has no length.
double ShareOf(double side, double offset)
{
    return side > 0 ? offset / side : 0.5;
}

} // namespace

void AimGradient(TGGradientData& data, const TGRect& bounds, TGPoint point, TGPtr<TGDB> db)
{
    if (data.Type() != kLinearGradient) {
        // In bounds 200 wide and 100 high, a point 50 to the right of and 25 below the top left
        // corner gives the origin (0.25, 0.25). The result is not clamped, so a point outside the
        // bounds gives fractions below 0 or above 1.
        const TGPoint offset = point - bounds.TopLeft();
        return SetOrigin(data, {ShareOf(bounds.Width(), offset.h), ShareOf(bounds.Height(), offset.v)});
    }
    if (db && BMU::KeyIsDown(BMU::kShiftKey))
        db->Restrict(bounds.MidPt(), point);
    data.SetAngle(-TGLine(bounds.MidPt(), point).Angle());
}

void TGGradientView::paintEvent(QPaintEvent*)
{
    const TGGradientData data = gradient() ? gradient()->GetGradientData() : TGGradientData();
    const QImage picture = CreateSampleImage(bounds(), [&](TGStrokeworks* env) {
        const TGObject sample = GradientSample(bounds(), data);
        DrawItem(env, &sample);
        drawGradientIndicator(data, env);
    });
    QPainter(this).drawImage(0, 0, picture);
}

void TGGradientView::drawGradientIndicator(const TGGradientData& data, TGStrokeworks* env) const
{
    if (data.Type() == kLinearGradient) {
        // A view of 40 by 30 gives 30 / 2.1, about 14.3, which is just under half the shorter
        // side. The limit of 25 takes over once the shorter side exceeds 52.5.
        const double length = std::min(kLongestArrow, std::min(width(), height()) / 2.1);
        return DrawOutlined(env, GradientArrow(bounds().MidPt(), length, data.Angle()), 2);
    }
    // Reverses the fractions of AimGradient: (0.25, 0.25) in a view of 200 by 100 is drawn at (50,
    // 25).
    const TGPoint origin = data.Start() * bounds().Size();
    DrawOutlined(env, LineThrough(origin, {kArmOfCross, 0}), 2);
    DrawOutlined(env, LineThrough(origin, {0, kArmOfCross}), 1.5);
}

bool TGGradientView::mouseDown(const TGPoint& point, bool isDoubleClick)
{
    if (!isDoubleClick)
        return true;
    TGGradientData data = gradient()->GetGradientData();
    // Types other than linear are aimed at the top left corner, so their origin returns to (0, 0).
    // The null drawing keeps Shift from having an effect here.
    AimGradient(data, bounds(), data.Type() == kLinearGradient ? point : bounds().TopLeft(), nullptr);
    SetCurrentGradient(NamelessGradient(data));
    return false;
}

bool TGGradientView::dragTo(const TGPoint& point, TGGradientData& data) const
{
    AimGradient(data, bounds(), point, ActiveDrawingWindow());
    return true;
}
