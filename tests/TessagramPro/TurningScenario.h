#pragma once

#include "TessagramPro/ProceduralScenario.h"

/// For the tools that turn the selection about an apex. Angles count counter-clockwise, as the user's do.
class TurningScenario : public ProceduralScenario
{
protected:
    static constexpr TGPoint kApex{300, 250};

    static TGPoint Turned(TGPoint point, double angle, TGPoint centre = kApex)
    {
        const double cosine = std::cos(DegToRad(angle)), sine = std::sin(DegToRad(angle));
        const TGPoint arm = point - centre;
        return centre + TGPoint(arm.h * cosine + arm.v * sine, arm.v * cosine - arm.h * sine);
    }
    /// A lopsided figure.
    static TGObject Hook(double angle = 0, TGPoint centre = kApex)
    {
        return PolyShape({Turned({400, 230}, angle, centre), Turned({460, 230}, angle, centre),
                          Turned({460, 210}, angle, centre)});
    }
    /// The same, taken round without turning.
    static TGObject CarriedHook(double angle)
    {
        TGObject hook = Hook();
        hook.Offset(nullptr, Turned({430, 220}, angle) - TGPoint(430, 220));
        return hook;
    }
    static TGPoint OnRay(double angle) { return Turned(kApex + TGPoint(100, 0), angle); }

    /// The apex, and a first ray to the right.
    EventPlayer& Beginning() { return Clicking(kApex), Clicking(OnRay(0)); }
};
