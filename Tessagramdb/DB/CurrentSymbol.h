#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// The symbol that the symbol tool places: an instance, and the drawing that contains its definition. If the
/// drawing is null, there is no current symbol.
void SetCurrentSymbol(TGPtr<TGDB> db, const TGObject& symbol);
const TGObject& CurrentSymbol();
TGPtr<TGDB> CurrentSymbolDB();

/// The drawing of the frontmost symbol library; null when none is open.
TGPtr<TGDB> TopSymWindow();

/// Posted when the user has created a symbol from the selection. It is the last one in the list, and selected
/// there.
inline const QString kSymbolWasCreatedNotification = QStringLiteral("TGSymbolWasCreatedNotification");

/// Renames the symbol at this index in the drawing's symbol list.
void RenameSymbol(TGPtr<TGDB> db, unsigned long index, const QString& name);

/// Appends copies of the objects, layer by layer, as the contents of a symbol. Sets `scaleDiffers` to whether
/// any layer has a different scale than the drawing.
void CompressDBToList(TGPtr<TGDB> db, TGObjectList list, bool& scaleDiffers, TGObjectTest objects,
                      TGLayerFilter layers);
