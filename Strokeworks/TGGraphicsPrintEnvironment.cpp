/*
 * Configures drawing at zoom 1 for paper.
 */
#include "Strokeworks/TGGraphicsPrintEnvironment.h"

TGGraphicsPrintEnvironment::TGGraphicsPrintEnvironment(Platform::GraphicsContext* context,
                                                       double minimumThinLine)
    : TGStrokeworks(context, 1, true, minimumThinLine)
{
    constexpr double kRightAngleMiter = 1.414;
    SetFlushContextDrawing(true);
    // mWasGreeking already holds the earlier setting, because member initializers run before this
    // body.
    SetGreeking(false);
    SetStrokeAdjust(0);
    SetMiterLimit(kRightAngleMiter);
}
