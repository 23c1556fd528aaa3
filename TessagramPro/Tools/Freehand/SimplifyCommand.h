#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Drops every other point of the gentle stretches of the selected polygons, and marks for a moment where
/// they were. Repeated, it thins them further.
void HandleSimplify(TGPtr<TGDB> db);
