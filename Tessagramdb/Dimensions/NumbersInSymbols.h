#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

class TGObject;

// A symbol may show its objects larger than they were made. The numbers in it are those of what is seen, as
// in a group. All this is for the symbols that are drawn or measured now: see StDrawnSymbol.

/// The objects of its definition. In place of dimensions that measure something else in this instance there
/// are copies, which say so. A base-line dimension keeps its number where the zero point was elsewhere when
/// it was made.
TGObjectList PartsAsMeasured(const TGObject& instance);
/// Whether there are any numbers that follow the scale of the layer.
bool HoldsNumbers(const TGObjectList& definition);
/// Whether there are any that count from the zero point of the drawing, which do not follow where the symbol
/// is.
bool HoldsCoordinates(const TGObjectList& definition);

double ShownArea(const TGObject& part);
double ShownPerimeter(const TGObject& part);
