#pragma once

#include "Tessagramdb/Object/TGObject.h"

#include <vector>

// For the tools with which the user draws round or across what is meant. Distances are measured on screen.

/// The way of the pointer while the button is held.
class PointerStroke
{
public:
    /// Points that lie no farther than `step` from the one before are passed over.
    void Follow(const TGPoint& pointer, double step, double zoom);
    const std::vector<TGPoint>& Points() const { return mPoints; }

private:
    std::vector<TGPoint> mPoints;
};

/// How a marquee or a lasso is shown: thin, unfilled, in the colour of guide lines.
TGObject AreaOutline(const TGPolygonRef& area, double zoom);
