#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QMainWindow>

#include <functional>
#include <vector>

class CanvasSplitViewController;
class TGCanvasScrollView;
class TGDB;
class TGDrawingCanvas;

/// The window of one drawing: the canvas with its scroll bars and rulers. It keeps zoom, visible part and
/// rulers in step with the drawing, both ways. The document owns it.
class TGDrawingWindowController : public QMainWindow
{
    Q_OBJECT

public:
    explicit TGDrawingWindowController(TGPtr<TGDBDocument> document);
    ~TGDrawingWindowController() override;

    TGPtr<TGDBDocument> document() const { return mDocument; }
    TGPtr<TGDB> db() const { return mDocument ? mDocument->DB() : nullptr; }
    TGDrawingCanvas* drawingCanvas() const;
    TGCanvasScrollView* drawingScrollView() const { return mDrawingScrollView; }
    CanvasSplitViewController* canvasSplitViewController() const { return mCanvasSplitViewController; }

    /// Asked when the user closes the window; answers false to keep it open. The window only hides: whoever
    /// owns it lets it go later.
    void setCloseHandler(std::function<bool()> mayClose) { mMayClose = std::move(mayClose); }

    /// Shows this point of the drawing in the canvas's top left corner, at this zoom, on the screen before it
    /// returns. Both are kept within their limits, and the drawing hears what they became.
    void showView(const TGPoint& topLeft, double zoom);
    /// Takes over size, zoom and place from the drawing.
    void synchronizeScrollViewToDB();
    /// The title is the document's name, with a mark while the window counts as modified.
    void synchronizeWindowTitleWithDocumentName();

    // Drawn anew when the program waits for events again.
    void invalRulerView();
    void invalCanvasView();
    void invalHandleView();
    void invalSnapView();
    void invalSnapIndicator() { invalSnapView(); }

    void makeCanvasFirstResponder();

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    void observeDrawing();
    void boundsDidChange();

    TGPtr<TGDBDocument> mDocument;
    TGCanvasScrollView* const mDrawingScrollView;
    CanvasSplitViewController* const mCanvasSplitViewController;
    std::function<bool()> mMayClose;
    std::vector<Platform::NotificationObserver> mObservers;
};
