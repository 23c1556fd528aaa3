#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

class TGObject;

// A symbol can show its objects in another size than its definition. As in a group, the numbers in a symbol
// show the visible size. All of these functions are for the symbols that are currently drawn or measured: see
// StDrawnSymbol.

/// Returns the objects of the definition. Dimensions that measure another length in this instance are
/// replaced by copies with the correct number. A baseline dimension keeps its number if the zero point was
/// elsewhere when it was made.
TGObjectList PartsAsMeasured(const TGObject& instance);
/// Whether the definition contains numbers that depend on the scale of the layer.
bool HoldsNumbers(const TGObjectList& definition);
/// Whether the definition contains numbers that count from the drawing's zero point. They do not depend on
/// the position of the symbol.
bool HoldsCoordinates(const TGObjectList& definition);

double ShownArea(const TGObject& part);
double ShownPerimeter(const TGObject& part);
