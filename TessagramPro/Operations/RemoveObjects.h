#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <functional>
#include <vector>

class TGDB;
class TGObject;

// These remove many objects in one undo step. The objects must be sorted by list, and in each list from back
// to front.

void DeleteObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects);

/// Moves the objects to the front of another list, selects them, and keeps their order. Calls `change` for
/// each.
void MoveToList(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects, TGObjectList list,
                const std::function<void(TGObject&)>& change = {});
