#pragma once

#include "Tessagramdb/Drawing/COverlayBuffer.h"

#include <memory>

/// A tool's feedback over the drawing, which is visible until the overlay is destroyed. Each frame replaces
/// the previous one completely, and is drawn in drawing coordinates at the current zoom. The cost of a frame
/// depends on the area that it covers. Each overlay has its own image, and may outlive its drawing.
class TGToolOverlay
{
public:
    explicit TGToolOverlay(TGPtr<TGDB> db);
    virtual ~TGToolOverlay();

    /// Starts a new frame. Discards a frame that is not finished.
    void BeginDrawing();
    /// Continues the visible frame. Returns false if that is not possible. The frame must then be drawn
    /// again.
    bool ContinueDrawing();
    /// Starts a frame if necessary. Never returns null: without a canvas, drawing has no effect.
    TGStrokeworks* Strokeworks();
    void EndDrawing();

    TGPtr<TGDB> DB() const { return mDB; }

private:
    struct Nowhere;

    TGPtr<TGDB> mDB;
    COverlayBuffer mPicture;
    std::unique_ptr<Nowhere> mNowhere;
};

/// The overlay under the name that tools use.
class FernBuffer : public TGToolOverlay
{
public:
    using TGToolOverlay::TGToolOverlay;

    void RefreshAndBeginDrawing() { BeginDrawing(); }
    void EndDrawingAndUpdateScreen() { EndDrawing(); }

    /// Draws a complete frame:  buffer.Show([&](TGStrokeworks* env) { … });
    template <typename Draw>
    void Show(Draw&& draw)
    {
        BeginDrawing();
        draw(Strokeworks());
        EndDrawing();
    }
    /// Adds to the visible frame. Returns false if that is not possible.
    template <typename Draw>
    bool Add(Draw&& draw)
    {
        if (!ContinueDrawing())
            return false;
        draw(Strokeworks());
        EndDrawing();
        return true;
    }
    void Clear()
    {
        BeginDrawing();
        EndDrawing();
    }
};
