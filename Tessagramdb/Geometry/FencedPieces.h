#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Whether it has one outline, without ends.
bool IsClosedShape(const TGObject& object);

/// A fence has cut a filled closed shape into open pieces, and the fill of each goes straight from its one
/// end to the other. That is right along one side of the fence. Pieces that end on two sides go on along the
/// fence, through its corners, and are closed; where several bound one area, they are joined. The others, and
/// the pieces of any other object, stay as they are.
std::vector<TGObject> ClosedAlongFence(const TGObject& whole, std::vector<TGObject> pieces,
                                       const TGRect& fence);
