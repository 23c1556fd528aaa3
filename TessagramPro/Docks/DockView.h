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

/// The view of a drawing in dock coordinates: logical pixels, with x from its left edge, and y upward from
/// its bottom edge. Docks and rows of favorites use it to keep their size and position at any zoom and scroll
/// position.
class DockView
{
public:
    explicit DockView(TGPtr<TGDB> db);

    /// Its center is on the edge of a pixel.
    const TGRect& Rect() const { return mRect; }
    /// The unsnapped pointer.
    TGPoint Pointer() const { return mPointer; }

    /// Calls `draw` with the graphics context of the feedback, in pixels with y downward, and with the
    /// transform from dock coordinates to this context.
    void Draw(TGStrokeworks* env,
              const std::function<void(Platform::GraphicsContext*, const QTransform*)>& draw) const;

private:
    TGPoint mCorner; ///< the lower left corner of the view, in the drawing
    TGRect mRect;
    TGPoint mPointer;
};
