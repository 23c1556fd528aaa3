#pragma once

#include "Tessagramdb/Object/TGObject.h"

/// The object with another look, for drawing. It shares everything else with the object, which itself stays
/// as it is; so do the bounds, although they may not fit the new look.
inline TGObject Restyled(const TGObject& object, const TGAttributeRec& attributes)
{
    object.Extents(); // computed once, and not for every copy
    TGObject restyled(object);
    restyled.SetAttributes(attributes);
    restyled.SetFlags(object.Flags());
    return restyled;
}
