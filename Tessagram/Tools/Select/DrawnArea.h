#pragma once

#include "Tessagramdb/Object/TGObject.h"

#include <vector>

// For tools with which the user draws around or across objects. Distances are measured on the screen.

/// The path of the pointer while the button is held.
class PointerStroke
{
public:
    /// Ignores points that are no farther than `step` from the previous one.
    void Follow(const TGPoint& pointer, double step, double zoom);
    const std::vector<TGPoint>& Points() const { return mPoints; }

private:
    std::vector<TGPoint> mPoints;
};

/// The outline of a marquee or a lasso: thin, without a fill, in the color of guide lines.
TGObject AreaOutline(const TGPolygonRef& area, double zoom);
