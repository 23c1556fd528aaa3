#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

/// &TGObject::Bounds or &TGObject::Extents.
using TGObjectBox = TGRect (TGObject::*)(TGPtr<TGDB>) const;

/// Around all objects of a list that are neither empty nor deleted.
TGRect UnionOfMembers(TGPtr<TGDB> db, const TGObjectList& members, TGObjectBox box);
/// Around the objects of a symbol's definition, where the instance shows them.
TGRect UnionOfSymbolParts(TGPtr<TGDB> db, const TGObject& instance, TGObjectBox box);
