#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Removes every other point from the gentle curves of the selected polygons, and briefly marks the removed
/// points. Can be repeated to remove more.
void HandleSimplify(TGPtr<TGDB> db);
