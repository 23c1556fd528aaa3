/*
 * Redirects drawing into temporary pictures, so that a group of objects can be made translucent or
 * cast one shadow as a whole. BeginLayer swaps the context's surface for a SurfaceImage (pixels)
 * or a SurfaceSheet (vector graphics), unless it can paint directly. FinishLayer restores the
 * outer state and surface, then draws the shadow followed by the picture. PaintShadow makes the
 * same swap for the shadow of a single object. Nested images share one PixelBudget: an image takes
 * its pixels from it while it lives, and so lowers the resolution granted to those inside it.
 */
#include "Platform/Graphics/BlurredShadow.h"
#include "Platform/Graphics/GraphicsContextPrivate.h"
#include "Platform/Graphics/PaintTexture.h"
#include "Platform/Graphics/TransparentImage.h"

#include <QDataStream>
#include <QPaintEngine>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Platform {

namespace {

/// A very soft shadow has no detail, so it is rendered at a lower resolution. Its blur still has at least
/// this many pixels there.
constexpr double kFinestBlur = 64;
/// Stricter limits for paper, where pixels cost more. The resolution may depend on the shadow's size there,
/// since no part is repainted that would have to match the rest.
constexpr double kFinestBlurOnPaper = 8, kMostShadowPixelsOnPaper = 9e6;

/// Scales the image down by merging squares of `pixel` × `pixel` pixels. Keeps its center.
QImage Coarse(const QImage& image, int pixel)
{
    if (pixel == 1)
        return image;
    // Rounds up, so that no edge pixels are lost. With a width of 10 and squares of 4 this gives 3
    // squares, or 12 pixels, and a margin of 1 on the left.
    const QSize size((image.width() + pixel - 1) / pixel, (image.height() + pixel - 1) / pixel);
    const QSize margin = (size * pixel - image.size()) / 2;
    // The rectangle extends beyond the image, and QImage::copy fills the part outside with
    // transparent pixels.
    const QImage whole = image.copy(QRect(QPoint(-margin.width(), -margin.height()), size * pixel));
    return whole.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

/// The fraction of its resolution that a picture gets. On an image, small pictures keep their full
/// resolution, since scaling them up again would take longer than painting them.
double ShareOfPixels(const Surface& under, const QRectF& baseArea)
{
    constexpr double kFewPixels = 1e4;
    const double pixelsPerUnit = under.PixelsPerBaseUnit();
    // Called even if the result is dropped below, since it also counts the picture in the tally.
    const double granted = under.budget->Grant(baseArea, pixelsPerUnit);
    const double pixels = baseArea.width() * baseArea.height() * pixelsPerUnit * pixelsPerUnit;
    return under.isPaper || under.budget->OnlyCounts() || !(pixels <= kFewPixels) ? granted : 1;
}

/// Returns an empty rectangle if the area is not finite on the surface.
QRectF PlaceOn(const Surface& under, const QRectF& baseArea)
{
    const QRectF place = under.fromBase.mapRect(baseArea);
    return std::isfinite(place.width() * place.height()) ? place : QRectF();
}

} // namespace

double Surface::PixelsPerBaseUnit() const
{
    // The length of a base unit along x after the transform, so a rotation does not change it.
    // With m11 = 3, m12 = 4 and a pixel scale of 2 the result is 10.
    return pixelScale * std::hypot(fromBase.m11(), fromBase.m12());
}

// Leaves ordinary paths alone and folds huge ones into the surroundings of the device. `reach` is
// how far a pen extends from the path, in base units; without it, ink from a line just outside the
// device could be lost.
QPainterPath Surface::Near(const QPainterPath& basePath, FoldFor use, double reach) const
{
    constexpr double kFar = 8000, kMargin = 8; // pixels
    const QRectF extent = basePath.controlPointRect();
    const double pixel = 1 / PixelsPerBaseUnit();
    // If the scale is 0, `pixel` is infinite and the comparison fails, so the path is returned
    // before the transform would have to be inverted.
    if (isPaper || !(std::max(extent.width(), extent.height()) > kFar * pixel))
        return basePath;
    const double margin = reach + kMargin * pixel;
    // For an image with a device pixel ratio above 1 this rectangle is larger than needed, which does no
    // harm.
    const QSizeF size(painter->device()->width(), painter->device()->height());
    const QRectF seen = fromBase.inverted().mapRect(QRectF(QPointF(), size));
    return FoldedInto(seen.adjusted(-margin, -margin, margin, margin), basePath, pixel, use);
}

void Surface::SetTransform(const QTransform& transform)
{
    if (painter->worldTransform() != transform)
        painter->setWorldTransform(transform);
}

void Surface::SetOpacity(double opacity)
{
    if (painter->opacity() == opacity)
        return;
    painter->setOpacity(opacity);
    // A change back to 1 sets this, too. It stays set until SetPen has dealt with it.
    wasTranslucent |= isPaper;
}

void Surface::SetHint(QPainter::RenderHint hint, bool on)
{
    if (painter->testRenderHint(hint) != on)
        painter->setRenderHint(hint, on);
}

/// After something translucent, the PDF writer fills the outlines of lines until it gets another pen. It
/// rounds these to whole dots, and the thinnest lines would vanish.
void Surface::SetPen(const QPen& pen)
{
    constexpr double kThinnest = 2; // dots
    if (wasTranslucent && painter->opacity() == 1 &&
        pen.widthF() * std::hypot(fromBase.m11(), fromBase.m12()) < kThinnest) {
        wasTranslucent = false;
        painter->paintEngine()->syncState(); // it must know the opacity before the pen
        // QPainter ignores a pen equal to its current one. Removing the pen first makes the next
        // call a real change, even if the pen is the same as before.
        painter->setPen(Qt::NoPen);
    }
    painter->setPen(pen);
}

// Other hints keep their last value. Callers that paint with textures must set smooth scaling
// themselves.
void Surface::Prepare(const QTransform& transform, double opacity, bool antialias)
{
    SetTransform(transform);
    SetOpacity(opacity);
    SetHint(QPainter::Antialiasing, antialias);
}

double PixelBudget::Grant(const QRectF& baseArea, double pixelsPerUnit)
{
    const double area = baseArea.width() * baseArea.height();
    // An empty or infinite area is not counted, and cannot be divided by below.
    if (!std::isfinite(area) || area <= 0)
        return 1;
    ++tally.count;
    tally.area += area;
    constexpr double kLeastPixels = 1e4, kLeastShare = 1e-6;
    // A picture may use half of the free pixels, or 10,000 if that is more, even when nothing is
    // left. With 2,000,000 free and an area of 100 × 100 units, 10 pixels per unit fit. A surface
    // with 20 pixels per unit then gets a share of 0.5, provided that `mostPerUnit` is at least
    // 10.
    const double fitting = std::sqrt(std::max(free / 2, kLeastPixels) / area);
    return std::clamp(std::min(fitting, mostPerUnit) / pixelsPerUnit, kLeastShare, 1.0);
}

GraphicsContext::PictureTally GraphicsContext::Pictures() const
{
    return d->budget.tally;
}

void GraphicsContext::LimitPictures(double pixelsPerUnit)
{
    d->budget.mostPerUnit = pixelsPerUnit;
    // Lets the PDF writer compress images with losses.
    d->devicePainter.setRenderHint(QPainter::LosslessImageRendering, false);
}

// Considers the visible part of the rectangle. It adds to the tally like a painted picture, so
// asking twice counts twice.
double GraphicsContext::PictureDetail(const QRectF& rect)
{
    return d->budget.Grant(d->state.matrix.mapRect(rect) & d->state.clipBounds,
                           d->surface.PixelsPerBaseUnit());
}

SurfaceImage::SurfaceImage(const Surface& under, const QRectF& baseArea, Use use)
    : mScale(under.pixelScale * ShareOfPixels(under, baseArea))
{
    const QRectF area = PlaceOn(under, baseArea);
    // If the area is placed at (10.4, 5) with a size of 9.6 × 3, a scale of 2 gives x from 20.8 to
    // 40. Aligned to pixels, the image starts at 20 and is 20 × 6 pixels large.
    QRectF pixels(area.topLeft() * mScale, area.size() * mScale);
    // On paper, equal objects must cast equal shadows at any position, so the area is not aligned to pixels.
    if (!under.isPaper || use == Use::Picture)
        pixels = pixels.toAlignedRect();
    mCorner = pixels.topLeft();
    // At least one pixel, since QPainter cannot paint on an empty image, and PlaceOn may return an
    // empty rectangle.
    mImage = TransparentImage(
        QSize(int(std::ceil(pixels.width())), int(std::ceil(pixels.height()))).expandedTo({1, 1}));
    mPainter = std::make_unique<QPainter>(&mImage);
    // The scale is already part of the transform, so the pixel scale is 1. The target does not
    // count as paper even if the surface below does, so drawing into it follows the rules for
    // images.
    mTarget = {mPainter.get(),
               under.fromBase * QTransform::fromScale(mScale, mScale) *
                   QTransform::fromTranslate(-mCorner.x(), -mCorner.y()),
               1, false, under.budget};
    // The destructor gives back the same number, calculated from the image again. Code that gets
    // the image from Finish() must therefore not change its size.
    mTarget.budget->free -= double(mImage.width()) * mImage.height();
}

SurfaceImage::~SurfaceImage()
{
    mTarget.budget->free += double(mImage.width()) * mImage.height();
}

// Ends the painter, which must happen before the pixels are read. Repeated calls do no harm, but
// nothing can be painted on the target afterwards; its transform remains usable, as in
// DrawShadowOf.
QImage& SurfaceImage::Finish()
{
    mPainter.reset();
    return mImage;
}

QRect SurfaceImage::PixelsIn(const QRectF& baseArea) const
{
    return mTarget.fromBase.mapRect(baseArea).toAlignedRect() & mImage.rect();
}

void SurfaceImage::Draw(Surface& under, double opacity)
{
    DrawAt(QRectF(mCorner, Finish().size()), under, mImage, opacity);
}

// `place` is in pixels of this image, relative to its corner, whereas `offset` is in base units.
void SurfaceImage::DrawShadow(Surface& under, const QImage& shadow, double opacity, const QRectF& place,
                              QPointF offset) const
{
    // The difference of two mapped points drops the translation and leaves the offset as a vector.
    const QPointF shift = (under.fromBase.map(offset) - under.fromBase.map(QPointF())) * mScale;
    DrawAt(place.translated((mCorner + shift).toPoint()), under, shadow, opacity);
}

void SurfaceImage::DrawAt(const QRectF& place, Surface& under, const QImage& image, double opacity) const
{
    // When pictures are merely counted, the constructor has already done that through Grant.
    if (under.budget->OnlyCounts())
        return;
    under.SetTransform(QTransform::fromScale(1 / mScale, 1 / mScale));
    under.SetOpacity(opacity);
    // Off on an image if pixels match one to one. A coarse shadow has a place larger than its
    // image, and a reduced share makes the scales differ; both need smoothing.
    under.SetHint(QPainter::SmoothPixmapTransform,
                  under.isPaper || place.size() != image.size() || mScale != under.pixelScale);
    under.painter->drawImage(place, image);
}

// The target starts as a copy of the surface below, so it still counts as paper and keeps vector
// graphics. Just the painter and the origin differ.
SurfaceSheet::SurfaceSheet(const Surface& under, const QRectF& baseArea, PdfLayers& layers)
    : mPlace(PlaceOn(under, baseArea)), mLayers(layers),
      mSheet(mPlace.size().expandedTo({1, 1}), under.painter->device()->logicalDpiY()), mTarget(under)
{
    mTarget.painter = &mSheet.Painter();
    mTarget.fromBase = under.fromBase * QTransform::fromTranslate(-mPlace.x(), -mPlace.y());
}

void SurfaceSheet::Draw(Surface& under, double opacity)
{
    DrawAt(mPlace, under, {}, opacity);
}

void SurfaceSheet::DrawShadow(Surface& under, const Shadow& shadow, double opacity)
{
    const QPointF shift = under.fromBase.map(shadow.offset) - under.fromBase.map(QPointF());
    // The alpha of the color goes into the opacity: a color with alpha 0.5 at an opacity of 0.8 is
    // drawn at 0.4.
    DrawAt(mPlace.translated(shift), under, shadow.color, opacity * shadow.color.Alpha());
}

void SurfaceSheet::DrawAt(const QRectF& place, Surface& under, const Color& ink, double opacity)
{
    // `mPlace` has already been mapped by the surface's transform, which must not be applied
    // twice.
    under.SetTransform({});
    under.SetOpacity(opacity);
    under.painter->drawImage(QRectF(place.topLeft(), mPlace.size().expandedTo({1, 1})),
                             mLayers.StandInFor(mSheet.Finish(), mSheet.Size(), ink));
}

// Returns where an object must be for its shadow to touch `area`, hence the negative offset. With
// no blur, an offset of 5 and a pixel of 0.5, an area from 0 to 100 becomes -6 to 96.
QRectF Shadow::Casting(const QRectF& area, double pixel) const
{
    constexpr double kRounding = 2; // rounding the blur to whole pixels can enlarge it
    const double reach = blur * kBlurReach + kRounding * pixel;
    return area.translated(-offset).adjusted(-reach, -reach, reach, reach);
}

// Must be paired with EndLayer. Alpha and shadow are reset inside, since they apply to the
// finished layer as a whole; FinishLayer finds them in the state saved here.
void GraphicsContext::BeginLayer(const QRectF& bounds)
{
    const GraphicsState outside = d->state;
    // Notes the number of saved states before Save() adds one, so that FinishLayer also removes
    // that one.
    Private::Layer layer{d->saved.size(), d->outerClips, d->wholeBounds, d->surface};
    Save();
    d->state.alpha = 1;
    d->state.shadow = {};
    // The cached pen contains the old alpha.
    d->state.pen.reset();

    if (outside.alpha == 1 && !outside.shadow.IsVisible()) {
        // Paints directly instead of into a picture, so that paper keeps lines and text.
        if (!bounds.isNull())
            ClipToRect(bounds);
        d->outerClips = d->state.clips.size();
    } else {
        QRectF area = outside.clipBounds;
        // Objects outside the clip can cast a shadow into it, so they must be painted, too.
        if (outside.shadow.IsVisible())
            area |= outside.shadow.Casting(area, 1 / d->surface.PixelsPerBaseUnit());
        if (!bounds.isNull())
            area &= outside.matrix.mapRect(bounds);
        if (d->KeepsLines(outside.shadow)) {
            layer.sheet = std::make_unique<SurfaceSheet>(d->surface, area, *d->keptLayers);
            d->surface = layer.sheet->Target();
        } else {
            layer.image = std::make_unique<SurfaceImage>(d->surface, area);
            d->surface = layer.image->Target();
        }
        d->wholeBounds = area;
        d->state.clipBounds = area;
        // The outer clips would cut off objects that are hidden themselves but whose shadow is
        // visible.
        d->state.clips.clear();
        d->outerClips = 0;
    }
    // The surface points to a painter owned by the image or sheet. Moving the layer moves just the
    // pointer to that object, so the painter stays where it is.
    d->layers.push_back(std::move(layer));
}

void GraphicsContext::EndLayer()
{
    d->FinishLayer(Private::LayerPart::Everything);
}

// May call `drawing` twice: first into a layer of which just the shadow is used, then without a
// shadow, so that the object stays a vector graphic. The function must draw the same both times.
void GraphicsContext::DrawAsOne(const QRectF& bounds, const std::function<void()>& drawing)
{
    // A translucent group may have to be painted as a picture.
    const bool staysLines = d->state.alpha == 1 || d->KeepsLines({});
    const bool isDrawnOverShadow = d->surface.isPaper && staysLines && d->state.shadow.IsVisible();
    BeginLayer(bounds);
    drawing();
    if (!isDrawnOverShadow)
        return EndLayer();
    d->FinishLayer(Private::LayerPart::OnlyShadow);
    const Shadow shadow = std::exchange(d->state.shadow, {});
    BeginLayer(bounds);
    drawing();
    EndLayer();
    d->state.shadow = shadow;
}

void GraphicsContext::Private::FinishLayer(LayerPart part)
{
    // An EndLayer without a BeginLayer is ignored.
    if (layers.empty())
        return;
    // Also drops states that the drawing saved but did not restore. If 3 were saved before the
    // layer and 6 are now, three are popped. Afterwards `state` holds the alpha and shadow for the
    // layer.
    while (saved.size() > layers.back().savedStates)
        PopState();
    // Kept in a local variable, since the picture is needed until the end of this function. Its
    // pixels then return to the budget.
    const Layer layer = std::move(layers.back());
    layers.pop_back();
    surface = layer.under;
    outerClips = layer.outerClips;
    wholeBounds = layer.wholeBounds;
    if (!layer.image && !layer.sheet)
        return;
    if (state.shadow.IsVisible()) {
        if (layer.sheet)
            layer.sheet->DrawShadow(surface, state.shadow, state.alpha);
        else
            DrawShadowOf(*layer.image, state.shadow, state.alpha);
        NotePainted(state.clipBounds);
    }
    if (part == LayerPart::OnlyShadow)
        return;
    if (layer.sheet)
        layer.sheet->Draw(surface, state.alpha);
    else
        layer.image->Draw(surface, state.alpha);
}

// Paints the shadow without the object. The shadow is taken out of the state meanwhile, or the
// drawing would cast it again.
void GraphicsContext::Private::PaintShadow(Ink ink, const QRectF& bounds,
                                           const std::function<void()>& drawing)
{
    const Shadow shadow = std::exchange(state.shadow, {});
    // The sharp shadow works by replacing paints, so it does not suit objects that bring their own
    // colors, such as pictures.
    if (ink == Ink::Paints && shadow.blur == 0) {
        PaintFlatShadow(shadow, drawing);
    } else if (const QRectF casting = shadow.Casting(state.clipBounds, 1 / surface.PixelsPerBaseUnit());
               KeepsLines(shadow)) {
        SurfaceSheet sheet(surface, bounds & casting, *keptLayers);
        const Surface under = std::exchange(surface, sheet.Target());
        drawing();
        surface = under;
        // The opacity is 1 because the drawing has already used the alpha of the state. In
        // FinishLayer the layer was painted with alpha 1, so the alpha is passed there.
        sheet.DrawShadow(surface, shadow, 1);
    } else {
        SurfaceImage image(surface, bounds & casting, SurfaceImage::Use::Shadow);
        const Surface under = std::exchange(surface, image.Target());
        drawing();
        surface = under;
        image.Finish();
        DrawShadowOf(image, shadow, 1);
    }
    state.shadow = shadow;
}

/// Draws the object itself in the shadow's color. The shadow is sharp, and stays a vector graphic on paper.
void GraphicsContext::Private::PaintFlatShadow(const Shadow& shadow, const std::function<void()>& drawing)
{
    // Replaces even a texture by a plain color. A shadow with alpha 0.5 of a paint with alpha 0.4
    // gets 0.2; Brush multiplies this by the alpha of the state.
    const auto shadowOf = [&](const Paint& paint) -> Paint {
        const double alpha = paint.Texture() ? paint.TextureAlpha() : paint.PlainColor().Alpha();
        return shadow.color.WithAlpha(shadow.color.Alpha() * alpha);
    };
    const Paint fill = std::exchange(state.fillPaint, shadowOf(state.fillPaint));
    const Paint stroke = std::exchange(state.strokePaint, shadowOf(state.strokePaint));
    // The cached pen has the color of the object. Without the reset, lines would ignore the new
    // stroke paint.
    const std::optional<QPen> pen = std::exchange(state.pen, std::nullopt);
    const QTransform fromBase = surface.fromBase;
    // The offset comes before the surface's transform, so it is in base units and independent of
    // the user's matrix.
    surface.fromBase = QTransform::fromTranslate(shadow.offset.x(), shadow.offset.y()) * fromBase;
    drawing();
    surface.fromBase = fromBase;
    state.fillPaint = fill;
    state.strokePaint = stroke;
    state.pen = pen;
}

void GraphicsContext::Private::DrawShadowOf(SurfaceImage& image, const Shadow& shadow, double opacity)
{
    const double blur = shadow.blur * image.Target().PixelsPerBaseUnit();
    // A blur of 200 pixels gives 3, so about 67 remain in the smaller image.
    int coarseness = std::max(int(blur / kFinestBlur), 1);
    if (surface.isPaper || budget.IsLimited()) {
        const double pixels = double(image.Finish().width()) * image.Finish().height();
        // At least 1, since the image is never empty. With 36 million pixels it is 2, which leaves
        // 9 million.
        const int fitting = int(std::ceil(std::sqrt(pixels / kMostShadowPixelsOnPaper)));
        coarseness = std::max(int(blur / kFinestBlurOnPaper), fitting);
    }
    // Crops the layer to the pixels whose shadow is visible.
    const QRect casting =
        Inked(image.Finish(),
              image.PixelsIn(shadow.Casting(state.clipBounds, 1 / image.Target().PixelsPerBaseUnit())));
    if (casting.isEmpty())
        return;
    // Works on a copy, because FinishLayer still draws the image itself after its shadow.
    const QImage shape = Coarse(image.Finish().copy(casting), coarseness);
    const QImage picture = surface.isPaper ? ShadowOnPaper(shape, blur / coarseness, shadow.color)
                                           : BlurredShadow(shape, blur / coarseness, shadow.color,
                                                           QImage::Format_ARGB32_Premultiplied);
    if (picture.isNull())
        return;
    // Coarse keeps the center, so the corner is calculated from there. For 10 pixels in squares of
    // 4 the shape is 3 wide, and the corner lies at 5 - 6 = -1, the margin added there.
    const QPointF corner = QRectF(casting).center() - QPointF(shape.width(), shape.height()) * coarseness / 2;
    // The offset of the picture is its position relative to the shape, in coarse pixels.
    const QRectF place(corner + picture.offset() * coarseness, QSizeF(picture.size()) * coarseness);
    image.DrawShadow(surface, picture, opacity, place, shadow.offset);
}

/// Caches shadows by shape, since a PDF file stores an image only once, however often it is drawn. The image
/// is not premultiplied: pixels that differ only in alpha compress well.
QImage GraphicsContext::Private::ShadowOnPaper(const QImage& shape, double blur, const Color& color)
{
    // A shadow depends on the alpha of the shape but not on its colors, so differently colored
    // objects can share one.
    const QImage alpha = shape.convertToFormat(QImage::Format_Alpha8);
    QByteArray key;
    QDataStream(&key, QIODevice::WriteOnly) << alpha.width() << blur << color.ToQColor();
    // Copies row by row, since QImage pads rows to multiples of 4 bytes and the padding must not
    // get into the key. The height needs no entry of its own, as it follows from the width and the
    // number of bytes.
    for (int y = 0; y < alpha.height(); ++y)
        key.append(reinterpret_cast<const char*>(alpha.constScanLine(y)), alpha.width());
    if (const QImage* const known = shadowsOnPaper.object(key))
        return *known;
    const QImage shadow = BlurredShadow(shape, blur, color, QImage::Format_ARGB32);
    // The cache owns the new image and may delete it at once if it is too large. The caller
    // therefore gets `shadow`, which shares the same pixels.
    shadowsOnPaper.insert(key, new QImage(shadow), shadow.sizeInBytes() + key.size());
    return shadow;
}

} // namespace Platform
