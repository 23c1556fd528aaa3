/*
 * Sets up a drawing context on a device or painter, and keeps its state and the saved states. Most
 * setters just record values in `state`; Painter applies matrix, alpha, antialiasing and
 * interpolation when drawing needs them. The pen is cached in the state, so a setter that changes
 * something it depends on must reset it. Matrices are kept relative to base space, and
 * `surface.fromBase` leads from there to the device's coordinates.
 */
#include "Platform/Graphics/GraphicsContext.h"

#include "Platform/Graphics/GraphicsContextPrivate.h"

#include <QPagedPaintDevice>
#include <QPaintEngine>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Platform {

namespace {

GraphicsContext* sCurrent = nullptr;

constexpr double kPointsPerInch = 72;
constexpr double kPaperImageResolution = 300;
/// The pixels of all pictures that exist at the same time. Paper gets fewer, since they are copied several
/// times while printing.
constexpr double kPixelsForPaper = 72e6, kPixelsForImages = 128e6;

// Devices not listed count as paper, for which the constructor chooses a picture resolution and a
// smaller budget.
bool HasPixels(const QPaintDevice& device)
{
    switch (device.devType()) {
    case QInternal::Widget:
    case QInternal::Pixmap:
    case QInternal::Image:
    case QInternal::OpenGL:
    case QInternal::CustomRaster:
        return true;
    default:
        return false;
    }
}

/// The scale factor of a matrix that scales equally in all directions, otherwise 0.
double UniformScale(const QTransform& matrix)
{
    // The tolerance is relative to the scale, so it works for tiny and huge matrices alike.
    // Rotation and mirroring are allowed: a rotation by 90° with scale 2 gives 2, while scales of
    // 2 and 3 give 0.
    constexpr double kPrecision = 1e-9;
    const double x = matrix.m11() * matrix.m11() + matrix.m12() * matrix.m12();
    const double y = matrix.m21() * matrix.m21() + matrix.m22() * matrix.m22();
    const double skew = matrix.m11() * matrix.m21() + matrix.m12() * matrix.m22();
    return std::abs(x - y) <= kPrecision * x && std::abs(skew) <= kPrecision * x ? std::sqrt(x) : 0;
}

} // namespace

GraphicsContext::Private::Private(GraphicsContext& owner, QPainter& painter, bool flipped)
    : context(owner), devicePainter(painter), isFlipped(flipped)
{
    const QPaintDevice& device = *painter.device();
    const bool isPaged = dynamic_cast<const QPagedPaintDevice*>(&device);
    // Not every version of QPainter applies a device pixel ratio below 1. If it does not, we apply it.
    const bool isScaled = painter.combinedTransform() != painter.worldTransform();
    const double ratio = isScaled ? device.devicePixelRatioF() : 1;
    // Device units for one base unit. A PDF at 720 dpi has 10 units to a point, so a height of
    // 8420 units becomes 842 points. If the painter applies the pixel ratio itself, this is 1.
    const double unit = isPaged ? device.logicalDpiY() / kPointsPerInch : device.devicePixelRatioF() / ratio;
    // QWidget reports its size in logical pixels, QImage in device pixels.
    const double pixelRatio = device.devType() == QInternal::Widget ? 1 : ratio;
    const QSizeF size = QSizeF(device.width(), device.height()) / pixelRatio;

    surface.painter = &painter;
    // Turns y around: base y 0 lands on the device's bottom edge, and the full height on 0.
    surface.fromBase = {unit, 0, 0, -unit, 0, size.height()};
    surface.isPaper = !HasPixels(device);
    surface.pixelScale = surface.isPaper ? kPaperImageResolution / kPointsPerInch / unit : ratio;
    surface.budget = &budget;
    budget.free = surface.isPaper ? kPixelsForPaper : kPixelsForImages;
    // The top left corner of the device in base space. The flipped matrix below needs it as its
    // origin.
    patternOrigin = {0, size.height() / unit};
    drawsToScreen = device.devType() == QInternal::Widget;
    wholeBounds = {QPointF(), size / unit};
    state.clipBounds = wholeBounds;
    if (isFlipped)
        SetMatrix({1, 0, 0, -1, 0, patternOrigin.y()});
    painter.setRenderHint(QPainter::LosslessImageRendering);
}

