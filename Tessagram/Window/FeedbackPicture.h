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

/// One caller's feedback, kept as a picture of the canvas in device pixels. A frame costs what it covers.
class FeedbackPicture : public TGCanvasLayerFW
{
public:
    explicit FeedbackPicture(TGDrawingCanvas& canvas);
    ~FeedbackPicture() override;

    TGStrokeworks* BeginDrawing(Place place) override;
    TGStrokeworks* ContinueDrawing() override;
    void EndDrawing() override;

    /// The painter counts device pixels from the canvas's corner.
    void Draw(QPainter& painter, const CanvasView& view) const;

private:
    void Clear();
    TGStrokeworks* Open();
    /// Where the frame lies in that view, in device pixels and in logical ones.
    QRectF PixelsIn(const CanvasView& view) const;
    QRectF PlaceIn(const CanvasView& view) const;

    TGDrawingCanvas& mCanvas;
    Place mPlace = Place::drawing;
    CanvasView mView; ///< that of the frame
    QImage mImage;
    QRect mCovered; ///< the pixels that the finished frame uses
    std::unique_ptr<Platform::GraphicsContext> mContext;
    std::unique_ptr<TGStrokeworks> mStrokeworks;
};
