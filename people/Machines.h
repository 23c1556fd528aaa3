#pragma once

#include "Sketch.h"

// All head to the right, and are built round the person who rides or pushes them in the table of figures.
namespace People {

Sketch RacingBicycle();
Sketch TouringBicycle();
/// The racing bicycle, coming towards the viewer at a slant.
Sketch SlantedBicycle();
Sketch Skateboard();
Sketch Wheelchair();
Sketch Wheelbarrow();
Sketch Pushchair();
Sketch WalkBehindMower();
Sketch RideOnMower();
Sketch Scooter();
Sketch Motorcycle();
/// A large bag on the seat beside somebody.
Sketch BagOnSeat();

} // namespace People
