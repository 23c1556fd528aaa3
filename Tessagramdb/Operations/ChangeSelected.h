#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <functional>

class TGDB;

/// Called for each object. The function may also take a `TGObject&`.
using ObjectChange = std::function<void(const TGObjectSpec&)>;

/// Changes the selected objects on the layers that commands work on. Use it for all changes to the selection:
/// it asks the user before changing locked objects, makes one undo step, includes both halves of dual
/// dimensions, sets the scale of each layer, and repaints the old and the new area. Beeps if nothing is
/// selected. Returns false if nothing was changed.
bool ChangeSelected(TGPtr<TGDB> db, const ObjectChange& change);

/// The same for all objects that pass the test. The test must exclude objects that may not be changed: the
/// user is not asked, and nothing beeps.
bool ChangeSelected(TGPtr<TGDB> db, TGObjectTestFunction which, const ObjectChange& change);

/// The same as part of a larger operation. The caller must have opened the undo step and have the user's
/// permission, and repaints the selection.
void ChangeSelectedInStep(TGPtr<TGDB> db, const ObjectChange& change);
