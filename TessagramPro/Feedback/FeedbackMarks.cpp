/*
 * Draws snap stars, small crosses and thin lines whose size is set in screen units. Shapes and
 * widths are either divided by the zoom here or handed to the feedback target as marks and
 * construction lines. The overloads with a database or environment forward to those with a target,
 * and the ones with a buffer run the same drawing inside its Show. Functions that use the current
 * pen expect the caller to have set it.
 */
#include "TessagramPro/Feedback/FeedbackMarks.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Feedback/PathShapes.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"

namespace Colors = Platform::Colors;

namespace {

constexpr double kScreenLineWidth = 0.5;

/// Uses the current pen.
void StrokeMark(TGStrokeworks* env, const TGPoint& point, const QPainterPath& shape)
{
    // One screen unit in drawing units. At zoom 4 it is 0.25, so a shape that reaches 2 from its
    // center covers 0.5 in the drawing and still 2 on screen.
    const double unit = 1 / env->Zoom();
    env->BeginPath();
    // Scales the path and moves it to the point, rather than changing the environment, so the
    // width of the current pen is not scaled along with the shape.
    env->StrokePath(QTransform(unit, 0, 0, unit, point.h, point.v).map(shape));
}

} // namespace

void ExplodePts(const FeedbackTarget& target, std::span<const TGPoint> points)
{
    // Whole pixels: one for the star, and one more on each side for the halo.
    constexpr double kStarWidth = 1, kHaloWidth = 3;
    for (const TGPoint& point : points)
        DrawOneExplodeWorldPt(target, point, kHaloWidth, Colors::White);
    // Made opaque, so that the white halo does not shine through and pale the star.
    const Platform::Color color = TGUserDefaults::SnapIndicatorColor().WithAlpha(1);
    for (const TGPoint& point : points)
        DrawOneExplodeWorldPt(target, point, kStarWidth, color);
}

void DrawExplodePt(const FeedbackTarget& target, const TGPoint& point)
{
    // The span refers to the caller's point without copying it, which is enough because it is used
    // just during this call.
    ExplodePts(target, {&point, 1});
}

void DrawExplodePt(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& point)
{
    DrawExplodePt(env, point);
}

void DrawExplodeWorldPt(const FeedbackTarget& target, const TGPoint& point)
{
    DrawExplodePt(target, point);
}

void ExplodePt(TGPtr<TGDB>, FernBuffer& buffer, const TGPoint& point)
{
    buffer.Show([&](TGStrokeworks* env) { DrawExplodePt(env, point); });
}

void ExplodePts(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& a, const TGPoint& b)
{
    // The temporary array lives until the call returns, so the span made from it stays valid for
    // the drawing.
    ExplodePts(env, std::array{a, b});
}

void ExplodePts(TGPtr<TGDB>, TGStrokeworks* env, const TGPolygonRef& points)
{
    ExplodePts(env, points.Points());
}

void ExplodePts(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b)
{
    buffer.Show([&](TGStrokeworks* env) { ExplodePts(db, env, a, b); });
}

void ExplodePts(TGPtr<TGDB> db, FernBuffer& buffer, const TGPolygonRef& points)
{
    if (points.size() > 0)
        buffer.Show([&](TGStrokeworks* env) { ExplodePts(db, env, points); });
}

void DrawOneExplodeWorldPt(TGStrokeworks* env, const TGPoint& point)
{
    StrokeMark(env, point, CreateExplodePath({}));
}

void DrawOneExplodeWorldPt(const FeedbackTarget& target, const TGPoint& point, double width,
                           const Platform::Color& color)
{
    // The color and width come from the paint here, so the current pen plays no part, unlike in
    // the overload above.
    target.Mark(point, CreateExplodePath({}), FeedbackPaint::Pen(color, width).Crisp());
}

void DrawPoint(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& point)
{
    QPainterPath plus;
    appendBezierPathWithCrossOfSize(plus, 2);
    StrokeMark(env, point, plus);
}

void DrawScreenLine(const FeedbackTarget& target, const TGLine& line, const Platform::Color& color)
{
    target.Add(TGConstructionLine(line, kScreenLineWidth, color));
}

void DrawScreenLine(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& a, const TGPoint& b)
{
    const StGraphicsState state(env);
    // Divides by the zoom to keep the width on screen: at zoom 2 the pen is 0.25 in the drawing.
    // The guard above must come first, so that the caller's pen width returns afterwards.
    env->SetLineWidth(kScreenLineWidth / env->Zoom());
    env->StrokeLine(a, b);
}

void DrawScreenLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b)
{
    buffer.Show([&](TGStrokeworks* env) { DrawScreenLine(db, env, a, b); });
}

void DrawScreenGuideLine(const FeedbackTarget& target, const TGLine& line)
{
    // Guide lines may have a translucent color. At half a pixel wide they would be hard to see, so
    // the color is made opaque.
    DrawScreenLine(target, line, TGUserDefaults::GuidelineColor().WithAlpha(1));
}

void DrawScreenGuideLine(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& a, const TGPoint& b)
{
    DrawScreenGuideLine(env, {a, b});
}

void DrawScreenGuideLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b)
{
    buffer.Show([&](TGStrokeworks* env) { DrawScreenGuideLine(db, env, a, b); });
}

void DrawGrayScreenLine(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& a, const TGPoint& b)
{
    DrawScreenLine(env, {a, b}, TGGrayColor());
}

void DrawGrayScreenLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b)
{
    buffer.Show([&](TGStrokeworks* env) { DrawGrayScreenLine(db, env, a, b); });
}

void DrawWorldGuideLine(TGStrokeworks* env, const TGPoint& a, const TGPoint& b)
{
    // The color is set without a guard, so it stays in effect for whatever the caller strokes
    // next.
    env->SetStrokeColor(TGUserDefaults::GuidelineColor());
    env->StrokeLine(a, b);
}

void DrawColorGuideLine(const FeedbackTarget& target, const Platform::Color& color, const TGObject& line)
{
    // A local copy of the ends, so the line object keeps its own.
    TGLine guide = line.Line();
    // Extending the line needs the database. Without one, the guide line runs just between the
    // object's own ends.
    if (target.DB())
        SetOurGuideLine(target.DB(), guide.p1, guide.p2);
    DrawScreenLine(target, guide, color.WithAlpha(1));
}

void FrameGuideLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& line)
{
    DrawColorGuideLine({db, env}, TGUserDefaults::GuidelineColor(), line);
}

void YellowHiliteLine(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& a, const TGPoint& b)
{
    const FeedbackTarget target(env);
    // The band must come first, or it would cover the black line. With widths of 8 and 1, 3.5 of
    // yellow remain on each side.
    target.Add(TGConstructionLine(a, b, 8, Colors::Yellow));
    target.Add(TGConstructionLine(a, b, 1, Colors::Black));
}

void FrameArcStartEndLines(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& arc)
{
    // Other object types are ignored, so the caller need not check the type.
    if (arc.ObjectType() != TGObjectType::arc)
        return;
    const TGRect circle = arc.UnRtRect();
    // The second value is a sweep, not an end angle: a start of 30 with a sweep of 60 gives radii
    // at 30 and 90.
    for (const double angle : {arc.StartAngle(), arc.StartAngle() + arc.ArcAngle()}) {
        // Starts as a radius pointing straight up, the direction of angle 0, and is then turned.
        // Half the width serves as the length, since the rect is that of a full circle.
        TGPoint radius(0, -circle.Width() / 2);
        radius.Rotate(angle);
        DrawGrayScreenLine(db, env, circle.MidPt(), circle.MidPt() + radius);
    }
}
