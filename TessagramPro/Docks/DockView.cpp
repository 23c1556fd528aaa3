/*
 * Records the size, corner and pointer of a drawing's view once, at construction, and later maps
 * dock coordinates to the feedback context. An object doesn't follow later scrolling, zooming or
 * pointer moves.
 */
#include "TessagramPro/Docks/DockView.h"

#include "TessagramPro/Feedback/StScreenUnits.h"
#include "TessagramPro/Icons/IconPaths.h"
#include "Tessagramdb/DB/TGDB.h"

DockView::DockView(TGPtr<TGDB> db)
{
    const TGRect view = db->ViewRect();
    const double zoom = db->Zoom();
    const TGPoint size = view.Size() * zoom;
    // The sum is not finite if either part isn't. The members then keep their defaults.
    if (!std::isfinite(size.h + size.v)) // the drawing has been closed
        return;
    mCorner = view.BottomLeft();
    // A width of 801 becomes 800, with its center at 400.
    mRect = {0, 0, 2 * std::floor(std::round(size.h) / 2), std::round(size.v)};
    const TGPoint pointer = (db->UnsnappedPt() - mCorner) * zoom;
    mPointer = {pointer.h, -pointer.v};
}

void DockView::Draw(TGStrokeworks* env,
                    const std::function<void(Platform::GraphicsContext*, const QTransform*)>& draw) const
{
    Platform::GraphicsContext* const context = env->Context();
    if (!context)
        return;
    const StScreenUnits screen(context);
    // Resets whatever previous feedback has set.
    context->SetAlpha(1);
    context->SetAntialias(true);
    context->SetDash({});
    context->RemoveShadow();
    const TGPoint corner = screen.ToScreen(mCorner);
    // Rounding the corner keeps whole dock coordinates on whole pixels.
    const QTransform transform = TranslateScale(std::round(corner.h), std::round(corner.v), 1, -1);
    draw(context, &transform);
}
