#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// The symbol that the symbol tool places: an instance, and the drawing whose symbol it is. No drawing means none.
void SetCurrentSymbol(TGPtr<TGDB> db, const TGObject& symbol);
const TGObject& CurrentSymbol();
TGPtr<TGDB> CurrentSymbolDB();
