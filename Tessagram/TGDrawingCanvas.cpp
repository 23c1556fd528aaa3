/*
 * Shows a part of the drawing, given by the drawing point in the top left corner and a zoom, and
 * converts between widget and drawing coordinates. Pointer position and visible part are derived
 * from these two values on each call.
 */
#include "Tessagram/TGDrawingCanvas.h"

#include "BMUtilities/Cursors.h"
#include "Platform/InputState.h"
#include "Tessagramdb/DB/TGDB.h"

TGDrawingCanvas::TGDrawingCanvas(QWidget* parent) : QWidget(parent) {}

TGDrawingCanvas::~TGDrawingCanvas()
{
    TurnPtrsNull();
}

void TGDrawingCanvas::completeInitializationWithDocument(TGPtr<TGDBDocument> document)
{
    mDocument = document;
}

void TGDrawingCanvas::setView(const TGPoint& topLeft, double zoom)
{
    mTopLeft = topLeft;
    mZoom = zoom;
    update();
}

TGPoint TGDrawingCanvas::toDrawing(const QPointF& point) const
{
    // With the top left at (100, 50) and zoom 2, the widget point (40, 20) becomes (120, 60);
    // fromDrawing() reverses this. The zoom must not be 0.
    return mTopLeft + TGPoint(point) / mZoom;
}

QPointF TGDrawingCanvas::fromDrawing(const TGPoint& point) const
{
    return QPointF((point - mTopLeft) * mZoom);
}

TGPoint TGDrawingCanvas::PointerPosition() const
{
    return toDrawing(mapFromGlobal(Platform::InputState::MousePoint()));
}

TGRect TGDrawingCanvas::VisibleRect() const
{
    const TGPoint corner = toDrawing(QPointF(width(), height()));
    return {mTopLeft.h, mTopLeft.v, corner.h, corner.v};
}

void TGDrawingCanvas::Autoscroll() {}

void TGDrawingCanvas::SetCursor(long id, bool onCustomBackground)
{
    SetIDCursor(id, onCustomBackground);
}

TGCanvasLayerFW* TGDrawingCanvas::AddFWLayer()
{
    return nullptr;
}

void TGDrawingCanvas::RemoveFWLayer() {}
