#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <functional>

// How tools change and copy many objects: in one undo step that is opened only when there is something to do,
// in time proportional to their number, and with the stacking order kept. Both say whether there were any.
// What is selected is changed with ChangeSelected.

/// Changes objects that need not be selected, given list by list and in each from back to front. The
/// number is the object's place among them.
bool ChangeObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects,
                   const std::function<void(TGObject&, size_t number)>& change);

/// Before a change or copy of what passes the test: the strip says how many selected references it leaves
/// behind.
void SayWhichReferencesStay(TGPtr<TGDB> db, TGObjectTestFunction which);

/// Makes a full copy into the copy of that number, counted from 1.
using CopyChange = std::function<void(TGObject& copy, long number)>;

/// Where the copies stand in the list, beside their original.
enum class CopyOrder { behind, behindLastFirst, before };

/// Of the objects that pass the test, on the layers that commands reach. The copies are selected, and the
/// originals no longer. Beeps and copies nothing when the memory could not
/// hold the result.
bool CopySelection(TGPtr<TGDB> db, TGObjectTestFunction which, long count, const CopyChange& change,
                   CopyOrder order = CopyOrder::behind);
