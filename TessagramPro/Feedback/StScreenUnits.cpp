/*
 * Takes the zoom and any fraction of a pixel out of the context's transform, and keeps what was
 * taken out to convert points both ways.
 */
#include "TessagramPro/Feedback/StScreenUnits.h"

StScreenUnits::StScreenUnits(Platform::GraphicsContext* context) : mState(context)
{
    const QTransform user = context->CTM();
    const double zoom = std::hypot(user.m11(), user.m12());
    if (!std::isnormal(zoom))
        return;
    const QTransform screen(user.m11() / zoom, user.m12() / zoom, user.m21() / zoom, user.m22() / zoom,
                            std::round(user.dx()), std::round(user.dy()));
    mToScreen = user * screen.inverted();
    context->SetCTM(screen);
}
