#pragma once

#include "QuorCommon/TGPtr.h"

class QMenu;
class TGDB;

/// Adds an item for each layer, from top to bottom, that moves the selection to this layer.
void updateMoveToLayerMenu(TGPtr<TGDB> db, QMenu& menu);
