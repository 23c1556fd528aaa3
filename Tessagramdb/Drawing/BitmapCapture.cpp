/*
 * Creates off-screen images that are painted in drawing coordinates, and turns images into bitmap
 * objects. The factory functions work out a size in pixels and the area that it shows, and a
 * shared check turns down sizes that are empty or too large. The context that they return holds
 * both the image and the graphics context that paints into it, so drawing has to be finished
 * before the image is taken out. Bitmap objects with transparent pixels are first combined with
 * their fill.
 */
#include "Tessagramdb/Drawing/BitmapCapture.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Graphics/TransparentImage.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QPainter>
#include <QScopedValueRollback>

#include <cmath>

namespace {

using Platform::GraphicsContext;

// At four bytes per pixel, this is 256 MB. An image of 8000 by 8000 pixels is just allowed.
constexpr double kMostPixels = 64e6;

std::unique_ptr<TGBitmapContext> Create(const QSizeF& pixels, const TGRect& area, double pixelRatio = 1)
{
    // The constructor divides by the width and height of the area, so an empty area must not get
    // that far. Sizes that are not a number fail the comparisons and give null, too.
    const bool isPossible = pixels.width() >= 1 && pixels.height() >= 1 &&
                            pixels.width() * pixels.height() <= kMostPixels && !area.Empty();
    return isPossible ? std::make_unique<TGBitmapContext>(pixels.toSize(), area, pixelRatio) : nullptr;
}

/// Returns a rotation around the center of the rectangle.
QTransform TurnedAboutMiddle(const QRectF& rect, double angle)
{
    // Each call takes effect before the ones above it. A point is therefore moved so that the
    // center is at the origin, then rotated, then moved back.
    QTransform turned;
    turned.translate(rect.center().x(), rect.center().y());
    turned.rotateRadians(angle);
    turned.translate(-rect.center().x(), -rect.center().y());
    return turned;
}

} // namespace

TGBitmapContext::TGBitmapContext(const QSize& pixels, const TGRect& area, double pixelRatio)
    : mImage(Platform::TransparentImage(pixels, QImage::Format_RGBA8888_Premultiplied)), mArea(area)
{
    // Must come before the size is read below, which is divided by this ratio. For 200 pixels with
    // a ratio of 2 and an area 100 wide, the scale becomes 100 / 100 = 1.
    mImage.setDevicePixelRatio(pixelRatio);
    mContext = std::make_unique<GraphicsContext>(&mImage, GraphicsContext::Axis::Down);
    const QSizeF size = mImage.deviceIndependentSize();
    mContext->Concat(QTransform::fromScale(size.width() / area.Width(), size.height() / area.Height()));
    mContext->Concat(QTransform::fromTranslate(-area.left, -area.top));
}

// Defined here because the header only declares GraphicsContext, and the unique_ptr needs the
// complete type to delete it.
TGBitmapContext::~TGBitmapContext() = default;

QImage TGBitmapContext::TakeImage()
{
    // The context paints into mImage, so it has to be gone before the image is moved away.
    // Context() returns null from here on.
    mContext.reset();
    mImage.setDevicePixelRatio(1);
    return std::move(mImage);
}

std::unique_ptr<TGBitmapContext> CreateContextForBitsObj(const TGRect& rect, double dpi)
{
    const double scale = dpi / 72;
    const QSizeF pixels(std::ceil(rect.Width() * scale), std::ceil(rect.Height() * scale));
    // The area grows to the right and downward to fill whole pixels, which keeps the scale exact.
    // At 144 dpi, a width of 10.3 needs 20.6 pixels; this is rounded up to 21, and the area
    // becomes 10.5 wide.
    return Create(
        pixels,
        TGRect(rect.left, rect.top, rect.left + pixels.width() / scale, rect.top + pixels.height() / scale),
        scale);
}

