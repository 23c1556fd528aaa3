#include "Tessagramdb/Drawing/DrawHatch.h"

void DisplayHatches(TGStrokeworks*, const TGObject*, const TGRect*) {}
