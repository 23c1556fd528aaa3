#pragma once

#include "Tessagramdb/Object/TGObject.h"

// Converts an object or, for a linked offset object, its base. The linked copies are then updated.

TGObject WithConvertedBase(const TGObject& object, TGObject (*convert)(const TGObject&));

/// Extends a conversion to linked objects.
template <TGObject (*convert)(const TGObject&)>
TGObject OfBase(const TGObject& object)
{
    return WithConvertedBase(object, convert);
}
