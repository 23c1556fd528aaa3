#pragma once

#include "TessagramPro/ProceduralScenario.h"

/// For tools that rotate the selection around a center. Angles are counterclockwise, as in the program.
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
    /// An asymmetrical shape.
    static TGObject Hook(double angle = 0, TGPoint centre = kApex)
    {
        return PolyShape({Turned({400, 230}, angle, centre), Turned({460, 230}, angle, centre),
                          Turned({460, 210}, angle, centre)});
    }
    /// The hook, moved along the circle without being rotated.
    static TGObject CarriedHook(double angle)
    {
        TGObject hook = Hook();
        hook.Offset(nullptr, Turned({430, 220}, angle) - TGPoint(430, 220));
        return hook;
    }
    static TGPoint OnRay(double angle) { return Turned(kApex + TGPoint(100, 0), angle); }

    /// Clicks the center, then a reference point to the right.
    EventPlayer& Beginning() { return Clicking(kApex), Clicking(OnRay(0)); }
};
