#pragma once

#include "QuorCommon/TGPtr.h"

class QMenu;
class TGDB;

/// Adds one item for each layer, from the top one down, that moves the selection there.
void updateMoveToLayerMenu(TGPtr<TGDB> db, QMenu& menu);