GraphicsContext::GraphicsContext(QPaintDevice* device)
    : GraphicsContext(device, device->devType() == QInternal::Widget ? Axis::Down : Axis::Up)
{
}

GraphicsContext::GraphicsContext(QPaintDevice* device, Axis axis)
{
    // Private keeps a reference to the painter, so the painter must exist first. Moving the
    // pointer afterwards leaves the painter where it is. A set `ownPainter` also tells the
    // destructor that there is no caller's state to restore.
    auto painter = std::make_unique<QPainter>(device);
    d = std::make_unique<Private>(*this, *painter, axis == Axis::Down);
    d->ownPainter = std::move(painter);
}

GraphicsContext::GraphicsContext(QPainter* painter)
{
    // The destructor has the matching restore.
    painter->save();
    d = std::make_unique<Private>(*this, *painter, true);
    const QTransform toBase = d->surface.fromBase.inverted();
    d->state.alpha = painter->opacity();
    if (painter->hasClipping()) {
        // QPainter reports its clip in the coordinates of its current transform, while `clips`
        // holds paths in base space. The painter already has this clip, so it is not applied
        // again.
        const QPainterPath clip = (painter->worldTransform() * toBase).map(painter->clipPath());
        d->state.clips.append(clip);
        d->state.clipBounds &= clip.boundingRect();
        d->outerClips = 1;
    }
    d->SetMatrix(painter->worldTransform() * toBase);
}

GraphicsContext::GraphicsContext(GraphicsContext& whole, int firstColumn, int columns)
{
    Private& from = *whole.d;
    from.NotePainted(from.state.clipBounds);
    // The device of `whole` must be a QImage. constBits is used because bits could detach and so
    // return a copy of the pixels. The new QImage does not own the memory, so the image of `whole`
    // must outlive this context.
    const QImage& image = static_cast<const QImage&>(*from.surface.painter->device());
    // Shares the pixels of the whole image instead of copying a part, since shapes look slightly different at
    // the edge of an image.
    auto pixels = std::make_unique<QImage>(const_cast<uchar*>(image.constBits()), image.width(),
                                           image.height(), image.bytesPerLine(), image.format());
    pixels->setDevicePixelRatio(image.devicePixelRatio());

    // Confines painting to the columns, whatever clip the painter gets later. First column 100
    // with 50 columns allows pixels 100 to 149.
    pixels->paintEngine()->setSystemClip(QRect(firstColumn, 0, columns, image.height()));

    auto painter = std::make_unique<QPainter>(pixels.get());
    d = std::make_unique<Private>(*this, *painter, from.isFlipped);
    d->sharedImage = std::move(pixels);
    d->ownPainter = std::move(painter);
    // Replaces what the constructor derived from the new image. The saved states are not copied,
    // so Restore cannot go back beyond the state at the start. The picture budget is this
    // context's own.
    d->surface.fromBase = from.surface.fromBase;
    d->surface.pixelScale = from.surface.pixelScale;
    d->drawsToScreen = from.drawsToScreen;
    d->patternOrigin = from.patternOrigin;
    d->patternScale = from.patternScale;
    d->wholeBounds = from.wholeBounds;
    d->state = from.state;
    // The new painter has nothing saved yet; a copied `true` would lead to a restore without a
    // save.
    d->state.painterSaved = false;
    d->outerClips = from.outerClips;
    // The copied state lists the clips, but the new painter does not know them yet.
    for (const QPainterPath& clip : std::as_const(d->state.clips))
        d->IntersectPainterClip(clip);
}

