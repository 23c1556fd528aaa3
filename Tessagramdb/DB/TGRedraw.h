#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QString>

#include <memory>

class TGDB;
class TGLayer;

/// Repaints everything that the layer shows, including references.
void InvalLayerContents(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
/// Moves the selection in its own undo step. Repaints its old area, and the same area at the new position, so
/// that the moved copies need not be measured.
void MoveSelection(TGPtr<TGDB> db, const TGPoint& offset);
/// Makes the object blink once.
void WinkObject(TGPtr<TGDB> db, TGObjectSpec object);
/// Repaints all drawing windows.
void PostInvalDrawingWindowsNotification();
/// Resets the numbers of objects that were drawn and skipped.
void ResetRefreshCounters();
