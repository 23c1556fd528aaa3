#pragma once

#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

/// Makes an outlined shape of an object that becomes its axis, or one of its edges.
struct ThickenJob
{
    /// A line becomes a rectangle; all else with parallels a closed polygon that runs out along one side and
    /// back along the other. It is empty where no side has room. Other kinds leave the result alone.
    void ThickenObj(const TGObject& source, TGObject& result) const;

    aParOffSpec spec;      ///< the thickness, and the side to which it grows
    bool oneWay = true;    ///< else by as much to the other side too
    bool solidFill = true; ///< with the pen's colour and pattern
};
