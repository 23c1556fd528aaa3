#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Whether the object has a single outline that is closed.
bool IsClosedShape(const TGObject& object);

/// Whether a closed shape lies entirely inside or entirely outside the fence, so that the fence does not cut
/// it. Its outline may run along the fence.
bool LiesOnOneSide(const TGObject& shape, const TGRect& fence);

/// Closes the open pieces into which a fence has cut a filled closed shape. They continue along the fence and
/// around its corners; pieces that enclose one area together are joined. The pieces of any other object are
/// returned unchanged.
std::vector<TGObject> ClosedAlongFence(const TGObject& whole, std::vector<TGObject> pieces,
                                       const TGRect& fence);
