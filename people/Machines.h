#pragma once

#include "Sketch.h"

// All machines face right, and fit the person who rides or pushes them in the table of figures.
namespace People {

Sketch RacingBicycle();
Sketch TouringBicycle();
/// The racing bicycle, coming toward the viewer at an angle.
Sketch SlantedBicycle();
Sketch Skateboard();
Sketch Wheelchair();
Sketch Wheelbarrow();
Sketch Pushchair();
Sketch WalkBehindMower();
Sketch RideOnMower();
Sketch Scooter();
Sketch Motorcycle();
/// A large bag on the seat next to a person.
Sketch BagOnSeat();

} // namespace People
