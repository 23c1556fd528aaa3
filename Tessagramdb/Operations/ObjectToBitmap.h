#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// The selected objects give way to one bitmap that shows them on a clear ground, in front of the current
/// layer and in one undo step. Beeps when they are too large for one.
void ObjectToBitmap(TGPtr<TGDB> db);
