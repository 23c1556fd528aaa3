#pragma once

#include "QuorCommon/TGLine.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Returns the parts into which a straight cut divides a closed shape, each closed along the cut. `pieces`
/// are the pieces of the shape's outline, in order. If the cut passes through the shape more than once, as
/// through both legs of a U, a part can consist of several pieces.
std::vector<TGObject> ClosedParts(const TGObject& shape, const TGLine& cut, std::vector<TGObject> pieces);
