#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Snap/SnapRecord.h"

class TGDrawingCanvas;
class TGStrokeworks;

/// What a canvas shows above everything else while the user chooses a point: the crosshair, the mark and the
/// guides of the snap, and lines that are dragged from a ruler. Only the front drawing shows it.
class TGSnapLayer
{
public:
    explicit TGSnapLayer(TGDrawingCanvas& canvas);

    void setSnap(const SnapRecord& snap);
    TGPoint crosshairPt() const;
    /// Whether the pointer is over the canvas. The crosshair also depends on a preference.
    bool crosshairVisible() const { return mCrosshairIsVisible; }
    void setCrosshairVisible(bool visible);
    /// Hides the mark while a click would not use the snapped point.
    void setMarkVisible(bool visible);
    void invalidateIndicators();

    /// Temporary objects. After changing them, repaint the canvas.
    TGObjectList& objects() { return mObjects; }
    void reset() { mObjects.clear(); }

    void draw(TGStrokeworks* env) const;

private:
    bool showsCrosshair() const;
    void drawCrosshair(TGStrokeworks* env) const;

    TGDrawingCanvas& mCanvas;
    SnapRecord mSnap;
    bool mCrosshairIsVisible = false;
    bool mMarkIsVisible = true;
    TGObjectList mObjects;
    const Platform::NotificationObserver mWindowObserver;
};