std::unique_ptr<TGBitmapContext> CreateContextFromBitsObj(const TGObject& object, const TGRect* clip)
{
    const TGRect whole = object.DestRect(), shown = object.CropRect();
    if (object.Image().isNull() || whole.Empty())
        return nullptr;
    const QImage image = PixelsOnFill(object, object.Image(), whole);
    const QTransform toPixels =
        QTransform::fromTranslate(-whole.left, -whole.top) *
        QTransform::fromScale(image.width() / whole.Width(), image.height() / whole.Height());
    // The cropped part in pixels of the image, where the whole image fills DestRect().
    const QRectF part = toPixels.mapRect(QRectF(shown));
    const double angle = object.RotationAngle();
    // The upright box around the rotated part. If 100 by 50 pixels are turned by 90 degrees, it is
    // 50 by 100.
    const QSizeF pixels = TurnedAboutMiddle(part, angle).mapRect(part).size();
    auto context = Create({std::round(pixels.width()), std::round(pixels.height())},
                          TurnedAboutMiddle(shown, angle).mapRect(QRectF(shown)));
    if (!context)
        return nullptr;
    // Set before the state is saved, so that the clip remains for the caller's drawing while the
    // rotation below is undone on return.
    if (clip)
        context->Context()->ClipToRect(*clip);
    const StContextState state(context->Context());
    context->Context()->Concat(TurnedAboutMiddle(shown, angle));
    context->Context()->Draw(shown, [&](QPainter& painter) { painter.drawImage(shown, image, part); });
    return context;
}

std::unique_ptr<TGBitmapContext> CaptureDrawingInBitmapContext(TGPtr<TGDB> db, TGObjectTest objects,
                                                               TGLayerFilter layers, const TGRect& rect,
                                                               bool antialias, double dpi,
                                                               const Platform::Color& background)
{
    auto context = CreateContextForBitsObj(rect, dpi);
    if (!context)
        return nullptr;
    const StCurrentContext current(context->Context());
    const auto env = TGStrokeworks::Create(context->Context(), 1, true, 0.01);
    {
        const StGraphicsState state(env.get());
        env->SetFillColor(background, background.Alpha());
        // Fills the area of the context instead of `rect`, since rounding up to whole pixels can
        // make it larger.
        env->FillRect(context->Area());
    }
    env->SetAntialias(antialias);
    // This setting is shared by all objects, so it gets its previous value back on return.
    const QScopedValueRollback hiddenToo(TGObject::kOverrideHiddenHatchSetting, true);
    db->DrawDB(env.get(), &rect, objects, layers);
    return context;
}

QImage PixelsOnFill(const TGObject& bitmap, const QImage& pixels, const TGRect& area)
{
    // Without a fill, or without transparent pixels, there is nothing to combine.
    if (!bitmap.FillPattern() || !pixels.hasAlphaChannel())
        return pixels;
    TGBitmapContext context(pixels.size(), area);
    {
        const StCurrentContext current(context.Context());
        const auto env = TGStrokeworks::Create(context.Context(), 1, true, 0.01);
        TGAttributeRec fill = bitmap.Attributes();
        fill.SetFillAlpha(1); // the opacity applies to the whole picture
        SetFillAttributes(env.get(), TGSharedResource<TGAttributeRec>(fill));
        env->FillRect(bitmap.DestRect());
    }
    // The guards above refer to the context, which this call destroys, so their block has to end
    // first.
    QImage seen = context.TakeImage();
    QPainter(&seen).drawImage(0, 0, pixels);
    return seen;
}

void CreateBitsObjFromContext(TGBitmapContext& context, TGObject& object)
{
    // The arguments can be evaluated in either order, since taking the image leaves the area as it
    // is.
    CreateBitsObjFromImage(context.TakeImage(), context.Area(), object);
}

void CreateBitsObjFromImage(const QImage& image, const TGRect& rect, TGObject& object)
{
    object = TGObject(TGObjectType::bits);
    object.SetImage(image);
    object.SetDestRect(rect);
    // The crop is the same as the whole area, so nothing of the image is hidden.
    object.SetCropRect(rect);
    object.SetPenColor(kBlackColor());
    object.SetPenPattern(kNonePat());
    object.SetFillColor(kWhiteColor());
    object.SetFillPattern(kNonePat());
}
