#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Cuts every selected line where it crosses another selected line, in an undo step of its own. The pieces
/// are added in front of their layers, selected. Does nothing if other objects than lines are selected.
void TrimAllLines(TGPtr<TGDB> db);
