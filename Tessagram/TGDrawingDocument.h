#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"
#include "Tessagram/TGDocument.h"
#include "Tessagramdb/MenuCommands.h"

#include <QTimer>

#include <memory>

class TGDrawingWindowController;

/// A drawing and its window.
class TGDrawingDocument : public TGDocument
{
public:
    TGDrawingDocument();
    ~TGDrawingDocument() override;

    /// The document of that drawing; null for one without a window.
    static TGDrawingDocument* Find(TGPtr<TGDB> db);

    /// Makes the window. It shows the drawing after synchronizeUIWithDB().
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

    /// Asks the user when something that is locked is about to change.
    bool selectionIsUnlockedOrPermissionGrantedToModify();

private:
    void zoomTo(double zoom);
    void markEdited();
    void remindToSave();

    std::unique_ptr<TGDrawingWindowController> mWindowController;
    Platform::NotificationObserver mStepObserver;
    Platform::NotificationObserver mChangeObserver;
    QTimer mMarkTimer;
    QTimer mReminderTimer{this};
    double mEditedSince = 0; ///< or since the last reminder; 0 while there are no changes
};
