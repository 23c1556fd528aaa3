#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagram/Window/TGViewLayerMask.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/DB/TGUUID.h"

class TGDrawingWindowController;

/// A drawing and its window.
class TGDrawingDocument : public TGDocument
{
public:
    TGDrawingDocument();

    /// The document of a drawing; null if the drawing has no document.
    static TGDrawingDocument* Find(TGPtr<TGDB> db);

    void makeWindowControllers() override;
    /// Null until the window has been made.
    TGDrawingWindowController* drawingWindowController() const { return mWindowController; }
    TGPtr<TGDBCanvas> DrawingCanvas() const override;
    /// The part of the drawing that the window shows.
    TGRect visibleRect() const;

    /// Also restores the drawing's window size, zoom and position.
    void synchronizeUIWithDB() override;

    /// Scrolls to show this point of the drawing in the top left corner of the window, and repaints before
    /// returning. Every change of the view must go through this function. It limits the zoom to the drawing's
    /// range.
    void showView(TGPoint topLeft, double zoom);
    /// Shows the rectangle in the center of the window, as large as possible. If the rectangle has no width
    /// or height, only centers it.
    void zoomToFitRect(const TGRect& rect);
    void zoomToFitWithMargin(TGRect rect);
    void zoomToFitDrawing();
    /// Keeps the center of the window in place.
    void zoomTo(double zoom);
    void zoomToActualSize();
    void zoomIn();
    void zoomOut();
    void previousView();

    /// Repaints the layers in `mask` (TGViewLayerMask).
    void forceRedrawWithLayerMask(unsigned mask);
    void forceRedraw() { forceRedrawWithLayerMask(kAllLayers); }
    /// Calls forceRedraw() when the program returns to the event loop.
    void postWindowInval();

    // These carry out key commands. The type defines the direction; an unknown type beeps.
    void scrollCommand(TGCommandType type);
    void nudgeCommand(TGCommandType type);
    void stepUpDownCommand(TGCommandType type);
    void layerUpDownCommand(TGCommandType type);
    void showHideAllLayersCommand(TGCommandType type);
    void zoomNowCommand(TGCommandType type);
    void toggleRulers();
    void toggleGuidelines();
    void WYSIWYGCommand();

    bool hasSelection() const override;
    bool canRedo() const override;
    void cut() override;
    void copy() override;
    void paste() override;
    void clear() override;

    /// Passes the only selected object, a polygon or Bezier path, to the tool that edits its nodes.
    void reshape();
    bool canReshape() const;

    /// Joins the selected objects whose ends meet. The preference AttachConvOpt defines how they are
    /// converted first. Returns false if nothing was joined; a surrounding gesture must then be canceled.
    bool attach();
    bool canAttach() const;

    /// Asks the user if a locked object is about to change.
    bool selectionIsUnlockedOrPermissionGrantedToModify();

private:
    /// The drawing's initial identifier. If it still has this one, it was not read from a file, or is a copy
    /// of an open drawing.
    const TGUUID mOwnID;
    TGDrawingWindowController* mWindowController = nullptr;
};
