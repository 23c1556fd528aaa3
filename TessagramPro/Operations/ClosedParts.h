#pragma once

#include "QuorCommon/TGLine.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// The parts into which a straight cut divides a closed shape, each closed along the cut. The pieces are
/// those of its outline, in their order. Where the cut passes through the shape more than once, as through
/// both legs of a U, several of them can bound one part.
std::vector<TGObject> ClosedParts(const TGObject& shape, const TGLine& cut, std::vector<TGObject> pieces);
