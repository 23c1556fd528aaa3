#pragma once

#include "Sketch.h"

// All face the right. The small ones are drawn larger than life, so that their features outlast the filling
// of creases.
namespace People {

Sketch WalkingDog();
inline constexpr QPointF kCollarOfWalkingDog(8.5, 21);
Sketch SeatedDog();
Sketch FlatFacedDog();
Sketch ShaggyDog();
Sketch StandingCat();
/// Sits on an edge, and its tail hangs down.
Sketch SeatedCat();
Sketch Flamingo();

} // namespace People
