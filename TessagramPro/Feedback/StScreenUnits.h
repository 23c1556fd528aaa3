#pragma once

#include "QuorCommon/TGPoint.h"
#include "Strokeworks/ScopeGuards.h"

/// For a block, one unit of the context is one logical pixel, whatever the zoom, and whole numbers lie on the
/// edges of pixels. The context's whole state comes back at the end.
class StScreenUnits
{
public:
    explicit StScreenUnits(Platform::GraphicsContext* context);

    /// Between the units of before and those of the block.
    TGPoint ToScreen(TGPoint point) const { return mToScreen.map(QPointF(point)); }
    TGPoint FromScreen(TGPoint point) const { return mToScreen.inverted().map(QPointF(point)); }

private:
    StContextState mState;
    QTransform mToScreen;
};
