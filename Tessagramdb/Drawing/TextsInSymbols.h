#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <QTransform>

class TGDB;
class TGObject;
class TGStrokeworks;

// A symbol is painted through a transform, which may mirror it. Its texts stay readable all the same, as in a
// group: each is turned over about its own middle.

/// While the objects of a symbol's definition are drawn or measured.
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

    const StDrawnSymbol* mOuter; ///< the one that this one stands in
    const TGObject& mInstance;
};

/// From where the objects lie to where these symbols show them.
QTransform CarriedBySymbols();
/// A copy of one that lies there: see ShownPart.
TGObject ShownBySymbols(TGPtr<TGDB> db, const TGObject& part);

/// The factors, 1 or -1, by which a text at that angle is turned over now: along its lines and across them.
TGPoint TurnedOver(double angle);
/// What is drawn from now on is turned over like a text with that middle.
void TurnOver(TGStrokeworks* env, const TGPoint& middle, double angle);
