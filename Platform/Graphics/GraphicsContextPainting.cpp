#include "Platform/Graphics/DashedStroke.h"
#include "Platform/Graphics/Gradient.h"
#include "Platform/Graphics/GraphicsContextPrivate.h"
#include "Platform/Graphics/PaintInOneThread.h"
#include "Platform/Graphics/PaintTexture.h"
#include "Platform/Graphics/TangledPaths.h"

#include <QLinearGradient>

#include <algorithm>
#include <bit>
#include <cmath>
#include <optional>
#include <utility>

namespace Platform {

namespace {

/// PDF files can hold linear gradients as vector graphics, but only with opaque colors.
bool FitsVectorBrush(const Gradient& gradient)
{
    return gradient.kind == Gradient::Kind::Linear && gradient.start != gradient.end &&
           gradient.extendStart && gradient.extendEnd &&
           std::all_of(gradient.stops.begin(), gradient.stops.end(),
                       [](const Gradient::Stop& stop) { return stop.color.Alpha() >= 1; });
}

QBrush VectorBrush(const Gradient& gradient)
{
    constexpr double kApart = 1e-6; // of two stops at the same position, Qt keeps only the last
    QLinearGradient brush(gradient.start, gradient.end);
    QGradientStops stops;
    for (const Gradient::Stop& stop : gradient.stops) {
        const double least = stops.isEmpty() ? 0 : std::min(stops.back().first + kApart, 1.0);
        stops.append({std::clamp(stop.position, least, 1.0), stop.color.ToQColor()});
    }
    brush.setStops(stops);
    brush.setInterpolationMode(QGradient::ComponentInterpolation);
    return brush;
}

/// Whether the brush is one translucent color, as in the feedback of tools. Contexts that paint parts of an
/// image in parallel must not change the number of threads, which is global.
bool IsQuickerInOneThread(const QBrush& brush, bool isPart)
{
    return !isPart && brush.style() == Qt::SolidPattern && !brush.isOpaque();
}

/// QPainter has a fast path for separate thick lines without round caps. It draws them slightly thicker or
/// thinner where the clip cuts them, so pictures painted in parts would not match at the seams. An additional
/// point in the last line avoids that fast path.
QPainterPath WithPointInLastLine(const QPainterPath& path)
{
    const int last = path.elementCount() - 1;
    if (last < 1 || !path.elementAt(last).isLineTo())
        return path;
    const QPointF end = path.elementAt(last), middle = (path.elementAt(last - 1) + end) / 2;
    QPainterPath longer = path;
    longer.setElementPositionAt(last, middle.x(), middle.y());
    longer.lineTo(end);
    return longer;
}

bool IsSmoothed(const Paint& paint)
{
    return paint.Texture() && paint.Texture()->IsSmoothed();
}

} // namespace

QBrush GraphicsContext::Private::Brush(const Paint& paint, double* opacity) const
{
    if (const PaintTexture* const texture = paint.Texture()) {
        *opacity = state.alpha * paint.TextureAlpha();
        return texture->BaseBrush({patternOrigin, patternScale, surface.PixelsPerBaseUnit(), drawsToScreen});
    }
    *opacity = 1;
    const Color& color = paint.PlainColor();
    if (color.IsNull())
        return QColor(Qt::transparent);
    return color.WithAlpha(color.Alpha() * state.alpha).ToQColor();
}

void GraphicsContext::DrawPath(PathMode mode)
{
    const bool isLine = d->path.elementCount() == 2 && d->path.elementAt(1).isLineTo() && !d->endsInDot;
    if (isLine && mode == PathMode::Stroke && d->DrawsPlainLines()) {
        d->StrokeBaseLine(d->path.elementAt(0), d->path.elementAt(1));
        return BeginPath();
    }
    const bool isEvenOdd = mode == PathMode::EvenOddFill || mode == PathMode::EvenOddFillStroke;
    d->PaintPath(d->TakePath(isEvenOdd ? Qt::OddEvenFill : Qt::WindingFill), mode);
}

/// Whether the innermost clip hides this area on paper. Some programs ignore the clips of a PDF file, and
/// would show whole tiles of a pattern around its shape.
bool GraphicsContext::Private::IsLeftOut(const QRectF& baseArea) const
{
    if (!surface.isPaper || state.clips.isEmpty() || state.shadow.IsVisible())
        return false;
    constexpr double kMargin = 2;      // viewers draw even thin lines a pixel wide
    constexpr int kMostElements = 300; // more would take too long
    const QPainterPath& clip = state.clips.back();
    const QRectF area = baseArea.adjusted(-kMargin, -kMargin, kMargin, kMargin);
    return !clip.controlPointRect().intersects(area) ||
           (clip.elementCount() <= kMostElements && !UprightRect(clip) && !clip.intersects(area));
}

void GraphicsContext::Private::PaintPath(const QPainterPath& basePath, PathMode mode)
{
    const bool strokes = mode >= PathMode::Stroke, fills = mode != PathMode::Stroke;
    const auto bounds = [&] {
        const double reach = strokes ? StrokeReach() : 0;
        return basePath.controlPointRect().adjusted(-reach, -reach, reach, reach);
    };
    if (surface.isPaper && IsLeftOut(bounds()))
        return;
    const bool isRasterized = !surface.isPaper && state.antialias;
    const bool isTangled = isRasterized && IsTangled(basePath, state.clipBounds, surface.PixelsPerBaseUnit());
    const auto quicker = [&] { return WithShortSides(basePath, wholeBounds, surface.PixelsPerBaseUnit()); };
    // Tiles have gaps, which must show in the shadow. Only the paints in use are checked, since the other one
    // may be left over from an earlier object.
    const auto isTiled = [](const Paint& paint) { return paint.Texture() && paint.Texture()->Tile(); };
    const bool hasGaps = (fills && isTiled(state.fillPaint)) || (strokes && isTiled(state.strokePaint));
    PaintWithShadow(hasGaps ? Ink::Own : Ink::Paints, bounds, [&] {
        if (fills)
            Fill(isTangled ? quicker() : basePath);
        if (!strokes)
            return;
        if (!isRasterized || !state.dash.isEmpty())
            Stroke(basePath);
        else if (isTangled)
            StrokeTangled(quicker(), bounds() & state.clipBounds);
        else
            Stroke(quicker());
    });
}

void GraphicsContext::Private::Fill(const QPainterPath& basePath)
{
    if (FillWithTiles(basePath))
        return;
    double opacity;
    const QBrush brush = Brush(state.fillPaint, &opacity);
    surface.Prepare(surface.fromBase, opacity, state.antialias);
    surface.SetHint(QPainter::SmoothPixmapTransform, IsSmoothed(state.fillPaint));
    const PaintInOneThread calm(IsQuickerInOneThread(brush, sharedImage != nullptr));
    surface.painter->fillPath(surface.Near(basePath, FoldFor::Filling), brush);
}

/// Tiles are painted as repeated images, except when there are few of them or when they are large. On paper,
/// and where images would have to be rotated, they stay vector graphics up to a higher number. The decision
/// must not depend on the clip, so that a repainted part matches the rest.
bool GraphicsContext::Private::FillWithTiles(const QPainterPath& basePath)
{
    const PaintTile* const tile = state.fillPaint.Texture() ? state.fillPaint.Texture()->Tile() : nullptr;
    if (!tile || tile->bounds.isEmpty() || !tile->toBase.isInvertible())
        return false;
    const QRectF visible = basePath.boundingRect() & state.clipBounds;
    if (visible.isEmpty())
        return true;
    const auto inTiles = [tile](const QRectF& baseArea) {
        const QRectF area = tile->toBase.inverted().mapRect(baseArea);
        const QRectF& bounds = tile->bounds;
        return QRectF((area.left() - bounds.left()) / bounds.width(),
                      (area.top() - bounds.top()) / bounds.height(), area.width() / bounds.width(),
                      area.height() / bounds.height());
    };
    const QRectF all = inTiles(basePath.boundingRect()), tiles = inTiles(visible);
    const double most = surface.isPaper ? 10'000 : IsSmoothed(state.fillPaint) ? 1'000 : 50;
    const bool areFew = all.width() * all.height() <= most;
    constexpr double kLargeSide = 64; // in pixels
    const double side =
        std::sqrt(std::abs(tile->toBase.determinant()) * tile->bounds.width() * tile->bounds.height()) *
        surface.PixelsPerBaseUnit();
    // Tile numbers are integers, and there may be a huge number of very thin tiles.
    constexpr double kFarthest = 1e9, kMostDrawn = 100'000;
    const double farthest = std::max(std::abs(tiles.x()), std::abs(tiles.y()));
    const bool canDraw = farthest < kFarthest && (tiles.width() + 1) * (tiles.height() + 1) <= kMostDrawn;
    if (!canDraw || !(areFew || side >= kLargeSide))
        return false;

    const Paint paint = state.fillPaint; // keeps the tile
    const bool wasFlipped = std::exchange(isFlipped, tile->toBase.determinant() < 0);
    context.Save();
    state.alpha *= paint.TextureAlpha();
    state.shadow = {}; // it has already been drawn
    ApplyClip(basePath);
    context.BeginLayer();
    GraphicsState fresh;
    fresh.clips = state.clips;
    fresh.clipBounds = state.clipBounds;
    fresh.painterSaved = state.painterSaved;
    state = fresh;
    SetMatrix(tile->toBase);
    // Lines on the edge of a tile extend into the next one, so adjacent tiles are drawn, too.
    tile->Draw(context, tiles.toAlignedRect().adjusted(-1, -1, 1, 1));
    context.EndLayer();
    context.Restore();
    isFlipped = wasFlipped;
    return true;
}

void GraphicsContext::Private::Stroke(const QPainterPath& wholePath)
{
    // A dash pattern depends on the whole length of the path.
    const QPainterPath basePath =
        state.dash.isEmpty() ? surface.Near(wholePath, FoldFor::Stroking, StrokeReach()) : wholePath;
    if (HasPlainPen()) {
        PreparePlainPen();
        StrokeWith(*state.pen, basePath, state.clipBounds);
        return;
    }
    if (!state.matrix.isInvertible())
        return;
    // If the matrix scales differently in different directions, it also distorts the pen. Such a path must be
    // stroked in user space.
    const bool isUniform = state.scale > 0;
    double opacity;
    QBrush brush = Brush(state.strokePaint, &opacity);
    if (!isUniform)
        brush.setTransform(brush.transform() * state.matrix.inverted());
    QPen pen = Pen(isUniform ? state.scale : 1);
    pen.setBrush(brush);

    surface.Prepare(isUniform ? surface.fromBase : state.matrix * surface.fromBase, opacity, state.antialias);
    surface.SetHint(QPainter::SmoothPixmapTransform, IsSmoothed(state.strokePaint));
    if (isUniform)
        StrokeWith(pen, basePath, state.clipBounds);
    else
        StrokeWith(pen, ToUser(basePath), context.ClipBounds());
}

/// Strokes the path in pieces. A translucent pen would show where they overlap, so they are stroked opaque,
/// and then painted as one.
void GraphicsContext::Private::StrokeTangled(const QPainterPath& basePath, const QRectF& visible)
{
    const Paint& paint = state.strokePaint;
    const double paintAlpha = paint.Texture() ? paint.TextureAlpha() : paint.PlainColor().Alpha();
    const double alpha = state.alpha * paintAlpha;
    if (!(alpha > 0))
        return;
    const double reach = StrokeReach();
    const auto strokePieces = [&] {
        const PenCap cap = state.lineCap;
        for (const auto& [piece, hasCaps] : StrokedPieces(basePath, reach, 1 / surface.PixelsPerBaseUnit())) {
            context.SetLineCap(hasCaps ? cap : PenCap::Butt);
            Stroke(piece);
        }
        context.SetLineCap(cap);
    };
    if (alpha >= 1)
        return strokePieces();

    SurfaceImage image(surface, visible);
    const Surface under = std::exchange(surface, image.Target());
    const double stateAlpha = std::exchange(state.alpha, 1 / paintAlpha);
    state.pen.reset();
    strokePieces();
    surface = under;
    state.alpha = stateAlpha;
    state.pen.reset();
    image.Draw(surface, alpha);
}

void GraphicsContext::Private::StrokeWith(const QPen& pen, const QPainterPath& path, const QRectF& visible)
{
    const PaintInOneThread calm(IsQuickerInOneThread(pen.brush(), sharedImage != nullptr));
    const bool isQuick =
        !surface.isPaper && pen.capStyle() != Qt::RoundCap && pen.widthF() * surface.PixelsPerBaseUnit() > 1;
    if (surface.isPaper) // a PDF file records each pen change, and strokePath would switch back and forth
        surface.SetPen(pen);
    if (pen.style() == Qt::SolidLine || surface.isPaper)
        surface.painter->strokePath(isQuick ? WithPointInLastLine(path) : path, pen);
    else
        StrokeDashed(*surface.painter, path, pen, visible);
}

/// Sets up the painter for a pen of a single color, which draws in base space. The pen is cached until one of
/// its settings changes.
void GraphicsContext::Private::PreparePlainPen()
{
    if (!state.pen) {
        const PlainPen wanted{state.strokePaint.PlainColor(),
                              state.alpha,
                              state.scale,
                              state.lineWidth,
                              state.lineCap,
                              state.lineJoin,
                              state.miterLimit,
                              state.dash,
                              state.dashPhase};
        if (wanted != lastPlainPen) {
            double opacity;
            lastPen = Pen(state.scale);
            lastPen.setBrush(Brush(state.strokePaint, &opacity));
            lastPlainPen = wanted;
        }
        state.pen = lastPen;
    }
    surface.Prepare(surface.fromBase, 1, state.antialias);
}

double GraphicsContext::Private::StrokeReach() const
{
    const double miter = state.lineJoin == PenJoin::Miter ? std::max(state.miterLimit, 1.0) : 1;
    const double corner = std::max(miter, std::numbers::sqrt2);
    const QTransform& matrix = state.matrix;
    const double scale =
        std::hypot(std::hypot(matrix.m11(), matrix.m12()), std::hypot(matrix.m21(), matrix.m22()));
    return state.lineWidth / 2 * corner * scale + 1 / surface.PixelsPerBaseUnit();
}

void GraphicsContext::MeasurePaintedArea()
{
    d->painted.emplace();
}

QRectF GraphicsContext::PaintedArea() const
{
    return d->surface.fromBase.mapRect(d->painted.value_or(QRectF()));
}

void GraphicsContext::Private::NotePainted(const QRectF& area)
{
    constexpr double kSoftEdge = 2;
    if (!painted)
        return;
    const QRectF inked = area.adjusted(-kSoftEdge, -kSoftEdge, kSoftEdge, kSoftEdge);
    *painted |= state.shadow.IsVisible() ? state.clipBounds : inked & state.clipBounds;
}

void GraphicsContext::StrokeLine(QPointF from, QPointF to)
{
    if (d->path.elementCount() == 0 && from != to && d->DrawsPlainLines())
        return d->StrokeBaseLine(d->state.matrix.map(from), d->state.matrix.map(to));
    MoveTo(from);
    LineTo(to);
    DrawPath(PathMode::Stroke);
}

void GraphicsContext::Private::StrokeBaseLine(QPointF from, QPointF to)
{
    if (painted || surface.isPaper) {
        const double reach = StrokeReach();
        const QRectF area = QRectF(from, to).normalized().adjusted(-reach, -reach, reach, reach);
        NotePainted(area);
        if (IsLeftOut(area))
            return;
    }
    PreparePlainPen();
    const PaintInOneThread calm(IsQuickerInOneThread(state.pen->brush(), sharedImage != nullptr));
    const double pixelsPerUnit = surface.PixelsPerBaseUnit();
    const bool isHair = state.pen->widthF() * pixelsPerUnit <= 1;
    if (isHair && state.antialias && !surface.isPaper && state.pen->capStyle() != Qt::FlatCap)
        return StrokeHairline(from, to, pixelsPerUnit);
    surface.SetPen(*state.pen);
    const bool isShort = state.pen->capStyle() == Qt::RoundCap && !HasLongSide(from, to, pixelsPerUnit);
    if (isHair || isShort || surface.isPaper)
        return surface.painter->drawLine(from, to);
    QPainterPath line(from);
    line.lineTo(to);
    StrokeWith(
        *state.pen,
        WithShortSides(surface.Near(line, FoldFor::Stroking, StrokeReach()), wholeBounds, pixelsPerUnit),
        state.clipBounds);
}

/// When QPainter adds caps to a line of at most one pixel, it shifts the line sideways by an amount that
/// depends on where it enters the device, so pictures painted in parts would not match. We therefore add caps
/// of half a pixel ourselves.
void GraphicsContext::Private::StrokeHairline(QPointF from, QPointF to, double pixelsPerUnit)
{
    if (lastHairPen != *state.pen) {
        lastHairPen = lastHairPenWithoutCaps = *state.pen;
        lastHairPenWithoutCaps.setCapStyle(Qt::FlatCap);
    }
    const QPointF way = to - from;
    const double pixels = std::max(std::abs(way.x()), std::abs(way.y())) * pixelsPerUnit;
    const QPointF cap = pixels > 0 ? way / (2 * pixels) : QPointF(0.5 / pixelsPerUnit, 0);
    surface.painter->setPen(lastHairPenWithoutCaps);
    surface.painter->drawLine(from - cap, to + cap);
}

void GraphicsContext::FillRect(const QRectF& rect)
{
    const GraphicsState& state = d->state;
    if (state.antialias || d->surface.isPaper || state.fillPaint.Texture() || state.shadow.IsVisible() ||
        state.matrix.type() > QTransform::TxScale) {
        BeginPath();
        AddRect(rect);
        return DrawPath(PathMode::Fill);
    }
    const QRectF base = state.matrix.mapRect(rect);
    d->NotePainted(base);
    double opacity;
    const QBrush brush = d->Brush(state.fillPaint, &opacity);
    d->surface.Prepare(d->surface.fromBase, opacity, false);
    d->surface.painter->fillRect(base, brush.color());
}

void GraphicsContext::StrokeRect(const QRectF& rect)
{
    BeginPath();
    AddRect(rect);
    DrawPath(PathMode::Stroke);
}

void GraphicsContext::StrokeRect(const QRectF& rect, double lineWidth)
{
    const double before = LineWidth();
    SetLineWidth(lineWidth);
    StrokeRect(rect);
    SetLineWidth(before);
}

void GraphicsContext::ClearRect(const QRectF& rect)
{
    BeginPath();
    AddRect(rect);
    ClearPath();
}

void GraphicsContext::ClearPath()
{
    const QPainterPath path = d->TakePath();
    Surface& surface = d->surface;
    if (surface.isPaper)
        return;
    surface.Prepare(surface.fromBase, 1, d->state.antialias);
    surface.painter->setCompositionMode(QPainter::CompositionMode_Clear);
    surface.painter->fillPath(path, Qt::black);
    surface.painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
}

double GraphicsContext::VisibleShare(const Picture& picture, const QRectF& rect) const
{
    const QTransform toPixels = ToPixels();
    return std::max(rect.width() * std::hypot(toPixels.m11(), toPixels.m12()) / picture.Size().width(),
                    rect.height() * std::hypot(toPixels.m21(), toPixels.m22()) / picture.Size().height());
}

void GraphicsContext::KeepLayers(PdfLayers* layers)
{
    d->keptLayers = layers;
}

/// Scanners write white as 0. A PDF file stores one bit for each pixel only if 0 is black, otherwise 32 times
/// as much.
static QImage WithBlackFirst(QImage image)
{
    constexpr QRgb kBlack = qRgb(0, 0, 0), kWhite = qRgb(255, 255, 255);
    if (image.depth() == 1 && image.colorTable() == QList{kWhite, kBlack}) {
        image.invertPixels();
        image.setColorTable({kBlack, kWhite});
    }
    return image;
}

/// On paper, a picture keeps all its pixels, however small it is drawn.
QImage GraphicsContext::Private::PixelsOf(const Picture& picture, const QRectF& rect)
{
    if (!surface.isPaper)
        return picture.Reduced(context.VisibleShare(picture, rect));
    if (budget.IsLimited()) {
        const QRectF area = state.matrix.mapRect(rect);
        const QSizeF size = picture.Size();
        const double pixelsPerUnit = std::sqrt(size.width() * size.height() / (area.width() * area.height()));
        const double detail = budget.Grant(area, pixelsPerUnit);
        return budget.OnlyCounts() ? QImage() : picture.Scaled((size * detail).toSize().expandedTo({1, 1}));
    }
    const QImage standIn = keptLayers ? keptLayers->pictures.StandInFor(picture) : QImage();
    return standIn.isNull() ? WithBlackFirst(picture.Image()) : standIn;
}

/// Returns the part of the image that shows the picture. If the width or height was odd when the picture was
/// halved, the last pixels extend beyond it. Photos are not halved, but read in a smaller size.
static QRectF PartInPicture(const QImage& image, const Picture& picture)
{
    if (picture.File().startsWith("\xff\xd8"))
        return image.rect();
    const auto length = [](int whole, int pixels) {
        return double(whole) / std::bit_ceil(unsigned((whole + pixels - 1) / pixels));
    };
    return {0, 0, length(picture.Size().width(), image.width()),
            length(picture.Size().height(), image.height())};
}

void GraphicsContext::DrawImage(const Picture& picture, const QRectF& rect)
{
    const QRectF target = rect.normalized();
    if (picture.Size().isEmpty() || target.isEmpty())
        return;
    const QTransform topTowardLargerY(1, 0, 0, -1, 0, target.top() + target.bottom());
    const auto bounds = [&] { return d->state.matrix.mapRect(target); };
    d->PaintWithShadow(Private::Ink::Own, bounds, [&] {
        const QImage pixels = d->PixelsOf(picture, target);
        if (pixels.isNull())
            return;
        QPainter& painter = Painter();
        d->surface.SetTransform(topTowardLargerY * painter.worldTransform());
        painter.drawImage(target, pixels,
                          d->surface.isPaper ? QRectF(pixels.rect()) : PartInPicture(pixels, picture));
    });
}

bool GraphicsContext::DrawPage(const PdfPageFile& page, const QRectF& rect)
{
    if (!d->KeepsLines(d->state.shadow) || d->budget.IsLimited())
        return false;
    const QImage standIn = d->keptLayers->StandInFor(page);
    if (standIn.isNull())
        return false;
    DrawImage(standIn, rect);
    return true;
}

void GraphicsContext::DrawGradient(const Gradient& gradient)
{
    const QTransform& matrix = d->state.matrix;
    if (gradient.stops.empty() || !matrix.isInvertible())
        return;
    d->NotePainted(d->state.clipBounds);
    Surface& surface = d->surface;
    const bool staysLines = surface.isPaper && FitsVectorBrush(gradient);
    if (staysLines && d->state.alpha != 1 && d->KeepsLines({})) {
        const Shadow shadow = std::exchange(d->state.shadow, {});
        BeginLayer();
        DrawGradient(gradient);
        EndLayer();
        d->state.shadow = shadow;
        return;
    }
    if (staysLines && d->state.alpha == 1) {
        QBrush brush = VectorBrush(gradient);
        brush.setTransform(matrix);
        surface.SetTransform(surface.fromBase);
        surface.SetOpacity(1);
        surface.painter->fillRect(d->state.clipBounds, brush);
        return;
    }
    SurfaceImage image(surface, d->state.clipBounds);
    const QTransform pixelsToUser = (matrix * image.Target().fromBase).inverted();
    gradient.Shade(image.Finish(), pixelsToUser);
    image.Draw(surface, d->state.alpha);
}

void GraphicsContext::Draw(const QRectF& bounds, const std::function<void(QPainter&)>& drawing)
{
    const auto baseBounds = [&] { return d->state.matrix.mapRect(bounds); };
    d->PaintWithShadow(Private::Ink::Own, baseBounds, [&] {
        QPainter& painter = Painter();
        painter.save();
        drawing(painter);
        painter.restore();
    });
}

} // namespace Platform
