#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QString>

#include <memory>

class TGDB;
class TGLayer;

/// Redraws everything that the layer shows, references included.
void InvalLayerContents(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
/// Moves the selection in a step of its own. It is redrawn where it was and, by the same distance off, where
/// it is: that is known before the copies of the step have been measured.
void MoveSelection(TGPtr<TGDB> db, const TGPoint& offset);
/// Makes the object blink once.
void WinkObject(TGPtr<TGDB> db, TGObjectSpec object);
/// Every drawing window redraws.
void PostInvalDrawingWindowsNotification();
/// Counts anew how many objects were drawn and left out.
void ResetRefreshCounters();
