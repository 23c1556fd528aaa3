#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Snap/SnapRecord.h"

class TGDrawingCanvas;
class TGStrokeworks;

/// What a canvas shows over everything else while the user chooses a place: the crosshair, the mark and the
/// guides of the snap, and the lines that are being dragged out of a ruler. Only the drawing in front shows
/// it.
class TGSnapLayer
{
public:
    explicit TGSnapLayer(TGDrawingCanvas& canvas);

    void setSnap(const SnapRecord& snap);
    TGPoint crosshairPt() const;
    /// The pointer is over the canvas. The crosshair also needs its preference.
    bool crosshairVisible() const { return mCrosshairIsVisible; }
    void setCrosshairVisible(bool visible);
    /// Off while a click would not take the point that the snap marks.
    void setMarkVisible(bool visible);
    void invalidateIndicators();

    /// Scratch objects; whoever changes them asks the canvas to redraw.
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
