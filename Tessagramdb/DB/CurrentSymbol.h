#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// The symbol that the symbol tool places: an instance, and the drawing whose symbol it is. No drawing means
/// none.
void SetCurrentSymbol(TGPtr<TGDB> db, const TGObject& symbol);
const TGObject& CurrentSymbol();
TGPtr<TGDB> CurrentSymbolDB();

/// The drawing of the frontmost symbol library; null when none is open.
TGPtr<TGDB> TopSymWindow();

/// A person has made a symbol of the selection: it is the last one, and selected in the list.
inline const QString kSymbolWasCreatedNotification = QStringLiteral("TGSymbolWasCreatedNotification");

/// The one at this place in the drawing's list.
void RenameSymbol(TGPtr<TGDB> db, unsigned long index, const QString& name);

/// Appends copies of the objects, layer by layer: what a symbol is made of. Tells whether some layer of the
/// drawing has another scale than the drawing.
void CompressDBToList(TGPtr<TGDB> db, TGObjectList list, bool& scaleDiffers, TGObjectTest objects,
                      TGLayerFilter layers);
