#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <functional>

// With these, tools change and copy many objects in one undo step, which is only opened if there is something
// to do. The time is proportional to the number of objects, and the stacking order is kept. Both return
// whether there were any objects. To change selected objects, use ChangeSelected.

/// Changes objects that need not be selected. They must be sorted by list, and in each list from back to
/// front. `number` is the index of the object among them.
bool ChangeObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects,
                   const std::function<void(TGObject&, size_t number)>& change);

/// To be called before objects that pass the test are changed or copied: Tool Settings says how many selected
/// references are left out.
void SayWhichReferencesStay(TGPtr<TGDB> db, TGObjectTestFunction which);

/// Turns a full copy into the copy with that number, counted from 1.
using CopyChange = std::function<void(TGObject& copy, long number)>;

/// The position of the copies in the list, relative to their original. Objects that come later in the list
/// are painted in front.
enum class CopyOrder { behind, behindLastFirst, before };

/// Copies the objects that pass the test, on the layers that commands work on. Selects the copies, and
/// deselects the originals. Beeps and copies nothing if the memory could not hold the result.
bool CopySelection(TGPtr<TGDB> db, TGObjectTestFunction which, long count, const CopyChange& change,
                   CopyOrder order = CopyOrder::behind);
