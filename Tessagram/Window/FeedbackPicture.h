#pragma once

#include "Tessagram/Window/CanvasView.h"
#include "Tessagramdb/Drawing/TGCanvasLayerFW.h"

#include <QImage>

#include <memory>

class QPainter;
class TGDrawingCanvas;
class TGStrokeworks;

namespace Platform {
class GraphicsContext;
}

/// The feedback of one caller, cached as an image of the canvas in device pixels. Its cost depends on the
/// area that it covers.
class FeedbackPicture : public TGCanvasLayerFW
{
public:
    explicit FeedbackPicture(TGDrawingCanvas& canvas);
    ~FeedbackPicture() override;

    TGStrokeworks* BeginDrawing(Place place) override;
    TGStrokeworks* ContinueDrawing() override;
    void EndDrawing() override;

    /// The painter must be in device pixels, relative to the corner of the canvas.
    void Draw(QPainter& painter, const CanvasView& view) const;

private:
    void Clear();
    TGStrokeworks* Open();
    /// The bounds of the feedback in that view, in device pixels and in logical pixels.
    QRectF PixelsIn(const CanvasView& view) const;
    QRectF PlaceIn(const CanvasView& view) const;

    TGDrawingCanvas& mCanvas;
    Place mPlace = Place::drawing;
    CanvasView mView; ///< the view when the feedback was drawn
    QImage mImage;
    QRect mCovered; ///< the pixels that the finished feedback uses
    std::unique_ptr<Platform::GraphicsContext> mContext;
    std::unique_ptr<TGStrokeworks> mStrokeworks;
};
