#pragma once

#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

#include <vector>

/// What to do with a corner at which the path almost turns back, so that its miter would be a long spike.
enum class aSharpCorner {
    mitred,  ///< keep the miter: it is a tip that the user drew
    squared, ///< cut it off: it is a cusp of a curve
};

/// How many legs ahead the first three clip levels search for loops.
extern short gLowClipNbr;
extern short gMedClipNbr;
extern short gHighClipNbr;

/// Returns the parallel of a path, in the same direction. A closed parallel starts and ends with the same
/// point, even if the source doesn't repeat its first one. Returns nothing if all legs would run backward.
std::vector<TGPoint> OffsetPath(const aParOffSpec& spec, const std::vector<TGPoint>& path, bool closed,
                                aSharpCorner sharp);
