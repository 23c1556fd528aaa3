#pragma once

#include "TessagramPro/Runtime/BaseTool.h"

class FWDialog;

/// More could not be told apart, and would take minutes.
constexpr double kMostTurns = 1000;

/// The gesture of a spiral: from its centre to its outer end, and then as often round the centre as it shall
/// turn. A subclass says what is shown and placed.
class SpiralDraw : public BaseTool
{
public:
    SpiralDraw(TGPtr<TGDB> db, double turns) : BaseTool(db), mTotalAngle(360 * turns) {}

    bool ToolDraw(TGPoint click) override;

protected:
    virtual void DrawOurSpiral(TGStrokeworks* env) = 0;
    /// False when there is nothing to place.
    virtual bool PlaceOurSpiral() = 0;

    TGPoint mCentre;
    TGPoint mOuter;
    /// In degrees, clockwise from the inner end outwards; more than 360 for several turns.
    double mTotalAngle;

private:
    void Show();
    bool TypeTurns(FernEdit& edit);
};

/// Rows of the tool's options. The radius is one in the real world.
void AskForTurnsAndInnerRadius(FWDialog& dialog, double& turns, double& innerRadius);

/// Follows the pointer round the centre, turn after turn.
void SetTotAng(TGPoint outer, TGPoint centre, TGPoint pointer, double& total);
/// Of a spiral between two radii, where the share t of the way from its outer to its inner end has been gone.
double SpiralRadius(double outer, double inner, bool logarithmic, double t);
