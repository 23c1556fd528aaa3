#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGStrokeworks;

/// One step of a tool's hover procedure, which shows what a click would do. All tools share one overlay, on
/// one drawing at a time. While it shows something, the long crosshair is hidden.
///
///     TickleJob job(db, active);
///     if (!active)
///         return job.ClearDrawing();
///     job.Show([&](TGStrokeworks* env) { … });
class TickleJob
{
public:
    TickleJob(TGPtr<TGDB> db, bool active);

    bool Active() const { return mActive; }
    /// Whether the point or the view has changed since the last frame.
    bool NeedsUpdate(const TGPoint& point) const;
    void BeginDrawing(const TGPoint& point);
    TGStrokeworks* Env();
    void EndDrawing();

    /// Draws a new frame if the pointer or the view has changed. Uses the unsnapped pointer.
    template <typename Draw>
    void Show(Draw&& draw)
    {
        if (const TGPoint point = Pointer(); NeedsUpdate(point)) {
            BeginDrawing(point);
            draw(Env());
            EndDrawing();
        }
    }

    /// For a preview that is slow to draw and the same everywhere on an object. It is only drawn again if the
    /// object, the view or a key changes.
    template <typename Draw>
    void ShowOnObject(const TGObjectSpec& object, Draw&& draw)
    {
        if (!ShowsObject(object)) {
            BeginDrawing(Pointer());
            draw(Env());
            EndDrawing();
            RememberObject(object);
        }
    }

    /// Clears the overlay, if there is nothing to show at this point.
    void CleanUpDrawing(const TGPoint& point);
    void CleanUpDrawing();
    /// Also deletes the overlay.
    void ClearDrawing();

private:
    TGPoint Pointer() const;
    bool ShowsObject(const TGObjectSpec& object) const;
    void RememberObject(const TGObjectSpec& object);

    TGPtr<TGDB> mDB;
    bool mActive;
};

void ShutDownGTickleBuffer();
/// The next step draws again, even if the pointer has not moved.
void BozoGTickleBufferLastGhost();
/// Clears the overlay, if there is one.
void CleanUpGTickleBuffer();
void RestoreCrosshairForTickle();
