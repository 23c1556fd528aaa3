/*
 * Builds paths in the graphics context, then paints them or clips to them. Single points and
 * painter paths are mapped by the geometry transform before they reach the context; rectangles,
 * ellipses and arcs keep their own coordinates, and StGeometryCTM moves the transform into the
 * context's matrix for them. Without a context there is no path, and queries return empty or
 * default values. Each layer begun has to be ended, because it also saves the state. The functions
 * at the end turn polygons into painter paths and need no context.
 */
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"

void TGStrokeworks::ConcatGeometryTransform(const QTransform& transform)
{
    // The new transform applies first, then the existing one. If the existing one scales by 2 and
    // the new one moves by 10, a point at 0 goes to 10 and then to 20.
    mState.geometryTransform = transform * mState.geometryTransform;
}

TGMatrix3x3 TGStrokeworks::GetCTM() const
{
    return mContext ? TGMatrix3x3(mContext->CTM()) : TGMatrix3x3();
}

void TGStrokeworks::SetCTM(const TGMatrix3x3& matrix)
{
    if (mContext)
        mContext->SetCTM(matrix);
}

void TGStrokeworks::BeginPath()
{
    if (mContext)
        mContext->BeginPath();
}

void TGStrokeworks::ClosePath()
{
    if (mContext)
        mContext->ClosePath();
}

void TGStrokeworks::MoveToPoint(const TGPoint& point)
{
    // Points are mapped as they are added, so a later change of the transform does not move them.
    if (mContext)
        mContext->MoveTo(mState.geometryTransform.map(point));
}

void TGStrokeworks::AddLineToPoint(const TGPoint& point)
{
    if (mContext)
        mContext->LineTo(mState.geometryTransform.map(point));
}

void TGStrokeworks::AddCurveToPoint(const TGPoint& control1, const TGPoint& control2, const TGPoint& end)
{
    const QTransform& transform = mState.geometryTransform;
    if (mContext)
        mContext->CurveTo(transform.map(control1), transform.map(control2), transform.map(end));
}

void TGStrokeworks::AddQuadCurveToPoint(const TGPoint& control, const TGPoint& end)
{
    if (mContext)
        mContext->QuadTo(mState.geometryTransform.map(control), mState.geometryTransform.map(end));
}

void TGStrokeworks::AddLines(std::span<const TGPoint> points)
{
    if (points.empty())
        return;
    // Starts a new subpath instead of continuing from the current point. The lines are not closed.
    MoveToPoint(points.front());
    for (const TGPoint& point : points.subspan(1))
        AddLineToPoint(point);
}

void TGStrokeworks::AddRect(const TGRect& rect)
{
    AddRects({&rect, 1});
}

void TGStrokeworks::AddRects(std::span<const TGRect> rects)
{
    if (!mContext)
        return;
    // A rotated rectangle can't be expressed as a TGRect, so the matrix is changed instead of the
    // rectangles, once for all of them.
    const StGeometryCTM geometry(this);
    for (const TGRect& rect : rects)
        mContext->AddRect(rect);
}

void TGStrokeworks::AddEllipseInRect(const TGRect& rect)
{
    if (!mContext)
        return;
    const StGeometryCTM geometry(this);
    mContext->AddEllipse(rect);
}

void TGStrokeworks::AddArc(const TGPoint& center, double radius, double startAngle, double endAngle,
                           bool clockwise)
{
    if (!mContext)
        return;
    // An arc that is scaled unequally is no longer circular, so mapping its center and radius
    // would not be enough.
    const StGeometryCTM geometry(this);
    mContext->AddArc(center, radius, startAngle, endAngle, clockwise);
}

void TGStrokeworks::AddArcToPoint(const TGPoint& corner, const TGPoint& end, double radius)
{
    if (!mContext)
        return;
    const StGeometryCTM geometry(this);
    mContext->AddArcToPoint(corner, end, radius);
}

void TGStrokeworks::AddPath(const QPainterPath& path)
{
    if (!mContext)
        return;
    if (mState.geometryTransform.isIdentity())
        mContext->AddPath(path);
    else
        mContext->AddPath(mState.geometryTransform.map(path));
}

bool TGStrokeworks::IsPathEmpty() const
{
    return !mContext || mContext->PathIsEmpty();
}

void TGStrokeworks::ReplacePathWithStrokedPath()
{
    if (mContext)
        mContext->ReplacePathWithStroke();
}

void TGStrokeworks::DrawPath(Platform::PathMode mode)
{
    if (mContext)
        mContext->DrawPath(mode);
}

void TGStrokeworks::DrawPath(const QPainterPath& path, Platform::PathMode mode)
{
    // Does not begin a new path, so whatever the current path already contains is painted too.
    AddPath(path);
    DrawPath(mode);
}

void TGStrokeworks::FillPath()
{
    DrawPath(Platform::PathMode::Fill);
}

void TGStrokeworks::EOFillPath()
{
    DrawPath(Platform::PathMode::EvenOddFill);
}

void TGStrokeworks::StrokePath()
{
    DrawPath(Platform::PathMode::Stroke);
}

void TGStrokeworks::Clip()
{
    if (mContext)
        mContext->ClipToPath(Qt::WindingFill);
}

void TGStrokeworks::EOClip()
{
    if (mContext)
        mContext->ClipToPath(Qt::OddEvenFill);
}

