#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Whether it has one outline, without ends.
bool IsClosedShape(const TGObject& object);

/// Whether a closed shape is no matter for the fence: it lies within or outside, though its outline may run
/// along the fence.
bool LiesOnOneSide(const TGObject& shape, const TGRect& fence);

/// A fence has cut a filled closed shape into open pieces. They go on along the fence, through its corners,
/// and are closed; where several bound one area, they are joined. The pieces of any other object stay as they
/// are.
std::vector<TGObject> ClosedAlongFence(const TGObject& whole, std::vector<TGObject> pieces,
                                       const TGRect& fence);
