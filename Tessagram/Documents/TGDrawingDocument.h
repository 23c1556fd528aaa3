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

    /// The document of that drawing; null for one without a window.
    static TGDrawingDocument* Find(TGPtr<TGDB> db);

    void makeWindowControllers() override;
    /// Null before the window is made.
    TGDrawingWindowController* drawingWindowController() const { return mWindowController; }
    TGPtr<TGDBCanvas> DrawingCanvas() const override;
    /// The part of the drawing that the window shows.
    TGRect visibleRect() const;

    /// The window takes over the drawing's size, zoom and place.
    void synchronizeUIWithDB() override;

    /// Shows this point of the drawing in the window's top left corner, at this zoom, before it returns.
    /// Every change of the view goes through here; the zoom is kept within the drawing's limits.
    void showView(TGPoint topLeft, double zoom);
    /// As large as the window allows, in its middle. A rectangle without width or height is only centred.
    void zoomToFitRect(const TGRect& rect);
    void zoomToFitWithMargin(TGRect rect);
    void zoomToFitDrawing();
    /// About the middle of the window.
    void zoomTo(double zoom);
    void zoomToActualSize();
    void zoomIn();
    void zoomOut();
    void previousView();

    /// With a mask of TGViewLayerMask.
    void forceRedrawWithLayerMask(unsigned mask);
    void forceRedraw() { forceRedrawWithLayerMask(kAllLayers); }
    /// forceRedraw() once the program waits for events again.
    void postWindowInval();

    // What key commands do; the type tells the direction. One that they do not know beeps.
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

    /// Hands the one selected polygon or Bezier path to the tool that edits its nodes.
    void reshape();
    bool canReshape() const;

    /// Joins the selected objects whose ends meet, converted first as the preference AttachConvOpt says.
    /// False when none were joined; within another gesture that is then to be cancelled.
    bool attach();
    bool canAttach() const;

    /// Asks the user when something that is locked is about to change.
    bool selectionIsUnlockedOrPermissionGrantedToModify();

private:
    /// A drawing that still has this identifier was not read, or is a copy of one that was open.
    const TGUUID mOwnID;
    TGDrawingWindowController* mWindowController = nullptr;
};
