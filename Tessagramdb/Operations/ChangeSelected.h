#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <functional>

class TGDB;

/// Gets one object after the other; it may take a `TGObject&` as well.
using ObjectChange = std::function<void(const TGObjectSpec&)>;

/// The one way to change what is selected, on the layers that commands reach: with the user's leave where it
/// is locked, as one undo step, both halves of a dual dimension, at the scale of each layer, and drawn anew
/// where it was and where it is. Beeps when nothing is selected; false when nothing was changed.
bool ChangeSelected(TGPtr<TGDB> db, const ObjectChange& change);

/// The same of all objects that pass the test, which says what may be changed: nobody is asked, nothing
/// beeps.
bool ChangeSelected(TGPtr<TGDB> db, TGObjectTestFunction which, const ObjectChange& change);

/// The same as a part of something larger, by who has opened the step, has the user's leave, and sees to it
/// that the selection is drawn anew.
void ChangeSelectedInStep(TGPtr<TGDB> db, const ObjectChange& change);
