#pragma once

#include "TessagramPro/Runtime/ToolLoop.h"

/// The event loop for a stroke with the pen of a graphics tablet. With a mouse, or with a pen that does not
/// report them, the pressure stays 1 and the angle 0.
class ToolPressureLoop : public ToolLoop
{
public:
    explicit ToolPressureLoop(TGPtr<TGDB> db);

    /// Whether the pen reports its tilt.
    bool HaveTilt() const { return mHaveTilt; }
    /// From 0 to 1.
    double PenPressure() const { return mPressure; }
    /// See StylusAngle().
    double PenAngle() const { return mAngle; }

    /// The drawing must not scroll during a stroke.
    void BasicScroll() override {}

private:
    void GetTabletInfo(const Event& event) final;

    bool mHaveTilt = false;
    double mPressure = 1;
    double mAngle = 0;
};

/// Returns the direction in which a pen leans, in degrees from 0 to below 180. Opposite directions give the
/// same angle.
double StylusAngle(double tiltX, double tiltY);

/// Whether a pen is connected. CheckTablet updates this.
extern bool gWeHaveATablet;
void CheckTablet();
