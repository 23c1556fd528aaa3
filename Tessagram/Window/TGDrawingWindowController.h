#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPoint.h"
#include "Tessagram/Documents/DocumentWindow.h"

#include <vector>

class CanvasSplitViewController;
class TGCanvasScrollView;
class TGDrawingCanvas;
class TGEditViewController;

/// The window of one drawing: the canvas with its scroll bars and rulers. It keeps zoom, visible part and
/// rulers in step with the drawing, both ways.
class TGDrawingWindowController : public DocumentWindow
{
    Q_OBJECT

public:
    explicit TGDrawingWindowController(TGPtr<TGDBDocument> document);
    ~TGDrawingWindowController() override;

    TGDrawingCanvas* drawingCanvas() const;
    TGCanvasScrollView* drawingScrollView() const { return mDrawingScrollView; }
    CanvasSplitViewController* canvasSplitViewController() const { return mCanvasSplitViewController; }
    TGEditViewController* editViewController() const { return mEditViewController; }

    /// Shows this point of the drawing in the canvas's top left corner, at this zoom, on the screen before it
    /// returns. Both are kept within their limits, and the drawing hears what they became.
    void showView(const TGPoint& topLeft, double zoom);
    /// Takes over size, zoom and place from the drawing.
    void synchronizeScrollViewToDB();

    // Drawn anew when the program waits for events again.
    void invalRulerView();
    void invalCanvasView();
    void invalHandleView();
    void invalSnapView();
    void invalSnapIndicator() { invalSnapView(); }

    void makeCanvasFirstResponder();

private:
    void addEditBar();
    void observeDrawing();
    void boundsDidChange();

    TGCanvasScrollView* const mDrawingScrollView;
    CanvasSplitViewController* const mCanvasSplitViewController;
    TGEditViewController* mEditViewController = nullptr;
    std::vector<Platform::NotificationObserver> mObservers;
};
