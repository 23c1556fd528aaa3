#pragma once

#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include <functional>

class TGObject;

// How objects look, for panes and menus. Text has the colour of its letters. Groups look as their members do,
// since those take the changes; only what a group is drawn with as a whole is its own.

/// Of a group it is the look of the first member that is there; of a point with lines, that of the lines.
TGSharedResource<TGAttributeRec> ShownAttributes(const TGObject& object);
/// All members of a plain group have their say, and may look alike.
void ForEachLook(const TGObject& object,
                 const std::function<void(const TGSharedResource<TGAttributeRec>&)>& found);
