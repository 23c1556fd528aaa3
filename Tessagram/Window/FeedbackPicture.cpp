/*
 * Draws passing feedback into a transparent image the size of the canvas, so that a paint event
 * only copies the pixels it covers. BeginDrawing() starts afresh, and ContinueDrawing() adds to
 * what is there. Both hand out a surface that belongs to this object and is gone after
 * EndDrawing(), which records the painted pixels in mCovered. Clearing, repainting and Draw()
 * depend on those bounds.
 */
#include "Tessagram/Window/FeedbackPicture.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Window/TGDrawingCanvas.h"

#include <QPainter>

FeedbackPicture::FeedbackPicture(TGDrawingCanvas& canvas) : mCanvas(canvas) {}

FeedbackPicture::~FeedbackPicture()
{
    mCanvas.update(PlaceIn(mCanvas.view()).toAlignedRect());
}

TGStrokeworks* FeedbackPicture::BeginDrawing(Place place)
{
    EndDrawing();
    Clear();
    // Only now, because Clear() needs the old place and view to find the pixels that must be
    // repainted.
    mPlace = place;
    mView = mCanvas.view();
    return Open();
}

TGStrokeworks* FeedbackPicture::ContinueDrawing()
{
    EndDrawing();
    return mView == mCanvas.view() && mImage.size() == mCanvas.sizeInPixels() ? Open() : nullptr;
}

TGStrokeworks* FeedbackPicture::Open()
{
    mImage.setDevicePixelRatio(mView.pixelRatio);
    mContext = std::make_unique<Platform::GraphicsContext>(&mImage, Platform::GraphicsContext::Axis::Down);
    mContext->SetDrawsToScreen(true);
    mContext->MeasurePaintedArea();
    mStrokeworks = mPlace == Place::drawing ? mCanvas.surfaceOn(*mContext, mView.Origin())
                                            : TGStrokeworks::Create(mContext.get(), 1, true, 0.01);
    return mStrokeworks.get();
}

void FeedbackPicture::EndDrawing()
{
    if (!mStrokeworks)
        return;
    const QRectF painted = mContext->PaintedArea();
    mCovered |=
        QRectF(painted.topLeft() * mView.pixelRatio, painted.size() * mView.pixelRatio).toAlignedRect();
    // The surface was created on the context, so it goes first.
    mStrokeworks.reset();
    mContext.reset();
    mCanvas.update(PlaceIn(mCanvas.view()).toAlignedRect());
}

void FeedbackPicture::Clear()
{
    mCanvas.update(PlaceIn(mCanvas.view()).toAlignedRect());
    const QRect covered = std::exchange(mCovered, {});
    if (mImage.size() != mCanvas.sizeInPixels()) {
        mImage = QImage(mCanvas.sizeInPixels(), QImage::Format_ARGB32_Premultiplied);
        mImage.fill(Qt::transparent);
        return;
    }
    mImage.setDevicePixelRatio(1);
    QPainter painter(&mImage);
    // Source replaces the old pixels. Blending transparent over them would change nothing.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.fillRect(covered, Qt::transparent);
}

QRectF FeedbackPicture::PixelsIn(const CanvasView& view) const
{
    if (mPlace == Place::window || view == mView)
        return mCovered;
    // For example, from scale 1 and origin 100 to scale 2 and origin 200, a left edge of 20
    // becomes (100 + 20) * 2 - 200 = 40.
    const double scale = view.Scale() / mView.Scale();
    return {QPointF(mView.Origin() + mCovered.topLeft()) * scale - view.Origin(),
            QSizeF(mCovered.size()) * scale};
}

QRectF FeedbackPicture::PlaceIn(const CanvasView& view) const
{
    const QRectF pixels = PixelsIn(view);
    return QRectF(pixels.topLeft() / view.pixelRatio, pixels.size() / view.pixelRatio) &
           QRectF(mCanvas.rect());
}

void FeedbackPicture::Draw(QPainter& painter, const CanvasView& view) const
{
    if (!mCovered.isEmpty())
        painter.drawImage(PixelsIn(view), mImage, mCovered);
}
