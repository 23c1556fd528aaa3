#pragma once

#include "QuorCommon/TGLine.h"

#include <optional>

class TGObject;

/// A circle that touches two shapes, and can round the corner between them.
struct FilletCircle
{
    TGPoint centre;
    double radius = 0;
    TGPoint touch1;
    TGPoint touch2;
    TGPoint corner; ///< the arc that rounds the corner is on this side of the center

    /// Sets `arc` to the arc that rounds the corner, or to the rest of the circle.
    void SetArc(bool towardCorner, TGObject& arc) const;
};

// Return nothing if the radius doesn't fit. Of several circles, return the one centered nearest to `near`.

/// Keeps each line on the side where it was picked.
std::optional<FilletCircle> GetLLFillet(const TGLine& first, const TGLine& second, TGPoint firstPick,
                                        TGPoint secondPick, double radius);
/// The fillet is inside the circle if the line was picked there.
std::optional<FilletCircle> GetLCFillet(const TGLine& line, const TGRect& circle, TGPoint linePick,
                                        TGPoint circlePick, TGPoint near, double radius);
/// The fillet is inside a circle if the other circle was picked there.
std::optional<FilletCircle> GetCCFillet(const TGRect& first, const TGRect& second, TGPoint firstPick,
                                        TGPoint secondPick, TGPoint near, double radius);

// Return the radius for an arc that follows the pointer, or 0 if there is none.

double GetLLFilletRad(const TGLine& first, const TGLine& second, TGPoint firstPick, TGPoint secondPick,
                      TGPoint pointer);
double GetLCFilletRad(const TGLine& line, const TGRect& circle, TGPoint circlePick, TGPoint pointer);
double GetCCFilletRad(const TGRect& first, const TGRect& second, TGPoint firstPick, TGPoint secondPick,
                      TGPoint pointer);
