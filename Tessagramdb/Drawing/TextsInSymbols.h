#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;
class TGStrokeworks;

// A symbol is painted through a transform, which may mirror it. Its texts stay readable all the same, as in a
// group: each is turned over about its own middle.

/// While the objects of a symbol's definition are drawn.
class StDrawnSymbol
{
public:
    explicit StDrawnSymbol(const TGObject& instance);
    ~StDrawnSymbol();
    StDrawnSymbol(const StDrawnSymbol&) = delete;
    StDrawnSymbol& operator=(const StDrawnSymbol&) = delete;

private:
    friend TGPoint TurnedOver(double angle);

    const StDrawnSymbol* mOuter; ///< the one that this one stands in
    TGPoint mScale;
    double mAngle;
};

/// The factors, 1 or -1, by which a text at that angle is turned over now: along its lines and across them.
TGPoint TurnedOver(double angle);
/// What is drawn from now on is turned over like a text with that middle.
void TurnOver(TGStrokeworks* env, const TGPoint& middle, double angle);
