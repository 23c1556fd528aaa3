#pragma once

#include "Sketch.h"

// All animals face right. Small ones are drawn larger than life: otherwise their features would disappear
// when TraceOutline() fills creases.
namespace People {

Sketch WalkingDog();
inline constexpr QPointF kCollarOfWalkingDog(8.5, 21);
Sketch SeatedDog();
Sketch FlatFacedDog();
Sketch ShaggyDog();
Sketch StandingCat();
/// A cat that sits on an edge, with its tail hanging down.
Sketch SeatedCat();
Sketch Flamingo();

} // namespace People
