#pragma once

#include "TessagramPro/Runtime/ToolLoop.h"

/// The loop of a stroke with a tablet's pen. With a mouse the pressure stays 1 and the angle 0, as with a pen
/// that does not tell them.
class ToolPressureLoop : public ToolLoop
{
public:
    explicit ToolPressureLoop(TGPtr<TGDB> db);

    /// Whether the pen tells how it is held.
    bool HaveTilt() const { return mHaveTilt; }
    /// From 0 to 1.
    double PenPressure() const { return mPressure; }
    /// See StylusAngle.
    double PenAngle() const { return mAngle; }

    /// The sheet stays still under a stroke.
    void BasicScroll() override {}

private:
    void GetTabletInfo(const Event& event) final;

    bool mHaveTilt = false;
    double mPressure = 1;
    double mAngle = 0;
};

/// The direction in which a pen leans, without its sense: degrees from 0 to below 180.
double StylusAngle(double tiltX, double tiltY);

/// Whether the system knows of a pen; CheckTablet asks it anew.
extern bool gWeHaveATablet;
void CheckTablet();
