#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

// An object gives way to its pieces, in the undo step that the caller has opened: it is deleted virtually,
// and copies of them stand in its place, locked if it was. Specs and walks follow as they follow undo copies,
// so objects may be replaced in any order; a spec of the object itself names the first piece afterwards.

void ReplaceWithPieces(TGPtr<TGDB> db, const TGObjectSpec& object, std::vector<TGObject> pieces);
/// What is cut to make room for something new is not part of that: its pieces are selected only if it was.
void ReplaceKeepingSelection(TGPtr<TGDB> db, const TGObjectSpec& object, std::vector<TGObject> pieces);

struct Replacement
{
    unsigned long index;
    std::vector<TGObject> pieces;
};

/// Any number of objects for the price of one pass through their list. The indexes ascend.
void ReplaceWithPieces(TGPtr<TGDB> db, TGObjectList list, std::vector<Replacement> replacements);