void TGStrokeworks::ClipToIntersection(const TGRect& rect)
{
    if (!mContext) {
        TGTrace();
        return;
    }
    // Only the matrix is put back at the end. The narrowed clip remains.
    const StGeometryCTM geometry(this);
    mContext->ClipToRect(rect);
}

void TGStrokeworks::SetClip(const TGRect& rect)
{
    if (!mContext) {
        TGLogNullThis();
        return;
    }
    // Clipping to a rectangle only narrows the clip. Without the reset, the new clip could not
    // reach beyond the old one.
    mContext->ResetClip();
    ClipToIntersection(rect);
}

void TGStrokeworks::SetClip(const QPainterPath& path)
{
    if (!mContext) {
        TGLogNullThis();
        return;
    }
    mContext->ResetClip();
    // Keeps a path that was begun earlier out of the clip. That path is lost.
    mContext->BeginPath();
    AddPath(path);
    mContext->ClipToPath(Qt::WindingFill);
}

void TGStrokeworks::ResetClip()
{
    if (mContext)
        mContext->ResetClip();
}

QPainterPath TGStrokeworks::CopyClipPath() const
{
    if (!mContext) {
        TGLogNullThis();
        return {};
    }
    return mContext->ClipPath();
}

TGRect TGStrokeworks::GetPathExtents(const QPainterPath& path)
{
    if (!mContext)
        return {};
    // Brings back the dashes, which are removed for measuring. The current path is not kept: it
    // serves as the work space and is empty afterwards.
    const StContextState saved(mContext);
    mContext->SetDash({}); // a long path can have millions of dashes
    mContext->BeginPath();
    AddPath(path);
    // Measures the outline of the stroke, so the extents include the pen's width, caps and joins.
    // They have the geometry transform already applied.
    mContext->ReplacePathWithStroke();
    const TGRect extents = mContext->PathBounds();
    mContext->BeginPath();
    return extents;
}

void TGStrokeworks::BeginTransparencyLayer()
{
    // Saves even without a context, since EndTransparencyLayer restores in either case and the
    // calls have to balance.
    SaveGState();
    if (mContext)
        mContext->BeginLayer();
}

void TGStrokeworks::BeginTransparencyLayer(const TGRect& bounds)
{
    SaveGState();
    // The context does not know the geometry transform, so the bounds are mapped here. If it
    // rotates, mapRect returns the box around the rotated rectangle.
    if (mContext)
        mContext->BeginLayer(mState.geometryTransform.mapRect(bounds));
}

void TGStrokeworks::EndTransparencyLayer()
{
    // Reverses the order of the beginning: the layer was opened within the saved state, so it has
    // to end before that state is restored.
    if (mContext)
        mContext->EndLayer();
    RestoreGState();
}

void TGStrokeworks::DrawAsOne(const TGRect& bounds, const std::function<void()>& drawing)
{
    // The drawing starts from the same state however often the context runs it, and its changes do
    // not reach the caller. Without a context it still runs once.
    const auto drawInOwnState = [&] {
        SaveGState();
        drawing();
        RestoreGState();
    };
    if (mContext)
        mContext->DrawAsOne(mState.geometryTransform.mapRect(bounds), drawInOwnState);
    else
        drawInOwnState();
}

QPainterPath CreatePolyPath(const TGPolygonRef& polygon)
{
    QPainterPath path;
    const std::vector<TGPoint>& points = polygon.Points();
    if (points.empty())
        return path;

    // If the polygon repeats its first point at the end, that point is left out.
    const bool closed = polygon.KindOfClosed(0.5);
    // Subtracting the bool drops one point if the polygon is closed. A square stored as 5 points
    // becomes 4, and closing the subpath draws its last side and joins the corner. A closed
    // polygon of one point leaves nothing to draw.
    const std::span<const TGPoint> drawn(points.data(), points.size() - closed);
    if (drawn.empty())
        return path;
    // One more element than points, for the line that closing can add.
    path.reserve(int(drawn.size() + 1));
    path.moveTo(drawn.front());
    for (const TGPoint& point : drawn.subspan(1))
        path.lineTo(point);
    if (closed)
        path.closeSubpath();
    return path;
}

QPainterPath CreateBezierPath(const TGPolygonRef& polygon, bool close)
{
    QPainterPath path;
    const std::vector<TGPoint>& points = polygon.Points();
    if (points.size() < 2)
        return path;

    path.moveTo(points[1]);
    if (points.size() <= 4)
        path.lineTo(points[1]);
    // The curve starts at the point with index 1, and index 0 is not used. Each further group of
    // three holds two control points and a node, so 8 points give two curves, from indexes 2 to 4
    // and 5 to 7. An incomplete group at the end is ignored.
    for (std::size_t i = 2; i + 2 < points.size(); i += 3) {
        TGPoint control1 = points[i], control2 = points[i + 1], node = points[i + 2];
        // Works on copies, so the polygon is not changed. If one of the three points had to be
        // replaced, the whole curve is left out, and the next one starts from the last node that
        // was added.
        const bool replaced[] = {ValidatePoint(control1), ValidatePoint(control2), ValidatePoint(node)};
        if (!replaced[0] && !replaced[1] && !replaced[2])
            path.cubicTo(control1, control2, node);
    }
    if (close)
        path.closeSubpath();
    return path;
}