GraphicsContext::~GraphicsContext()
{
    // Undoes everything from the inside out: open layers are still painted, then the saved states
    // are popped, then the outermost state's own painter save is undone. The caller's painter is
    // restored last, to match the save in its constructor.
    while (!d->layers.empty())
        EndLayer();
    while (!d->saved.empty())
        d->PopState();
    if (d->state.painterSaved)
        d->devicePainter.restore();
    if (!d->ownPainter)
        d->devicePainter.restore();
    if (sCurrent == this)
        sCurrent = nullptr;
}

GraphicsContext* GraphicsContext::Current()
{
    return sCurrent;
}

void GraphicsContext::SetCurrent(GraphicsContext* context)
{
    sCurrent = context;
}

bool GraphicsContext::DrawsToScreen() const
{
    return d->drawsToScreen;
}

void GraphicsContext::SetDrawsToScreen(bool drawsToScreen)
{
    d->drawsToScreen = drawsToScreen;
}

void GraphicsContext::MagnifyPatterns()
{
    d->patternOrigin = CTM().map(QPointF());
    // The length in base units of a user space step along x, which is also right for rotated
    // matrices. At scale 3 patterns grow threefold; at 0.5 the factor stays 1.
    d->patternScale = std::max(1.0, std::hypot(CTM().m11(), CTM().m12()));
}

QTransform GraphicsContext::PatternsToBase() const
{
    return {d->patternScale, 0, 0, d->patternScale, d->patternOrigin.x(), d->patternOrigin.y()};
}

bool GraphicsContext::IsFlipped() const
{
    return d->isFlipped;
}

QSize GraphicsContext::ImageSize() const
{
    const QPaintDevice& device = *d->surface.painter->device();
    return device.devType() == QInternal::Image ? QSize(device.width(), device.height()) : QSize();
}

void GraphicsContext::Save()
{
    // Does not save the painter. `painterSaved` records for each level whether that was done, so
    // the old flag must be pushed before it is cleared for the new level.
    d->saved.push_back(d->state);
    d->state.painterSaved = false;
}

void GraphicsContext::Restore()
{
    // Keeps the states that EndLayer still needs. If `savedStates` is 2, three states stay, and
    // only a fourth or later one can be popped here.
    const size_t kept = d->layers.empty() ? 0 : d->layers.back().savedStates + 1;
    if (d->saved.size() > kept)
        d->PopState();
}

void GraphicsContext::Private::PopState()
{
    // The flag belongs to the level being left, so it must be read before the saved state
    // overwrites it.
    if (state.painterSaved)
        surface.painter->restore();
    state = std::move(saved.back());
    saved.pop_back();
}

QTransform GraphicsContext::CTM() const
{
    return d->state.matrix;
}

void GraphicsContext::SetCTM(const QTransform& userToBase)
{
    d->SetMatrix(userToBase);
}

void GraphicsContext::Concat(const QTransform& matrix)
{
    // QTransform products apply the left factor first.
    d->SetMatrix(matrix * d->state.matrix);
}

QTransform GraphicsContext::ToPixels() const
{
    // Goes from user space to base space, to device units, to pixels. On paper at 720 dpi, a point
    // is 10 units, and each unit about 0.417 pixels, which makes 300 pixels per inch.
    const double scale = d->surface.pixelScale;
    return d->state.matrix * d->surface.fromBase * QTransform::fromScale(scale, scale);
}

void GraphicsContext::Private::SetMatrix(const QTransform& matrix)
{
    // Moving or rotating keeps the scale and therefore the cached pen. All matrices that scale
    // unequally share the value 0, so a pen made at scale 0 must not depend on the particular
    // matrix.
    const double scale = UniformScale(matrix);
    if (scale != state.scale)
        state.pen.reset();
    state.matrix = matrix;
    state.scale = scale;
}

