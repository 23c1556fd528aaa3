#pragma once

#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <optional>

class TGObject;

/// Groups the selected objects of the list in the current undo step. The group takes the position of the
/// frontmost object. Sets `grouped` to true if any were selected; otherwise does not change it.
void GroupSelectedList(TGObjectList list, bool& grouped);
/// Replaces the group with selected copies of its members, in the current undo step.
void UngroupGroup(unsigned long index, TGObjectList list);

// While a group is being edited, its members are separate objects on its layer. Each one stores the
// identifier of the closed group in its object data, and so do copies of it.

std::optional<TGUUID> OpenGroupOf(const TGObject& object);
/// If `group` is empty, the object is no longer a member of a group.
void SetOpenGroup(TGObject& object, const std::optional<TGUUID>& group);
/// Must be called after undo or redo of a step, which may have opened or closed groups.
void FollowOpenGroups(TGPtr<TGDB> db, long step);
