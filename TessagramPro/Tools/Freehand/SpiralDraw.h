#pragma once

#include "TessagramPro/Runtime/BaseTool.h"

class FWDialog;

/// More turns couldn't be told apart, and would take minutes to draw.
constexpr double kMostTurns = 1000;

/// The gesture of a spiral: from its center to its outer end, and then once around the center for each turn.
/// Subclasses show and place the spiral.
class SpiralDraw : public BaseTool
{
public:
    SpiralDraw(TGPtr<TGDB> db, double turns) : BaseTool(db), mTotalAngle(360 * turns) {}

    bool ToolDraw(TGPoint click) override;

protected:
    virtual void DrawOurSpiral(TGStrokeworks* env) = 0;
    /// Returns false if there is nothing to place.
    virtual bool PlaceOurSpiral() = 0;

    TGPoint mCentre;
    TGPoint mOuter;
    /// In degrees, clockwise from the inner end outward; more than 360 for several turns.
    double mTotalAngle;

private:
    void Show();
    bool TypeTurns(FernEdit& edit);
};

/// Adds rows to the tool's options. The radius is a real-world length.
void AskForTurnsAndInnerRadius(FWDialog& dialog, double& turns, double& innerRadius);

/// Updates the total angle as the pointer moves around the center, turn after turn.
void SetTotAng(TGPoint outer, TGPoint centre, TGPoint pointer, double& total);
/// Returns the radius of a spiral at t, from 0 at its outer end to 1 at its inner end.
double SpiralRadius(double outer, double inner, bool logarithmic, double t);
