#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

// Replaces an object with its pieces, in the undo step that the caller has opened. The object is deleted so
// that Undo can restore it, and copies of the pieces take its place, locked if it was. TGObjectSpecs and
// iterators are updated as for undo copies, so objects can be replaced in any order. Afterwards, a
// TGObjectSpec of the object refers to the first piece.

void ReplaceWithPieces(TGPtr<TGDB> db, const TGObjectSpec& object, std::vector<TGObject> pieces);
/// The same, but the pieces are selected only if the object was. For objects that are cut to make room for a
/// new object.
void ReplaceKeepingSelection(TGPtr<TGDB> db, const TGObjectSpec& object, std::vector<TGObject> pieces);

struct Replacement
{
    unsigned long index;
    std::vector<TGObject> pieces;
};

/// Replaces many objects in one pass through their list. The indexes must be in ascending order.
void ReplaceWithPieces(TGPtr<TGDB> db, TGObjectList list, std::vector<Replacement> replacements);
