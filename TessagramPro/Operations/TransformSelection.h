#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <functional>

// How the tools that move, turn, scale and repeat change many objects: in one undo step that is opened only
// when there is something to do, in time proportional to their number, and with the stacking order kept. Both
// work on the objects that pass the test, on the layers that commands reach, and say whether there were any.

/// Where the objects lie: the current list, if some of them do. Typed lengths have its layer's scale.
TGObjectList ListOfSelection(TGPtr<TGDB> db, TGObjectTestFunction which);

/// The object is the change's own, with all its points and members.
bool ChangeSelection(TGPtr<TGDB> db, TGObjectTestFunction which,
                     const std::function<void(TGObject&)>& change);

/// The same for objects that need not be selected, given list by list and in each from back to front. The
/// number is the object's place among them.
bool ChangeObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects,
                   const std::function<void(TGObject&, size_t number)>& change);

/// Makes a full copy into the copy of that number, counted from 1.
using CopyChange = std::function<void(TGObject& copy, long number)>;

/// Where the copies stand in the list, beside their original.
enum class CopyOrder { behind, behindLastFirst, before };

/// The copies are selected, and the originals no longer. Beeps and copies nothing when the memory could not
/// hold the result.
bool CopySelection(TGPtr<TGDB> db, TGObjectTestFunction which, long count, const CopyChange& change,
                   CopyOrder order = CopyOrder::behind);
