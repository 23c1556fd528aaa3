// Pens and fills of a balloon's parts.

#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramProTools/Balloons/BalloonRec.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

/// kNormalBallLine is the pen that the sidebar shows.
void GiveLineStyle(aBallLineStyle style, TGObject& object)
{
    // The order must match aBallLineStyle. A value past the end makes at() throw
    // std::out_of_range.
    constexpr std::array kStyles{GetToolPen, GetTextBorderStyle, GetOutlineStyle, GetBorderLineStyle};
    kStyles.at(size_t(style))(&object);
}

TGGradientData RoundShading(FernColor fill)
{
    constexpr TGPoint kHighlight(0.25, 0.25);
    // Start and end share one point, so the light spot lies off the middle and the color reaches
    // the plain fill at 0.7.
    TGGradientData gradient;
    gradient.SetType(kRadialGradient);
    gradient.SetStart(kHighlight);
    gradient.SetEnd(kHighlight);
    gradient.Colors() = {{Lighten(fill, 0.8).RGB(), 0}, {fill.RGB(), 0.7}};
    return gradient;
}

TGGradientData LinearShading(FernColor fill, aBallShading shading)
{
    constexpr std::pair<double, double> kShades[] = {{0, 0.6}, {0.025, 0.7}, {0.05, 0.8}};
    // Valid only for the three linear shadings, which must be consecutive: medium has index 1 and
    // gives 0.025 and 0.7. Fill handles flat and round itself, as they would fall outside the
    // table.
    const auto [darker, lighter] = kShades[shading - kLightShading];
    TGGradientData gradient;
    gradient.SetAngle(DegToRad(90.0));
    gradient.Colors() = {{Darken(fill, darker).RGB(), 0}, {Lighten(fill, lighter).RGB(), 0.88}};
    return gradient;
}

void Fill(const BaseBalloon& ball, bool pen, TGObject& shape)
{
    shape.SetFillPattern(kBlackPat());
    shape.SetFillColor(FernColor(ball.FillColor).ColorRef());
    // A flat ball needs just the solid pattern and color set above.
    if (ball.BallShading == kFlatShading)
        return;
    if (!pen)
        shape.SetFillAlpha(0.99);
    const TGGradient gradient(ball.BallShading == kRoundShading
                                  ? RoundShading(ball.FillColor)
                                  : LinearShading(ball.FillColor, ball.BallShading));
    shape.SetGradient(TGSharedResource<TGGradient>(gradient));
}

} // namespace

// The order matters: the tool's attributes come first, and the later steps override them. A thin
// pen takes precedence over the line style.
void BaseBalloon::SetaBallAttr(bool pen, bool hollow, bool thin, TGObject& shape) const
{
    constexpr double kThinPen = 0.5;
    ApplyToolAttributesToObject(shape);
    if (thin)
        shape.SetLineWidth(kThinPen);
    else if (UseLineStyle)
        GiveLineStyle(BallLineStyle, shape);

    // Follows the line style, so that with white text the balloon's own color replaces the
    // style's.
    if (pen && HasWhiteText())
        shape.SetPenColor(FernColor(PenColor).ColorRef());
    shape.SetPenPattern(pen ? kBlackPat() : kNonePat());

    // Without a shape, the fill stays as the tool's attributes left it.
    if (HasShape() && hollow)
        shape.SetFillPattern(kNonePat());
    else if (HasShape())
        Fill(*this, pen, shape);
    RemoveArrows(shape);
}

// If there are two balls, this one is hollow and leaves the fill to the one from SetBall2Attr.
void BaseBalloon::SetBallAttr(TGObject& shape, bool thin) const
{
    SetaBallAttr(ColorStyle != kFilledBall, HasTwoBalls(), thin, shape);
}

// Is never hollow. With kBallOnFill it gets no pen, so the outline comes from SetBallAttr alone.
void BaseBalloon::SetBall2Attr(TGObject& shape, bool thin) const
{
    SetaBallAttr(ColorStyle != kBallOnFill, false, thin, shape);
}

void BaseBalloon::SetLineAttr(TGObject& line) const
{
    ApplyToolAttributesToObject(line);
    if (HasWhiteText()) {
        line.SetPenColor(FernColor(PenColor).ColorRef());
    } else if (UseLineStyle) {
        // Only the pen color is carried over from `styled`; the line keeps the width that the tool
        // gave it.
        TGObject styled = line;
        GiveLineStyle(BallLineStyle, styled);
        line.SetPenColor(styled.PenColor());
    }
    RemoveArrows(line);
}

void SetLeaderAttr(TGObject& leader)
{
    ApplyToolAttributesToObject(leader);
    leader.SetFillPattern(kNonePat());
    // Must follow the tool's attributes, which decide whether there is an arrow at the end. Such a
    // leader gets one at the start as well.
    if (leader.ArrowAtEnd())
        leader.SetArrowAtStart(true);
}
