/*
 * Draws an image on a white square at each point, with the square laid out in pixels and then
 * divided by the zoom.
 */
#include "Tessagramdb/Drawing/HighlightedPoints.h"

#include "Strokeworks/PixMap.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Selection/MarkedPoints.h"

void DrawHighLightedPt(TGStrokeworks* env, TGPoint point, TGPoint offset)
{
    DrawHighLightedPts(env, {&point, 1}, offset);
}

void DrawHighLightedPts(TGStrokeworks* env, std::span<const TGPoint> points, TGPoint offset)
{
    constexpr double kHalfSize = 4.5; // pixels
    const StGraphicsState state(env);
    env->PenNormal();
    env->SetFillColor(TGWhiteColor());
    const QImage mark = GetHighlightedPts()->Image();
    for (const TGPoint& point : points) {
        // At zoom 2, a coordinate of 10 becomes 20 and the square spans 15.5 to 24.5. GridFit()
        // has to run before the division, while the units are pixels.
        TGRect square((point + offset) * env->Zoom(), kHalfSize, kHalfSize);
        square.GridFit(false);
        env->FillRect(square / env->Zoom());
        env->DrawImage(mark, square / env->Zoom());
    }
}
