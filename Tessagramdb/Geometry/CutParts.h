#pragma once

#include "QuorCommon/TGLine.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Joins the pieces that belong to the same part after a straight cut through a closed shape. If the cut
/// passes through the shape more than once, as through both legs of a U, a part can consist of several pieces
/// of the outline. `pieces` are all of them, in order. Joined pieces are closed along the cut, all others stay
/// open there.
std::vector<TGObject> JoinedParts(const TGObject& shape, const TGLine& cut, std::vector<TGObject> pieces);
