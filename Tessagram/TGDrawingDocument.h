#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"
#include "Tessagram/TGDocument.h"

#include <memory>

class TGDrawingWindowController;

/// A drawing and its window.
class TGDrawingDocument : public TGDocument
{
public:
    TGDrawingDocument();
    ~TGDrawingDocument() override;

    /// Makes the window; it shows nothing until synchronizeUIWithDB().
    void makeWindowControllers();
    /// Null before the window is made.
    TGDrawingWindowController* drawingWindowController() const { return mWindowController.get(); }
    TGPtr<TGDBCanvas> DrawingCanvas() const override;
    QWidget* Window() const override;
    /// The part of the drawing that the window shows.
    TGRect visibleRect() const;

    /// After the drawing was read or replaced: the window takes over its size, zoom and place.
    void synchronizeUIWithDB();

    /// Shows this point of the drawing in the window's top left corner, at this zoom, before it returns.
    /// Every change of the view goes through here; the zoom is kept within the drawing's limits.
    void showView(TGPoint topLeft, double zoom);
    /// As large as the window allows, in its middle. A rectangle without width or height is only centred.
    void zoomToFitRect(const TGRect& rect);
    void zoomToFitDrawing();
    void zoomToActualSize();
    void zoomIn();
    void zoomOut();
    void previousView();

    /// What forceRedrawWithLayerMask draws anew.
    enum LayerMask : unsigned { kDrawingLayer = 1, kHandleLayer = 2, kSnapLayer = 4, kAllLayers = 7 };
    void forceRedrawWithLayerMask(unsigned mask);
    void forceRedraw() { forceRedrawWithLayerMask(kAllLayers); }
    /// forceRedraw() once the program waits for events again.
    void postWindowInval();

private:
    std::unique_ptr<TGDrawingWindowController> mWindowController;
};
