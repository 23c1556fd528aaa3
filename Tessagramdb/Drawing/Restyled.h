#pragma once

#include "Tessagramdb/Object/TGObject.h"

/// Returns a copy of the object with other attributes, for drawing. It shares all other data with the object,
/// which does not change. The bounds are also those of the object, and may not fit the new attributes.
inline TGObject Restyled(const TGObject& object, const TGAttributeRec& attributes)
{
    object.Extents(); // computed here, so that not every copy has to
    TGObject restyled(object);
    restyled.SetAttributes(attributes);
    restyled.SetFlags(object.Flags());
    return restyled;
}
