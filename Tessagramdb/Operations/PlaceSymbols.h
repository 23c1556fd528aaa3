#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// Creates objects from the current symbol, ready to be stored in a drawing. The symbol's origin is at the
// point. With the preference ScaleSymbols, the symbol has its true size at the drawing's scale.

/// Scales an instance of any symbol in this way, for the drawing that it is added to.
void SetTrueSize(TGPtr<TGDB> db, TGObject& instance);

/// Whether there is a current symbol.
bool HasCurrentSymbol();
/// Explains in Tool Settings where to choose a symbol. For tools that need one.
void SayWhereSymbolsAre();

/// If `addDefinitions` is set, adds the symbol and its attributes to the drawing's tables; otherwise the
/// drawing doesn't change.
void GetSymbolInstance(TGPtr<TGDB> db, TGObject& instance, TGPoint point, bool addDefinitions);
/// The same, but returns an empty object if there is no current symbol.
TGObject MakeSymbol(TGPtr<TGDB> db, const TGPoint& point, bool addDefinitions);
/// Creates a plain group of the symbol's objects, with the symbol's name as its data.
void GetSymbol(TGPtr<TGDB> db, TGObject& group, TGPoint point);

/// Flips an instance or a group with one of the functions below. Then toggles `horizontally`, so that the
/// next call flips in the other direction.
void FlipSymbol(TGPtr<TGDB> db, TGPoint point, bool& horizontally, TGObject& symbol);
/// Flips the instance at its insertion point, along its own axes.
void FlipSymInstance(bool horizontally, TGObject& instance);
void FlipSymGroup(TGPtr<TGDB> db, TGPoint point, bool horizontally, TGObject& group);
