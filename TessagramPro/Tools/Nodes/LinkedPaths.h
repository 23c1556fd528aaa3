#pragma once

#include "Tessagramdb/Object/TGObject.h"

// Of a linked offset object it is the base that is edited and converted; its copies follow.

TGObject WithConvertedBase(const TGObject& object, TGObject (*convert)(const TGObject&));

/// Makes of a conversion one that also takes linked objects.
template <TGObject (*convert)(const TGObject&)>
TGObject OfBase(const TGObject& object)
{
    return WithConvertedBase(object, convert);
}
