#pragma once

#include "QuorCommon/TGLine.h"

#include <optional>

class TGObject;

/// A circle that touches two shapes and so rounds the corner between them.
struct FilletCircle
{
    TGPoint centre;
    double radius = 0;
    TGPoint touch1;
    TGPoint touch2;
    TGPoint corner; ///< seen from the centre, the arc that rounds the corner lies this way

    /// Gives an arc its shape: that arc, or the rest of the circle.
    void SetArc(bool towardCorner, TGObject& arc) const;
};

// Where the radius does not fit there is no circle. `near` chooses among several.

/// Each line is kept on the side of its pick.
std::optional<FilletCircle> GetLLFillet(const TGLine& first, const TGLine& second, TGPoint firstPick,
                                        TGPoint secondPick, double radius);
/// Inside the circle when the line was picked there.
std::optional<FilletCircle> GetLCFillet(const TGLine& line, const TGRect& circle, TGPoint linePick,
                                        TGPoint circlePick, TGPoint near, double radius);
/// Inside each circle in which the other one was picked.
std::optional<FilletCircle> GetCCFillet(const TGRect& first, const TGRect& second, TGPoint firstPick,
                                        TGPoint secondPick, TGPoint near, double radius);

// The radius with which the arc follows the pointer; 0 where there is none.

double GetLLFilletRad(const TGLine& first, const TGLine& second, TGPoint firstPick, TGPoint secondPick,
                      TGPoint pointer);
double GetLCFilletRad(const TGLine& line, const TGRect& circle, TGPoint circlePick, TGPoint pointer);
double GetCCFilletRad(const TGRect& first, const TGRect& second, TGPoint firstPick, TGPoint secondPick,
                      TGPoint pointer);
