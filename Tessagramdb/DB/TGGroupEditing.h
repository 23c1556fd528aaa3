#pragma once

#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <optional>

class TGObject;

/// Makes one group of the list's selected objects, in the present undo step. It stands where the frontmost of
/// them stood. Sets the flag when there were any, else leaves it.
void GroupSelectedList(TGObjectList list, bool& grouped);
/// Puts copies of the group's members, selected, in its place, in the present undo step.
void UngroupGroup(unsigned long index, TGObjectList list);

// While a group is edited its members lie open among the objects of its layer. Each carries the closed
// group's identifier in its object data, and copies of it do too.

std::optional<TGUUID> OpenGroupOf(const TGObject& object);
/// Without a group the object is no member any more.
void SetOpenGroup(TGObject& object, const std::optional<TGUUID>& group);
/// Undo or redo has gone over this step, and may have opened or closed groups.
void FollowOpenGroups(TGPtr<TGDB> db, long step);
