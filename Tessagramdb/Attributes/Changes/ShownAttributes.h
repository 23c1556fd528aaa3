#pragma once

#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include <functional>

class TGObject;

// The look of objects as panes and menus show it. For text, the pen color is the color of the letters. A
// group shows the look of its members, since they get the changes, with the group's own opacity and shadow.

/// For a group, returns the look of its first member that is not deleted; for a point with lines, that of the
/// lines.
TGSharedResource<TGAttributeRec> ShownAttributes(const TGObject& object);
/// Returns the same look, to apply it to tools and other objects. Lines, dimensions and texts always have a
/// pen in it. Otherwise, the number of a short dimension would have none: its lines belong to other parts.
TGSharedResource<TGAttributeRec> LookToPickUp(const TGObject& object);
/// Calls `found` for each member of a plain group, also when several look alike.
void ForEachLook(const TGObject& object,
                 const std::function<void(const TGSharedResource<TGAttributeRec>&)>& found);
