#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// An object, and what a tool has made of it; nothing where it goes.
struct Successors
{
    TGObjectSpec object;
    std::vector<TGObject> pieces;
};

enum class OtherSelection { goes, stays };

/// Any number of objects, in any order and each once, give way to what comes of them, in their places and in
/// one undo step. The new objects are selected. False, and no undo step, when there are none.
bool ReplaceObjects(TGPtr<TGDB> db, std::vector<Successors> replaced,
                    OtherSelection others = OtherSelection::goes);
