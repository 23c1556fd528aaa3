#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Cuts every selected line wherever it crosses another selected one, in an undo step of its own. The pieces
/// come to the front of their layers, selected. Nothing is cut while anything but lines is selected.
void TrimAllLines(TGPtr<TGDB> db);
