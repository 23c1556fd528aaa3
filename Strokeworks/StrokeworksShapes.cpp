/*
 * Builds a QPainterPath for each kind of shape and sends it through DrawShape, which starts a new
 * current path and paints it with the context's pen or fill. Single lines skip the path: their
 * ends are mapped by the geometry transform and go straight to the context. Images, PDF pages and
 * cleared rectangles are not paths, so they are drawn inside a StGeometryCTM scope instead. Arcs,
 * large ellipses and rounded corners share AddEllipseArc, which works on a unit circle and
 * stretches the result to the ellipse.
 */
#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QImage>

#include <algorithm>
#include <cmath>
#include <numbers>

using Platform::PathMode;

namespace {

constexpr double kQuarter = std::numbers::pi / 2;
// Tolerance for angles and curve counts that miss an exact value through floating-point error.
constexpr double kRounding = 1e-9;

/// Exact on the axes, so that adjacent arcs leave no gap.
QPointF Direction(double angle)
{
    constexpr QPointF kAxes[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    const double quarters = std::round(angle / kQuarter);
    if (std::abs(angle - quarters * kQuarter) < kRounding)
        return kAxes[int(std::fmod(quarters, 4) + 4) % 4];
    return {std::cos(angle), std::sin(angle)};
}

/// Adds a part of the ellipse. If the path does not end at its start, adds a line to it first. Angles are in
/// radians, from 3 o'clock and clockwise on screen. Not based on QPainterPath::arcTo, which uses one curve
/// for each quarter, so that large arcs deviate by the width of a line on paper.
void AddEllipseArc(QPainterPath& path, const QRectF& ellipse, double start, double sweep)
{
    // NaN or infinity would make the curve count below meaningless, so the path is left unchanged.
    if (!std::isfinite(start) || !std::isfinite(sweep))
        return;
    constexpr double kWhole = 4 * kQuarter;
    sweep = std::clamp(sweep, -kWhole, kWhole);
    // One curve covers at most 45 degrees. A quarter gives 2 curves and a whole turn 8;
    // subtracting kRounding keeps a tiny excess from adding another. A zero sweep still gives one
    // curve, so the division below is valid.
    const int curves = std::max(1, int(std::ceil(std::abs(sweep) / (kQuarter / 2) - kRounding)));
    const double step = sweep / curves;
    // Distance of the control points from the curve's ends on the unit circle, about 0.265 for 45
    // degrees. It is negative for a negative sweep, which turns the control points the other way.
    const double reach = 4.0 / 3 * std::tan(step / 4);
    const auto place = [&ellipse](const QPointF& unit) {
        return ellipse.center() + QPointF(unit.x() * ellipse.width() / 2, unit.y() * ellipse.height() / 2);
    };
    // The tangent at a point of the unit circle, toward increasing angles.
    const auto ahead = [](const QPointF& unit) { return QPointF(-unit.y(), unit.x()); };

    const QPointF first = Direction(start);
    // The line to the first point is what draws the straight sides between the corners in
    // RoundRectPath.
    path.isEmpty() ? path.moveTo(place(first)) : path.lineTo(place(first));
    const bool isWhole = std::abs(sweep) > kWhole - kRounding;
    QPointF from = first;
    for (int curve = 1; curve <= curves; ++curve) {
        // A whole turn ends on the very point where it began, since computing the direction again
        // could differ by a rounding error and leave the outline open.
        const QPointF to = curve == curves && isWhole ? first : Direction(start + curve * step);
        path.cubicTo(place(from + reach * ahead(from)), place(to - reach * ahead(to)), place(to));
        from = to;
    }
}

QPainterPath RectPath(const TGRect& rect)
{
    QPainterPath path;
    path.addRect(rect);
    return path;
}

/// `size` is the size on screen. For small ellipses, Qt's four curves are much faster, and look the same.
QPainterPath EllipsePath(const TGRect& rect, double size)
{
    constexpr double kSmall = 12;
    QPainterPath path;
    if (size < kSmall)
        path.addEllipse(rect);
    else
        AddEllipseArc(path, rect, 0, 4 * kQuarter);
    return path;
}

QPainterPath RoundRectPath(const TGRect& rect, double cornerDiameter)
{
    // A corner cannot be larger than the rectangle. For 30 by 10 with a corner diameter of 16, it
    // becomes 10, and the short sides turn into half circles.
    const double diameter = std::min({cornerDiameter, rect.Width(), rect.Height()});
    // Written as a negation so that a NaN corner diameter also ends up here, as do zero and
    // negative ones.
    if (!(diameter > 0))
        return RectPath(rect);
    // Rounding errors must not reverse the line between two arcs.
    const double right = std::max(rect.left, rect.right - diameter);
    const double bottom = std::max(rect.top, rect.bottom - diameter);
    QPainterPath path;
    // Starts at 9 o'clock with the top left corner and goes clockwise, in the order of the corners
    // below. Order and angles must match, or the connecting lines would cross the shape.
    double start = 2 * kQuarter;
    for (const QPointF& corner : {QPointF(rect.left, rect.top), QPointF(right, rect.top),
                                  QPointF(right, bottom), QPointF(rect.left, bottom)}) {
        AddEllipseArc(path, {corner, QSizeF(diameter, diameter)}, start, kQuarter);
        start += kQuarter;
    }
    // Draws the left side, the one that no following arc adds.
    path.closeSubpath();
    return path;
}

} // namespace

void TGStrokeworks::DrawShape(const QPainterPath& path, PathMode mode)
{
    if (!mContext)
        return;
    // DrawPath adds to the current path, so without this, leftovers of an earlier path would be
    // painted too.
    mContext->BeginPath();
    DrawPath(path, mode);
}

double TGStrokeworks::SizeOnScreen(const TGRect& rect) const
{
    // mapRect returns the bounding box of the transformed rectangle. A 10 by 4 rectangle scaled by
    // 2 at zoom 1.5 gives 30.
    const QRectF drawn = mState.geometryTransform.mapRect(QRectF(rect));
    return std::max(drawn.width(), drawn.height()) * mZoom;
}

void TGStrokeworks::StrokeLine(const TGPoint& from, const TGPoint& to)
{
    if (mContext) {
        // The ends are mapped here, not by the context's matrix, so that the pen keeps its width
        // under a scaling transform.
        const QTransform& transform = mState.geometryTransform;
        if (transform.isIdentity())
            mContext->StrokeLine(from, to);
        else
            mContext->StrokeLine(transform.map(QPointF(from)), transform.map(QPointF(to)));
    }
    // The pen moves even without a context, and to the untransformed point, since pen positions
    // are in drawing coordinates.
    mState.penLocation = to;
}

void TGStrokeworks::StrokeLineSegments(std::span<const TGPoint> points)
{
    QPainterPath path;
    path.reserve(int(points.size()));
    // Points are taken in pairs, and an unpaired last point is ignored: five points give two
    // lines.
    for (std::size_t i = 1; i < points.size(); i += 2) {
        path.moveTo(points[i - 1]);
        path.lineTo(points[i]);
    }
    DrawShape(path, PathMode::Stroke);
}

void TGStrokeworks::FillRect(const TGRect& rect)
{
    DrawShape(RectPath(rect), PathMode::Fill);
}

void TGStrokeworks::FillRects(std::span<const TGRect> rects)
{
    QPainterPath path;
    for (const TGRect& rect : rects)
        path.addRect(rect);
    // One path for the whole list, so that a translucent paint does not darken where rectangles
    // overlap.
    DrawShape(path, PathMode::Fill);
}

void TGStrokeworks::StrokeRect(const TGRect& rect)
{
    DrawShape(RectPath(rect), PathMode::Stroke);
}

void TGStrokeworks::StrokeRectWithWidth(const TGRect& rect, double width)
{
    if (!mContext)
        return;
    const StContextState saved(mContext);
    // Set directly on the context, so the limits of SetLineWidth do not apply. The saved state
    // brings the previous width back at the end.
    mContext->SetLineWidth(width);
    StrokeRect(rect);
}

void TGStrokeworks::ClearRect(const TGRect& rect)
{
    if (!mContext)
        return;
    const StGeometryCTM geometry(this);
    mContext->ClearRect(rect);
}

void TGStrokeworks::FillEllipseInRect(const TGRect& rect)
{
    DrawShape(EllipsePath(rect, SizeOnScreen(rect)), PathMode::Fill);
}

void TGStrokeworks::StrokeEllipseInRect(const TGRect& rect)
{
    DrawShape(EllipsePath(rect, SizeOnScreen(rect)), PathMode::Stroke);
}

void TGStrokeworks::FillRoundRect(const TGRect& rect, double cornerDiameter)
{
    DrawShape(RoundRectPath(rect, cornerDiameter), PathMode::EvenOddFill);
}

void TGStrokeworks::StrokeRoundRect(const TGRect& rect, double cornerDiameter)
{
    DrawShape(RoundRectPath(rect, cornerDiameter), PathMode::Stroke);
}

QPainterPath TGStrokeworks::CreateArcPath(const TGRect& rect, double startAngle, double sweep)
{
    QPainterPath path;
    // A start of 0 becomes -90 degrees, which Direction maps to the top of the ellipse.
    AddEllipseArc(path, rect, startAngle - kQuarter, sweep); // angles are from 12 o'clock
    return path;
}

void TGStrokeworks::FillArc(const TGRect& rect, double startAngle, double sweep)
{
    DrawShape(CreateArcPath(rect, startAngle, sweep), PathMode::EvenOddFill);
}

void TGStrokeworks::StrokeArc(const TGRect& rect, double startAngle, double sweep)
{
    DrawShape(CreateArcPath(rect, startAngle, sweep), PathMode::Stroke);
}

void TGStrokeworks::FillPoly(const TGPolygonRef& polygon)
{
    DrawShape(CreatePolyPath(polygon), PathMode::EvenOddFill);
}

void TGStrokeworks::StrokePoly(const TGPolygonRef& polygon)
{
    DrawShape(CreatePolyPath(polygon), PathMode::Stroke);
}

void TGStrokeworks::FillBezier(const TGPolygonRef& polygon)
{
    DrawShape(CreateBezierPath(polygon, polygon.Closed()), PathMode::EvenOddFill);
}

void TGStrokeworks::StrokeBezier(const TGPolygonRef& polygon)
{
    DrawShape(CreateBezierPath(polygon, polygon.Closed()), PathMode::Stroke);
}

void TGStrokeworks::FillPath(const QPainterPath& path)
{
    // Unlike DrawShape, this does not begin a new path, so whatever is in the current path is
    // painted as well.
    DrawPath(path, PathMode::EvenOddFill);
}

void TGStrokeworks::StrokePath(const QPainterPath& path)
{
    DrawPath(path, PathMode::Stroke);
}

void TGStrokeworks::DrawImage(const Platform::Picture& picture, const TGRect& rect)
{
    if (!mContext)
        return;
    const StGeometryCTM geometry(this);
    mContext->DrawImage(picture, rect);
}

// The source is rounded to whole pixels and cut to the image; if nothing remains, nothing is
// drawn.
void TGStrokeworks::DrawImage(const QImage& image, const TGRect& source, const TGRect& rect)
{
    // For an empty rectangle, QImage::copy would return the whole image.
    if (const QRect part = QRectF(source).toRect() & image.rect(); !part.isEmpty())
        DrawImage(image.copy(part), rect);
}

void TGStrokeworks::DrawPDFPage(const Platform::PdfPage& page, const TGRect& placement, const TGRect& clip,
                                double angle)
{
    if (!mContext) {
        TGTrace();
        return;
    }
    const StContextState saved(mContext);
    const StGeometryCTM geometry(this);
    // The rotation comes before the clip so that the clip turns with the page. The page mapping
    // must come after the clip, because `clip` is in drawing coordinates and not in those of the
    // page.
    mContext->Concat(TGMatrix3x3().Rotate(angle, clip.MidPt()));
    mContext->ClipToRect(clip);
    // On the page, y increases upward.
    mContext->Concat(TGMatrix3x3().Map(page.MediaBox(), placement).Scale(1, -1, placement.MidPt()));
    page.Draw(*mContext);
}
