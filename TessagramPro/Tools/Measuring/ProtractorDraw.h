#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// An angle that the protractor shows.
struct MeasuredAngle
{
    TGPoint centre;
    TGPoint firstRay; ///< not used for an ellipse, which is measured from its own axis
    TGPoint pointer;
    TGObject shape; ///< the arc that was swept, or the ellipse
    double angle = 0;
    bool onEllipse = false;
};
void DrawMeasuredAngle(TGPtr<TGDB> db, TGStrokeworks* env, const MeasuredAngle& measured);

/// Measures the angle between two rays. Adds a point to the drawing if the angle was typed.
class ProtractorDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

    /// The measured angle, if nothing was added to the drawing.
    std::optional<MeasuredAngle> measured;

protected:
    /// Shows the angle and lets the user type it.
    Typing ShowAndEdit(MeasuredAngle& angle, FernEdit& edit, const std::function<void()>& follow);
    void Finish(const MeasuredAngle& angle, Ending ending, TGPoint typedPoint);
};

/// Measures angles around an ellipse, arc or circle under the press. For a circle that is seen at an angle,
/// gives the true angle.
class EllipseProtractorDraw : public ProtractorDraw
{
public:
    using ProtractorDraw::ProtractorDraw;

    bool ToolDraw(TGPoint click) override;
};
