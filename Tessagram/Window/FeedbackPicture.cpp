#include "Tessagram/Window/FeedbackPicture.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QPainter>

FeedbackPicture::FeedbackPicture(TGDrawingCanvas& canvas) : mCanvas(canvas) {}

FeedbackPicture::~FeedbackPicture() = default;

TGStrokeworks* FeedbackPicture::BeginDrawing(Place place)
{
    EndDrawing();
    mPlace = place;
    mView = mCanvas.view();
    const QSize size = mCanvas.sizeInPixels();
    if (mImage.size() != size)
        mImage = QImage(size, QImage::Format_ARGB32_Premultiplied);
    mImage.setDevicePixelRatio(mView.pixelRatio);
    mImage.fill(Qt::transparent);

    mContext = std::make_unique<Platform::GraphicsContext>(&mImage, Platform::GraphicsContext::Axis::Down);
    mContext->SetDrawsToScreen(true);
    if (place == Place::drawing) {
        mContext->Concat(ToLogicalPixels(mView, mView.Origin()));
        const TGPtr<TGDB> db = mCanvas.db();
        mStrokeworks = TGStrokeworks::Create(mContext.get(), mView.zoom, !db || db->WYSIWYG(),
                                             db ? db->MinimumThinLine() : 0.1);
    } else {
        mStrokeworks = TGStrokeworks::Create(mContext.get(), 1, true, 0.01);
    }
    return mStrokeworks.get();
}

void FeedbackPicture::EndDrawing()
{
    if (!mStrokeworks)
        return;
    mStrokeworks.reset();
    mContext.reset();
    mCanvas.update();
}

void FeedbackPicture::Draw(QPainter& painter, const CanvasView& view) const
{
    if (mImage.isNull() || mStrokeworks)
        return;
    QRectF place(QPointF(), mImage.size());
    if (mPlace == Place::drawing && view != mView) {
        const double scale = view.Scale() / mView.Scale();
        place = {QPointF(mView.Origin()) * scale - view.Origin(), place.size() * scale};
    }
    painter.drawImage(place, mImage, mImage.rect());
}