void GraphicsContext::SetStrokePaint(const Paint& paint)
{
    // Textures are not compared: if either paint has one, the paint counts as changed.
    const Paint& before = d->state.strokePaint;
    if (!paint.Texture() && !before.Texture() && paint.PlainColor() == before.PlainColor())
        return;
    d->state.strokePaint = paint;
    d->state.pen.reset();
}

void GraphicsContext::SetFillPaint(const Paint& paint)
{
    d->state.fillPaint = paint;
}

const Paint& GraphicsContext::FillPaint() const
{
    return d->state.fillPaint;
}

void GraphicsContext::SetAlpha(double alpha)
{
    if (alpha == d->state.alpha)
        return;
    d->state.alpha = alpha;
    d->state.pen.reset();
}

double GraphicsContext::Alpha() const
{
    return d->state.alpha;
}

void GraphicsContext::SetAntialias(bool antialias)
{
    d->state.antialias = antialias;
}

bool GraphicsContext::Antialias() const
{
    return d->state.antialias;
}

void GraphicsContext::SetLineWidth(double width)
{
    if (width == d->state.lineWidth)
        return;
    d->state.lineWidth = width;
    d->state.pen.reset();
}

double GraphicsContext::LineWidth() const
{
    return d->state.lineWidth;
}

void GraphicsContext::SetLineCap(PenCap cap)
{
    d->state.lineCap = cap;
    d->state.pen.reset();
}

PenCap GraphicsContext::LineCap() const
{
    return d->state.lineCap;
}

void GraphicsContext::SetLineJoin(PenJoin join)
{
    d->state.lineJoin = join;
    d->state.pen.reset();
}

PenJoin GraphicsContext::LineJoin() const
{
    return d->state.lineJoin;
}

void GraphicsContext::SetMiterLimit(double limit)
{
    d->state.miterLimit = limit;
    d->state.pen.reset();
}

void GraphicsContext::SetDash(std::span<const double> lengths, double phase)
{
    // Copies the lengths, so the caller's array may go away after the call.
    d->state.dash = {lengths.begin(), lengths.end()};
    d->state.dashPhase = phase;
    d->state.pen.reset();
}

void GraphicsContext::SetShadow(QPointF offset, double blur, const Color& color)
{
    // A negative blur counts as none, but the shadow stays if there is an offset. An infinite or
    // NaN offset removes the shadow, while an infinite blur is merely limited.
    const bool isThere = !offset.isNull() || blur > 0;
    if (!isThere || !qIsFinite(offset.x()) || !qIsFinite(offset.y()))
        return RemoveShadow();
    constexpr double kSoftest = 500; // a softer shadow is invisible
    const double scale = d->state.shadowScale;
    // Scaling comes before the limit: a blur of 300 at shadow scale 2 becomes 600 and is cut to
    // 500.
    d->state.shadow = {offset * scale, blur > 0 ? std::min(blur * scale, kSoftest) : 0, color};
}

void GraphicsContext::ScaleShadows(double factor)
{
    // Factors accumulate, so 2 and then 0.5 lead back to the original size. As part of the state,
    // the factor is also undone by Restore.
    d->state.shadowScale *= factor;
}

void GraphicsContext::RemoveShadow()
{
    d->state.shadow = {};
}

void GraphicsContext::SetInterpolation(bool interpolation)
{
    d->state.interpolation = interpolation;
}

bool GraphicsContext::Interpolation() const
{
    return d->state.interpolation;
}

QPainter& GraphicsContext::Painter()
{
    Surface& surface = d->surface;
    // The recorded matrix leads only to base space, so the way to device coordinates is appended
    // here.
    surface.Prepare(d->state.matrix * surface.fromBase, d->state.alpha, d->state.antialias);
    surface.SetHint(QPainter::SmoothPixmapTransform, d->state.interpolation);
    return *surface.painter;
}

} // namespace Platform
