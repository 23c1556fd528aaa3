#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <optional>

class TGCanvasLayerFW;
class TGDB;
class TGDBCanvas;
class TGStrokeworks;

/// Temporary feedback over the canvas of a drawing, in drawing coordinates. It disappears when the buffer is
/// destroyed.
class COverlayBuffer
{
public:
    explicit COverlayBuffer(TGPtr<TGDB> db);
    /// Restricts the feedback to this part of the active drawing.
    explicit COverlayBuffer(const TGRect& area);
    virtual ~COverlayBuffer();
    COverlayBuffer(const COverlayBuffer&) = delete;
    COverlayBuffer& operator=(const COverlayBuffer&) = delete;

    /// Starts an empty frame, which replaces the previous one when it is ended.
    virtual void RefreshAndBeginDrawing();
    /// Continues the frame that is shown. Returns false if that is not possible, and everything must be drawn
    /// again.
    bool ContinueDrawing();
    virtual void EndDrawingAndUpdateScreen();
    /// Starts a frame if none has been started. Returns null if there is no canvas.
    TGStrokeworks* Strokeworks();

    /// Empty if there is no canvas.
    TGRect Bounds() const;
    /// Clears a part of the current frame.
    void Clear(const TGRect& rect);
    void Clear() { Clear(Bounds()); }

private:
    bool Take(TGStrokeworks* frame);

    TGPtr<TGDBCanvas> mCanvas;
    TGCanvasLayerFW* mLayer = nullptr; // owned by the canvas, and deleted with it
    TGStrokeworks* mFrame = nullptr;
    std::optional<TGRect> mArea;
};
