#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <optional>

class TGCanvasLayerFW;
class TGDB;
class TGDBCanvas;
class TGStrokeworks;

/// Feedback over a drawing's canvas, in drawing coordinates, for as long as the buffer lives.
class COverlayBuffer
{
public:
    explicit COverlayBuffer(TGPtr<TGDB> db);
    /// Over this part of the active drawing.
    explicit COverlayBuffer(const TGRect& area);
    virtual ~COverlayBuffer();
    COverlayBuffer(const COverlayBuffer&) = delete;
    COverlayBuffer& operator=(const COverlayBuffer&) = delete;

    /// An empty frame, which replaces the one before when it is ended.
    virtual void RefreshAndBeginDrawing();
    /// Goes on with the frame that is shown. False when that cannot be: then it has to be drawn anew.
    bool ContinueDrawing();
    virtual void EndDrawingAndUpdateScreen();
    /// Begins a frame if none is under way. Null without a canvas.
    TGStrokeworks* Strokeworks();

    /// Empty without a canvas.
    TGRect Bounds() const;
    /// In the frame that is under way.
    void Clear(const TGRect& rect);
    void Clear() { Clear(Bounds()); }

private:
    bool Take(TGStrokeworks* frame);

    TGPtr<TGDBCanvas> mCanvas;
    TGCanvasLayerFW* mLayer = nullptr; // the canvas's own, and gone with it
    TGStrokeworks* mFrame = nullptr;
    std::optional<TGRect> mArea;
};
