#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <functional>

class QTransform;
class TGDB;
class TGStrokeworks;

namespace Platform {
class GraphicsContext;
}

/// A drawing's window in dock coordinates: logical pixels, x from its left edge and y upwards from its bottom
/// edge. Docks and strips of favourites go through it, and so keep their size and their place at every zoom
/// and scroll position.
class DockView
{
public:
    explicit DockView(TGPtr<TGDB> db);

    /// Its middle lies on the edge of a pixel.
    const TGRect& Rect() const { return mRect; }
    /// Unsnapped.
    TGPoint Pointer() const { return mPointer; }

    /// Calls `draw` with the context of the feedback, in pixels with y downwards, and the transform that
    /// leads there from dock coordinates.
    void Draw(TGStrokeworks* env,
              const std::function<void(Platform::GraphicsContext*, const QTransform*)>& draw) const;

private:
    TGPoint mCorner; ///< the lower left one, in the drawing
    TGRect mRect;
    TGPoint mPointer;
};
