#pragma once

#include "Tessagramdb/Object/TGObject.h"

class TGStretchHandlerBase;

// A linked offset object is stretched by the handles of its base, and the copies follow. One whose base is
// a polygon or a path has the handles of a group: it is stretched as a whole.

/// A copy of the base, in reshape mode with the object, if the object has its handles. Else an empty object.
TGObject HandledPart(const TGObject& linked);
TGStretchHandlerBase* StretchLinkedHandler();
