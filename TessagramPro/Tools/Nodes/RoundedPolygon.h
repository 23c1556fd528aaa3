#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <optional>

class TGObject;

/// The polygon that a path with rounded corners was drawn as.
struct RoundedPolygon
{
    /// Of a Bezier that is nothing but straight legs with arcs between them, as aAuxPolySet makes it.
    static std::optional<RoundedPolygon> Of(const TGObject& path);
    /// Rounds the corners of a polygon, which stays the same object.
    static void Round(TGObject& polygon, double radius);

    TGPolygonRef corners;
    double radius; ///< on paper; arcs between short legs have a smaller one
};
