#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// An object, and the pieces with which a tool replaces it. Without pieces, it is deleted.
struct Successors
{
    TGObjectSpec object;
    std::vector<TGObject> pieces;
};

enum class OtherSelection { goes, stays };

/// Replaces any number of objects, given in any order and each once, in one undo step. The new objects take
/// their places, and are selected. If there is nothing to replace, returns false without an undo step.
bool ReplaceObjects(TGPtr<TGDB> db, std::vector<Successors> replaced,
                    OtherSelection others = OtherSelection::goes);
