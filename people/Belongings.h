#pragma once

#include "Skeleton.h"

namespace People {

/// Adds what a person carries, pulls or leads.
void DrawBelongings(Sketch& sketch, const Skeleton& bones, unsigned wear);

} // namespace People
