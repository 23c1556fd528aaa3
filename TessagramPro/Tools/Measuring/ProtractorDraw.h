#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// An angle as the protractor shows it.
struct MeasuredAngle
{
    TGPoint centre;
    TGPoint firstRay; ///< not of an ellipse, which is measured from its own axis
    TGPoint pointer;
    TGObject shape; ///< the arc that was swept, or the ellipse
    double angle = 0;
    bool onEllipse = false;
};
void DrawMeasuredAngle(TGPtr<TGDB> db, TGStrokeworks* env, const MeasuredAngle& measured);

/// Measures from a first ray to a second one. It leaves a point in the drawing where the angle was typed.
class ProtractorDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

    /// When nothing in the drawing tells it.
    std::optional<MeasuredAngle> measured;

protected:
    /// Shows the angle and lets the user type it.
    Typing ShowAndEdit(MeasuredAngle& angle, FernEdit& edit, const std::function<void()>& follow);
    void Finish(const MeasuredAngle& angle, Ending ending, TGPoint typedPoint);
};

/// Measures round an ellipse, an arc or a circle that is pressed on. Of a circle that is seen aslant it gives
/// the true angle.
class EllipseProtractorDraw : public ProtractorDraw
{
public:
    using ProtractorDraw::ProtractorDraw;

    bool ToolDraw(TGPoint click) override;
};
