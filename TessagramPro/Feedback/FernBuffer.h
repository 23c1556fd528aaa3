#pragma once

#include "Tessagramdb/Drawing/COverlayBuffer.h"

#include <memory>

/// A tool's feedback over the drawing, for as long as the overlay lives. Each frame replaces the one before
/// as a whole, is drawn in drawing coordinates at the zoom of the moment, and costs what it covers. Every
/// overlay has a picture of its own, and may outlive its drawing.
class TGToolOverlay
{
public:
    explicit TGToolOverlay(TGPtr<TGDB> db);
    virtual ~TGToolOverlay();

    /// A frame that is under way is dropped.
    void BeginDrawing();
    /// Goes on with the frame that is shown. False when that cannot be: then it has to be drawn anew.
    bool ContinueDrawing();
    /// Begins a frame if none is under way. Never null: without a canvas it paints into nothing.
    TGStrokeworks* Strokeworks();
    void EndDrawing();

    TGPtr<TGDB> DB() const { return mDB; }

private:
    struct Nowhere;

    TGPtr<TGDB> mDB;
    COverlayBuffer mPicture;
    std::unique_ptr<Nowhere> mNowhere;
};

/// The overlay under the name that the tools use.
class FernBuffer : public TGToolOverlay
{
public:
    using TGToolOverlay::TGToolOverlay;

    void RefreshAndBeginDrawing() { BeginDrawing(); }
    void EndDrawingAndUpdateScreen() { EndDrawing(); }

    /// One whole frame:  buffer.Show([&](TGStrokeworks* env) { … });
    template <typename Draw>
    void Show(Draw&& draw)
    {
        BeginDrawing();
        draw(Strokeworks());
        EndDrawing();
    }
    /// Adds to the frame that is shown; false when that cannot be.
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
