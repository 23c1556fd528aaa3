#pragma once

#include "Tessagram/Controls/Gradients/GradientControl.h"

class TGStrokeworks;

/// Shows a gradient. A drag in it sets the direction of a linear one and the origin of a radial one.
class TGGradientView : public GradientControl
{
protected:
    void paintEvent(QPaintEvent*) override;
    bool mouseDown(const TGPoint& point, bool isDoubleClick) override;
    bool dragTo(const TGPoint& point, TGGradientData& data) const override;

private:
    void drawGradientIndicator(const TGGradientData& data, TGStrokeworks* env) const;
};

/// Turns a linear gradient from the middle of the bounds towards the point, along the drawing's constrain
/// angles while Shift is held; puts the origin of a radial one on the point. The drawing may be missing.
void AimGradient(TGGradientData& data, const TGRect& bounds, TGPoint point, TGPtr<TGDB> db);
