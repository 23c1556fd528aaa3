#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QImage>

#include <algorithm>
#include <numbers>

using Platform::PathMode;

namespace {

QPainterPath RectPath(const TGRect& rect)
{
    QPainterPath path;
    path.addRect(rect);
    return path;
}

QPainterPath EllipsePath(const TGRect& rect)
{
    QPainterPath path;
    path.addEllipse(rect);
    return path;
}

QPainterPath RoundRectPath(const TGRect& rect, double cornerDiameter)
{
    const double radius = std::min({cornerDiameter, rect.Width(), rect.Height()}) / 2;
    QPainterPath path;
    path.addRoundedRect(rect, radius, radius);
    return path;
}

} // namespace

void TGStrokeworks::DrawShape(const QPainterPath& path, PathMode mode)
{
    if (!mContext)
        return;
    mContext->BeginPath();
    DrawPath(path, mode);
}

void TGStrokeworks::StrokeLine(const TGPoint& from, const TGPoint& to)
{
    if (mContext) {
        const QTransform& transform = mState.geometryTransform;
        if (transform.isIdentity())
            mContext->StrokeLine(from, to);
        else
            mContext->StrokeLine(transform.map(QPointF(from)), transform.map(QPointF(to)));
    }
    mState.penLocation = to;
}

void TGStrokeworks::StrokeLineSegments(std::span<const TGPoint> points)
{
    QPainterPath path;
    path.reserve(int(points.size()));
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
    DrawShape(EllipsePath(rect), PathMode::Fill);
}

void TGStrokeworks::StrokeEllipseInRect(const TGRect& rect)
{
    DrawShape(EllipsePath(rect), PathMode::Stroke);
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
    // Qt counts degrees from 3 o'clock, counter-clockwise on screen.
    constexpr double degrees = 180 / std::numbers::pi;
    const double start = 90 - startAngle * degrees;
    QPainterPath path;
    path.arcMoveTo(rect, start);
    path.arcTo(rect, start, -sweep * degrees);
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

void TGStrokeworks::DrawImage(const QImage& image, const TGRect& source, const TGRect& rect)
{
    // An empty rectangle would stand for the whole image.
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
    mContext->Concat(TGMatrix3x3().Rotate(angle, clip.MidPt()));
    mContext->ClipToRect(clip);
    // The page's own y grows upwards.
    mContext->Concat(TGMatrix3x3().Map(page.MediaBox(), placement).Scale(1, -1, placement.MidPt()));
    page.Draw(*mContext);
}
