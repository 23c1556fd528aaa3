#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGObjectSpec.h"

#include <QString>

#include <memory>

class TGDB;
class TGLayer;

/// Redraws everything that the layer shows, references included.
void InvalLayerContents(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer);
/// Makes the object blink once.
void WinkObject(TGPtr<TGDB> db, TGObjectSpec object);
/// Every drawing window redraws.
void PostInvalDrawingWindowsNotification();
/// Counts anew how many objects were drawn and left out.
void ResetRefreshCounters();
