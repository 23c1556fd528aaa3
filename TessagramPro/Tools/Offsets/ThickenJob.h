#pragma once

#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

/// Converts an object to a thick shape. The object is its axis, or one of its edges.
struct ThickenJob
{
    /// A line becomes a rectangle. Other objects with parallels become a closed polygon that leads along one
    /// side and back along the other, or an empty object if neither side has room. Objects without parallels
    /// don't change the result.
    void ThickenObj(const TGObject& source, TGObject& result) const;

    aParOffSpec spec;      ///< the thickness, and the side to which it grows
    bool oneWay = true;    ///< or else the shape grows to both sides by this thickness
    bool solidFill = true; ///< with the color and pattern of the pen
};
