#pragma once

#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

#include <vector>

/// What becomes of a corner at which the path all but turns back, so that its mitre would be a long spike.
enum class aSharpCorner {
    mitred,  ///< it is the tip that a person drew
    squared, ///< it is a cusp of a curve
};

/// How many legs ahead the first three clip levels look.
extern short gLowClipNbr;
extern short gMedClipNbr;
extern short gHighClipNbr;

/// The parallel of a path, running the same way. A closed one begins and ends with the same point, whether or
/// not the source repeats its first. Empty where every leg would have to run backwards.
std::vector<TGPoint> OffsetPath(const aParOffSpec& spec, const std::vector<TGPoint>& path, bool closed,
                                aSharpCorner sharp);
