#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// Objects of the current symbol, ready to be stored in a drawing: its origin lies on the point, and with the
// preference ScaleSymbols it has its true size at the drawing's scale.

/// Scales an instance of any symbol so, for a drawing that it comes to.
void SetTrueSize(TGPtr<TGDB> db, TGObject& instance);

/// Whether there is one to place.
bool HasCurrentSymbol();
/// In the strip, for a tool that needs one.
void SayWhereSymbolsAre();

/// With `addDefinitions` the drawing takes up the symbol and its attributes; without, it stays as it is.
void GetSymbolInstance(TGPtr<TGDB> db, TGObject& instance, TGPoint point, bool addDefinitions);
/// The same; an empty object when there is no current symbol.
TGObject MakeSymbol(TGPtr<TGDB> db, const TGPoint& point, bool addDefinitions);
/// A plain group of the symbol's objects, with the symbol's name as its data.
void GetSymbol(TGPtr<TGDB> db, TGObject& group, TGPoint point);

/// One of the two below; `horizontally` then names the other direction, for the next time.
void FlipSymbol(TGPtr<TGDB> db, TGPoint point, bool& horizontally, TGObject& symbol);
/// About its insertion point, along its own axes.
void FlipSymInstance(bool horizontally, TGObject& instance);
void FlipSymGroup(TGPtr<TGDB> db, TGPoint point, bool horizontally, TGObject& group);
