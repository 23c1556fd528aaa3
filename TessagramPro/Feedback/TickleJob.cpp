/*
 * Keeps one overlay for hover feedback in a global pointer, and with it the point, view and object
 * of its last frame. Jobs compare these with the current state to decide whether to draw. A frame
 * runs from BeginDrawing() through Env() to EndDrawing(), and RememberObject() has to follow it,
 * because beginning a frame forgets the object. BufferOn() creates or replaces the overlay on
 * demand, so even a question such as NeedsUpdate() can do so.
 */
#include "TessagramPro/Feedback/TickleJob.h"

#include "Platform/Defaults.h"
#include "TessagramPro/Feedback/FernBuffer.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

struct TickleBuffer : FernBuffer
{
    using FernBuffer::FernBuffer;

    void CleanUp()
    {
        // Repeated calls clear just once, until EndDrawing() sets the flag again.
        if (std::exchange(isDrawn, false))
            Clear();
        lastPoint.reset();
    }

    std::optional<TGPoint> lastPoint;
    TGRect lastView;
    std::optional<TGObjectSpec> lastObject; ///< set if the frame is valid everywhere on this object
    bool isDrawn = false;
};

// Plain pointers that are never deleted at exit, since the canvas and the preferences may be destroyed first.
TickleBuffer* gTickleBuffer = nullptr;
Platform::TemporaryDefault* gCrosshairOff = nullptr;

/// Replaces an overlay that belongs to another drawing, or to a closed one.
TickleBuffer& BufferOn(TGPtr<TGDB> db)
{
    if (gTickleBuffer && gTickleBuffer->DB() != db)
        ShutDownGTickleBuffer();
    if (!gTickleBuffer)
        gTickleBuffer = new TickleBuffer(db);
    return *gTickleBuffer;
}

void Remember(TGPtr<TGDB> db, const TGPoint& point)
{
    BufferOn(db).lastPoint = point;
    BufferOn(db).lastView = db->ViewRect();
    BufferOn(db).lastObject.reset();
}

} // namespace

TickleJob::TickleJob(TGPtr<TGDB> db, bool active) : mDB(db), mActive(active) {}

TGPoint TickleJob::Pointer() const
{
    return mDB->UnsnappedPt();
}

bool TickleJob::NeedsUpdate(const TGPoint& point) const
{
    const TickleBuffer& buffer = BufferOn(mDB);
    return buffer.lastPoint != point || buffer.lastView != mDB->ViewRect();
}

bool TickleJob::ShowsObject(const TGObjectSpec& object) const
{
    const TickleBuffer& buffer = BufferOn(mDB);
    return buffer.lastPoint && buffer.lastObject == object && buffer.lastView == mDB->ViewRect();
}

void TickleJob::RememberObject(const TGObjectSpec& object)
{
    BufferOn(mDB).lastObject = object;
}

void TickleJob::BeginDrawing(const TGPoint& point)
{
    // Comes before the crosshair is hidden: if the drawing has changed, this replaces the overlay,
    // which also ends the crosshair override.
    Remember(mDB, point);
    // Later frames keep the first override, as a second would overwrite the only pointer to it.
    if (TGUserDefaults::CrosshairOn() && !gCrosshairOff)
        gCrosshairOff = new Platform::TemporaryDefault(u"TX10_CrosshairOn"_qs, false);
    BufferOn(mDB).RefreshAndBeginDrawing();
}

TGStrokeworks* TickleJob::Env()
{
    return BufferOn(mDB).Strokeworks();
}

void TickleJob::EndDrawing()
{
    BufferOn(mDB).EndDrawingAndUpdateScreen();
    BufferOn(mDB).isDrawn = true;
}

void TickleJob::CleanUpDrawing(const TGPoint& point)
{
    // Has to come first, since it forgets the point. The point is then stored so that
    // NeedsUpdate() stays false until the pointer or the view moves.
    CleanUpGTickleBuffer();
    Remember(mDB, point);
}

void TickleJob::CleanUpDrawing()
{
    CleanUpGTickleBuffer();
}

void TickleJob::ClearDrawing()
{
    ShutDownGTickleBuffer();
}

void ShutDownGTickleBuffer()
{
    delete std::exchange(gTickleBuffer, nullptr);
    RestoreCrosshairForTickle();
}

void BozoGTickleBufferLastGhost()
{
    // The pixels stay until the next frame. Without a point, NeedsUpdate() and ShowsObject() both
    // call for one.
    if (gTickleBuffer)
        gTickleBuffer->lastPoint.reset();
}

void CleanUpGTickleBuffer()
{
    if (gTickleBuffer)
        gTickleBuffer->CleanUp();
    RestoreCrosshairForTickle();
}

void RestoreCrosshairForTickle()
{
    delete std::exchange(gCrosshairOff, nullptr);
}
