/*
 * Passes the steps of a frame on to a COverlayBuffer. If that has no TGStrokeworks to offer,
 * drawing goes to a private image of one pixel instead, so callers need no test for null.
 */
#include "TessagramPro/Feedback/FernBuffer.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QImage>

struct TGToolOverlay::Nowhere
{
    // The order matters: the context draws into the image and the environment uses the context,
    // and members are destroyed in reverse order.
    QImage pixel{1, 1, QImage::Format_ARGB32_Premultiplied};
    Platform::GraphicsContext context{&pixel, Platform::GraphicsContext::Axis::Down};
    std::unique_ptr<TGStrokeworks> env = TGStrokeworks::Create(&context, 1, true, 0.01);
};

TGToolOverlay::TGToolOverlay(TGPtr<TGDB> db) : mDB(db), mPicture(db) {}

TGToolOverlay::~TGToolOverlay() = default;

void TGToolOverlay::BeginDrawing()
{
    mPicture.RefreshAndBeginDrawing();
}

bool TGToolOverlay::ContinueDrawing()
{
    return mPicture.ContinueDrawing();
}

TGStrokeworks* TGToolOverlay::Strokeworks()
{
    if (TGStrokeworks* const env = mPicture.Strokeworks())
        return env;
    if (!mNowhere)
        mNowhere = std::make_unique<Nowhere>();
    return mNowhere->env.get();
}

void TGToolOverlay::EndDrawing()
{
    mPicture.EndDrawingAndUpdateScreen();
}
