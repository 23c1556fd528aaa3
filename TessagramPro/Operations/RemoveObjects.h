#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <functional>
#include <vector>

class TGDB;
class TGObject;

// Many objects go at once, in one undo step. They are given list by list and in each from back to front.

void DeleteObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects);

/// To the front of another list, selected and in the order in which they lay before. Each is changed on the
/// way.
void MoveToList(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects, TGObjectList list,
                const std::function<void(TGObject&)>& change = {});
