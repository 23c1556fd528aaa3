#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <QTransform>

class TGDB;
class TGObject;
class TGStrokeworks;

// A symbol is painted with a transformation, which may mirror it. Its texts remain readable, as in a group,
// since each of them is flipped around its own center.

/// Must exist while the objects of a symbol's definition are drawn or measured.
class StDrawnSymbol
{
public:
    explicit StDrawnSymbol(const TGObject& instance);
    ~StDrawnSymbol();
    StDrawnSymbol(const StDrawnSymbol&) = delete;
    StDrawnSymbol& operator=(const StDrawnSymbol&) = delete;

private:
    friend TGPoint TurnedOver(double angle);
    friend QTransform CarriedBySymbols();
    friend TGObject ShownBySymbols(TGPtr<TGDB> db, const TGObject& part);

    const StDrawnSymbol* mOuter; ///< the symbol that contains this one
    const TGObject& mInstance;
};

/// Returns the transformation from the objects of the definition to where the current symbols show them.
QTransform CarriedBySymbols();
/// Returns a copy of such an object as it is shown: see ShownPart().
TGObject ShownBySymbols(TGPtr<TGDB> db, const TGObject& part);

/// Returns the factors, 1 or -1, by which text at this angle must currently be flipped: along its lines, and
/// perpendicular to them.
TGPoint TurnedOver(double angle);
/// Flips everything that is drawn afterwards like a text with this center.
void TurnOver(TGStrokeworks* env, const TGPoint& middle, double angle);
