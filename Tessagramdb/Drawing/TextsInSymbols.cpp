/*
 * Keeps track of the symbols that are being drawn, so that a part inside them can find out how it
 * finally appears. Each StDrawnSymbol links itself to the one around it, forming a stack for each
 * thread, and must be destroyed in reverse order. The functions walk this chain from the innermost
 * symbol outward.
 */
#include "Tessagramdb/Drawing/TextsInSymbols.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Text/TextObjects.h"

#include <cmath>
#include <utility>

namespace {

thread_local const StDrawnSymbol* gInnermost = nullptr;

} // namespace

StDrawnSymbol::StDrawnSymbol(const TGObject& instance)
    : mOuter(std::exchange(gInnermost, this)), mInstance(instance)
{
}

StDrawnSymbol::~StDrawnSymbol()
{
    gInnermost = mOuter;
}

QTransform CarriedBySymbols()
{
    QTransform carry;
    // In Qt, the left factor of a product is applied first, so the innermost symbol acts before
    // those around it.
    for (const StDrawnSymbol* symbol = gInnermost; symbol; symbol = symbol->mOuter)
        carry *= TGSymbolTransformer::LocalTransform(symbol->mInstance);
    return carry;
}

TGObject ShownBySymbols(TGPtr<TGDB> db, const TGObject& part)
{
    TGObject shown = part;
    for (const StDrawnSymbol* symbol = gInnermost; symbol; symbol = symbol->mOuter)
        shown = ShownPart(db, symbol->mInstance, shown);
    return shown;
}

TGPoint TurnedOver(double angle)
{
    TGPoint factors(1, 1);
    for (const StDrawnSymbol* symbol = gInnermost; symbol; symbol = symbol->mOuter) {
        const TGPoint scale(symbol->mInstance.SymHScale(), symbol->mInstance.SymVScale());
        double carried = std::atan2(scale.v * std::sin(angle), scale.h * std::cos(angle));
        // With scales of -1 and 1, a text at angle 0 is carried to pi. If this reads backwards,
        // the factors become -1 and 1, and half a turn is added before the next symbol is
        // considered.
        if (scale.h < 0 || scale.v < 0) {
            // Mirroring must not change whether a text is read from left to right.
            const bool isBackwards = ReadsLeftToRight(carried) != ReadsLeftToRight(angle);
            const double along = isBackwards ? -1 : 1;
            factors *= TGPoint(along, scale.h * scale.v < 0 ? -along : along);
            carried += isBackwards ? std::numbers::pi : 0;
        }
        angle = carried + symbol->mInstance.SymbolAngle();
    }
    return factors;
}

void TurnOver(TGStrokeworks* env, const TGPoint& middle, double angle)
{
    const TGPoint factors = TurnedOver(angle);
    if (factors != TGPoint(1, 1))
        env->ConcatGeometryTransform(TGMatrix3x3().Scale(factors.h, factors.v, middle));
}
