#pragma once

#include "Tessagramdb/Object/TGObject.h"

class TGStretchHandlerBase;

// A linked offset object is stretched with the handles of its base, and the copies follow. If the base is a
// polygon or a path, the object has the handles of a group, and is stretched as a whole.

/// If the object has the handles of its base, returns a copy of the base, in reshape mode if the object is.
/// Otherwise returns an empty object.
TGObject HandledPart(const TGObject& linked);
TGStretchHandlerBase* StretchLinkedHandler();
