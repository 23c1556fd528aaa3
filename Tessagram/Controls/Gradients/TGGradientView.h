#pragma once

#include "Tessagram/Controls/Gradients/GradientControl.h"

class TGStrokeworks;

/// Shows a gradient. Dragging sets the direction of a linear gradient, or the origin of a radial one.
class TGGradientView : public GradientControl
{
protected:
    void paintEvent(QPaintEvent*) override;
    bool mouseDown(const TGPoint& point, bool isDoubleClick) override;
    bool dragTo(const TGPoint& point, TGGradientData& data) const override;

private:
    void drawGradientIndicator(const TGGradientData& data, TGStrokeworks* env) const;
};

/// Points a linear gradient from the center of the bounds to the point; Shift limits it to the drawing's
/// constrain angles. Moves the origin of a radial gradient to the point. The drawing may be null.
void AimGradient(TGGradientData& data, const TGRect& bounds, TGPoint point, TGPtr<TGDB> db);
