/*
 * Builds the current path of a graphics context, turns it into an outline or a clip, and keeps
 * track of the clip. Points are mapped by the state's matrix as they are added, so the path is in
 * base space and a later change of the matrix does not move it; queries map it back through
 * ToUser. TakePath hands the path over and leaves an empty one behind. ApplyClip gives a clip to
 * the painter and also lists it in the state, from which ResetClip rebuilds the painter's clip.
 */
#include "Platform/Graphics/GraphicsContextPrivate.h"

#include <QPainterPathStroker>

#include <cmath>
#include <numbers>
#include <utility>

namespace Platform {

namespace {

constexpr double kPi = std::numbers::pi;
constexpr double kDotLength = 1e-6; ///< long enough for QPainter to draw the caps, too short to be visible

Qt::PenCapStyle QtCap(PenCap cap)
{
    // The enum's value is the index, so the order here must match the enumerators of PenCap.
    static constexpr Qt::PenCapStyle styles[] = {Qt::FlatCap, Qt::RoundCap, Qt::SquareCap};
    return styles[int(cap)];
}

/// Qt::MiterJoin would cut a spike at the miter limit. Qt::SvgMiterJoin replaces it with a bevel.
Qt::PenJoinStyle QtJoin(PenJoin join)
{
    static constexpr Qt::PenJoinStyle styles[] = {Qt::SvgMiterJoin, Qt::RoundJoin, Qt::BevelJoin};
    return styles[int(join)];
}

} // namespace

// Accepts five points that end where they began, such as (0,0), (10,0), (10,5), (0,5), (0,0).
// AddRect leaves such a path unless the matrix rotates or skews it.
std::optional<QRectF> UprightRect(const QPainterPath& path)
{
    if (path.elementCount() != 5)
        return std::nullopt;
    const QRectF bounds = path.controlPointRect();
    for (int i = 0; i < 5; ++i) {
        const QPainterPath::Element point = path.elementAt(i), next = path.elementAt((i + 1) % 5);
        const bool onCorner = (point.x == bounds.left() || point.x == bounds.right()) &&
                              (point.y == bounds.top() || point.y == bounds.bottom());
        // Exactly one coordinate may change along a side, which refuses diagonals and sides of
        // length 0. The last point is exempt, since it has to repeat the first.
        const bool turns = i == 4 || (point.x == next.x) != (point.y == next.y);
        if (!onCorner || !turns || point.type == QPainterPath::CurveToElement)
            return std::nullopt;
    }
    const QPointF first = path.elementAt(0), last = path.elementAt(4);
    return first == last ? std::optional(bounds) : std::nullopt;
}

void GraphicsContext::BeginPath()
{
    d->path = {};
    d->endsInDot = false;
}

void GraphicsContext::MoveTo(QPointF point)
{
    // A pending dot belongs to the old position, so it must be added before the path moves on.
    d->FinishDot();
    d->path.moveTo(d->state.matrix.map(point));
}

void GraphicsContext::LineTo(QPointF point)
{
    d->LineTo(d->state.matrix.map(point));
}

void GraphicsContext::Private::LineTo(QPointF basePoint)
{
    // Without a start point, QPainterPath would begin the line at (0, 0) of base space.
    if (path.elementCount() == 0)
        return path.moveTo(basePoint);
    const QPainterPath::Element last = path.elementAt(path.elementCount() - 1);
    endsInDot = last.isMoveTo() && basePoint == QPointF(last);
    if (!endsInDot)
        path.lineTo(basePoint);
}

/// QPainterPath ignores a line from a point to itself, which must show as a dot if the caps are round or
/// square. The dot is added as soon as it is clear that no other line follows.
void GraphicsContext::Private::FinishDot()
{
    if (std::exchange(endsInDot, false) && state.lineCap != PenCap::Butt)
        path.lineTo(path.currentPosition() + QPointF(kDotLength, 0));
}

void GraphicsContext::CurveTo(QPointF control1, QPointF control2, QPointF end)
{
    const QTransform& matrix = d->state.matrix;
    // The curve continues from the point where a dot was pending, so the dot is dropped.
    d->endsInDot = false;
    if (d->path.elementCount() == 0)
        d->path.moveTo(matrix.map(control1));
    d->path.cubicTo(matrix.map(control1), matrix.map(control2), matrix.map(end));
}

void GraphicsContext::QuadTo(QPointF control, QPointF end)
{
    const QTransform& matrix = d->state.matrix;
    d->endsInDot = false;
    if (d->path.elementCount() == 0)
        d->path.moveTo(matrix.map(control));
    d->path.quadTo(matrix.map(control), matrix.map(end));
}

void GraphicsContext::ClosePath()
{
    d->FinishDot();
    d->path.closeSubpath();
}

void GraphicsContext::AddRect(const QRectF& rect)
{
    // With no width and no height, the three lines leave a dot pending, and ClosePath adds it if
    // the caps ask for one.
    MoveTo(rect.topLeft());
    LineTo(rect.topRight());
    LineTo(rect.bottomRight());
    LineTo(rect.bottomLeft());
    ClosePath();
}

void GraphicsContext::AddLines(std::span<const QPointF> points)
{
    if (points.empty())
        return;
    MoveTo(points.front());
    for (const QPointF& point : points.subspan(1))
        LineTo(point);
}

void GraphicsContext::AddEllipse(const QRectF& rect)
{
    QPainterPath ellipse;
    ellipse.addEllipse(rect);
    AddPath(ellipse);
}

void GraphicsContext::AddArc(QPointF center, double radius, double startAngle, double endAngle,
                             bool clockwise)
{
    constexpr double kFull = 2 * kPi;
    double sweep = clockwise ? startAngle - endAngle : endAngle - startAngle;
    // Brings the sweep into one turn: from 0 to -π/2, not clockwise, -π/2 becomes 3π/2. A sweep of
    // 2π or more is cut to a full circle, and equal angles give 0.
    sweep = sweep >= kFull ? kFull : std::fmod(std::fmod(sweep, kFull) + kFull, kFull);
    if (clockwise)
        sweep = -sweep;

    // Qt measures angles in degrees, and in the opposite direction.
    const QRectF circle(center.x() - radius, center.y() - radius, 2 * radius, 2 * radius);
    QPainterPath arc;
    arc.arcMoveTo(circle, -startAngle * 180 / kPi);
    arc.arcTo(circle, -startAngle * 180 / kPi, -sweep * 180 / kPi);
    const QPointF start = center + radius * QPointF(std::cos(startAngle), std::sin(startAngle));
    // Connects the current point to the arc, or starts an empty path there. It must precede the
    // curves, because CurveTo would start an empty path at its first control point.
    LineTo(start);
    for (int i = 1; i + 2 < arc.elementCount(); i += 3)
        CurveTo(arc.elementAt(i), arc.elementAt(i + 1), arc.elementAt(i + 2));
}

void GraphicsContext::AddArcToPoint(QPointF corner, QPointF end, double radius)
{
    // The geometry is worked out in user space, where the radius is a circle's, so the current
    // point must be mapped back.
    if (d->path.elementCount() == 0 || !d->state.matrix.isInvertible())
        return MoveTo(corner);
    const QPointF from = d->state.matrix.inverted().map(d->path.currentPosition()) - corner;
    const QPointF to = end - corner;
    const double fromLength = std::hypot(from.x(), from.y()), toLength = std::hypot(to.x(), to.y());
    const double cross = from.x() * to.y() - from.y() * to.x();
    constexpr double kStraight = 1e-12;
    // The cross product divided by both lengths is the sine of the angle, so the test does not
    // depend on size. It also catches lengths of 0, by which the code below divides.
    if (radius <= 0 || std::abs(cross) <= kStraight * fromLength * toLength)
        return LineTo(corner);

    // For a right angle and radius 5, the arc touches both sides 5 from the corner, and its center
    // lies 5 / sin 45° ≈ 7.07 away on the bisector.
    const double angle = std::atan2(std::abs(cross), QPointF::dotProduct(from, to));
    const double toTouch = radius / std::tan(angle / 2);
    const QPointF middle = from / fromLength + to / toLength;
    const QPointF center =
        corner + middle * (radius / std::sin(angle / 2) / std::hypot(middle.x(), middle.y()));
    const auto angleOf = [&](QPointF touch) {
        return std::atan2(touch.y() - center.y(), touch.x() - center.x());
    };
    // The sign of the cross product picks the short way round. With the corner at (0,0) and sides
    // to (10,0) and (0,10), it is positive, and the angle falls from -π/2 by a quarter turn.
    AddArc(center, radius, angleOf(corner + from * (toTouch / fromLength)),
           angleOf(corner + to * (toTouch / toLength)), cross > 0);
}

void GraphicsContext::AddPath(const QPainterPath& path)
{
    d->FinishDot();
    d->path.addPath(d->state.matrix.map(path));
}

bool GraphicsContext::PathIsEmpty() const
{
    return d->path.elementCount() == 0;
}

QRectF GraphicsContext::PathBounds() const
{
    // Maps the path before measuring it, because mapping a finished box through a rotation would
    // enlarge it.
    return d->ToUser(d->path).boundingRect();
}

QPainterPath GraphicsContext::CopyPath() const
{
    return d->ToUser(d->path);
}

QPainterPath GraphicsContext::Private::ToUser(const QPainterPath& basePath) const
{
    // A matrix without an inverse gives an empty path, and so empty results in the queries that
    // use this.
    return state.matrix.isInvertible() ? state.matrix.inverted().map(basePath) : QPainterPath();
}

QPainterPath GraphicsContext::Private::TakePath(Qt::FillRule rule)
{
    FinishDot();
    QPainterPath taken = std::exchange(path, {});
    taken.setFillRule(rule);
    return taken;
}

void GraphicsContext::ReplacePathWithStroke()
{
    // Flattens curves to the resolution of the device, not to the user unit.
    constexpr double kFlatness = 0.25;
    QPainterPathStroker stroker(d->Pen(1));
    // If ToPixels() scales both axes by 4, the determinant is 16 and the threshold 0.25 / 4 =
    // 0.0625 user units.
    stroker.setCurveThreshold(kFlatness / std::sqrt(std::abs(ToPixels().determinant())));
    const QPainterPath outline = stroker.createStroke(d->ToUser(d->TakePath()));
    d->path = d->state.matrix.map(outline);
}

QPen GraphicsContext::Private::Pen(double scale) const
{
    constexpr double kThinnest = 1e-9; // Qt draws a pen of width 0 one pixel wide at any scale
    const double width = std::max(state.lineWidth * scale, kThinnest);
    QPen pen(Qt::black, width, Qt::SolidLine, QtCap(state.lineCap), QtJoin(state.lineJoin));
    pen.setMiterLimit(state.miterLimit);

    QList<double> pattern; // in multiples of the pen width, and an even number, as Qt requires
    double sum = 0;
    // A list of odd length is gone through twice: {4} with a line width of 2 becomes {2, 2}.
    for (int round = 0; round < 1 + state.dash.size() % 2; ++round)
        for (const double length : state.dash) {
            pattern.append(std::max(length, 0.0) * scale / width);
            sum += pattern.back();
        }
    // An empty list or one of zeros has the sum 0, and the pen stays solid.
    if (sum > 0 && std::isfinite(sum)) {
        pen.setDashPattern(pattern);
        // Whole repetitions of the pattern change nothing: with {2, 2} and a phase of 9 at width
        // 2, 4.5 becomes 0.5.
        const double phase = std::fmod(state.dashPhase * scale / width, sum);
        pen.setDashOffset(std::isfinite(phase) ? phase : 0);
    }
    return pen;
}

void GraphicsContext::ClipToPath(Qt::FillRule rule)
{
    d->ApplyClip(d->TakePath(rule));
}

void GraphicsContext::ClipToRect(const QRectF& rect)
{
    // Discards the current path, and ClipToPath then leaves it empty.
    BeginPath();
    AddRect(rect);
    ClipToPath();
}

void GraphicsContext::Private::ApplyClip(const QPainterPath& clip)
{
    // Saves the painter once per state, and before its clip changes, so that the earlier clip can
    // be restored.
    if (!std::exchange(state.painterSaved, true))
        surface.painter->save();
    IntersectPainterClip(clip);
    state.clips.append(clip);
    state.clipBounds &= clip.boundingRect();
}

void GraphicsContext::Private::IntersectPainterClip(const QPainterPath& clip)
{
    // The painter reads a clip in its current coordinates, and clips are in base space.
    surface.SetTransform(surface.fromBase);
    surface.SetHint(QPainter::Antialiasing, true);
    // A path that is empty or just a single move must hide everything, so it becomes an empty
    // rectangle.
    if (clip.isEmpty())
        surface.painter->setClipRect(QRect(), Qt::IntersectClip);
    else if (const std::optional<QRectF> rect = UprightRect(clip))
        surface.painter->setClipRect(*rect, Qt::IntersectClip);
    else
        surface.painter->setClipPath(surface.Near(clip, FoldFor::Filling), Qt::IntersectClip);
}

void GraphicsContext::ResetClip()
{
    if (!std::exchange(d->state.painterSaved, true))
        d->surface.painter->save();
    // IntersectPainterClip can only narrow the clip, so clipping is turned off first and the clips
    // that remain are applied again.
    d->surface.painter->setClipping(false);
    d->state.clips.resize(d->outerClips);
    d->state.clipBounds = d->wholeBounds;
    for (const QPainterPath& clip : std::as_const(d->state.clips)) {
        d->IntersectPainterClip(clip);
        d->state.clipBounds &= clip.boundingRect();
    }
}

QPainterPath GraphicsContext::ClipPath() const
{
    QPainterPath whole;
    whole.addRect(d->wholeBounds);
    for (const QPainterPath& clip : std::as_const(d->state.clips))
        whole = whole.intersected(clip);
    return d->ToUser(whole);
}

QRectF GraphicsContext::ClipBounds() const
{
    // The result is a box around the mapped box, so it can exceed the visible area: a square of 10
    // turned by 45° gives about 14.1.
    return d->state.matrix.isInvertible() ? d->state.matrix.inverted().mapRect(d->state.clipBounds)
                                          : QRectF();
}

} // namespace Platform
