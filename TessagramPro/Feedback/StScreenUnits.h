#pragma once

#include "QuorCommon/TGPoint.h"
#include "Strokeworks/ScopeGuards.h"

/// Until the end of the scope, one unit of the context is one logical pixel at any zoom, and whole numbers
/// are on the edges of pixels. Then the complete state of the context is restored.
class StScreenUnits
{
public:
    explicit StScreenUnits(Platform::GraphicsContext* context);

    /// Convert between the previous units and the new ones.
    TGPoint ToScreen(TGPoint point) const { return mToScreen.map(QPointF(point)); }
    TGPoint FromScreen(TGPoint point) const { return mToScreen.inverted().map(QPointF(point)); }

private:
    StContextState mState;
    QTransform mToScreen;
};
