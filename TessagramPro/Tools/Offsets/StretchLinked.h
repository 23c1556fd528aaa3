#pragma once

class TGObject;
class TGStretchHandlerBase;

// A linked offset object is stretched by the handles of its base, and the copies follow. One whose base is
// made of points has the handles of a group: it is stretched as a whole.

/// The base if the object has its handles, else null.
const TGObject* HandledPart(const TGObject& linked);
TGStretchHandlerBase* StretchLinkedHandler();
