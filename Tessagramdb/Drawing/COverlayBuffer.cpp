/*
 * Shows feedback in a layer that it adds to the canvas of a drawing, and removes again at the end.
 * A frame is begun explicitly or by the first request for its Strokeworks, and is handed back to
 * the layer when it is ended. The layer belongs to the canvas, so the canvas is checked before the
 * layer is used.
 */
#include "Tessagramdb/Drawing/COverlayBuffer.h"

#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/TGCanvasLayerFW.h"

#include <utility>

COverlayBuffer::COverlayBuffer(TGPtr<TGDB> db)
    : mCanvas(db ? db->Canvas() : nullptr), mLayer(mCanvas ? mCanvas->AddFWLayer() : nullptr)
{
}

COverlayBuffer::COverlayBuffer(const TGRect& area) : COverlayBuffer(ActiveDrawingWindow())
{
    mArea = area;
}

COverlayBuffer::~COverlayBuffer()
{
    if (mCanvas)
        mCanvas->RemoveFWLayer(mLayer);
}

void COverlayBuffer::RefreshAndBeginDrawing()
{
    if (mCanvas && mLayer)
        Take(mLayer->BeginDrawing());
}

bool COverlayBuffer::ContinueDrawing()
{
    return mCanvas && mLayer && Take(mLayer->ContinueDrawing());
}

bool COverlayBuffer::Take(TGStrokeworks* frame)
{
    mFrame = frame;
    if (mFrame && mArea)
        mFrame->ClipToIntersection(*mArea);
    return mFrame;
}

void COverlayBuffer::EndDrawingAndUpdateScreen()
{
    // The frame is forgotten even if the canvas is gone, and a second call without a new frame
    // does nothing.
    if (std::exchange(mFrame, nullptr) && mCanvas)
        mLayer->EndDrawing();
}

TGStrokeworks* COverlayBuffer::Strokeworks()
{
    if (!mFrame)
        RefreshAndBeginDrawing();
    return mCanvas ? mFrame : nullptr;
}

TGRect COverlayBuffer::Bounds() const
{
    return mCanvas ? mArea.value_or(mCanvas->VisibleRect()) : TGRect();
}

void COverlayBuffer::Clear(const TGRect& rect)
{
    if (TGStrokeworks* const env = Strokeworks())
        env->ClearRect(rect);
}
