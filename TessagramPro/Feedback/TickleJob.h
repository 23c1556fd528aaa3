#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGStrokeworks;

/// One step of a tool's hover procedure, which shows what a click would do. All tools draw into one picture,
/// over one drawing at a time; while it shows something, the long crosshair is off.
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
    /// Whether the point or the view is another than that of the picture.
    bool NeedsUpdate(const TGPoint& point) const;
    void BeginDrawing(const TGPoint& point);
    TGStrokeworks* Env();
    void EndDrawing();

    /// A new picture, if the unsnapped pointer needs one.
    template <typename Draw>
    void Show(Draw&& draw)
    {
        if (const TGPoint point = Pointer(); NeedsUpdate(point)) {
            BeginDrawing(point);
            draw(Env());
            EndDrawing();
        }
    }

    /// For a picture that is dear and the same all over an object: it stays until the object, the view or a
    /// key is another.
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

    /// There is nothing to show at this point.
    void CleanUpDrawing(const TGPoint& point);
    void CleanUpDrawing();
    /// Also gives the picture back.
    void ClearDrawing();

private:
    TGPoint Pointer() const;
    bool ShowsObject(const TGObjectSpec& object) const;
    void RememberObject(const TGObjectSpec& object);

    TGPtr<TGDB> mDB;
    bool mActive;
};

void ShutDownGTickleBuffer();
/// The next step draws anew, though the pointer has not moved.
void BozoGTickleBufferLastGhost();
/// Empties the picture, if there is one.
void CleanUpGTickleBuffer();
void RestoreCrosshairForTickle();
