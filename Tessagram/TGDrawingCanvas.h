#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QWidget>

class TGDB;

/// The widget on which a drawing is shown and edited: it always covers the visible part of the drawing.
class TGDrawingCanvas : public QWidget, public TGDBCanvas
{
    Q_OBJECT

public:
    explicit TGDrawingCanvas(QWidget* parent = nullptr);
    ~TGDrawingCanvas() override;

    /// Once, when the window is complete. Until then nothing is shown.
    void completeInitializationWithDocument(TGPtr<TGDBDocument> document);
    TGPtr<TGDBDocument> document() const { return mDocument; }
    TGPtr<TGDB> db() const { return mDocument ? mDocument->DB() : nullptr; }

    // The view: the drawing's point in the top left corner, and how many logical pixels a drawing unit
    // measures. The scroll view keeps both within their limits.
    double zoom() const { return mZoom; }
    TGPoint topLeft() const { return mTopLeft; }
    void setView(const TGPoint& topLeft, double zoom);

    TGPoint toDrawing(const QPointF& point) const;
    QPointF fromDrawing(const TGPoint& point) const;

    // What the drawing asks of it.
    TGPoint PointerPosition() const override;
    TGRect VisibleRect() const override;
    void Autoscroll() override;
    void SetCursor(long id, bool onCustomBackground) override;
    TGCanvasLayerFW* AddFWLayer() override;
    void RemoveFWLayer() override;

private:
    TGPtr<TGDBDocument> mDocument;
    TGPoint mTopLeft;
    double mZoom = 1;
};
