/*
 * Sizes are set as constants in screen units, and lengths that enter the geometry are divided by
 * the zoom. DrawProtractor chooses a radius, then gives the same arc to the guide curve and the
 * band, and its sweep to the ticks. All geometry is computed in the tool's plane. Each part maps
 * its own copy just before drawing, so callers pass unmapped points and objects, except to
 * DrawBackgroundBand, which does no mapping.
 */
#include "TessagramPro/Feedback/Protractor.h"

#include "QuorCommon/TGAngles.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/ObjectOutlines.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// In screen units.
constexpr double kSnapMarkArm = 6;
constexpr double kSnapMarkWidth = 4;
constexpr double kFineWidth = 0.5;
constexpr double kBandWidth = 7; ///< also the length of the long ticks
constexpr double kShortTick = 3;
constexpr double kPointerGap = 20;
constexpr double kLeastRadius = 5;

/// Returns black, or a light color on a dark drawing.
Platform::Color Ink(const TGStrokeworks* env, double opacity)
{
    return SheetColor(env, *kBlackColor()).WithAlpha(opacity);
}

/// Draws two lines from the line's first point: one along the line, and one rotated from it by `turn`.
void DrawSnapMark(TGStrokeworks* env, const TGLine& line, double turn, const ToolPlane& plane)
{
    // The arms are measured in the tool's plane, before the mapping. At zoom 2, each is 6 / 2 = 3
    // units long.
    const double angle = GetAngle(line.p1, line.p2), arm = kSnapMarkArm / env->Zoom();
    QPolygonF corners;
    for (TGPoint point : {RadialPt(line.p1, angle + turn, arm), line.p1, RadialPt(line.p1, angle, arm)}) {
        plane.mapPoint(point);
        corners << point;
    }
    QPainterPath mark;
    mark.addPolygon(corners);
    FeedbackTarget(env).Paint(
        mark, FeedbackPaint::Pen(TGUserDefaults::SnapIndicatorColor().WithAlpha(1), kSnapMarkWidth));
}

void StrokeCurve(TGStrokeworks* env, const TGObject& object, double opacity, double width)
{
    // Objects of other types draw nothing, so what `mapObject` makes of an arc must still be one
    // of these three types.
    if (object.WhatObjInSet(TGObjectType::arc, TGObjectType::rtArc, TGObjectType::bez))
        FeedbackTarget(env).Paint(OutlinePath(object, env->Zoom()),
                                  FeedbackPaint::Pen(Ink(env, opacity), width));
}

} // namespace

void DrawPerpSnapMark(TGStrokeworks* env, const TGLine& line, const ToolPlane& plane)
{
    DrawSnapMark(env, line, -90, plane);
}

void DrawTangSnapMark(TGStrokeworks* env, const TGLine& line, const ToolPlane& plane)
{
    // Half a turn puts the second arm opposite the first, which gives a straight dash of 2 x 6
    // screen units through the point.
    DrawSnapMark(env, line, 180, plane);
}

void DrawProtractor(TGStrokeworks* env, const TGPoint& center, TGPoint arm, const TGPoint& pointer,
                    const TGObject& arc, const ToolPlane& plane)
{
    // ArcAngle is in radians and counts in the opposite direction to the sweep that
    // DrawProtractorTicks takes.
    const double zoom = env->Zoom(), sweep = -RadToDeg(arc.ArcAngle());
    double radius = (arm - center).Length();
    if (!std::isfinite(sweep) || !std::isfinite(radius))
        return;
    // At zoom 1, with an arm of 60 and the pointer 50 from the center, the room is 30 and the
    // radius shrinks to 30. With the pointer at 80 or farther, the radius stays 60. It also stays
    // 60 with the pointer at 25 or nearer, where the room would be too small to draw in.
    const double room = (pointer - center).Length() - kPointerGap / zoom;
    if (room < radius && room > kLeastRadius / zoom) {
        radius = room;
        arm = RadialPt(center, GetAngle(center, arm), radius);
    }

    TGObject rim = arc.Copy();
    // The rim stays unmapped, because both functions below map it themselves. Mapping it here
    // would apply the plane twice.
    rim.SetUnRtRect({center, radius, radius});
    FrameObjectAsGuide(env, rim, plane);
    DrawProtractorBackground(env, rim, kBandWidth / zoom, plane);
    double longLength = 0, shortLength = 0;
    CalcProtractorTickLengths(zoom, longLength, shortLength);
    DrawProtractorTicks(env, longLength, shortLength, center, arm, sweep, plane);
}

void FrameObjectAsGuide(TGStrokeworks* env, const TGObject& object, const ToolPlane& plane)
{
    TGObject shown = object.Copy();
    plane.mapObject(shown);
    StrokeCurve(env, shown, 0.5, kFineWidth);
}

void DrawBackgroundBand(TGStrokeworks* env, const TGObject& object)
{
    StrokeCurve(env, object, 0.05, kBandWidth);
}

void DrawProtractorBackground(TGStrokeworks* env, const TGObject& arc, double width, const ToolPlane& plane)
{
    TGRect circle = arc.UnRtRect();
    // The pen is centered on the curve, so the circle grows by half the band's width to put the
    // inner edge on the arc. For a radius of 40 and a width of 7, the curve is at 43.5 and the
    // band covers 40 to 47.
    circle.Outset(width / 2);
    TGObject band = arc.Copy();
    band.SetUnRtRect(circle);
    plane.mapObject(band);
    DrawBackgroundBand(env, band);
}

void CalcProtractorTickLengths(double zoom, double& longLength, double& shortLength)
{
    longLength = kBandWidth / zoom;
    shortLength = kShortTick / zoom;
}

void DrawTickMark(TGStrokeworks* env, TGPoint from, TGPoint to, double width, const ToolPlane& plane)
{
    plane.mapPoint(from);
    plane.mapPoint(to);
    const StGraphicsState state(env);
    env->SetLineWidth(width / env->Zoom());
    env->StrokeLine(from, to);
}

void DrawProtractorTicks(TGStrokeworks* env, double longLength, double shortLength, const TGPoint& center,
                         const TGPoint& start, double sweep, const ToolPlane& plane)
{
    constexpr double kRounding = 1e-9;
    // A NaN would pass through std::min below, and its conversion to int is undefined.
    if (!std::isfinite(sweep))
        return;
    const StGraphicsState state(env);
    env->SetStrokeColor(Ink(env, 1), 0.8);
    const double first = GetAngle(center, start), radius = (start - center).Length();
    // The conversion cuts off decimals, so the small addition keeps the last tick when a sweep of
    // 30 arrives as 29.9999999999. The limit of 359 prevents a full circle from drawing its first
    // tick twice.
    const int last = int(std::min(std::abs(sweep) + kRounding, 359.0));
    for (int degree = 0; degree <= last; ++degree) {
        const double angle = first + std::copysign(degree, sweep);
        const double length = degree % 10 == 0 ? longLength : shortLength;
        DrawTickMark(env, RadialPt(center, angle, radius), RadialPt(center, angle, radius + length),
                     kFineWidth, plane);
    }
}
